import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ActivatedRoute, Router } from '@angular/router';
import { PermissionsService } from '@common/access/permissions.service';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { DeviceStack } from '@common/devices/device-stack';
import { DeviceStackRoleEditorService } from '@common/devices/device-stack-role-editor.service';
import { DeviceStackDatasource } from '@common/devices/device-stack.datasource';
import { StackRoleManagementPageBase } from '@common/devices/stack-role-management-page-base';
import { ApiSitePermission } from '@common/wire/access';
import { sitePath } from '@mobile/app/paths';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { MoreMenuItem } from '@mobile/blocks/more-menu-pop-over.component';
import { SubmitService } from '@mobile/shell/submit.service';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectPermission } from '@mobile/site/inject-permission';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { InventoryService } from '@mobile/site/inventory.service';
import { TranslateService } from '@ngx-translate/core';
import { combineLatest, startWith } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';

enum DeviceStackManagementActionEnum {
  ADD_DEVICE,
  REPLACE_DEVICE,
  REMOVE,
}

/** Assigns the roles in a stack, with links to add and remove members. */
@Component({
  selector: 'app-device-stack-management',
  imports: [PAGE_PARTS, FormsModule, SelectBlockComponent],
  providers: [DeviceStackRoleEditorService],
  template: `
    <header id="device-stack-management-page-header">
      <app-header
        [headerOptions]="headerOptions"
        [editionStatus]="{ isEdited: changeDetected, isValid: true }"
        (applyChanges)="applyChanges()"
      />
    </header>
    <ion-content id="device-stack-management-page-content">
      <app-section-separator text="device-stack-management.label-roles">
        @for (role of deviceStackManagementService.deviceStackRoleItems; track role) {
          <app-select-block
            class="ion-padding-horizontal"
            [label]="role.getStr()"
            [selectItems]="deviceStackManagementService.deviceList"
            [ngModel]="getDeviceIdForRole(role)"
            [readonly]="!canUpdate()"
            (valueChange)="onRoleMemberChange(role, $event)"
          />
        }
      </app-section-separator>
    </ion-content>
  `,
})
export class DeviceStackManagementPage extends StackRoleManagementPageBase {
  private readonly inventoryService = inject(InventoryService);
  private readonly inventoryNavigationService = inject(InventoryNavigationService);
  private readonly deviceStackDatasource = inject(DeviceStackDatasource);
  private readonly submitService = inject(SubmitService);
  private readonly translateService = inject(TranslateService);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly siteId = inject(SelectedSiteService).getSelectedId();
  private readonly permissionsService = inject(PermissionsService);
  protected readonly canUpdate = injectPermission(ApiSitePermission.DeviceStacksUpdateAll);
  protected headerOptions: HeaderOptions = {};

  constructor() {
    super();
    injectScreenVisibility().whileVisible(() =>
      // also updates the page when the permissions arrive: after a deep link, they may arrive later than the stack
      combineLatest([
        this.inventoryService.getSelectedDeviceStack(),
        this.permissionsService.getPermissionsObservable().pipe(startWith(undefined)),
      ]).subscribe(([stack]) => this.isBeingChanged(stack) || this.show(stack)),
    );
  }

  protected async applyChanges() {
    const stack = copyToEdit(this.deviceStackManagementService.deviceStack!);
    this.deviceStackManagementService.updateMembersRole(stack);
    const datasource = this.inventoryService.combinedInventoryDatasource;
    const isDone = await this.submitService.submitAndGoBack({
      request: this.deviceStackDatasource.update(stack),
      reload: () => datasource.getOnce(),
      name: stack.name,
      failure: 'device-details.not-saved',
      logText: 'Update device stack member roles failed',
      backTo: this.inventoryNavigationService.getDeviceStackDetailsPath(stack.id),
    });
    if (isDone) this.changeDetected = false;
  }

  /**
   * Whether to keep the user's unsaved changes instead of showing the polled stack. If one of the members has left the
   * stack, the changes are discarded.
   */
  private isBeingChanged({ memberList }: DeviceStack) {
    return (
      this.changeDetected &&
      this.deviceStackManagementService.deviceList.every(({ id }) => memberList.some(({ deviceId }) => deviceId === id))
    );
  }

  private show(stack: DeviceStack) {
    this.initContent(stack);
    const menuItems = this.getMoreActionsMenuItems(stack);
    this.headerOptions = {
      headerTitleKey: 'device-stack-management.title',
      backButtonDefaultHref: this.inventoryNavigationService.getDeviceStackDetailsPath(stack.id),
      hasAlertsButton: true,
      moreMenuOptions: { canShowOptions: menuItems.length > 0, menuItems },
    };
  }

  private getMoreActionsMenuItems({ deviceStackMembers }: DeviceStack): MoreMenuItem[] {
    const { ADD_DEVICE, REMOVE, REPLACE_DEVICE } = DeviceStackManagementActionEnum;
    const hasCandidates = !!this.inventoryService.getDeviceContainer()?.getSwitchStackingAvailableOnlineDevices()
      .length;
    const mayChangeMembers = this.permissionsService.has(ApiSitePermission.DeviceStacksMembersDeleteAll);
    const canReplace =
      mayChangeMembers &&
      this.permissionsService.has(ApiSitePermission.ReplaceDeviceExecuteAll) &&
      deviceStackMembers.canReplaceMember;
    const canAdd =
      this.permissionsService.has(ApiSitePermission.DeviceStacksExecuteAddMember) &&
      deviceStackMembers.canAddNewMember &&
      hasCandidates;
    return [
      ...(canAdd
        ? [
            this.createItem(
              ADD_DEVICE,
              'device-stack-details.actions.add-device.name',
              this.getAddress('../add-stack-device'),
            ),
          ]
        : []),
      ...(canReplace
        ? [
            this.createItem(
              REPLACE_DEVICE,
              'device-stack-management.actions.replace',
              sitePath(this.siteId, 'inventory', 'replace-stack-device'),
            ),
          ]
        : []),
      ...(mayChangeMembers && deviceStackMembers.canRemoveAnyMember
        ? [
            this.createItem(
              REMOVE,
              'device-stack-management.actions.remove-device.name',
              this.getAddress('device-action/remove'),
            ),
          ]
        : []),
    ];
  }

  private createItem(id: DeviceStackManagementActionEnum, label: string, route: string) {
    return { id, label: this.translateService.instant(label) as string, route };
  }

  private getAddress(path: string) {
    return this.router.createUrlTree([path], { relativeTo: this.route }).toString();
  }
}
