import { inject, Injectable } from '@angular/core';
import { PermissionsService } from '@common/access/permissions.service';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { SecurityThreatEvent } from '@common/security/security-threat-event';
import { SecurityThreatEventsDatasource } from '@common/security/security-threat-events.datasource';
import { SecurityThreatExceptionsDatasource } from '@common/security/security-threat-exceptions.datasource';
import { ThreatException } from '@common/security/threat-exception';
import { ApiSitePermission } from '@common/wire/access';
import { ListActions } from '@mobile/shell/list-actions';
import { Observable } from 'rxjs';

/**
 * Creates and removes exceptions, which allow a blocked threat or block an allowed one. The repository displays errors.
 */
@Injectable({ providedIn: 'root' })
export class ThreatExceptionsService {
  private readonly securityThreatExceptionsDatasource = inject(SecurityThreatExceptionsDatasource);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly permissionsService = inject(PermissionsService);
  private readonly actions = new ListActions([
    this.securityThreatExceptionsDatasource,
    inject(SecurityThreatEventsDatasource),
  ]);

  hasPermissionToAdd() {
    return this.permissionsService.has(ApiSitePermission.SecurityThreatExceptionsCreateAll);
  }

  hasPermissionToDelete() {
    return this.permissionsService.has(ApiSitePermission.SecurityThreatExceptionsDeleteAll);
  }

  add(threat: SecurityThreatEvent) {
    const messageKey = threat.canAddBlockException()
      ? 'security.threats.success-notification-blocked'
      : 'security.threats.success-notification-allowed';
    const request = this.securityThreatExceptionsDatasource.create(threat);
    this.submitAction(threat.signatureId, request, messageKey, threat.description);
  }

  remove(exception: ThreatException) {
    this.submitAction(
      exception.id,
      this.securityThreatExceptionsDatasource.delete(exception),
      'security.threat-exceptions.success-notification-removed',
      exception.description,
    );
  }

  /**
   * Sends the request and reports its success. The lists are reloaded even after an error: another user may have made
   * the same change, or only the response was lost.
   */
  private submitAction(signatureId: string, request: Observable<unknown>, messageKey: string, entityName: string) {
    this.actions.run(signatureId, messageKey, request).subscribe({
      next: () =>
        this.notificationDisplayService.showNotification({
          messageKey,
          templateReplaceMapping: { entityName },
          delayedHide: true,
        }),
      error: () => undefined,
    });
  }
}
