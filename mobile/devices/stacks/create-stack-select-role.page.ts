import { Component, inject, OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { DeviceStackRoleEnum } from '@common/devices/device-stack-role-enum';
import { RadioGroupBlockComponent, RadioItem } from '@mobile/blocks/fields/radio-group-block.component';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { DeviceActionPageBase } from '../actions/device-action-page-base';
import { CREATE_STACK_WIZARD, CreateStackService } from './stack-wizards';

/** Selects the switch with the backup role in a new stack. */
@Component({
  selector: 'app-create-stack-select-role',
  imports: [PAGE_PARTS, FormsModule, RadioGroupBlockComponent],
  providers: [CREATE_STACK_WIZARD],
  styleUrl: '../actions/actions.scss',
  template: `
    <header id="create-stack-select-role-page-header"><app-header [headerOptions]="header" /></header>
    <ion-content id="create-stack-select-role-page-content">
      <app-page-header title="device-stack-create-select-role.header" />
      <p>{{ 'device-stack-create-select-role.select-role' | translate }}</p>
      <app-radio-group-block [radioItems]="getItems()" [(ngModel)]="createStackService.backupId" />
    </ion-content>
    <footer>
      <app-button-square
        id="create-stack-select-role-button-continue"
        type="primary"
        title="device-stack-create.button-continue"
        [ignoresDoubleTap]="true"
        (buttonClick)="openNextStep()"
      />
    </footer>
  `,
})
export class CreateStackSelectRolePage extends DeviceActionPageBase implements OnInit {
  private readonly route = inject(ActivatedRoute);
  protected readonly createStackService = inject(CreateStackService);
  protected readonly header = this.getHeader('device-stack-create.title');
  private items: RadioItem<string>[] = [];
  private backupId?: string;

  ngOnInit() {
    // the selected switches are lost if the user reloads the page
    if (!this.createStackService.devices.length)
      void this.navController.navigateBack(['..', 'create-stack-search'], { relativeTo: this.route });
  }

  protected getItems() {
    const { backupId, devices } = this.createStackService;
    if (this.backupId === backupId && this.items.length) return this.items;
    this.backupId = backupId;
    this.items = devices.map(device => ({
      id: `device-role-radio-${device.macAddress}`,
      rowId: `device-role-item-${device.macAddress}`,
      value: device.id,
      iconClass: device.getIcon(),
      label: device.name,
      descriptiveLabel: (device.id === backupId ? DeviceStackRoleEnum.BACKUP : DeviceStackRoleEnum.MEMBER1).getStr(),
    }));
    return this.items;
  }

  protected openNextStep() {
    void this.navController.navigateForward(['..', 'create-stack-add'], { relativeTo: this.route });
  }
}
