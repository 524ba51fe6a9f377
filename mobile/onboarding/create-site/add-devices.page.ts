import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { SetupStepEnum } from '@common/onboarding/step-names';
import { TileGridComponent } from '@mobile/blocks/tile-grid.component';

import { CreateSiteContentComponent } from '../wizard/create-site-content.component';
import { CreateSiteHeaderComponent } from '../wizard/create-site-header.component';
import { WIZARD } from '../wizard/shared-by-wizard';
import { CreateSitePageBase } from './create-site-page-base';

/** Asks whether to add devices to a cloned site now. */
@Component({
  selector: 'app-add-devices',
  imports: [CreateSiteContentComponent, CreateSiteHeaderComponent, ReactiveFormsModule, TileGridComponent],
  providers: [WIZARD],
  template: `
    <app-create-site-header pageName="add-devices" />
    <app-create-site-content
      pageName="add-devices"
      contentTitle="create-site.add-devices.title"
      [contentDescription]="description"
      [isPageValid]="!!editForm?.addDevices?.includeDiscoveredDevices?.dirty"
    >
      <ng-container create-site-content-body>
        @if (editForm?.addDevices; as form) {
          <app-tile-grid [tiles]="tiles" [formControl]="form.includeDiscoveredDevices" />
        }
      </ng-container>
    </app-create-site-content>
  `,
})
export class AddDevicesPage extends CreateSitePageBase {
  protected readonly tiles = [
    { id: 'with-devices', value: true, label: 'create-site.add-devices.label-tile-add', icon: 'qv-device-ap-switch' },
    { id: 'no-devices', value: false, label: 'create-site.add-devices.label-tile-add-later', icon: 'qv-carat-right' },
  ];
  protected readonly description = {
    textTemplate: 'create-site.add-devices.description',
    replace: { siteName: { text: this.editForm?.identification.siteName.value ?? '', isEntityName: true } },
  };

  ionViewWillEnter() {
    this.createSiteService.setCurrentStep(SetupStepEnum.ADD_DEVICE);
  }
}
