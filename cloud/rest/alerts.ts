/** What is or was wrong on a site, or with the account as a whole. */
import { alertRecord } from '../model/alerts';
import { listOf, type Rest } from './rest';

export function alerts(rest: Rest): void {
  rest.site.get('alerts', ({ site }) => listOf(site.alerts.map(alertRecord)));

  rest.account.get('globalAlerts', ({ model, account }) => {
    const takeover = model.takeovers.get(account.email);
    return listOf(takeover ? [alertRecord(takeover.alert)] : []);
  });
}
