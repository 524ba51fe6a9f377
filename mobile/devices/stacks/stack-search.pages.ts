import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { InventoryDevice } from '@common/devices/inventory-device';

import { DeviceActionPageBase } from '../actions/device-action-page-base';
import { StackMemberSearchComponent } from './stack-member-search.component';
import {
  ADD_STACK_DEVICE_WIZARD,
  AddStackDeviceService,
  CREATE_STACK_WIZARD,
  CreateStackService,
} from './stack-wizards';

/** First step of creating a stack: selects the switches that form a stack with the current switch. */
@Component({
  selector: 'app-create-stack-search',
  imports: [StackMemberSearchComponent],
  providers: [CREATE_STACK_WIZARD],
  template: `<app-stack-member-search
    texts="device-stack-create"
    [headerOptions]="header"
    [target]="device"
    [targetName]="device.serialNumber"
    (chosen)="openNextStep($event)"
  />`,
})
export class CreateStackSearchPage extends DeviceActionPageBase {
  private readonly createStackService = inject(CreateStackService);
  private readonly route = inject(ActivatedRoute);
  protected readonly header = this.getHeader('device-stack-create.title');

  protected openNextStep(devices: InventoryDevice[]) {
    this.createStackService.setDevices(devices);
    void this.navController.navigateForward(
      ['..', devices.length > 1 ? 'create-stack-select-role' : 'create-stack-add'],
      { relativeTo: this.route },
    );
  }
}

/** First step of adding switches to a stack. */
@Component({
  selector: 'app-add-stack-device-search',
  imports: [StackMemberSearchComponent],
  providers: [ADD_STACK_DEVICE_WIZARD],
  template: `
    @if (deviceStack; as stack) {
      <app-stack-member-search
        texts="device-stack-add-device"
        [headerOptions]="header"
        [target]="stack"
        [targetName]="stack.name"
        (chosen)="openNextStep($event)"
      />
    }
  `,
})
export class AddStackDeviceSearchPage extends DeviceActionPageBase {
  private readonly addStackDeviceService = inject(AddStackDeviceService);
  private readonly route = inject(ActivatedRoute);
  protected readonly header = this.getHeader('device-stack-add-device.title');

  protected openNextStep(devices: InventoryDevice[]) {
    this.addStackDeviceService.devices = devices;
    void this.navController.navigateForward(['..', 'add-stack-device-add'], { relativeTo: this.route });
  }
}
