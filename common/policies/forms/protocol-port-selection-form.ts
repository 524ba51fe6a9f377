import { AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import type { DependenciesService } from '@common/forms/dependencies.service';
import { FormModelBase } from '@common/forms/form-model-base';
import type { Observable } from 'rxjs';

import { PortForwardingPortTypeEnum } from '../port-forwarding-port-type-enum';
import { PortForwardingProtocolEnum } from '../port-forwarding-protocol-enum';
import { ProtocolPortRange } from '../protocol-port-range';
import { RuleFormOptions, validateIfEdited } from './rule-form-options';

const { TCP_UCP_PORT_MIN, TCP_UCP_PORT_MAX, Errors } = CustomValidators;

export const portRules = [
  Validators.required,
  ...CustomValidators.getRangeValidation(TCP_UCP_PORT_MIN, TCP_UCP_PORT_MAX),
];

/** Converts a port to the text of its field, which is empty if there is no port. */
export const toPortText = (port?: number) => (port ? String(port) : '');

export type ProtocolPortSelectionGroup = FormGroup<{
  protocol: FormControl<PortForwardingProtocolEnum>;
  portSelection: FormControl<PortForwardingPortTypeEnum>;
  portRangeStart: FormControl<string>;
  /** Exists only for a port range. */
  portRangeEnd?: FormControl<string>;
}>;

/** The form for a protocol with a port or a port range. */
export class ProtocolPortSelectionForm extends FormModelBase<ProtocolPortSelectionGroup, ProtocolPortRange> {
  readonly protocolItems = this.formUtils.toFormItemsDef(PortForwardingProtocolEnum.getSortedMembers());
  private readonly portTypeItems = this.formUtils.toFormItemsDef(PortForwardingPortTypeEnum.members);
  isReadonly = false;

  private portRangeEnd!: FormControl<string>;

  constructor(
    dependenciesService: DependenciesService,
    private range?: ProtocolPortRange,
    /** If set, the user can't choose between a port and a port range. */
    public portType?: PortForwardingPortTypeEnum,
    private readonly options: RuleFormOptions = { isNew: true, isStrict: true },
  ) {
    super('protocolPortSelection', dependenciesService);
    this.isNew = options.isNew;
  }

  get portSelectionItems() {
    return this.portType ? [] : this.portTypeItems;
  }

  createFormGroup() {
    const { protocol, portSelection, portRangeStart, portRangeEnd } = this.getDefaultFormData();
    const newPort = (port: string, ...rules: typeof portRules) =>
      new FormControl(port, { nonNullable: true, validators: validateIfEdited(this.options, ...portRules, ...rules) });
    this.portRangeEnd = newPort(portRangeEnd, control => this.checkOrder(control));
    this.formGroup = new FormGroup({
      protocol: new FormControl(protocol, { nonNullable: true, validators: Validators.required }),
      portSelection: new FormControl(portSelection, { nonNullable: true }),
      portRangeStart: newPort(portRangeStart),
      portRangeEnd: this.portRangeEnd,
    }) as ProtocolPortSelectionGroup;
    return this.formGroup;
  }

  getDefaultFormData() {
    const portRange = this.range?.portRange;
    return {
      protocol: this.range?.protocol ?? PortForwardingProtocolEnum.TCP_UDP,
      portSelection: this.portType ?? portRange?.portSelection ?? PortForwardingPortTypeEnum.SINGLE_PORT,
      portRangeStart: toPortText(portRange?.start),
      portRangeEnd: toPortText(portRange?.end),
    };
  }

  getDataToSave() {
    const { protocol, portRangeStart, portRangeEnd } = this.formGroup.controls;
    return ProtocolPortRange.fromValues(
      protocol.value,
      Number(portRangeStart.value) || 0,
      portRangeEnd && Number(portRangeEnd.value),
    );
  }

  override refreshData(range: ProtocolPortRange) {
    this.range = range;
  }

  override addCustomFormSubscriptions(list: Observable<unknown>[]) {
    this.addOnControlChanges(list, this.formGroup.controls.portSelection, () => this.onAfterFormGroupReset());
    this.addOnControlChanges(list, this.formGroup.controls.portRangeStart, () => this.checkEnd());
  }

  override onAfterFormGroupReset() {
    const isRange = this.formGroup.controls.portSelection.value === PortForwardingPortTypeEnum.PORT_RANGE;
    this.toggleChildControl(this.formGroup, 'portRangeEnd', this.portRangeEnd, isRange);
  }

  getErrorStr({ errors }: AbstractControl) {
    return CustomValidators.localizeAndReplace(this.translateService, errors);
  }

  /**
   * Validates the end of the range again, because a new start can make it invalid. If the user has entered an end, also
   * displays its error.
   */
  private checkEnd() {
    if (this.formGroup.controls.portRangeStart.dirty && this.formGroup.controls.portRangeEnd?.value)
      this.portRangeEnd.markAsDirty();
    this.portRangeEnd.updateValueAndValidity();
  }

  private checkOrder({ value }: AbstractControl<string>) {
    const min = Number(this.formGroup?.controls.portRangeStart.value);
    return min && Number(value) < min ? { [Errors.MIN]: { min } } : null;
  }
}
