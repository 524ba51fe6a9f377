import { Component, inject } from '@angular/core';
import type { ScheduleContainer } from '@common/schedules/schedule-container';
import { ScheduleFormatter } from '@common/schedules/schedule-formatter';
import { SchedulesDatasource } from '@common/schedules/schedules.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { UpdateRequiredComponent } from '@mobile/blocks/update-required.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectGoTo } from '@mobile/site/inject-go-to';
import { injectPermission } from '@mobile/site/inject-permission';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { SchedulesRoutePathEnum } from '@mobile/site/route-paths';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../../blocks/page-parts';

/** The schedules of a site, which its policies can use. */
@Component({
  selector: 'app-schedule-list',
  imports: [PAGE_PARTS, EmptyStateComponent, LinkItemBlockComponent, UpdateRequiredComponent],
  template: `
    <header><app-header [headerOptions]="headerOptions" /></header>
    <ion-content>
      @if (!schedules) {
        <app-pending-state [loadState]="loadState" />
      } @else if (schedules.isApiVersionIncompatible) {
        <app-update-required />
      } @else {
        @for (row of rows; track row.id) {
          <app-link-item-block
            [label]="row.name"
            [descriptiveLabel]="row.formatter.getScheduleStateDescription()"
            [testId]="'schedule-' + row.id"
            (click)="open(row.id)"
          />
        } @empty {
          <app-empty-state iconClass="qv-clock" title="schedules.text-empty-list" />
        }
        @if (schedules.canAddNewEntities && canCreate()) {
          <button
            type="button"
            slot="fixed"
            class="add-button"
            data-testid="schedule-create-button"
            [attr.aria-label]="'schedules.create.title' | translate"
            (click)="create()"
          >
            <i aria-hidden="true" class="qv-add"></i>
          </button>
        }
      }
    </ion-content>
  `,
})
export class ScheduleListPage {
  private readonly schedulesDatasource = inject(SchedulesDatasource);
  protected readonly canCreate = injectPermission(ApiSitePermission.SchedulesCreateAll);
  private readonly translateService = inject(TranslateService);
  private readonly goTo = injectGoTo();

  protected readonly headerOptions: HeaderOptions = {
    headerTitleKey: 'schedules.title',
    backButtonDefaultHref: injectSitePath('home'),
    hasAlertsButton: true,
  };
  protected schedules?: ScheduleContainer;
  protected rows: ReturnType<ScheduleListPage['toRows']> = [];
  protected readonly loadState = injectScreenVisibility().read(this.schedulesDatasource, schedules => {
    this.schedules = schedules;
    this.rows = this.toRows(schedules);
  });

  ionViewWillEnter() {
    if (this.schedules) this.schedulesDatasource.forceRefresh(false);
  }

  protected open(id: string) {
    this.goTo('..', SchedulesRoutePathEnum.DETAILS, id);
  }

  protected create() {
    this.goTo('..', SchedulesRoutePathEnum.CREATE);
  }

  private toRows(schedules: ScheduleContainer) {
    return schedules.getSortedEntities().flatMap(schedule => {
      const { id, name } = schedule;
      const active = schedule.getActiveSchedule();
      return active ? [{ id, name, formatter: new ScheduleFormatter(this.translateService, active) }] : [];
    });
  }
}
