import { inject, Injectable } from '@angular/core';
import type { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import type { PotentialDevice } from '@common/onboarding/potential-device';
import { REPLACE_ADD_NEW_DEVICE } from '@common/onboarding/step-names';
import { WorkflowTypeEnum } from '@common/onboarding/workflow-steps';
import { sitePath } from '@mobile/app/paths';

import { MobileStepBaseService } from '../wizard/mobile-step-base.service';
import { permissionSteps } from '../wizard/permission-steps';

export enum ReplaceDeviceStepEnum {
  REPLACE_DEVICE = 'replaceDevice',
  REPLACE_DEVICE_CONFIGURATION = 'replaceDeviceConfiguration',
  REPLACE_DEVICE_CONFIGURED = 'replaceDeviceConfigured',
  INVENTORY_DEVICE_LIST = 'inventoryDeviceList',
}

interface ReplaceDeviceCacheData {
  oldDevice?: InventoryDevice;
  /** What it was called when the replacement began. */
  oldDeviceName: string;
  /** The new one. */
  device?: PotentialDevice;
}

/** Puts a new device in the place of one that has failed. */
@Injectable()
export class ReplaceDeviceStepService extends MobileStepBaseService<ReplaceDeviceCacheData> {
  private readonly inventoryFormatterService = inject(InventoryFormatterService);

  override currentWorkFlowType = WorkflowTypeEnum.ReplaceDevice;
  override cacheData: ReplaceDeviceCacheData = { oldDeviceName: '' };

  get isGateway() {
    return this.currentWorkFlowType === WorkflowTypeEnum.ReplaceGateway;
  }

  begin(oldDevice: InventoryDevice, baseUrl: string) {
    this.baseUrl = baseUrl;
    this.init(ReplaceDeviceStepEnum.REPLACE_DEVICE);
    const { deviceStackId } = oldDevice.config;
    const oldDeviceName =
      (deviceStackId && this.inventoryFormatterService.getMemberRoleName(deviceStackId, oldDevice.id)) ||
      oldDevice.name;
    this.cacheData = { oldDevice, oldDeviceName };
  }

  /** Permissions may all be there by the time they are to be asked for: the search comes next, not a replacement by nothing. */
  override async goToStep(step?: string) {
    const isTooEarly = step === ReplaceDeviceStepEnum.REPLACE_DEVICE_CONFIGURATION && !this.cacheData.device;
    await super.goToStep(isTooEarly ? REPLACE_ADD_NEW_DEVICE : step);
  }

  protected initSteps() {
    const routeNavigationExtras = { replaceUrl: true };
    this.addStep({ step: ReplaceDeviceStepEnum.REPLACE_DEVICE, routePath: this.baseUrl });
    this.addStep({
      step: REPLACE_ADD_NEW_DEVICE,
      routePath: `${this.baseUrl}/replace-add-new-device`,
      routeNavigationExtras,
    });
    for (const step of permissionSteps(this.baseUrl, {
      location: '/help/help-bluetooth',
      bluetooth: '/help/help-bluetooth',
    }))
      this.addStep(step);
    this.addStep({
      step: ReplaceDeviceStepEnum.REPLACE_DEVICE_CONFIGURATION,
      routePath: `${this.baseUrl}/replace-device-configuration`,
      routeNavigationExtras,
    });
    this.addStep({
      step: ReplaceDeviceStepEnum.REPLACE_DEVICE_CONFIGURED,
      routePath: `${this.baseUrl}/replace-device-configured`,
      routeNavigationExtras,
    });
    this.addStep({
      step: ReplaceDeviceStepEnum.INVENTORY_DEVICE_LIST,
      routePath: sitePath(this.selectedSiteService.getSelectedId(), 'tabs', 'inventory', 'device-list'),
    });
  }

  protected clearCache() {
    this.cacheData = { oldDeviceName: '' };
  }
}

/** The same for the device through which the site reaches the internet. */
@Injectable()
export class ReplaceGatewayStepService extends ReplaceDeviceStepService {
  override currentWorkFlowType = WorkflowTypeEnum.ReplaceGateway;
}
