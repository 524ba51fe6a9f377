import { Directive, input } from '@angular/core';
import type { ProtocolPortSelectionForm } from '@common/policies/forms/protocol-port-selection-form';
import { PortForwardingPortTypeEnum } from '@common/policies/port-forwarding-port-type-enum';

/** Base of components that edit a protocol with its ports. */
@Directive()
export abstract class PortForwardingFormBase {
  readonly editForm = input.required<ProtocolPortSelectionForm>();

  protected get readonly() {
    return this.editForm().isReadonly;
  }

  protected get sourcePortLabel() {
    const isSingle = this.editForm().formGroup.controls.portSelection.value === PortForwardingPortTypeEnum.SINGLE_PORT;
    return `policies.section-port-forwarding.${isSingle ? 'label-port' : 'label-start-port'}`;
  }
}
