import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { SelectedSiteService } from '@common/backend/selected-entities';
import type { Policy } from '@common/policies/policy';
import type { Site } from '@common/sites/site';
import { ApiSiteCapability, ApiSitePermission } from '@common/wire/access';
import { sitePath } from '@mobile/app/paths';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { SubBannerComponent } from '@mobile/blocks/sub-banner.component';
import { UpdateRequiredComponent } from '@mobile/blocks/update-required.component';
import { injectPermission } from '@mobile/site/inject-permission';
import { PoliciesRoutePathEnum } from '@mobile/site/route-paths';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { PolicyListContentComponent } from './policy-list-content.component';
import { PolicyListPageBase } from './policy-list-page-base';

/** The policies of a site. */
@Component({
  selector: 'app-policy-list',
  imports: [PAGE_PARTS, PolicyListContentComponent, SubBannerComponent, UpdateRequiredComponent],
  template: `
    <header id="policy-list-page-header">
      <app-header
        [headerOptions]="headerOptions"
        [editionStatus]="{ isEdited: policyOrderChanged, isValid: true }"
        (applyChanges)="applyChanges()"
      />
      @if (filter && !container?.isApiVersionIncompatible) {
        <app-sub-banner [label]="filter.label" />
      }
    </header>
    <ion-content id="policy-list-page-content">
      @if (!container) {
        <app-pending-state [loadState]="loadState" />
      } @else if (container.isApiVersionIncompatible) {
        <app-update-required />
      } @else {
        <app-policy-list-content
          [rows]="rows"
          [canReorder]="canUpdate() && !filter"
          [isOrderChanged]="policyOrderChanged"
          (editPolicy)="editPolicy($event)"
          (reordered)="reorder($event)"
        />
        @if (canUpdate() && container.policies.length < container.policiesCommon.capabilities.maxPolicies) {
          <button
            type="button"
            slot="fixed"
            class="add-button"
            data-testid="policy-create-button"
            [class.advised]="canCreateWithConversation()"
            [attr.aria-label]="'policies.create.title' | translate"
            (click)="createPolicy()"
          >
            <i aria-hidden="true" class="qv-add"></i>
          </button>
        }
      }
    </ion-content>
  `,
  styles: `
    .advised {
      background: linear-gradient(135deg, var(--qv-accent), var(--qv-info));
    }
  `,
})
export class PolicyListPage extends PolicyListPageBase {
  protected readonly canUpdate = injectPermission(ApiSitePermission.PoliciesUpdateAll);
  private readonly selectedSiteService = inject<SelectedSiteService<Site>>(SelectedSiteService);
  private readonly siteId = this.selectedSiteService.getSelectedId();

  protected headerOptions = this.getHeaderOptions();

  constructor() {
    super();
    this.translateService.onLangChange
      .pipe(takeUntilDestroyed())
      .subscribe(() => (this.headerOptions = this.getHeaderOptions()));
  }

  protected canCreateWithConversation() {
    return (
      this.canUpdate() &&
      !!this.selectedSiteService.getSelected()?.capabilities.hasCapability(ApiSiteCapability.ConfigAdvisor)
    );
  }

  protected editPolicy({ id }: Policy) {
    void this.navController.navigateForward(sitePath(this.siteId, 'policies', PoliciesRoutePathEnum.DETAILS, id));
  }

  protected createPolicy() {
    const path = this.canCreateWithConversation()
      ? PoliciesRoutePathEnum.CREATE_CONVERSATION
      : PoliciesRoutePathEnum.CREATE;
    void this.navController.navigateForward(sitePath(this.siteId, 'policies', path));
  }

  private getHeaderOptions(): HeaderOptions {
    const schedules = {
      id: 'schedule',
      label: this.translateService.instant('schedules.title') as string,
      route: sitePath(this.siteId, 'policies', PoliciesRoutePathEnum.SCHEDULES),
    };
    return {
      headerTitleKey: 'policies.title',
      backButtonDefaultHref: sitePath(this.siteId, 'home'),
      hasAlertsButton: true,
      moreMenuOptions: { canShowOptions: true, menuItems: [schedules] },
      onDiscardChanges: () => this.discardChanges(),
    };
  }
}
