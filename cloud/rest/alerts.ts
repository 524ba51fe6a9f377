/** Endpoints for the alerts of a site, and for alerts that concern the user's account. */
import { ApiAlertType } from '@common/wire/health';
import { type Alert, alertRecord } from '../model/alerts';
import type { Site } from '../model/sites';
import { maintenanceRecord } from './maintenance';
import { listOf, type Rest } from './rest';

export function alerts(rest: Rest): void {
  rest.site.get('alerts', ({ site }) => listOf(site.alerts.map(alert => alertRecord(withMaintenance(site, alert)))));

  rest.account.get('globalAlerts', ({ model, account }) => {
    const takeover = model.takeovers.get(account.email);
    return listOf(takeover ? [alertRecord(takeover.alert)] : []);
  });
}

/** Adds the planned installation time to an alert about new software. */
function withMaintenance(site: Site, alert: Alert): Alert {
  if (alert.type !== ApiAlertType.NewSoftwareAvailable) return alert;
  return { ...alert, alertTypeProperties: { ...alert.alertTypeProperties, maintenanceInfo: maintenanceRecord(site) } };
}
