import { inject, Injectable } from '@angular/core';
import { PermissionsService } from '@common/access/permissions.service';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { SecurityThreatEvent } from '@common/security/security-threat-event';
import { SecurityThreatEventsDatasource } from '@common/security/security-threat-events.datasource';
import { SecurityThreatExceptionsDatasource } from '@common/security/security-threat-exceptions.datasource';
import { ThreatException } from '@common/security/threat-exception';
import { ApiSitePermission } from '@common/wire/access';

/** Lets through what was stopped, or stops what was let through, and takes that back. Failures are told by the repository. */
@Injectable({ providedIn: 'root' })
export class ThreatExceptionsService {
  private readonly securityThreatExceptionsDatasource = inject(SecurityThreatExceptionsDatasource);
  private readonly securityThreatEventsDatasource = inject(SecurityThreatEventsDatasource);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly permissionsService = inject(PermissionsService);

  hasPermissionToAdd() {
    return this.permissionsService.has(ApiSitePermission.SecurityThreatExceptionsCreateAll);
  }

  hasPermissionToDelete() {
    return this.permissionsService.has(ApiSitePermission.SecurityThreatExceptionsDeleteAll);
  }

  add(threat: SecurityThreatEvent) {
    const messageKey = threat.canAddBlockException() ? 'security.threats.success-notification-blocked' : 'security.threats.success-notification-allowed';
    this.securityThreatExceptionsDatasource.create(threat).subscribe({ next: () => this.onDone(messageKey, threat.description), error: () => undefined });
  }

  remove(exception: ThreatException) {
    this.securityThreatExceptionsDatasource
      .delete(exception)
      .subscribe({ next: () => this.onDone('security.threat-exceptions.success-notification-removed', exception.description), error: () => undefined });
  }

  private onDone(messageKey: string, entityName: string) {
    this.notificationDisplayService.showNotification({ messageKey, templateReplaceMapping: { entityName }, delayedHide: true });
    this.securityThreatExceptionsDatasource.forceRefresh(false);
    this.securityThreatEventsDatasource.forceRefresh(false);
  }
}
