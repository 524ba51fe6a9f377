import { Component } from '@angular/core';
import { Alert } from '@common/alerts/alert';
import { AlertList } from '@common/alerts/alert-list';
import { CombinedAlertDatasource } from '@common/alerts/combined-alert.datasource';
import { ApiAlertSeverity } from '@common/wire/health';
import { HeaderComponent } from '@mobile/blocks/header.component';
import { of } from 'rxjs';

function alertsOf(severity: string, count: number) {
  const alerts = Array.from({ length: count }, (_, id) =>
    Alert.fromReply({ id: String(id), type: 'deviceDown', severity }),
  );
  return {
    provide: CombinedAlertDatasource,
    useValue: { getPeriodicallyNonNull: () => of(new AlertList(alerts.filter(alert => !!alert))) },
  };
}

const TEMPLATE = `<app-header [headerOptions]="{ headerTitleKey: 'Home', hasAlertsButton: true, alwaysShowAlerts: true, hideBackButton: true }" />`;

@Component({ selector: 'app-no-alerts', imports: [HeaderComponent], template: TEMPLATE, providers: [alertsOf('', 0)] })
class NoAlertsComponent {}

@Component({
  selector: 'app-info-alerts',
  imports: [HeaderComponent],
  template: TEMPLATE,
  providers: [alertsOf(ApiAlertSeverity.Info, 1)],
})
class InfoAlertsComponent {}

@Component({
  selector: 'app-minor-alerts',
  imports: [HeaderComponent],
  template: TEMPLATE,
  providers: [alertsOf(ApiAlertSeverity.Minor, 12)],
})
class MinorAlertsComponent {}

@Component({
  selector: 'app-major-alerts',
  imports: [HeaderComponent],
  template: TEMPLATE,
  providers: [alertsOf(ApiAlertSeverity.Major, 120)],
})
class MajorAlertsComponent {}

@Component({
  selector: 'app-alerts-button-demo',
  imports: [InfoAlertsComponent, MajorAlertsComponent, MinorAlertsComponent, NoAlertsComponent],
  template: '<app-no-alerts /><app-info-alerts /><app-minor-alerts /><app-major-alerts />',
})
export default class AlertsButtonDemo {}
