import { Directive, inject, input } from '@angular/core';
import type { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';

/** Does the same to every port that can take it. */
export interface AssignToAll {
  label: string;
  /** It would change nothing. */
  isDisabled: boolean;
  assign: () => void;
}

/**
 * Base of the views that assign something to the ports of switches, one faceplate a switch. The records of the value are
 * changed in place: whoever can discard the changes gives a copy. A page gives the view its distance from the edge.
 */
@Directive()
export abstract class PortAssignmentViewBase<R extends { readonly deviceId?: string }> extends ValueAccessorBase<R[]> {
  private readonly inventoryFormatterService = inject(InventoryFormatterService);

  readonly devices = input<InventoryDevice[]>([]);
  readonly readonly = input(false);

  /** Draws the faceplates anew after their records have been changed from outside. */
  protected changeTrigger = 0;

  protected abstract get records(): readonly R[];

  protected get isReadonly() {
    return this.readonly() || this.isControlDisabled();
  }

  protected findRecord({ id }: InventoryDevice) {
    return this.records.find(({ deviceId }) => deviceId === id);
  }

  /** "(Conductor) Switch A"; none outside of stacks. */
  protected getMemberName({ id, config }: InventoryDevice) {
    return config.deviceStackId && this.inventoryFormatterService.getMemberRoleName(config.deviceStackId, id);
  }

  /** The form notices only another list. */
  protected reportAssignment() {
    if (this.value) this.value = [...this.value];
    this.changeTrigger++;
  }
}
