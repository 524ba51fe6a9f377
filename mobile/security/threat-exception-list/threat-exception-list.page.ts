import { Component, inject } from '@angular/core';
import { ThreatException } from '@common/security/threat-exception';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { LongListComponent } from '@mobile/blocks/long-list.component';
import { NavigationTabsComponent } from '@mobile/blocks/navigation-tabs.component';
import { SlidingRowDirective } from '@mobile/blocks/sliding-row.directive';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { SecurityTabEnum, SecurityTabPageBase } from '../security-tab-page-base';
import { ThreatExceptionsService } from '../threat-exceptions.service';
import { ThreatListRowItemComponent } from '../threat-list-row-item.component';

/** The exceptions that users have created to allow or block certain threats. */
@Component({
  selector: 'app-threat-exception-list',
  imports: [
    PAGE_PARTS,
    EmptyStateComponent,
    LongListComponent,
    NavigationTabsComponent,
    SlidingRowDirective,
    ThreatListRowItemComponent,
  ],
  template: `
    <header id="threat-exception-list-page-header">
      <app-header [headerOptions]="headerOptions" />
      <app-navigation-tabs [selectTabs]="topNavigationTabs" [selectedTabId]="selectedTabId" />
    </header>
    <ion-content [scrollY]="false">
      @if (!threatExceptionList) {
        <app-pending-state [loadState]="loadState" />
      } @else if (threatExceptionList.length) {
        <app-long-list [items]="threatExceptionList" [rowHeight]="4.125">
          <ng-template let-exception>
            <div role="listitem" appSlidingRow>
              <app-threat-list-row-item [threat]="exception" (chosen)="onSelectedThreat(exception)" />
              @if (exceptions.hasPermissionToDelete()) {
                <div row-actions>
                  <button
                    type="button"
                    [attr.aria-label]="
                      'global-common.action-for'
                        | translate
                          : {
                              action: 'security.threat-exceptions.details.label-remove-exception' | translate,
                              name: exception.description,
                            }
                    "
                    (click)="onRemoveException(exception)"
                  >
                    <i aria-hidden="true" class="qv-trash"></i>
                  </button>
                </div>
              }
            </div>
          </ng-template>
        </app-long-list>
      } @else {
        <app-empty-state iconClass="qv-threat-exception" title="security.threat-exceptions.text-empty-list" />
      }
    </ion-content>
  `,
})
export class ThreatExceptionListPage extends SecurityTabPageBase {
  protected readonly exceptions = inject(ThreatExceptionsService);

  protected readonly titleKey = 'security.threat-exceptions.title';
  protected readonly selectedTabId = SecurityTabEnum.THREAT_EXCEPTIONS;

  protected onSelectedThreat({ id }: ThreatException) {
    void this.navController.navigateForward(
      `${this.sitePath}/security/threat-exception-overview/${encodeURIComponent(id)}`,
    );
  }

  protected onRemoveException(exception: ThreatException) {
    SlidingRowDirective.close();
    this.exceptions.remove(exception);
  }
}
