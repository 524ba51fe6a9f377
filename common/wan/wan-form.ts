import { AbstractControl, FormControl, FormGroup, ValidationErrors, Validators } from '@angular/forms';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { CustomValidators, errorIf } from '@common/core/custom-validators';
import type { DependenciesService } from '@common/forms/dependencies.service';
import { newControl } from '@common/forms/form-controls';
import { FormModelBase } from '@common/forms/form-model-base';
import { NetworkValidators } from '@common/networks/network-validators';
import { WirelessNetworkConfig } from '@common/networks/wireless-network-config';
import type { WanAssignmentPort } from '@common/ports/faceplate/port-selection-context';
import type { Observable } from 'rxjs';

import { IpAddressAssignmentForm, IpAddressAssignmentFormGroup } from './ip-address-assignment-form';
import { ConnectivityWarningEnum, IpAssignmentErrorEnum } from './ip-assignment-errors';
import { WanConfig } from './wan-config';
import type { WanContainer } from './wan-container';

export type WanFormGroup = FormGroup<{
  stepIdentifyFormGroup: FormGroup<{ name: FormControl<string> }>;
  stepConnectivityFormGroup: FormGroup<{
    ipAddressAssignment: IpAddressAssignmentFormGroup;
    vlanId: FormControl<string>;
  }>;
  stepAssignNetworkFormGroup: FormGroup<{ wanAssignmentPort: FormControl<WanAssignmentPort> }>;
}>;

interface WanFormContext {
  /** `undefined` for a new WAN. */
  wan?: WanConfig;
  container: WanContainer;
  isReadonly?: () => boolean;
}

const TEXTS = 'wans.details';
const RESERVED_VLANS = {
  reservedVlanRangeMin: WirelessNetworkConfig.NETWORK_VLAN_ID_RESERVED_RANGE_MIN_VALUE,
  reservedVlanRangeMax: WirelessNetworkConfig.NETWORK_VLAN_ID_RESERVED_RANGE_MAX_VALUE,
};

/** Edits a WAN: its name, how it gets its IP address, and its port on the gateway. */
export class WanForm extends FormModelBase<WanFormGroup, WanConfig> {
  readonly ipAddressAssignmentForm: IpAddressAssignmentForm;
  wan: WanConfig;

  constructor(
    dependenciesService: DependenciesService,
    private readonly context: WanFormContext,
  ) {
    super('wanForm', dependenciesService);
    this.wan = context.wan ?? new WanConfig();
    const {
      pppoeMinMtu: min = 0,
      pppoeMaxMtu: max = Infinity,
      maxLengthOfPppoeUsernames = Infinity,
      maxLengthOfPppoePasswords = Infinity,
    } = this.metaData;
    this.ipAddressAssignmentForm = new IpAddressAssignmentForm(dependenciesService, {
      ipAddressAssignment: this.wan.ipAddressAssignment,
      isNew: this.isNew,
      pppoeMetaData: {
        mtuRange: { min, max },
        maxUsernameLength: maxLengthOfPppoeUsernames,
        maxPasswordLength: maxLengthOfPppoePasswords,
      },
      getExcludedIpAddressScopes: () => ({ ipAddresses: this.metaData.excludedIpAddressScopes, scopeType: 'subnet' }),
      formErrorKeys: { [IpAssignmentErrorEnum.INVALID_SCOPE_ALREADY_IN_USE]: `${TEXTS}.wan-scope-already-in-use` },
      warningKeys: {
        [ConnectivityWarningEnum.CONNECTIVITY_CHANGED]: this.wan.isTemplate ? '' : `${TEXTS}.connectivity-warning`,
      },
    });
  }

  override get entityName() {
    return this.stepIdentityControls.name.value;
  }

  override get isNew() {
    return !this.wan.id;
  }

  get readonly() {
    return !!this.context.isReadonly?.();
  }

  get metaData() {
    return this.context.container.metaData;
  }

  get stepIdentityControls() {
    return this.formGroup.controls.stepIdentifyFormGroup.controls;
  }

  get stepConnectivityControls() {
    return this.formGroup.controls.stepConnectivityFormGroup.controls;
  }

  get stepAssignNetworkControls() {
    return this.formGroup.controls.stepAssignNetworkFormGroup.controls;
  }

  createFormGroup(): WanFormGroup {
    const { stepIdentifyFormGroup, stepConnectivityFormGroup, stepAssignNetworkFormGroup } = this.getDefaultFormData();
    const { maxLengthOfWanNames = Infinity } = this.metaData;
    const isTaken = CustomValidators.getCheckForDuplicateValueValidator(
      () => this.context.container.sortedWans,
      ({ id }) => id === this.wan.id,
      ({ name }) => name,
    );
    return new FormGroup({
      stepIdentifyFormGroup: new FormGroup({
        name: newControl(stepIdentifyFormGroup.name, [
          Validators.required,
          isTaken,
          Validators.maxLength(maxLengthOfWanNames),
        ]),
      }),
      stepConnectivityFormGroup: new FormGroup({
        ipAddressAssignment: this.ipAddressAssignmentForm.createFormGroup(),
        vlanId: newControl(stepConnectivityFormGroup.vlanId, [
          control => this.requireVlan(control),
          ...NetworkValidators.getVlanIdValidators(WirelessNetworkConfig.NETWORK_MANAGEMENT_VLAN_ID_MIN_VALUE, false),
          control => this.findTakenVlan(control),
        ]),
      }),
      stepAssignNetworkFormGroup: new FormGroup({
        wanAssignmentPort: newControl<WanAssignmentPort>(stepAssignNetworkFormGroup.wanAssignmentPort, control =>
          this.requirePort(control),
        ),
      }),
    });
  }

  getDefaultFormData() {
    const { name, vlanId, vlanTagged, portNumber } = this.wan;
    return {
      stepIdentifyFormGroup: { name },
      stepConnectivityFormGroup: {
        ipAddressAssignment: this.ipAddressAssignmentForm.getDefaultFormData(),
        vlanId: this.toString(vlanId),
      },
      stepAssignNetworkFormGroup: { wanAssignmentPort: { portNumber, vlanTagged } },
    };
  }

  /** Writes the form's values to a copy, so that the page displays the stored settings until the response arrives. */
  getDataToSave(target = copyToEdit(this.wan)) {
    const vlanId = this.stepConnectivityControls.vlanId.value;
    const { portNumber, vlanTagged } = this.stepAssignNetworkControls.wanAssignmentPort.value;
    this.ipAddressAssignmentForm.getDataToSave(target.ipAddressAssignment);
    return Object.assign(target, {
      name: this.entityName,
      vlanId: vlanId ? Number(vlanId) : undefined,
      vlanTagged,
      portNumber,
    });
  }

  override refreshData(wan: WanConfig) {
    this.wan = wan;
    this.ipAddressAssignmentForm.refreshData(wan.ipAddressAssignment);
  }

  /** Checks whether another user has taken the name or the VLAN meanwhile. */
  checkTaken(container: WanContainer) {
    this.context.container = container;
    this.stepIdentityControls.name.updateValueAndValidity();
    this.stepConnectivityControls.vlanId.updateValueAndValidity();
  }

  override addCustomFormSubscriptions(list: Observable<unknown>[]) {
    // a tagged port requires a VLAN
    this.addOnControlChanges(list, this.stepAssignNetworkControls.wanAssignmentPort, () =>
      this.stepConnectivityControls.vlanId.updateValueAndValidity(),
    );
    this.ipAddressAssignmentForm.addCustomFormSubscriptions(list);
  }

  getVlanIdErrorMessage(): string {
    const { vlanId } = this.stepConnectivityControls;
    return vlanId.errors
      ? this.translateService.instant(NetworkValidators.getVlanIdErrorStr(vlanId.errors, true), RESERVED_VLANS)
      : '';
  }

  getWanAssignmentPortErrorMessage(): string {
    const { wanAssignmentPort } = this.stepAssignNetworkControls;
    return wanAssignmentPort.dirty && wanAssignmentPort.hasError(CustomValidators.Errors.REQUIRED)
      ? this.translateService.instant(`${TEXTS}.required-wan-port`)
      : '';
  }

  getVlanIdWarning() {
    return this.getWarning(this.stepConnectivityControls.vlanId, 'vlan-warning');
  }

  getWanAssignmentPortWarning() {
    return this.getWarning(this.stepAssignNetworkControls.wanAssignmentPort, 'wan-assigment-port-warning');
  }

  /** Returns a warning if the user changes an existing WAN, because that can disconnect the site. */
  private getWarning(control: AbstractControl, text: string): string {
    return control.dirty && !this.isNew && !this.wan.isTemplate
      ? this.translateService.instant(`${TEXTS}.${text}`)
      : '';
  }

  /** Requires a VLAN for a new WAN, for a stored WAN that has one, and if the user has switched the port to tagged. */
  private requireVlan(control: AbstractControl): ValidationErrors | null {
    // the form group doesn't exist yet when the control is created
    const isTagged = this.formGroup && this.stepAssignNetworkControls.wanAssignmentPort.value.vlanTagged;
    const isRequired = this.isNew || this.wan.vlanId !== undefined || (isTagged && !this.wan.vlanTagged);
    return isRequired ? Validators.required(control) : null;
  }

  /** Requires a port for a new WAN, and for a stored WAN that has one. A WAN that uses a mobile network has no port. */
  private requirePort({ value }: AbstractControl<WanAssignmentPort>) {
    return errorIf(
      (this.isNew || this.wan.portNumber !== undefined) && value.portNumber === undefined,
      CustomValidators.Errors.REQUIRED,
    );
  }

  private findTakenVlan({ value }: AbstractControl<string>) {
    const isTaken = this.metaData.excludedVlanIds.some(
      ({ id, vlanId }) => vlanId === Number(value) && (this.isNew || id !== this.wan.id),
    );
    return errorIf(!!value && isTaken, CustomValidators.Errors.DUPLICATE);
  }
}
