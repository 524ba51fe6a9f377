import { Directive, inject, OnDestroy } from '@angular/core';
import { Subscription } from 'rxjs';

import type { DeviceStack } from './device-stack';
import { DeviceStackRoleEditorService } from './device-stack-role-editor.service';
import type { DeviceStackRoleEnum } from './device-stack-role-enum';

/** Base class of the page that assigns roles to the members of a stack. */
@Directive()
export abstract class StackRoleManagementPageBase implements OnDestroy {
  readonly pageName = 'device-stack-management';
  changeDetected = false;

  protected readonly deviceStackManagementService = inject(DeviceStackRoleEditorService);
  protected readonly subscription = new Subscription();

  ngOnDestroy() {
    this.subscription.unsubscribe();
  }

  initContent(deviceStack: DeviceStack) {
    this.deviceStackManagementService.initContent(deviceStack);
    this.changeDetected = false;
  }

  getDeviceIdForRole(role: DeviceStackRoleEnum) {
    return this.deviceStackManagementService.getDeviceIdForRole(role);
  }

  onRoleMemberChange(role: DeviceStackRoleEnum, deviceId: string) {
    this.deviceStackManagementService.onRoleMemberChange(deviceId, role);
    this.changeDetected = this.deviceStackManagementService.verifyChanges();
    this.toggleDataRefresh(!this.changeDetected);
  }

  updateMembersRole() {
    this.deviceStackManagementService.updateMembersRole();
  }

  /** Override this method to pause polling while there are unsaved changes, because new data would overwrite them. */
  protected toggleDataRefresh(_isOn: boolean) {}
}
