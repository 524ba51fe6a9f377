import { Component } from '@angular/core';
import { ReplacePipe } from '@common/core/replace.pipe';
import { PolicyNamePipe } from '@common/policies/policy.pipes';
import { IonButton } from '@ionic/angular/ion-button';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { NavigationTabsComponent } from '@mobile/blocks/navigation-tabs.component';
import { PoliciesRoutePathEnum, PolicyDetailsRoutePathEnum } from '@mobile/site/route-paths';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { SecurityTabEnum, SecurityTabPageBase } from '../security-tab-page-base';

/** The policies that control incoming and outgoing traffic. */
@Component({
  selector: 'app-internet-firewall',
  imports: [PAGE_PARTS, EmptyStateComponent, IonButton, NavigationTabsComponent, PolicyNamePipe, ReplacePipe],
  template: `
    <header id="internet-firewall-page-header">
      <app-header [headerOptions]="headerOptions" />
      <app-navigation-tabs [selectTabs]="topNavigationTabs" [selectedTabId]="selectedTabId" />
    </header>
    <ion-content>
      @if (!filteredFirewallPolicies) {
        <app-pending-state [loadState]="loadState" />
      } @else if (filteredFirewallPolicies.length) {
        <div>
          <p>{{ 'security.firewall.description' | translate }}</p>
          <h2>{{ 'security.firewall.label-controlled-by' | translate }}</h2>
          <button type="button" (click)="goToPolicy()">
            @let count = filteredFirewallPolicies.length;
            @if (count === 1) {
              {{ filteredFirewallPolicies[0] | policyName }}
            } @else {
              {{ 'policies.text-controlled-by-policies' | translate | replace: { count } }}
            }
            <i aria-hidden="true" class="qv-carat-right"></i>
          </button>
        </div>
      } @else {
        <app-empty-state
          iconClass="qv-firewall"
          title="security.firewall.header-empty-list"
          description="security.firewall.text-empty-list"
        >
          <ion-button fill="outline" (click)="goToPolicy()">{{
            'security.firewall.anchor-view-policies' | translate
          }}</ion-button>
        </app-empty-state>
      }
    </ion-content>
  `,
  styles: `
    p,
    h2 {
      margin: 0;
      padding: var(--qv-space-3) var(--qv-space-4) 0;
    }
    button {
      display: flex;
      align-items: center;
      justify-content: space-between;
      width: 100%;
      min-height: 56px;
      padding: 0 var(--qv-space-4);
      color: var(--qv-text);
      font-weight: var(--qv-bold);
      text-align: start;
      overflow-wrap: anywhere;
    }
    i {
      color: var(--qv-accent);
      font-size: 1.25rem;
    }
  `,
})
export class InternetFirewallPage extends SecurityTabPageBase {
  protected readonly titleKey = 'security.firewall.title';
  protected readonly selectedTabId = SecurityTabEnum.FIREWALL;

  /** If a single policy affects the firewall, opens it. Otherwise, opens the list of policies. */
  protected goToPolicy() {
    const [first, ...others] = this.filteredFirewallPolicies ?? [];
    const detailsPath =
      first && !others.length
        ? `${this.sitePath}/policies/${PoliciesRoutePathEnum.DETAILS}/${encodeURIComponent(first.id)}/${PolicyDetailsRoutePathEnum.DETAILS}`
        : '';
    if (detailsPath) void this.navController.navigateForward(detailsPath);
    else
      void this.navController.navigateForward(`${this.sitePath}/policies/${PoliciesRoutePathEnum.LIST}`, {
        state: others.length ? { firewall: {} } : undefined,
      });
  }
}
