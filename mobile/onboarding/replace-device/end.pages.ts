import { Component, inject } from '@angular/core';
import { PastilleComponent } from '@mobile/blocks/pastille.component';
import { TranslateService } from '@ngx-translate/core';

import { MobileStepBaseService } from '../wizard/mobile-step-base.service';
import { WIZARD } from '../wizard/shared-by-wizard';
import { ReplaceDeviceStepEnum, ReplaceDeviceStepService } from './replace-device-step.service';
import { ReplacementFrameComponent } from './replacement-frame.component';

/** Base class of the last pages of a replacement. */
abstract class ReplacementEndPageBase {
  protected readonly steps = inject(MobileStepBaseService) as ReplaceDeviceStepService;
  protected readonly translateService = inject(TranslateService);

  protected readonly texts = this.steps.isGateway ? 'replace-gateway' : 'replace-device';
  protected readonly oldDevice = this.steps.cacheData.oldDevice;
  protected readonly heading = this.translateService.instant(`${this.texts}.header`, {
    deviceName: this.steps.cacheData.oldDeviceName,
  }) as string;
  protected readonly icon = this.steps.isGateway ? 'qv-replace-gateway' : this.oldDevice?.model.getReplacementIcon();
}

@Component({
  selector: 'app-replace-device-configured',
  imports: [PastilleComponent, ReplacementFrameComponent],
  providers: [WIZARD],
  template: `
    <app-replacement-frame
      pageName="replace-device-configured"
      buttonId="replace-gateway-completed-finish-button"
      [titleKey]="texts + '.title'"
      [hasAlertsButton]="steps.isGateway"
      [canGoBack]="false"
      [heading]="heading"
      [icon]="icon"
      [lines]="lines"
      [button]="texts + '.button-finish'"
      (buttonClick)="steps.nextStep()"
    >
      <app-pastille [icon]="steps.cacheData.device?.model?.getAddedIcon()" />
    </app-replacement-frame>
  `,
})
export class ReplaceDeviceConfiguredPage extends ReplacementEndPageBase {
  protected readonly lines = this.getLines();

  constructor() {
    super();
    this.steps.setCurrentStep(ReplaceDeviceStepEnum.REPLACE_DEVICE_CONFIGURED);
  }

  private getLines(): string[] {
    const { device, oldDeviceName: deviceName } = this.steps.cacheData;
    const deviceSerialNumber = device?.serialNumber ?? '';
    const completed = this.translateService.instant('replace-device.completed', {
      deviceName,
      deviceSerialNumber,
    }) as string;
    if (this.steps.isGateway) {
      const deviceStatus = this.translateService.instant('device-operational-state-enum.ACTIVE.str') as string;
      return [completed, this.translateService.instant('replace-gateway.completed-details', { deviceStatus })];
    }
    return this.oldDevice?.isSwitchOrStack
      ? [completed, this.translateService.instant('replace-device.restart', { deviceSerialNumber })]
      : [completed];
  }
}

@Component({
  selector: 'app-replace-device-error',
  imports: [ReplacementFrameComponent],
  providers: [WIZARD],
  template: `
    <app-replacement-frame
      buttonId="replace-gateway-error-start-over-button"
      [pageName]="texts + '-error'"
      [titleKey]="texts + '.title'"
      [hasAlertsButton]="steps.isGateway"
      [canGoBack]="false"
      [heading]="heading"
      [icon]="icon"
      [lines]="lines"
      [button]="texts + '.button-start-over'"
      (buttonClick)="steps.goToFirstStep()"
    />
  `,
})
export class ReplaceDeviceErrorPage extends ReplacementEndPageBase {
  protected readonly lines = this.translateService.instant(`${this.texts}.replacement-error.text`) as string[];
}
