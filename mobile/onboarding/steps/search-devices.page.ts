import { Component, inject } from '@angular/core';
import { DeviceAddMethodEnum, DeviceSearchStepEnum } from '@common/onboarding/step-names';
import { BleService } from '@mobile/shell/ble.service';

import { SearchDevicesComponent } from '../blocks/search-devices.component';
import { CreateSiteHeaderComponent } from '../wizard/create-site-header.component';
import { MobileStepBaseService } from '../wizard/mobile-step-base.service';
import { WIZARD } from '../wizard/shared-by-wizard';

/** Search by serial number, for a new site or for one whose devices can't search automatically. */
@Component({
  selector: 'app-search-devices-page',
  imports: [CreateSiteHeaderComponent, SearchDevicesComponent],
  providers: [WIZARD],
  template: `
    <app-create-site-header [pageName]="pageName" />
    <app-search-devices [pageName]="pageName" [siteName]="stepBaseService.siteName" />
  `,
})
export class SearchDevicesPage {
  protected readonly stepBaseService = inject(MobileStepBaseService);
  private readonly bluetoothService = inject(BleService);

  protected readonly pageName = `${this.stepBaseService.idPrefix}-search-devices`;

  ionViewWillEnter() {
    this.stepBaseService.setCurrentStep(DeviceSearchStepEnum.SEARCH_DEVICE);
    this.stepBaseService.addDevicesForm?.stepSetupControls.addDeviceSearchType.setValue(DeviceAddMethodEnum.MANUAL);
    this.bluetoothService.isAutomaticSearchRequested = false;
  }
}
