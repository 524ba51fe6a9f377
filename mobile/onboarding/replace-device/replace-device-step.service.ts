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
  /** The name of the old device when the replacement began. */
  oldDeviceName: string;
  /** The new device. */
  device?: PotentialDevice;
}

/** The steps of the wizard that replaces a failed device. */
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

  /**
   * After the steps that ask for permissions, the replacement is the next step in the list. If the user hasn't selected
   * a new device yet, opens the search for it instead.
   */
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

/** The steps of the wizard that replaces the gateway of the site. */
@Injectable()
export class ReplaceGatewayStepService extends ReplaceDeviceStepService {
  override currentWorkFlowType = WorkflowTypeEnum.ReplaceGateway;
}
