import { Directive, inject, input } from '@angular/core';
import type { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';

/** A button that assigns the same value to all ports, except those that can't be changed. */
export interface AssignToAll {
  label: string;
  isDisabled: boolean;
  assign: () => void;
}

/**
 * Base class of views that assign something to the ports of switches, with one faceplate for each switch. The views
 * change the records in `value` in place: pass a copy if the user can cancel.
 */
@Directive()
export abstract class PortAssignmentViewBase<R extends { readonly deviceId?: string }> extends ValueAccessorBase<R[]> {
  private readonly inventoryFormatterService = inject(InventoryFormatterService);

  readonly devices = input<InventoryDevice[]>([]);
  readonly readonly = input(false);

  /** Incremented to redraw the faceplates after their records were changed in place. */
  protected changeTrigger = 0;

  protected abstract get records(): readonly R[];

  protected get isReadonly() {
    return this.readonly() || this.isControlDisabled();
  }

  protected findRecord({ id }: InventoryDevice) {
    return this.records.find(({ deviceId }) => deviceId === id);
  }

  /** For example "(Conductor) Switch A". Undefined outside of stacks. */
  protected getMemberName({ id, config }: InventoryDevice) {
    return config.deviceStackId && this.inventoryFormatterService.getMemberRoleName(config.deviceStackId, id);
  }

  /** Reports a change to the form. Copies the list, because setting `value` to the same array has no effect. */
  protected reportAssignment() {
    if (this.value) this.value = [...this.value];
    this.changeTrigger++;
  }
}
