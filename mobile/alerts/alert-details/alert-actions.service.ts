import { inject, Injectable } from '@angular/core';
import { Alert } from '@common/alerts/alert';
import { CombinedAlertDatasource } from '@common/alerts/combined-alert.datasource';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { entityDeletedMessage, NotificationDisplayService } from '@common/backend/notification-display.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { DeviceStackList } from '@common/devices/device-stack-list';
import { DeviceStackDatasource } from '@common/devices/device-stack.datasource';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { YorbTakeoverDatasource } from '@common/sites/yorb-takeover.datasource';
import { TranslateService } from '@ngx-translate/core';
import { lastValueFrom, Observable, switchMap, tap } from 'rxjs';

/** The actions that an alert offers, such as accepting a changed stack. After an error, the user can try again. */
@Injectable()
export class AlertActionsService {
  private readonly combinedAlertDatasource = inject(CombinedAlertDatasource);
  private readonly deviceStackDatasource = inject(DeviceStackDatasource);
  private readonly inventoryDatasource = inject(InventoryDatasource);
  private readonly yorbTakeoverDatasource = inject(YorbTakeoverDatasource);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly translateService = inject(TranslateService);
  private readonly logger = inject(Logger);
  /** The alerts whose action is in progress, by ID. */
  private readonly pendingAlerts = new Map<string, Alert>();

  /**
   * Marks the alerts whose action is still in progress. Call this after each poll, because a poll creates new objects
   * for all alerts.
   */
  restorePending(alerts: readonly Alert[]) {
    for (const alert of alerts) if (this.pendingAlerts.has(alert.id)) this.markPending(alert);
  }

  /** Saves the detected topology of the stack as the desired one. */
  async acknowledgeStackTopology(alert: Alert) {
    this.combinedAlertDatasource.suspendPeriodical();
    // remember the site, because the user may open another one before the second request is sent
    const siteId = this.selectedSiteService.getSelectedId();
    const request = this.deviceStackDatasource
      .getOnce({ handleError: true })
      .pipe(switchMap(stacks => this.deviceStackDatasource.update(withDetectedTopology(stacks, alert), { siteId })));
    const isDone = await this.sendAction(alert, request);
    this.combinedAlertDatasource.resumePeriodical();
    if (isDone) this.combinedAlertDatasource.forceRefresh();
  }

  async confirmChangeOfUplinkType(alert: Alert) {
    const isDone = await this.sendAction(
      alert,
      this.inventoryDatasource.confirmUplinkConnectionType(alert.getFirstDeviceId() ?? ''),
    );
    if (isDone) this.combinedAlertDatasource.forceRefresh();
  }

  async answerSiteTakeover(alert: Alert, isAccepted: boolean): Promise<'done' | 'deleted' | 'failed'> {
    const takeover = this.yorbTakeoverDatasource;
    const request = isAccepted
      ? takeover.acceptMspTakeoverRequest([this.selectedSiteService.getSelectedId() ?? ''])
      : takeover.denyMspTakeoverRequest();
    let isDeleted = false;
    const isDone = await this.sendAction(
      alert,
      request.pipe(tap({ error: (error: unknown) => (isDeleted = ConnectivityIssueService.isNotFoundError(error)) })),
    );
    if (isDeleted)
      this.notificationDisplayService.showNotification(
        entityDeletedMessage(this.translateService.instant('msp-takeover.title') as string),
      );
    this.combinedAlertDatasource.forceRefresh();
    return isDone ? 'done' : isDeleted ? 'deleted' : 'failed';
  }

  private async sendAction(alert: Alert, request: Observable<unknown>): Promise<boolean> {
    this.markPending(alert);
    try {
      await lastValueFrom(request, { defaultValue: undefined });
      return true;
    } catch (error) {
      this.logger.error(`Failed to send the response to alert ${alert.id}: ${describeError(error)}`);
      this.pendingAlerts.get(alert.id)!.isActionRequested = false;
      return false;
    } finally {
      this.pendingAlerts.delete(alert.id);
    }
  }

  private markPending(alert: Alert) {
    alert.isActionRequested = true;
    this.pendingAlerts.set(alert.id, alert);
  }
}

function withDetectedTopology(stacks: DeviceStackList, { id, detectedStackRedundancyTopology }: Alert) {
  const stack = stacks.findStackByAlertId(id);
  if (!stack || !detectedStackRedundancyTopology) throw new Error(`No stack has the alert ${id} any more`);
  const copy = copyToEdit(stack);
  copy.config.desiredRedundancyTopology = detectedStackRedundancyTopology;
  return copy;
}
