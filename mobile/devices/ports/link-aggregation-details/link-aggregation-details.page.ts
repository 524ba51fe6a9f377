import { Component, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { HttpConstants } from '@common/backend/http-constants';
import { CombinedInventory } from '@common/devices/combined-inventory';
import { DeviceStackDatasource } from '@common/devices/device-stack.datasource';
import { EthernetPortVisual } from '@common/ports/faceplate/ethernet-port-visual';
import { EthernetPortsPanelComponent } from '@common/ports/faceplate/ethernet-ports-panel.component';
import { TrunkTypeEnum } from '@common/ports/trunk-type-enum';
import { ApiSitePermission } from '@common/wire/access';
import { askPopup } from '@mobile/blocks/ask-popup';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { PopoverController } from '@mobile/shell/popover-controller';
import { SubmitOptions } from '@mobile/shell/submit.service';
import { PORT_EDITOR } from '@mobile/site/port-editors';
import { concat, EMPTY, switchMap, throwError, timeout, toArray } from 'rxjs';

import { PAGE_PARTS } from '../../../blocks/page-parts';
import { LinkedWarningComponent } from '../linked-warning.component';
import { PortEditorPageBase } from '../port-editor-page-base';
import { PortNetworksComponent } from '../port-networks.component';
import { PortSecurityComponent } from '../port-security.component';

interface LinkAggregationState {
  /** Whether the page creates a link aggregation instead of editing an existing one. */
  isAdd: boolean;
  isConnectedToSameStack: boolean;
}

/**
 * Edits a link aggregation: several ports that work as one link. The user can choose its ports and its type only when
 * creating it.
 */
@Component({
  selector: 'app-link-aggregation-details',
  imports: [
    PAGE_PARTS,
    EthernetPortsPanelComponent,
    InputFieldComponent,
    LinkedWarningComponent,
    PortNetworksComponent,
    PortSecurityComponent,
    RadioGroupBlockComponent,
    ReactiveFormsModule,
    ToggleBlockComponent,
  ],
  providers: [PORT_EDITOR],
  templateUrl: './link-aggregation-details.page.html',
  styleUrl: '../port-editor.scss',
})
export class LinkAggregationDetailsPage extends PortEditorPageBase {
  private readonly deviceStackDatasource = inject(DeviceStackDatasource);
  private readonly popoverController = inject(PopoverController);
  private readonly state = injectNavigationState<LinkAggregationState>();

  protected readonly restrictionTexts = 'link-aggregation-details';
  protected readonly isAdd = !!this.state.isAdd;
  protected readonly portVisual = EthernetPortVisual.LINK_AGG_EDIT;
  protected readonly trunkTypeRadioOptions = TrunkTypeEnum.members.map(value => ({
    value,
    id: String(value.id),
    label: value.getStr(),
    descriptiveLabel: value.getDescription(),
  }));

  protected readonly portMembers = new FormControl(this.getMembers(), {
    nonNullable: true,
    validators: [Validators.required, Validators.minLength(1)],
  });
  protected readonly trunkType = new FormControl(this.trunkPort.trunkType, { nonNullable: true });

  constructor() {
    super();
    this.bindControl(this.portMembers, members => this.setMembers(members));
    this.bindControl(this.trunkType, type => (this.trunkPort.trunkType = type));
    if (!this.isAdd) this.portMembers.disable({ emitEvent: false });
  }

  get trunkPort() {
    return this.portManagementService.getTrunkPort()!;
  }

  protected get connectedDeviceName() {
    return this.inventoryFormatterService.getFormattedNameInPort(this.trunkPort, !this.state.isConnectedToSameStack);
  }

  /** Whether the user can save changes. A stack requires an additional permission. */
  override get canUpdate() {
    return super.canUpdate && (!this.deviceStack || this.isPermitted(ApiSitePermission.DeviceStacksUpdateAll));
  }

  protected get headerOptions(): HeaderOptions {
    return this.isDeletable ? this.headerWithDeletion : this.header;
  }

  protected get isValid() {
    return this.portForm.valid && (this.portMembers.disabled || this.portMembers.valid);
  }

  verifyChanges() {
    this.changeDetected = this.isPortChanged || (this.isAdd && !!this.portMembers.value.length);
  }

  applyChanges() {
    const { device, deviceStack, trunkPort } = this;
    const members = this.getMembers();
    const failIfTaken = (latest: CombinedInventory) => {
      if (!this.isTaken(latest, members)) return EMPTY;
      options.failure = 'link-aggregation-details.already-used';
      return throwError(() => new Error('The link aggregation, or one of its ports, is in use'));
    };
    const check = this.isAdd
      ? this.inventoryService.combinedInventoryDatasource
          .getOnce()
          .pipe(timeout(HttpConstants.REQUEST_TIMEOUT_MS), switchMap(failIfTaken))
      : EMPTY;
    const options: SubmitOptions = {
      // in a stack, two records change: the stack contains the link aggregation, and the device contains its ports
      request: concat(
        check,
        deviceStack ? this.deviceStackDatasource.update(deviceStack) : EMPTY,
        this.inventoryDatasource.typedUpdate(device),
      ).pipe(toArray()),
      name: trunkPort.getDisplayName(),
      logText: 'Update link aggregation failed',
      reload: this.reloadDevices,
      backTo: this.backTo,
    };
    void this.submitService.submitAndGoBack(options);
  }

  protected override isPortListed() {
    const trunks = this.findEntity(this.inventoryService)?.config.trunkPorts;
    return this.isAdd || !!trunks?.isTrunkPortUsed(this.trunkPort.trunkNumber);
  }

  private async onDeleteLinkAggregation() {
    const question = {
      message: 'link-aggregation-details.delete-confirm-message',
      confirmKey: 'popup-confirm.button-delete',
    };
    if (!(await askPopup(this.popoverController, question))) return;
    const { device, deviceStack, trunkPort } = this;
    const trunkNumber = trunkPort.trunkNumber!;
    await this.submitService.submitAndGoBack({
      request: deviceStack
        ? this.deviceStackDatasource.resetTrunkPort(deviceStack.id, trunkNumber)
        : this.inventoryDatasource.resetTrunkPort(device.id, trunkNumber),
      name: trunkPort.getDisplayName(),
      failure: 'link-aggregation-details.delete-failed',
      logText: 'Delete link aggregation failed',
      reload: this.reloadDevices,
      backTo: this.backTo,
    });
  }

  private readonly header: HeaderOptions = {
    headerTitleKey: 'link-aggregation-details.title',
    backButtonDefaultHref: this.backTo,
    hasAlertsButton: true,
    onDiscardChanges: () => this.discardChanges(),
  };
  private readonly headerWithDeletion: HeaderOptions = {
    ...this.header,
    moreMenuOptions: {
      canShowOptions: true,
      menuItems: [
        {
          id: 'delete',
          label: this.translateService.instant('link-aggregation-details.delete') as string,
          onClick: () => void this.onDeleteLinkAggregation(),
        },
      ],
    },
  };

  private get isDeletable() {
    if (this.isAdd) return false;
    const { DeviceStacksExecuteResetTrunkPort, InventoryExecuteResetTrunkPort } = ApiSitePermission;
    return this.isPermitted(this.deviceStack ? DeviceStacksExecuteResetTrunkPort : InventoryExecuteResetTrunkPort);
  }

  private getMembers() {
    return this.device.config
      .getTrunkPortMembers(this.trunkPort.trunkNumber)
      .filter(portNumber => portNumber !== undefined);
  }

  private setMembers(members: number[]) {
    const { trunkNumber } = this.trunkPort;
    for (const port of this.device.config.ethernetPorts) {
      if (members.includes(port.portNumber!)) port.trunkNumber = trunkNumber;
      else if (port.trunkNumber === trunkNumber) port.trunkNumber = undefined;
    }
  }

  private findEntity(inventory: Pick<CombinedInventory, 'getDeviceContainer' | 'getDeviceStackContainer'>) {
    return this.deviceStack
      ? inventory.getDeviceStackContainer()?.findStack(this.deviceStack.id)
      : inventory.getDeviceContainer()?.getEntity(this.device.id);
  }

  private isTaken(inventory: CombinedInventory, members: readonly number[]) {
    const isInUse = this.findEntity(inventory)?.config.trunkPorts.isTrunkPortUsed(this.trunkPort.trunkNumber);
    const ports = inventory.getDeviceContainer()?.getEntity(this.device.id)?.config.ethernetPorts ?? [];
    return !!isInUse || ports.some(port => members.includes(port.portNumber!) && port.hasTrunkAssigned);
  }
}
