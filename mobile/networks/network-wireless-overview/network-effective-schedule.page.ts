import { Component, inject } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import { EffectivePolicySchedule } from '@common/policies/effective-policy-schedule';
import { PolicyDisplayText } from '@common/policies/policy-display-text';
import { WeeklyScheduleFormatter } from '@common/schedules/weekly-schedule-formatter';
import { IonButton } from '@ionic/angular/ion-button';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { WIRELESS_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { PoliciesRoutePathEnum, PolicyDetailsRoutePathEnum } from '@mobile/site/route-paths';
import { WirelessNetworkService } from '@mobile/site/wireless-network.service';
import { TranslateService } from '@ngx-translate/core';
import { filter, map } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** The schedule that a policy sets for a wireless network. It can only be changed in the policy. */
@Component({
  selector: 'app-network-effective-schedule',
  imports: [PAGE_PARTS, EmptyStateComponent, IonButton, StaticFieldComponent],
  providers: [WIRELESS_NETWORK_EDITOR],
  template: `
    <header id="network-effective-policy-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="network-effective-policy-page-content">
      @if (effectivePolicyData; as data) {
        @if (readonly) {
          <app-static-field label="policies.label-controlled-by" [text]="data.name" />
        } @else {
          <app-static-field
            label="policies.label-controlled-by"
            [items]="[{ text: data.name, anchorProps: { routerLink: policyAddress(data.id) } }]"
          />
        }
        <app-section-separator [text]="data.title">
          <ul role="list" class="rows">
            @for (row of data.schedule; track row.day) {
              <li>
                <div class="plain-row">
                  <div>{{ row.day }}</div>
                  <span class="description-grayed">{{ row.description }}</span>
                </div>
              </li>
            }
          </ul>
        </app-section-separator>
      } @else {
        <app-empty-state iconClass="qv-schedule-play" title="network-overview.schedule.empty-state.description">
          @if (!readonly) {
            <ion-button fill="outline" (click)="goToPolicies()">{{
              'network-overview.schedule.empty-state.label-view-policies' | translate
            }}</ion-button>
          }
        </app-empty-state>
      }
    </ion-content>
  `,
  styles: `
    .plain-row > div {
      flex: none;
    }
    span {
      flex: 1;
      text-align: end;
      /* two time ranges of a day, each on its own line */
      text-wrap: balance;
    }
  `,
})
export class NetworkEffectiveSchedulePage {
  private readonly navController = inject(NavController);
  private readonly translateService = inject(TranslateService);
  private readonly wiredNetworkDatasource = inject(WiredNetworkDatasource);
  private readonly service = inject(WirelessNetworkService);
  private readonly siteId = inject(SelectedSiteService).getSelectedId();
  private readonly policiesAddress = sitePath(this.siteId, 'policies');
  private readonly screen = injectScreenVisibility();

  protected readonly headerOptions = this.service.getSubPageHeader('schedules.section-schedule.title');
  /**
   * Whether the editor has unsaved changes. The page then has no links to policies: following a link would discard the
   * changes.
   */
  protected readonly readonly = this.service.hasChanges();
  protected effectivePolicyData = this.describe(this.service.originalNetwork.networkActivationEffectivePolicy);

  constructor() {
    const { id } = this.service.originalNetwork;
    const network = this.wiredNetworkDatasource.getPeriodicallyNonNull().pipe(
      map(container => container.getWireless().find(one => one.id === id)),
      filter(one => !!one),
    );
    this.screen.whileVisible(() =>
      network.subscribe(
        ({ networkActivationEffectivePolicy }) =>
          (this.effectivePolicyData = this.describe(networkActivationEffectivePolicy)),
      ),
    );
    this.wiredNetworkDatasource.forceRefresh(false);
  }

  protected policyAddress(id: string) {
    return sitePath(this.siteId, 'policies', PoliciesRoutePathEnum.DETAILS, id, PolicyDetailsRoutePathEnum.DETAILS);
  }

  protected goToPolicies() {
    void this.navController.navigateForward(this.policiesAddress);
  }

  private describe(effective?: EffectivePolicySchedule) {
    if (!effective) return undefined;
    const { policy, weekSchedule } = effective;
    return {
      id: policy.id,
      name: PolicyDisplayText.getName(policy, this.translateService),
      title: weekSchedule.isInverted
        ? 'schedules.section-operating-hours.label-inactive-hours'
        : 'schedules.section-operating-hours.label-operating-hours',
      schedule: Array.from(weekSchedule.schedulePerWeekdayMap, ([day, range]) => ({
        day: day.getStr(),
        description: WeeklyScheduleFormatter.getFormattedTimeRange(this.translateService, range),
      })),
    };
  }
}
