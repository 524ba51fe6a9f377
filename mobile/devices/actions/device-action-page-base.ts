import { Directive, inject } from '@angular/core';
import { PermissionsService } from '@common/access/permissions.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { askPopup } from '@mobile/blocks/ask-popup';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { SubmitOptions, SubmitService } from '@mobile/shell/submit.service';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { InventoryService } from '@mobile/site/inventory.service';

/** Base class of the pages for actions on a device or a stack, for example restarting or removing it. */
@Directive()
export abstract class DeviceActionPageBase {
  protected readonly inventoryService = inject(InventoryService);
  protected readonly inventoryNavigationService = inject(InventoryNavigationService);
  protected readonly permissionsService = inject(PermissionsService);
  private readonly popoverController = inject(PopoverController);
  private readonly submitService = inject(SubmitService);
  protected readonly navController = inject(NavController);
  private readonly siteId = inject(SelectedSiteService).getSelectedId();

  /** The selected device. For a stack, its conductor or the member that the user has selected. */
  protected readonly device = this.inventoryService.getCurrentDevice()!;
  protected readonly deviceStack = this.inventoryService
    .getDeviceStackContainer()
    ?.findStack(this.device.config.deviceStackId);
  protected readonly inventoryPath = sitePath(this.siteId, 'tabs', 'inventory', 'device-list');
  /** Opens the device list, for example after the device has been removed. */
  protected readonly goToInventory = () => this.navController.navigateBack(this.inventoryPath);
  protected readonly detailsPath = this.inventoryNavigationService.getDeviceEntityDetailsPathFromDevice(this.device);

  protected getHeader(headerTitleKey: string): HeaderOptions {
    return { headerTitleKey, backButtonDefaultHref: this.detailsPath, hasAlertsButton: true };
  }

  protected ask(question: Parameters<typeof askPopup>[1]) {
    return askPopup(this.popoverController, question);
  }

  /** Sends the request of the action. If it succeeds, reloads the devices and leaves the page. */
  protected submitAction(options: SubmitOptions) {
    const datasource = this.inventoryService.combinedInventoryDatasource;
    return this.submitService.submitAndGoBack({ ...options, reload: () => datasource.getOnce() });
  }
}
