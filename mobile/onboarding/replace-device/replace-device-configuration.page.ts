import { Component, inject, OnDestroy } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { endWithoutConnection, hasNoResponse, recoverLostResponse } from '@common/backend/lost-response';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { ReplaceDeviceDatasource } from '@common/devices/replace-device.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { PlatformService } from '@mobile/shell/platform.service';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { catchError, delayWhen, first, ReplaySubject, Subscription, switchMap, throwError, timer } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { MobileStepBaseService } from '../wizard/mobile-step-base.service';
import { WIZARD } from '../wizard/shared-by-wizard';
import { ReplaceDeviceStepEnum, ReplaceDeviceStepService } from './replace-device-step.service';

const WAIT_LIMIT_MS = 90_000;
/** Long enough to read the page. */
const MIN_DISPLAY_MS = 5000;

/**
 * Replaces the device and waits until the new one is up. Meanwhile, the user can only open the alerts. If the
 * replacement finishes while they are open, the wizard continues when the user returns.
 */
@Component({
  selector: 'app-replace-device-configuration',
  imports: [PAGE_PARTS, LoadingSpinnerComponent],
  providers: [WIZARD],
  template: `
    <header id="replace-device-configuration-page-header">
      <app-header
        [headerOptions]="{ headerTitleKey: texts + '.title', hideBackButton: true, hasAlertsButton: steps.isGateway }"
      />
    </header>
    <ion-content id="replace-device-configuration-page-content" class="ion-padding">
      <app-loading-spinner
        [message]="texts + '.configuring' | translate: { deviceSerialNumber: device?.serialNumber ?? '' }"
      />
    </ion-content>
  `,
  styles: `
    app-loading-spinner {
      display: flex;
      margin-top: 20vh;
    }
  `,
})
export class ReplaceDeviceConfigurationPage implements OnDestroy {
  protected readonly steps = inject(MobileStepBaseService) as ReplaceDeviceStepService;
  private readonly replaceDeviceDatasource = inject(ReplaceDeviceDatasource);
  private readonly inventoryDatasource = inject(InventoryDatasource);
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly connectivityIssueService = inject(ConnectivityIssueService);
  private readonly navController = inject(NavController);
  private readonly logger = inject(Logger);

  protected readonly texts = this.steps.isGateway ? 'replace-gateway' : 'replace-device';
  protected readonly device = this.steps.cacheData.device;
  private readonly work = new Subscription();
  private readonly outcome = new ReplaySubject<() => unknown>(1);

  constructor() {
    this.steps.setCurrentStep(ReplaceDeviceStepEnum.REPLACE_DEVICE_CONFIGURATION);
    const platformService = inject(PlatformService);
    injectScreenVisibility().whileVisible(() => {
      const running = platformService.disableBackButton();
      running.add(this.outcome.subscribe(navigate => navigate()));
      return running;
    });
    const { oldDevice } = this.steps.cacheData;
    if (oldDevice && this.device) this.replace(oldDevice.id, this.device.macAddress.getValue());
  }

  ngOnDestroy() {
    this.work.unsubscribe();
  }

  private replace(oldDeviceId: string, macAddress: string) {
    const start = Date.now();
    const request = this.replaceDeviceDatasource.replaceDevice(oldDeviceId, macAddress).pipe(
      recoverLostResponse<unknown>(() => this.findNewDevice(macAddress)),
      // the device may have been replaced
      catchError((error: unknown) =>
        hasNoResponse(error) ? this.connectivityIssueService.handleActionError(error) : throwError(() => error),
      ),
    );
    this.work.add(
      request
        .pipe(
          switchMap(() => this.inventoryDatasource.pollDeviceByMac(macAddress, WAIT_LIMIT_MS)),
          delayWhen(() => timer(Math.max(0, MIN_DISPLAY_MS - (Date.now() - start)))),
        )
        .subscribe({ next: () => this.onReplaced(macAddress), error: (error: unknown) => this.onFailed(error) }),
    );
  }

  /** After a lost response, checks whether the new device is already on the site. It may still be starting. */
  private findNewDevice(macAddress: string) {
    return this.inventoryDatasource.getOnce({ isBackground: true, failsIfDenied: true }).pipe(
      endWithoutConnection(),
      first(inventory => inventory.getSortedEntities().some(device => device.macAddress.isSame(macAddress))),
    );
  }

  private onReplaced(macAddress: string) {
    this.logger.debug(`${macAddress} was added successfully to network.`);
    this.capabilitiesService.forceRefresh();
    this.outcome.next(() => void this.steps.nextStep());
  }

  private onFailed(error: unknown) {
    this.logger.error(`Error replacing device: ${describeError(error)}`);
    this.outcome.next(
      () => void this.navController.navigateForward(`${this.steps.baseUrl}/replace-device-error`, { replaceUrl: true }),
    );
  }
}
