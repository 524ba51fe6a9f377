import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ActivatedRoute, Router } from '@angular/router';
import type { DeviceStack } from '@common/devices/device-stack';
import type { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { RadioGroupBlockComponent, RadioItem } from '@mobile/blocks/fields/radio-group-block.component';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { InventoryService } from '@mobile/site/inventory.service';
import { TranslatePipe } from '@ngx-translate/core';
import { first, Subscription } from 'rxjs';

import { WIZARD } from '../wizard/shared-by-wizard';
import { ReplaceDeviceStepService, ReplaceGatewayStepService } from './replace-device-step.service';
import { ReplacementFrameComponent } from './replacement-frame.component';

/**
 * Base class of the first pages of a replacement. If the old device is no longer on the site, opens the device list
 * instead.
 */
abstract class ReplacementStartPageBase {
  protected abstract readonly replaceDeviceStepService: ReplaceDeviceStepService;
  protected readonly inventoryService = inject(InventoryService);
  protected readonly navController = inject(NavController);
  protected readonly baseUrl = inject(Router).url;
  protected readonly listPath = injectSitePath('tabs', 'inventory', 'device-list');
  protected readonly deviceId = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';

  protected begin(device?: InventoryDevice) {
    if (device) this.replaceDeviceStepService.begin(device, this.baseUrl);
    else void this.navController.navigateBack(this.listPath);
  }

  /** Opens the search for a new device. An earlier attempt whose response was lost may have replaced the old device. */
  protected search(deviceId: string) {
    const device = this.inventoryService.getDeviceContainer()?.getEntity(deviceId);
    this.begin(device);
    if (device) void this.replaceDeviceStepService.nextStep();
  }
}

@Component({
  selector: 'app-replace-device',
  imports: [ReplacementFrameComponent, TranslatePipe],
  providers: [WIZARD],
  template: `
    <app-replacement-frame
      pageName="replace-device"
      [backTo]="listPath"
      button="replace-device.button-search"
      buttonId="replace-device-search-button"
      [heading]="'replace-device.header' | translate: { deviceName: device?.name ?? '' }"
      [icon]="device?.model?.getReplacementIcon()"
      [lines]="'replace-device.text' | translate"
      [canContinue]="!!device"
      (buttonClick)="search(deviceId)"
    />
  `,
})
export class ReplaceDevicePage extends ReplacementStartPageBase {
  protected readonly replaceDeviceStepService = inject(ReplaceDeviceStepService);
  protected device?: InventoryDevice;

  private reading = new Subscription();

  ionViewWillEnter() {
    this.reading = this.inventoryService.initialize().subscribe(() => {
      this.device = this.inventoryService.getDeviceContainer()?.getEntity(this.deviceId);
      this.begin(this.device);
    });
  }

  ionViewWillLeave() {
    this.reading.unsubscribe();
  }
}

@Component({
  selector: 'app-replace-gateway',
  imports: [ReplacementFrameComponent, TranslatePipe],
  providers: [WIZARD],
  template: `
    <app-replacement-frame
      pageName="replace-gateway"
      [backTo]="listPath"
      titleKey="replace-gateway.title"
      button="replace-gateway.button-continue"
      buttonId="replace-gateway-continue-button"
      icon="qv-replace-gateway"
      [heading]="'replace-gateway.header' | translate"
      [lines]="'replace-gateway.text' | translate"
      [canContinue]="!isReading"
      (buttonClick)="onContinue()"
    />
  `,
})
export class ReplaceGatewayPage extends ReplacementStartPageBase {
  protected readonly replaceDeviceStepService = inject(ReplaceGatewayStepService);
  private readonly inventoryDatasource = inject(InventoryDatasource);
  protected isReading = false;
  private isDeviceLoaded = false;
  private reading = new Subscription();

  ionViewWillEnter() {
    this.isDeviceLoaded = false;
    this.read(false);
  }

  ionViewWillLeave() {
    this.reading.unsubscribe();
  }

  /** Opens the next step. If the device could not be loaded, first tries to load it again. */
  protected onContinue() {
    if (this.isDeviceLoaded) void this.replaceDeviceStepService.nextStep();
    else this.read(true);
  }

  private read(isContinuing: boolean) {
    this.isReading = true;
    this.reading = this.inventoryDatasource.getOnceByDeviceId(this.deviceId).subscribe({
      next: device => {
        this.isReading = false;
        this.isDeviceLoaded = !!device;
        this.begin(device);
        if (device && isContinuing) void this.replaceDeviceStepService.nextStep();
      },
      error: () => (this.isReading = false),
    });
  }
}

@Component({
  selector: 'app-replace-device-stack',
  imports: [FormsModule, RadioGroupBlockComponent, ReplacementFrameComponent, TranslatePipe],
  providers: [WIZARD],
  template: `
    <app-replacement-frame
      pageName="replace-device-stack"
      [backTo]="listPath"
      icon="qv-replace-switch"
      button="replace-device.button-search"
      buttonId="replace-device-stack-search-button"
      [heading]="'replace-device.header' | translate: { deviceName: replaceDeviceStepService.cacheData.oldDeviceName }"
      [lines]="'replace-stack-device.text' | translate"
      [canContinue]="!!selectedDeviceId"
      (buttonClick)="search(selectedDeviceId)"
    >
      @if (radioItems.length > 1) {
        <app-radio-group-block
          [radioItems]="radioItems"
          [ngModel]="selectedDeviceId"
          (ngModelChange)="select($event)"
        />
      }
    </app-replacement-frame>
  `,
})
export class ReplaceDeviceStackPage extends ReplacementStartPageBase {
  protected readonly replaceDeviceStepService = inject(ReplaceDeviceStepService);
  private readonly inventoryFormatterService = inject(InventoryFormatterService);
  protected radioItems: RadioItem<string>[] = [];
  protected selectedDeviceId = '';
  private deviceStack?: DeviceStack;
  private subscription = new Subscription();

  ionViewWillEnter() {
    this.subscription = this.inventoryService
      .getSelectedDeviceStack()
      .pipe(first())
      .subscribe(stack => this.showMembers(stack));
  }

  ionViewWillLeave() {
    this.subscription.unsubscribe();
  }

  protected select(deviceId: string) {
    this.selectedDeviceId = deviceId;
    this.begin(
      this.deviceStack?.deviceStackMembers.getReplacementAvailableMembers().find(({ device }) => device.id === deviceId)
        ?.device,
    );
  }

  private showMembers(stack: DeviceStack) {
    const members = stack.deviceStackMembers.getReplacementAvailableMembers();
    if (!members.length) return void this.navController.pop();
    this.deviceStack = stack;
    this.radioItems = members.map(({ device: { id, name } }) => ({
      id,
      value: id,
      label: this.inventoryFormatterService.getMemberRoleName(stack.id, id) || name,
    }));
    this.select(members[0].device.id);
  }
}
