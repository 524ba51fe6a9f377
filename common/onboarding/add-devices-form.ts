import { AbstractControl, FormControl, FormGroup, ValidationErrors, Validators } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import type { InventoryDevice } from '@common/devices/inventory-device';
import type { DependenciesService } from '@common/forms/dependencies.service';
import { FormModelBase } from '@common/forms/form-model-base';
import type { Observable } from 'rxjs';

import { OnboardingStateEnum } from './onboarding-state-enum';
import { PotentialDevice } from './potential-device';
import { DeviceAddMethodEnum } from './step-names';

interface AddDevicesContext {
  siteName?: string;
  /** The devices that are already on the site. */
  siteDevices?: readonly InventoryDevice[];
}

/** The new devices to add to a site, and which of them becomes the gateway. */
export interface AddedDevices {
  devices: PotentialDevice[];
  gateway?: PotentialDevice;
}

interface SetupControls {
  addDeviceSearchType: FormControl<DeviceAddMethodEnum>;
  serialNumber?: FormControl<string>;
  shouldExtendOutdoor?: FormControl<boolean>;
}

interface SearchControls {
  devices: FormControl<PotentialDevice[]>;
  gateway?: FormControl<PotentialDevice | undefined>;
}

const count = (devices: readonly PotentialDevice[]) => devices.reduce((sum, { deviceCount }) => sum + deviceCount, 0);

/** The form for adding devices: how to search for new devices, and which devices to add. */
export class AddDevicesForm extends FormModelBase<
  FormGroup<{ stepSetupFormGroup: FormGroup<SetupControls>; stepSearchFormGroup: FormGroup<SearchControls> }>,
  AddedDevices
> {
  private readonly siteDevices: readonly InventoryDevice[];
  private limit = this.capabilities.maxDevicesNumber;

  private readonly serialNumber = new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, AddDevicesForm.validateIdentifier],
  });
  private readonly shouldExtendOutdoor = new FormControl(false, { nonNullable: true });
  private readonly gateway = new FormControl<PotentialDevice | undefined>(undefined, { nonNullable: true });

  constructor(dependenciesService: DependenciesService, { siteName = '', siteDevices = [] }: AddDevicesContext = {}) {
    super('addDevicesForm', dependenciesService);
    this.entityName = siteName;
    this.siteDevices = siteDevices;
    this.isNew = true;
  }

  static validateIdentifier(this: void, control: AbstractControl<string>): ValidationErrors | null {
    return !control.value || PotentialDevice.fromIdentifier(control.value)
      ? null
      : { [CustomValidators.Errors.INVALID_SERIAL_NUMBER]: true };
  }

  get stepSetupControls() {
    return this.formGroup.controls.stepSetupFormGroup.controls;
  }

  get stepSearchControls() {
    return this.formGroup.controls.stepSearchFormGroup.controls;
  }

  /** Maximum number of devices on the site. */
  get maxDevicesNumber() {
    return this.limit;
  }

  set maxDevicesNumber(limit: number) {
    this.limit = limit;
    this.stepSearchControls.devices.updateValueAndValidity();
  }

  createFormGroup() {
    const searchType = this.siteDevices.some(({ statusInfo }) => statusInfo.isUp)
      ? DeviceAddMethodEnum.AUTOMATIC
      : DeviceAddMethodEnum.MANUAL;
    const group = new FormGroup({
      stepSetupFormGroup: new FormGroup<SetupControls>({
        addDeviceSearchType: new FormControl(searchType, { nonNullable: true }),
      }),
      stepSearchFormGroup: new FormGroup<SearchControls>({
        devices: new FormControl<PotentialDevice[]>([], {
          nonNullable: true,
          validators: [Validators.required, control => this.validateDevices(control.value as PotentialDevice[])],
        }),
      }),
    });
    this.watchSearchType(group.controls.stepSetupFormGroup, searchType);
    return group;
  }

  getDefaultFormData() {
    return {};
  }

  override addCustomFormSubscriptions(list: Observable<unknown>[]) {
    const { stepSetupFormGroup, stepSearchFormGroup } = this.formGroup.controls;
    this.addOnControlChanges(list, stepSetupFormGroup.controls.addDeviceSearchType, searchType =>
      this.watchSearchType(stepSetupFormGroup, searchType),
    );
    this.addOnControlChanges(list, stepSearchFormGroup.controls.devices, devices =>
      this.proposeGateway(stepSearchFormGroup, devices),
    );
  }

  getDataToSave(): AddedDevices {
    const { devices, gateway } = this.stepSearchControls;
    return {
      devices: devices.value,
      gateway: gateway?.value ?? devices.value.find(({ capabilities }) => capabilities.has.gatewayOnly),
    };
  }

  getOutdoorInformationalMessage() {
    return this.stepSetupControls.shouldExtendOutdoor?.value ? 'extend-network.outdoor-mesh-warning' : '';
  }

  private get canExtendOutdoor() {
    return !this.capabilities.isOutdoorRegulatoryInstallation && this.capabilities.isExtendOutdoorMeshSupported;
  }

  private watchSearchType(group: FormGroup<SetupControls>, searchType: DeviceAddMethodEnum) {
    this.toggleChildControl(group, 'serialNumber', this.serialNumber, searchType === DeviceAddMethodEnum.MANUAL);
    this.toggleChildControl(
      group,
      'shouldExtendOutdoor',
      this.shouldExtendOutdoor,
      searchType === DeviceAddMethodEnum.AUTOMATIC && this.canExtendOutdoor,
    );
  }

  /**
   * Proposes the only device of a new site as the gateway, if the user can decide whether the device gets this role. A
   * device that can only be a gateway always becomes the gateway, see `getDataToSave`.
   */
  private proposeGateway(group: FormGroup<SearchControls>, devices: PotentialDevice[]) {
    const [device] = devices;
    const isProposed =
      !this.siteDevices.length &&
      devices.length === 1 &&
      !!device.capabilities.has.gatewayRoleSupport &&
      !device.capabilities.has.gatewayOnly;
    this.toggleChildControl(group, 'gateway', this.gateway, isProposed);
    // set the value each time, because every response creates a new object for the same device
    this.gateway.setValue(isProposed ? device : undefined);
  }

  private validateDevices(devices: PotentialDevice[]): ValidationErrors | null {
    if (devices.some(({ onboardingState }) => onboardingState !== OnboardingStateEnum.READY))
      return { [CustomValidators.Errors.INVALID_DETECTED_DEVICES]: true };
    const actualLength = count(devices) + this.siteDevices.length;
    return actualLength > this.limit
      ? { [CustomValidators.Errors.maxlength]: { requiredLength: this.limit, actualLength } }
      : null;
  }
}
