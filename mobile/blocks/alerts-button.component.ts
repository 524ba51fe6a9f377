import { Component, computed, inject, input, signal } from '@angular/core';
import { AlertList } from '@common/alerts/alert-list';
import { AlertTypeEnum } from '@common/alerts/alert-type-enum';
import { CombinedAlertDatasource } from '@common/alerts/combined-alert.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { NavigationService } from '@mobile/site/navigation.service';
import { TranslatePipe } from '@ngx-translate/core';

/** The bell with the number of active alerts, in the colour of the most severe one. */
@Component({
  selector: 'app-alerts-button',
  imports: [TranslatePipe],
  templateUrl: './alerts-button.component.html',
  styleUrl: './alerts-button.component.scss',
})
export class AlertsButtonComponent {
  private readonly navController = inject(NavController);
  private readonly navigationService = inject(NavigationService);
  private readonly alertList = signal<AlertList | undefined>(undefined, { equal: () => false });

  readonly alwaysShowAlerts = input<boolean>();

  constructor() {
    const alerts = inject(CombinedAlertDatasource).getPeriodicallyNonNull();
    injectScreenVisibility().whileVisible(() => alerts.subscribe(list => this.alertList.set(list)));
  }

  protected readonly severity = computed(() => this.alertList()?.highestAlertSeverity);

  /**
   * The number on the bell. Outside a site or a domain, the bell can't open the alert about a new version of the
   * application, so that alert doesn't count.
   */
  protected readonly count = computed(() => {
    const count = this.alertList()?.activeAlertsTotalCount ?? 0;
    return this.hasSelection() || !this.findAlert(AlertTypeEnum.NEW_APP_AVAILABLE) ? count : count - 1;
  });

  protected showAlerts() {
    const takeover = this.findAlert(AlertTypeEnum.YORB_TAKEOVER_REQUEST);
    if (!takeover) this.navigationService.navigateToAlerts();
    else if (this.navigationService.siteId) this.navigationService.navigateToAlertDetails(takeover.id);
    else void this.navController.navigateForward('/administration/msp-takeover');
  }

  private hasSelection() {
    return Boolean(this.navigationService.siteId ?? this.navigationService.domainId);
  }

  private findAlert(type: AlertTypeEnum) {
    return this.alertList()
      ?.getSortedAlertList()
      .find(alert => alert.type === type);
  }
}
