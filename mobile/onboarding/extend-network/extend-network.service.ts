import { inject, Injectable } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { HttpConstants } from '@common/backend/http-constants';
import type { CountryEnum } from '@common/core/country-enum';
import type { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { DependenciesService } from '@common/forms/dependencies.service';
import { PageFormEditionService } from '@common/forms/page-form-edition.service';
import { ExtendNetworkDatasource } from '@common/networks/extend-network.datasource';
import { AddDevicesForm, AddedDevices } from '@common/onboarding/add-devices-form';
import { JoinNetworkRequest } from '@common/onboarding/onboarding-requests';
import type { PotentialDevice } from '@common/onboarding/potential-device';
import { PotentialDeviceStack } from '@common/onboarding/potential-device-stack';
import { DeviceAddMethodEnum, DeviceSearchStepEnum } from '@common/onboarding/step-names';
import { WorkflowStep, WorkflowTypeEnum } from '@common/onboarding/workflow-steps';
import type { Site } from '@common/sites/site';
import { sitePath } from '@mobile/app/paths';
import { InventoryService } from '@mobile/site/inventory.service';
import { firstValueFrom, map, Observable, timeout } from 'rxjs';

import { MobileStepBaseService } from '../wizard/mobile-step-base.service';
import { permissionSteps } from '../wizard/permission-steps';

const EXTEND_NETWORK = 'extendNetwork';

/** Adds devices to the open site. */
@Injectable()
export class ExtendNetworkService extends MobileStepBaseService {
  override readonly formEditService = inject<PageFormEditionService<AddDevicesForm>>(PageFormEditionService);
  private readonly dependenciesService = inject(DependenciesService);
  private readonly extendNetworkDatasource = inject(ExtendNetworkDatasource);
  private readonly inventoryDatasource = inject(InventoryDatasource);
  private readonly inventoryService = inject(InventoryService);
  private readonly capabilitiesService = inject(CapabilitiesService);

  override readonly idPrefix = 'extend';
  override readonly currentWorkFlowType = WorkflowTypeEnum.ExtendNetwork;
  private siteCountry?: CountryEnum;
  private readonly sitePath = sitePath(this.selectedSiteService.getSelectedId());
  override baseUrl = `${this.sitePath}/inventory/extend-network`;

  override get country() {
    return this.siteCountry;
  }

  override get siteName() {
    return this.addDevicesForm?.entityName ?? '';
  }

  override get addDevicesForm(): AddDevicesForm | undefined {
    return this.formEditService.isInitialized ? this.formEditService.formEditable : undefined;
  }

  initialize(siteDevices: readonly InventoryDevice[], site: Site) {
    this.siteCountry = site.regulatoryDomain;
    this.init(EXTEND_NETWORK);
    const form = this.formEditService.init(
      new AddDevicesForm(this.dependenciesService, { siteDevices, siteName: site.getName() }),
    );
    form.saveChanges = data => void this.saveChanges(data);
  }

  /** Makes the first page the current step again. Called when the user opens that page or returns to it. */
  startAgain() {
    this.setCurrentStep(EXTEND_NETWORK);
  }

  protected initSteps() {
    this.addStep({ step: EXTEND_NETWORK, routePath: this.baseUrl });
    this.addStep({
      step: DeviceSearchStepEnum.SEARCH_DEVICE,
      routePath: `${this.baseUrl}/search-devices`,
      helpRoutePath: '/help/help-add-devices-camera',
    });
    for (const step of permissionSteps(this.baseUrl, {
      location: '/help/help-bluetooth',
      bluetooth: '/help/help-bluetooth',
    }))
      this.addStep(step);
    this.addStep({ step: DeviceSearchStepEnum.REVIEW_DEVICE, routePath: `${this.baseUrl}/review-devices` });
  }

  protected clearCache() {
    this.formEditService.reset();
  }

  /** Skips the page for a serial number if the devices on the site automatically search for new devices. */
  protected override async skipStep(record: WorkflowStep) {
    const isAutomatic =
      this.addDevicesForm?.stepSetupControls.addDeviceSearchType.value === DeviceAddMethodEnum.AUTOMATIC;
    return (record.step === DeviceSearchStepEnum.SEARCH_DEVICE && isAutomatic) || super.skipStep(record);
  }

  private async saveChanges(data: AddedDevices) {
    await this.whileRedirecting(async () => {
      try {
        await firstValueFrom(this.formEditService.handleCreate(this.join(data)), { defaultValue: undefined });
        this.capabilitiesService.forceRefresh();
        this.inventoryService.startPolling();
        await this.leaveWizard(`${this.sitePath}/tabs/inventory/device-list`);
      } catch {
        // the repository has reported the error, and the devices stay selected
      }
    });
  }

  private join({ devices, gateway }: AddedDevices): Observable<unknown> {
    const stacks = devices.filter(device => device instanceof PotentialDeviceStack);
    const request = new JoinNetworkRequest({
      macAddresses: devices.filter(device => !(device instanceof PotentialDeviceStack)).map(({ id }) => id),
      availableDeviceStackIds: stacks.map(({ id }) => id),
      gatewayId: gateway?.id,
    });
    // the user may open another site before the check
    const siteId = this.selectedSiteService.getSelectedId();
    return this.sendOnce(this.extendNetworkDatasource.joinNetwork(request), () => this.areOnSite(devices, siteId));
  }

  private areOnSite(devices: readonly PotentialDevice[], siteId?: string): Observable<true | undefined> {
    return this.inventoryDatasource.getOnce({ siteId, isBackground: true }).pipe(
      timeout(HttpConstants.REQUEST_TIMEOUT_MS),
      map(inventory => {
        const present = inventory.getSortedEntities();
        const isPresent = (device: PotentialDevice) =>
          present.some(({ macAddress }) => macAddress.isSame(device.macAddress));
        return (devices.length > 0 && devices.every(isPresent)) || undefined;
      }),
    );
  }
}
