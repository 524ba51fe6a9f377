import { Directive, inject, OnDestroy } from '@angular/core';
import { TEXT_BOLD_CLASS } from '@common/core/formatted-text';
import type { CountryEnum } from '@common/core/country-enum';
import { ExtendNetworkDatasource } from '@common/networks/extend-network.datasource';
import { BleOnboardingStateEnum } from '@common/onboarding/ble-onboarding-state-enum';
import { DetectedDeviceDatasource } from '@common/onboarding/detected-device.datasource';
import { PotentialSiteRequest } from '@common/onboarding/onboarding-requests';
import { PotentialDevice } from '@common/onboarding/potential-device';
import { WorkflowTypeEnum } from '@common/onboarding/workflow-steps';
import type { WarningRowOptions } from '@mobile/blocks/warning-row.component';
import { PhoneScreen } from '@mobile/native/phone-screen';
import { BleService } from '@mobile/shell/ble.service';
import { filter, map, Observable, Subscription, tap } from 'rxjs';

import { MobileStepBaseService } from '../wizard/mobile-step-base.service';

export enum ScanTypeEnum {
  Manual,
  /** The devices that are already on the site search for new ones. */
  QVDP,
  BLE,
}

export const searchTextFor = (identifier: string) => ({
  textTemplate: 'add-devices.search.empty-search-description',
  replace: { entityName: { text: identifier.toUpperCase(), className: TEXT_BOLD_CLASS } },
});

/** Runs the search that the user has selected, and writes its results into the wizard's form. */
@Directive()
export abstract class DetectedDevicePollingBase implements OnDestroy {
  protected readonly stepBaseService = inject(MobileStepBaseService);
  protected readonly bluetoothService = inject(BleService);
  private readonly phoneScreen = inject(PhoneScreen);
  private readonly detectedDeviceDatasource = inject(DetectedDeviceDatasource);
  private readonly extendNetworkDatasource = inject(ExtendNetworkDatasource);

  currentScanType = ScanTypeEnum.Manual;
  /** Problems with devices that were detected over Bluetooth. */
  bleErrors: BleOnboardingStateEnum[] = [];
  protected hasDeviceWarningErrorMessage = false;
  protected deviceTimeoutBanner?: WarningRowOptions;
  private isFirstCycle = true;
  private search = new Subscription();

  get editForm() {
    return this.stepBaseService.addDevicesForm;
  }

  get deviceList(): readonly PotentialDevice[] {
    return this.editForm?.stepSearchControls.devices.value ?? [];
  }

  ngOnDestroy() {
    this.stopPolling();
  }

  startPolling(regulatoryDomain?: CountryEnum, clonedSiteId?: string) {
    this.stopPolling();
    void this.phoneScreen.keepAwake();
    const found =
      this.currentScanType === ScanTypeEnum.QVDP
        ? this.pollSite()
        : this.pollFoundDevices(regulatoryDomain, clonedSiteId);
    // while the user opens another site, the devices near that site arrive, too
    const isSameSite = this.extendNetworkDatasource.createSelectionCheck();
    this.search = found.pipe(filter(isSameSite)).subscribe(devices => this.setDetectedDevices(devices));
  }

  stopPolling() {
    this.search.unsubscribe();
    void this.phoneScreen.allowSleep();
  }

  private pollFoundDevices(regulatoryDomain?: CountryEnum, clonedSiteId?: string) {
    const poll = (detectedDevices: PotentialDevice[]) =>
      this.pollDetection(new PotentialSiteRequest({ detectedDevices, regulatoryDomain, clonedSiteId }));
    if (this.currentScanType === ScanTypeEnum.BLE) return this.scan(poll);
    const device = PotentialDevice.fromIdentifier(this.editForm?.stepSetupControls.serialNumber?.value ?? '');
    return poll(device ? [device] : []);
  }

  private setDetectedDevices(devices: PotentialDevice[]) {
    this.editForm?.stepSearchControls.devices.setValue(devices);
    if (!this.isFirstCycle) this.initDeviceTimeoutBanner(!devices.length);
    this.isFirstCycle = false;
  }

  private initDeviceTimeoutBanner(isShown: boolean) {
    this.deviceTimeoutBanner = isShown
      ? {
          testId: 'add-devices-discovery-timeout-warning-banner',
          text: 'add-devices.search.error.DISCOVERY_TIMEOUT',
          anchor: {
            text: 'global-common.troubleshooting-link-label',
            anchorProps: { routerLink: ['/help', 'help-lights'] },
          },
        }
      : undefined;
  }

  private scan(poll: (devices: PotentialDevice[]) => Observable<PotentialDevice[]>) {
    this.bleErrors = [];
    return this.bluetoothService.scanUntilUsable(
      devices => {
        this.bleErrors = [...this.bluetoothService.detectedDevicesWithIssues.keys()];
        return poll(devices);
      },
      // the user may switch off a device that can't be added: only another scan notices that
      detected => detected.length > 0 && !this.hasDeviceWarningErrorMessage,
    );
  }

  private pollDetection(request: PotentialSiteRequest): Observable<PotentialDevice[]> {
    const datasource =
      this.stepBaseService.currentWorkFlowType === WorkflowTypeEnum.ExtendNetwork
        ? this.extendNetworkDatasource
        : this.detectedDeviceDatasource;
    return datasource.detectPotentialDevicesPeriodically(request).pipe(
      map(({ ignoredDevices, potentialSite }) => {
        this.hasDeviceWarningErrorMessage = ignoredDevices.length > 0;
        if (potentialSite && this.editForm) this.editForm.maxDevicesNumber = potentialSite.deviceNumberLimit;
        return [...ignoredDevices, ...(potentialSite?.deviceList ?? []), ...(potentialSite?.deviceStackList ?? [])];
      }),
    );
  }

  private pollSite(): Observable<PotentialDevice[]> {
    const isExtendNetworkOutdoor = this.editForm?.stepSetupControls.shouldExtendOutdoor?.value;
    this.extendNetworkDatasource.forceRefresh();
    return this.extendNetworkDatasource.getPeriodicallyNonNull({ isExtendNetworkOutdoor }).pipe(
      map(response => response.getExtendNetwork()),
      tap(({ ignoredDevices }) => (this.hasDeviceWarningErrorMessage = ignoredDevices.length > 0)),
      map(({ availableDevices, availableDeviceStacks, ignoredDevices }) => [
        ...availableDevices,
        ...availableDeviceStacks,
        ...ignoredDevices,
      ]),
    );
  }
}
