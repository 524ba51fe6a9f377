import { inject, Injectable } from '@angular/core';
import { Alert } from '@common/alerts/alert';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { Site } from '@common/sites/site';
import { NavigationEntityKind } from '@mobile/site/navigation.service';

export interface AlertSourceRouting {
  alertSourceName: string;
  alertSourceType: NavigationEntityKind;
  alertSourceId: string;
}

/** Finds the entity that caused an alert, and the route to its page. */
@Injectable()
export class AlertsSourceService {
  private readonly selectedSiteService = inject<SelectedSiteService<Site>>(SelectedSiteService);

  getAlertSourceRouting(alert: Alert): AlertSourceRouting {
    const { clientId, stackId, wanId, devicesData } = alert;
    if (clientId) return routing(NavigationEntityKind.CLIENT, clientId, alert.clientName);
    if (stackId) return routing(NavigationEntityKind.STACK, stackId, alert.stackName);
    if (wanId) return routing(NavigationEntityKind.WAN, wanId, alert.wanName);
    if (devicesData.length) return routing(NavigationEntityKind.DEVICE, devicesData[0].deviceId, alert.deviceNameStr);
    const site = this.selectedSiteService.getSelected();
    return routing(NavigationEntityKind.SITE, site?.id || alert.siteId, site?.getName() || alert.siteName);
  }
}

function routing(alertSourceType: NavigationEntityKind, alertSourceId = '', alertSourceName = ''): AlertSourceRouting {
  return { alertSourceType, alertSourceId, alertSourceName };
}
