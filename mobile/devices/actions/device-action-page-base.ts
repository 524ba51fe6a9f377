import { Directive, inject } from '@angular/core';
import { PermissionsService } from '@common/access/permissions.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { CombinedInventory } from '@common/devices/combined-inventory';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { askPopup } from '@mobile/blocks/ask-popup';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { Sending, SendAndLeaveService } from '@mobile/shell/send-and-leave.service';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { InventoryService } from '@mobile/site/inventory.service';

/** What the screens have in common that do something to a device or a stack and lead away from it. */
@Directive()
export abstract class DeviceActionPageBase {
  protected readonly inventoryService = inject(InventoryService);
  protected readonly inventoryNavigationService = inject(InventoryNavigationService);
  protected readonly permissionsService = inject(PermissionsService);
  private readonly popoverController = inject(PopoverController);
  private readonly sendAndLeaveService = inject(SendAndLeaveService);
  protected readonly navController = inject(NavController);
  private readonly siteId = inject(SelectedSiteService).getSelectedId();

  /** Of a stack, its conductor or the member that is looked at. The way here has selected it. */
  protected readonly device = this.inventoryService.getCurrentDevice()!;
  protected readonly deviceStack = this.inventoryService
    .getDeviceStackContainer()
    ?.findStack(this.device.config.deviceStackId);
  protected readonly inventoryPath = sitePath(this.siteId, 'tabs', 'inventory', 'device-list');
  /** Where what the pages below show is gone, or of no interest any more. */
  protected readonly goToInventory = () => this.navController.navigateBack(this.inventoryPath);
  protected readonly detailsPath = this.inventoryNavigationService.getDeviceEntityDetailsPathFromDevice(this.device);

  protected getHeader(headerTitleKey: string): HeaderOptions {
    return { headerTitleKey, backButtonDefaultHref: this.detailsPath, hasAlertsButton: true };
  }

  protected ask(question: Parameters<typeof askPopup>[1]) {
    return askPopup(this.popoverController, question);
  }

  /** The lists show what has come of it as soon as the page is left. */
  protected carryOut(deed: Sending<CombinedInventory>) {
    const datasource = this.inventoryService.combinedInventoryDatasource;
    return this.sendAndLeaveService.sendAndLeave({ ...deed, readAnew: () => datasource.getOnce() });
  }
}
