/*
 * Holds the form, the read-only state and the label of the first port field for components that
 * extend it.
 */
import { Directive, input } from '@angular/core';
import type { ProtocolPortSelectionForm } from '@common/policies/forms/protocol-port-selection-form';
import { PortForwardingPortTypeEnum } from '@common/policies/port-forwarding-port-type-enum';

/** Base of components that edit a protocol with its ports. */
@Directive()
export abstract class PortForwardingFormBase {
  readonly editForm = input.required<ProtocolPortSelectionForm>();
  readonly startPortLabel = input('policies.section-port-forwarding.label-start-port');

  protected get readonly() {
    return this.editForm().isReadonly;
  }

  /**
   * The first field holds either the only port or the start of a range. SINGLE_PORT gives the
   * plain port label; any other value gives startPortLabel, which a parent can replace.
   */
  protected get sourcePortLabel() {
    const isSingle = this.editForm().formGroup.controls.portSelection.value === PortForwardingPortTypeEnum.SINGLE_PORT;
    return isSingle ? 'policies.section-port-forwarding.label-port' : this.startPortLabel();
  }
}
