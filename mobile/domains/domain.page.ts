import { Component, inject, OnDestroy } from '@angular/core';
import { YorbPermissionsDatasource } from '@common/access/permissions.datasource';
import { YorbPermissionsService } from '@common/access/permissions.service';
import { AlertDatasource } from '@common/alerts/alert.datasource';
import { CombinedAlertDatasource } from '@common/alerts/combined-alert.datasource';
import { SelectedDomainService, SelectedYorbService } from '@common/backend/selected-entities';
import { DomainDashboardDatasource } from '@common/domains/domain-dashboard.datasource';
import { DomainDetailsDatasource } from '@common/domains/domain-details.datasource';
import { PoliciesDatasource } from '@common/policies/policies.datasource';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { ThemingService } from '@mobile/shell/theming.service';

/** The parent of all pages of a domain. Provides repositories that read from the domain instead of a site. */
@Component({
  selector: 'app-domain',
  imports: [IonRouterOutlet],
  providers: [
    AlertDatasource,
    CombinedAlertDatasource,
    DomainDashboardDatasource,
    DomainDetailsDatasource,
    PoliciesDatasource,
    SelectedYorbService,
    YorbPermissionsDatasource,
    YorbPermissionsService,
  ],
  template: '<ion-router-outlet [swipeGesture]="false" />',
})
export class DomainPage implements OnDestroy {
  private readonly selectedDomainService = inject(SelectedDomainService);
  private readonly domainId = this.selectedDomainService.getSelectedId();

  constructor() {
    inject(ThemingService).enableLightTheme();
    inject(YorbPermissionsService).init();
    for (const datasource of [
      inject(DomainDashboardDatasource),
      inject(PoliciesDatasource),
      inject(CombinedAlertDatasource),
    ])
      datasource.setAsDomainRelated(false);
    inject(DomainDetailsDatasource).forceRefresh();
  }

  ngOnDestroy() {
    this.selectedDomainService.clearIfSelected(this.domainId);
  }
}
