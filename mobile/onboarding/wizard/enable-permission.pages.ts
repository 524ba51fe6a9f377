import { Component, inject } from '@angular/core';
import { DevicePrerequisiteEnum, REPLACE_ADD_NEW_DEVICE } from '@common/onboarding/step-names';
import { WorkflowTypeEnum } from '@common/onboarding/workflow-steps';
import { BleService } from '@mobile/shell/ble.service';
import { PlatformService } from '@mobile/shell/platform.service';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';

import { CreateSiteHeaderComponent } from './create-site-header.component';
import { InitialSetupContentComponent } from './initial-setup-content.component';
import { MobileStepBaseService } from './mobile-step-base.service';
import { WIZARD } from './shared-by-wizard';

abstract class EnablePermissionPageBase {
  protected readonly stepBaseService = inject(MobileStepBaseService);
  protected readonly bluetoothService = inject(BleService);
  /** The user may leave the page while Bluetooth is starting, which can take seconds. */
  protected readonly screen = injectScreenVisibility();
  protected abstract readonly step: DevicePrerequisiteEnum;

  ionViewWillEnter() {
    this.stepBaseService.setCurrentStep(this.step);
  }

  protected get isReplaceDeviceFlow() {
    return [WorkflowTypeEnum.ReplaceDevice, WorkflowTypeEnum.ReplaceGateway].includes(
      this.stepBaseService.currentWorkFlowType!,
    );
  }

  /** Continues with the search for a replacement device, by serial number if Bluetooth isn't allowed. */
  protected async searchReplacement(isAllowed: boolean) {
    if (!isAllowed) this.bluetoothService.isAutomaticSearchRequested = false;
    this.bluetoothService.setBluetoothScanPermission(isAllowed);
    await this.stepBaseService.goToStep(REPLACE_ADD_NEW_DEVICE);
  }
}

@Component({
  selector: 'app-enable-bluetooth',
  imports: [CreateSiteHeaderComponent, InitialSetupContentComponent],
  providers: [WIZARD],
  template: `
    <app-create-site-header pageName="enable-bluetooth" />
    <app-initial-setup-content
      pageName="enable-bluetooth"
      pageHeader="add-new-devices.header-allow-bluetooth"
      description="add-new-devices.text-allow-bluetooth"
      pastilleIcon="qv-bluetooth"
      (continueClick)="onContinue()"
    />
  `,
})
export class EnableBluetoothPage extends EnablePermissionPageBase {
  protected readonly step = DevicePrerequisiteEnum.ENABLE_BLUETOOTH;

  async onContinue() {
    const isAllowed = await this.bluetoothService.allowBle();
    if (!this.screen.isVisible) return;
    if (this.isReplaceDeviceFlow) await this.searchReplacement(isAllowed);
    else await this.stepBaseService.nextStep();
  }
}

@Component({
  selector: 'app-enable-location',
  imports: [CreateSiteHeaderComponent, InitialSetupContentComponent],
  providers: [WIZARD],
  template: `
    <app-create-site-header pageName="enable-location" />
    <app-initial-setup-content
      pageName="enable-location"
      pageHeader="add-new-devices.header-allow-location"
      [description]="description"
      pastilleIcon="qv-location"
      (continueClick)="onContinue()"
    />
  `,
})
export class EnableLocationPage extends EnablePermissionPageBase {
  protected readonly step = DevicePrerequisiteEnum.ENABLE_LOCATION;
  protected readonly description = `add-new-devices.text-allow-location${inject(PlatformService).isPreciseLocationDevice ? '-precise' : ''}`;

  async onContinue() {
    const isAllowed = await this.bluetoothService.allowLocation();
    const needsNextStep =
      !this.isReplaceDeviceFlow || (isAllowed && !(await this.bluetoothService.isBluetoothAllowed()));
    if (!this.screen.isVisible) return;
    if (needsNextStep) await this.stepBaseService.nextStep();
    else await this.searchReplacement(isAllowed);
  }
}
