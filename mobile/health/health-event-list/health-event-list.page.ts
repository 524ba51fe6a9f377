import { Component, inject } from '@angular/core';
import { EventsDatasource } from '@common/health/events.datasource';
import { SiteEvent } from '@common/health/site-event';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { LongListComponent } from '@mobile/blocks/long-list.component';
import { NavigationTabsComponent } from '@mobile/blocks/navigation-tabs.component';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { SystemHealthPageBase, SystemHealthTab } from '../system-health-page-base';

/**
 * The events of the site, latest first. Polling ends when the user opens an event or the software update, so that the
 * list is unchanged when the user returns.
 */
@Component({
  selector: 'app-health-event-list',
  imports: [PAGE_PARTS, EmptyStateComponent, LongListComponent, NavigationTabsComponent],
  // provided here, so that each new page loads the events again
  providers: [EventsDatasource],
  templateUrl: './health-event-list.page.html',
  styleUrl: './health-event-list.page.scss',
})
export class HealthEventListPage extends SystemHealthPageBase {
  private readonly eventsDatasource = inject(EventsDatasource);

  protected readonly selectedTabId = SystemHealthTab.EVENT_LIST;
  protected events?: SiteEvent[];
  protected isSoftwareUpdateNeeded = false;
  protected readonly loadState = this.screen.watch(this.eventsDatasource);
  private isFrozen = false;

  constructor() {
    super();
    this.screen.whileVisible(() => {
      if (this.isFrozen) return undefined;
      return this.eventsDatasource.getPeriodicallyNonNull().subscribe(list => {
        this.events = list.getEvents();
        this.isSoftwareUpdateNeeded = list.isSoftwareUpdateNeeded;
      });
    });
  }

  protected onSelectedEvent({ id }: SiteEvent) {
    return this.open(`system-health/health-event-details/${encodeURIComponent(id)}`);
  }

  protected async open(path: string) {
    this.isFrozen = await this.navController.navigateForward(`${this.sitePath}/${path}`);
  }
}
