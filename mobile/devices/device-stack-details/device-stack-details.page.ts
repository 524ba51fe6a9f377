import { Component, inject } from '@angular/core';
import { FormControl, FormGroup, FormsModule, ReactiveFormsModule } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import { DeviceOrStack } from '@common/devices/combined-inventory';
import { DeviceStack } from '@common/devices/device-stack';
import { DeviceStackMember } from '@common/devices/device-stack-members';
import { DeviceStackDatasource } from '@common/devices/device-stack.datasource';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { AlertStatusComponent } from '@mobile/blocks/alert-status.component';
import { DeviceMoreActionEnum } from '@mobile/blocks/device-more-action-enum';
import { ExpansionPanelComponent, ExpansionPanelListComponent } from '@mobile/blocks/expansion-panel.component';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { InputSegmentSelectComponent } from '@mobile/blocks/fields/input-segment-select.component';
import { KeepTallestDirective } from '@mobile/blocks/keep-tallest.directive';
import { DelayFramesDirective } from '@mobile/blocks/delay-frames.directive';
import { LinkItem, LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { MoreMenuItem } from '@mobile/blocks/more-menu-pop-over.component';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { catchError, EMPTY, filter, map, merge, Observable, tap } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { DeviceConnectionComponent } from '../device-connection.component';
import { DeviceDescriptionComponent } from '../device-description.component';
import { DeviceDetailsPageBase, StackNavigationState } from '../device-details-page-base';
import { DeviceLanSummaryComponent } from '../device-lan-summary.component';
import { DevicePoeSummaryComponent } from '../device-poe-summary.component';
import { EthernetPortSelectionContentComponent } from '../ethernet-port-selection-content.component';
import { NetworkToolsComponent } from '../network-tools.component';
import { PortMirroringActivatedComponent } from '../port-mirroring-activated.component';

type NamesForm = Record<string, FormControl<string>>;

/** The screen of a stack and its members. */
@Component({
  selector: 'app-device-stack-details',
  imports: [
    PAGE_PARTS,
    AlertStatusComponent,
    DeviceConnectionComponent,
    DeviceDescriptionComponent,
    DeviceLanSummaryComponent,
    DevicePoeSummaryComponent,
    EthernetPortSelectionContentComponent,
    ExpansionPanelComponent,
    ExpansionPanelListComponent,
    FormsModule,
    InputFieldComponent,
    InputSegmentSelectComponent,
    KeepTallestDirective,
    DelayFramesDirective,
    LinkItemBlockComponent,
    NetworkToolsComponent,
    PortMirroringActivatedComponent,
    ReactiveFormsModule,
  ],
  templateUrl: './device-stack-details.page.html',
  styleUrl: '../device-details.scss',
})
export class DeviceStackDetailsPage extends DeviceDetailsPageBase {
  private readonly deviceStackDatasource = inject(DeviceStackDatasource);
  private readonly inventoryDatasource = inject(InventoryDatasource);

  readonly deviceStackId = this.route.snapshot.paramMap.get('id') ?? '';
  protected readonly maxStackNameSize = CustomValidators.DEVICE_STACK_NAME_MAX_LENGTH;
  protected readonly maxDeviceNameSize = CustomValidators.DEVICE_NAME_MAX_LENGTH;
  deviceStack?: DeviceStack;
  /** The member whose ports are visible. */
  selectedDeviceId?: string;
  /** The names of the stack and of its members. */
  formGroup = new FormGroup<NamesForm>({});
  protected readonly managementLinks = this.getManagementLinks();

  constructor() {
    super();
    const { showPortsForDeviceId } = injectNavigationState<StackNavigationState>();
    if (showPortsForDeviceId) this.inventoryService.selectedDeviceById(showPortsForDeviceId);
  }

  portSectionToggled(deviceId: string) {
    this.selectedDeviceId = deviceId;
    this.inventoryService.selectedDeviceById(deviceId);
  }

  protected canUpdateStack() {
    return this.isPermitted(ApiSitePermission.DeviceStacksUpdateAll);
  }

  protected getMemberFormControlName({ deviceId }: DeviceStackMember) {
    return `member-name-${deviceId}`;
  }

  protected getFormattedMemberName({ device, deviceId }: DeviceStackMember) {
    return this.inventoryFormatterService.getMemberRoleName(this.deviceStackId, deviceId) || device.name;
  }

  protected initContent() {
    this.inventoryService.selectedDeviceByStackId(this.deviceStackId);
    const selected = this.inventoryService.getSelectedDeviceStack().pipe(filter(({ id }) => id === this.deviceStackId));
    this.subscription?.add(selected.subscribe(stack => this.show(stack)));
  }

  protected deviceUpdate(): Observable<unknown> {
    const { deviceStack } = this;
    if (!deviceStack) return EMPTY;
    const requests = [
      this.updateStack(deviceStack),
      ...deviceStack.memberList.map(member => this.updateMember(member)),
    ];
    // errors have already been reported, and one failure must not cancel the other requests
    return merge(...requests.map(request => request.pipe(catchError(() => EMPTY))));
  }

  protected addMenuItems(items: MoreMenuItem[]) {
    if (this.deviceStack?.statusInfo.isUp) {
      this.addMenuItemLocate(items);
      if (this.isPermitted(ApiSitePermission.DeviceStacksExecuteRebootAll)) this.addMenuItemRestart(items);
      this.addMenuItemSwitchRouting(items);
      this.addMenuItemJumboFrame(items);
    }
    this.addMenuItemRemoveDevice(items);
  }

  /** Offers to dissolve the stack. Its switches stay on the site. */
  protected override addMenuItemRemoveDevice(items: MoreMenuItem[]) {
    if (this.isPermitted(ApiSitePermission.DeviceStacksDeleteAll)) {
      this.addMenuItem(
        items,
        DeviceMoreActionEnum.REMOVE,
        'device-stack-details.actions.remove-stack.name',
        'stack-action/remove',
      );
    }
  }

  protected currentDeviceTitle() {
    return 'device-details.title-switch-group';
  }

  private getManagementLinks() {
    const links: LinkItem[] = [];
    const link = {
      testId: 'stack-details-stack-management-link',
      icon: 'qv-switch-stacking',
      label: 'device-details.stack-management-link',
    };
    this.addLinkItem(links, link, 'device-stack-management');
    return links;
  }

  private show(stack: DeviceStack) {
    this.deviceStack = stack;
    const isFirst = this.setDeviceEntity(stack);
    this.showName('name', stack, this.maxStackNameSize, () => [
      ...(this.inventoryService.getDeviceStackContainer()?.deviceStackList ?? []),
    ]);
    // update the fields with each response: saving an outdated name would undo another user's change
    for (const member of stack.memberList)
      this.showName(
        this.getMemberFormControlName(member),
        member.device,
        this.maxDeviceNameSize,
        () => this.inventoryService.deviceList,
      );
    if (!isFirst) return;
    this.initPortVisualSelection(true);
    this.initSubscription();
    this.initDefaultDeviceSelection(stack);
    this.focusNameField();
  }

  private showName(control: string, entity: DeviceOrStack, maxBytes: number, others: () => DeviceOrStack[]) {
    if (this.formGroup.contains(control)) this.refreshName(control, entity);
    else this.formGroup.addControl(control, this.addName(control, entity, maxBytes, others));
  }

  private initDefaultDeviceSelection({ activeConductor }: DeviceStack) {
    const currentId = this.inventoryService.getCurrentDevice()?.id;
    // when the user returns from the screen of another device, the conductor is selected: restore the member that was
    // selected before
    const memberId = currentId === activeConductor.id ? this.selectedDeviceId : currentId;
    this.selectedDeviceId = this.isMember(memberId) ? memberId : activeConductor.id;
    this.inventoryService.selectedDeviceById(this.selectedDeviceId);
    // ignore devices outside this stack: if the user opens the parent device, for example, it is selected before this
    // screen is hidden
    const selected = this.inventoryService.getSelectedDevice().pipe(map(device => device?.id));
    this.subscription?.add(
      selected.pipe(filter(id => this.isMember(id))).subscribe(id => (this.selectedDeviceId = id)),
    );
  }

  private isMember(id?: string): id is string {
    return !!this.deviceStack?.memberList.some(({ deviceId }) => deviceId === id);
  }

  private updateStack(stack: DeviceStack): Observable<unknown> {
    return this.saveName('name', stack, copy => this.deviceStackDatasource.update(copy));
  }

  private updateMember(member: DeviceStackMember): Observable<unknown> {
    const control = this.getMemberFormControlName(member);
    return this.saveName(control, member.device, copy => this.inventoryDatasource.typedUpdate(copy)).pipe(
      tap(saved => this.updateSelectedDevice(saved)),
    );
  }

  private saveName<E extends DeviceOrStack, R>(
    control: string,
    entity: E,
    send: (copy: E) => Observable<R>,
  ): Observable<R> {
    const { valid, value: name } = this.formGroup.controls[control];
    if (!valid) return EMPTY;
    // a poll during the save may have read the old name, which the page would show when it opens again
    const renameCurrent = () => {
      const stack = this.inventoryService.getDeviceStackContainer()?.findStack(this.deviceStackId);
      const entities = stack ? [stack, ...stack.memberList.map(({ device }) => device)] : [];
      for (const { id, config } of entities) if (id === entity.id) config.name = name;
    };
    return this.saveSettings(entity, control, { name }, send).pipe(tap(renameCurrent));
  }
}
