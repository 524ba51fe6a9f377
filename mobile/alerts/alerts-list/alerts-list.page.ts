import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Alert } from '@common/alerts/alert';
import { AlertEntityFilter, AlertFilterDef } from '@common/alerts/alert-entity-filter';
import { AlertFormatterService } from '@common/alerts/alert-formatter.service';
import { CombinedAlertDatasource } from '@common/alerts/combined-alert.datasource';
import { RestDatasource } from '@common/backend/rest.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { SubBannerComponent } from '@mobile/blocks/sub-banner.component';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { NavigationService } from '@mobile/site/navigation.service';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** The current and past alerts of the site or domain, or of one of its devices. */
@Component({
  selector: 'app-alerts-list',
  imports: [PAGE_PARTS, EmptyStateComponent, SubBannerComponent],
  templateUrl: './alerts-list.page.html',
  styleUrl: './alerts-list.page.scss',
})
export class AlertsListPage {
  private readonly combinedAlertDatasource = inject(CombinedAlertDatasource);
  private readonly navController = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  protected readonly alertFormatter = inject(AlertFormatterService);

  private readonly alertFilterDef = injectNavigationState<{ alertFilter: AlertFilterDef }>().alertFilter;
  protected readonly alertFilter = this.alertFilterDef && new AlertEntityFilter(this.alertFilterDef);
  protected readonly headerOptions = {
    headerTitleKey: 'alerts-list.title',
    backButtonDefaultHref: `/${inject(NavigationService).getBaseRoute()}home`,
  };
  alertsList?: Alert[];
  protected readonly loadState = injectScreenVisibility().read(this.combinedAlertDatasource, list =>
    this.updateAlerts(list.getSortedAlertList()),
  );

  openDetails({ id }: Alert) {
    const state = this.alertFilterDef && { alertFilter: this.alertFilterDef };
    void this.navController.navigateForward(['../alert-details', id], { relativeTo: this.route, state });
  }

  /**
   * Updates the alerts in place as long as the list contains the same alerts, so that its rows aren't created again.
   */
  private updateAlerts(sorted: Alert[]) {
    const alerts = this.alertFilter?.applyFilter(sorted) ?? sorted;
    if (
      alerts.length !== this.alertsList?.length ||
      RestDatasource.refreshData(this.alertsList, alerts, ['title'], true)
    )
      this.alertsList = [...alerts];
  }
}
