import { Component, inject } from '@angular/core';
import { SecurityThreatEvent } from '@common/security/security-threat-event';
import { IonButton } from '@ionic/angular/ion-button';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { LongListComponent } from '@mobile/blocks/long-list.component';
import { NavigationTabsComponent } from '@mobile/blocks/navigation-tabs.component';
import { SlidingRowDirective } from '@mobile/blocks/sliding-row.directive';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { SecurityTabEnum, SecurityTabPageBase } from '../security-tab-page-base';
import { ThreatExceptionsService } from '../threat-exceptions.service';
import { ThreatListRowItemComponent } from '../threat-list-row-item.component';

/** The recent threats, latest first. */
@Component({
  selector: 'app-threat-list',
  imports: [
    PAGE_PARTS,
    EmptyStateComponent,
    IonButton,
    LongListComponent,
    NavigationTabsComponent,
    SlidingRowDirective,
    ThreatListRowItemComponent,
  ],
  template: `
    <header id="threat-list-page-header">
      <app-header [headerOptions]="headerOptions" />
      <app-navigation-tabs [selectTabs]="topNavigationTabs" [selectedTabId]="selectedTabId" />
    </header>
    <ion-content [scrollY]="false">
      @if (isThreatDetectionEnabled === false) {
        <app-empty-state iconClass="qv-threat" title="security.threats.description-threat-management-disabled">
          <ion-button fill="outline" (click)="goToThreatManagement()">{{
            'security.threats.anchor-view-management' | translate
          }}</ion-button>
        </app-empty-state>
      } @else if (!isThreatDetectionEnabled || !threatList) {
        <app-pending-state [loadState]="loadState" />
      } @else if (threatList.length) {
        <app-long-list [items]="threatList" [rowHeight]="4.125">
          <ng-template let-threat>
            <div role="listitem" appSlidingRow>
              <app-threat-list-row-item [threat]="threat" (chosen)="onSelectedThreat(threat)" />
              @if (exceptions.hasPermissionToAdd()) {
                @if (threat.canAddBlockException()) {
                  <div row-actions>
                    <button
                      type="button"
                      class="danger"
                      [attr.aria-label]="
                        'global-common.action-for'
                          | translate
                            : {
                                action: 'security.threats.details.label-block-exception' | translate,
                                name: threat.description,
                              }
                      "
                      (click)="performException(threat)"
                    >
                      <i aria-hidden="true" class="qv-client-blocked"></i>
                    </button>
                  </div>
                } @else if (threat.canAddAllowException()) {
                  <div row-actions>
                    <button
                      type="button"
                      [attr.aria-label]="
                        'global-common.action-for'
                          | translate
                            : {
                                action: 'security.threats.details.label-allow-exception' | translate,
                                name: threat.description,
                              }
                      "
                      (click)="performException(threat)"
                    >
                      <i aria-hidden="true" class="qv-checkmark-circled"></i>
                    </button>
                  </div>
                }
              }
            </div>
          </ng-template>
        </app-long-list>
      } @else {
        <app-empty-state iconClass="qv-threat" title="security.threats.text-empty-list" />
      }
    </ion-content>
  `,
})
export class ThreatListPage extends SecurityTabPageBase {
  protected readonly exceptions = inject(ThreatExceptionsService);

  protected readonly titleKey = 'security.threats.title';
  protected readonly selectedTabId = SecurityTabEnum.THREATS;

  protected onSelectedThreat({ id }: SecurityThreatEvent) {
    void this.navController.navigateForward(`${this.sitePath}/security/threat-overview/${encodeURIComponent(id)}`);
  }

  protected goToThreatManagement() {
    void this.navController.navigateForward(`${this.sitePath}/security/threat-management`);
  }

  protected performException(threat: SecurityThreatEvent) {
    SlidingRowDirective.close();
    this.exceptions.add(threat);
  }
}
