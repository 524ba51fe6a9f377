import { AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import { Timezone } from '@common/core/timezone';
import type { DependenciesService } from '@common/forms/dependencies.service';
import { FormModelBase } from '@common/forms/form-model-base';
import { SiteLocationSelection } from '@common/sites/site-location-selection';
import type { Observable } from 'rxjs';

import { AddDevicesForm, AddedDevices } from './add-devices-form';
import type { PotentialDevice } from './potential-device';
import { PotentialDeviceStack } from './potential-device-stack';

/** The data of a new site. */
export class SiteCreationData {
  id = '';

  constructor(
    readonly siteName: string,
    readonly location: SiteLocationSelection | undefined,
    readonly detectedDevices: readonly PotentialDevice[] = [],
    readonly gateway?: PotentialDevice,
  ) {}

  prepareData() {
    const deviceIds = this.detectedDevices
      .flatMap(device => (device instanceof PotentialDeviceStack ? device.devices : [device]))
      .map(({ id }) => id);
    return {
      siteName: this.siteName,
      regulatoryDomain: this.location?.country?.getApiId(),
      // if the time zone of the location is unknown, use the time zone of the phone
      timezoneIana: new Timezone(this.location?.timezone).timezoneIana,
      deviceIds: deviceIds.length ? deviceIds : undefined,
      gatewayId: this.gateway?.id,
      configuredLocation: this.location?.location?.prepareData(),
    };
  }
}

interface IdentificationControls {
  siteName: FormControl<string>;
  location: FormControl<SiteLocationSelection | undefined>;
  address: FormControl<string>;
}

interface AddDevicesControls {
  includeDiscoveredDevices: FormControl<boolean | undefined>;
  addDevicesResult: FormControl<AddedDevices | undefined>;
}

/** The form for the name, location and devices of a new site. */
export class CreateSiteForm extends FormModelBase<
  FormGroup<{
    identificationFormGroup: FormGroup<IdentificationControls>;
    addDevicesFormGroup: FormGroup<AddDevicesControls>;
  }>,
  SiteCreationData
> {
  /** The form of the device search. `keepFoundDevices` copies the found devices to `addDevicesResult`. */
  readonly addDevicesForm: AddDevicesForm;

  constructor(
    dependenciesService: DependenciesService,
    private readonly initialLocation: SiteLocationSelection,
  ) {
    super('createSiteForm', dependenciesService);
    this.isNew = true;
    this.addDevicesForm = new AddDevicesForm(dependenciesService);
  }

  get identification() {
    return this.formGroup.controls.identificationFormGroup.controls;
  }

  get addDevices() {
    return this.formGroup.controls.addDevicesFormGroup.controls;
  }

  createFormGroup() {
    this.addDevicesForm.formGroup = this.addDevicesForm.createFormGroup();
    return new FormGroup({
      identificationFormGroup: new FormGroup<IdentificationControls>({
        siteName: new FormControl('', {
          nonNullable: true,
          validators: [Validators.required, Validators.maxLength(CustomValidators.SITE_NAME_MAX_LENGTH)],
        }),
        location: new FormControl<SiteLocationSelection | undefined>(this.initialLocation, {
          nonNullable: true,
          validators: [Validators.required, validateLocation],
        }),
        address: new FormControl(this.initialLocation.getAddress(), {
          nonNullable: true,
          validators: Validators.required,
        }),
      }),
      addDevicesFormGroup: new FormGroup<AddDevicesControls>({
        includeDiscoveredDevices: new FormControl<boolean | undefined>(undefined, {
          nonNullable: true,
          validators: control => (typeof control.value === 'boolean' ? null : { required: true }),
        }),
        addDevicesResult: new FormControl<AddedDevices | undefined>(undefined, { nonNullable: true }),
      }),
    });
  }

  getDefaultFormData() {
    return {};
  }

  override addCustomFormSubscriptions(list: Observable<unknown>[]) {
    const { includeDiscoveredDevices, addDevicesResult } = this.addDevices;
    this.addOnControlChanges(list, includeDiscoveredDevices, isIncluded => {
      if (!isIncluded) addDevicesResult.reset();
      this.addDevicesForm.formGroup.reset();
    });
    this.addDevicesForm.addCustomFormSubscriptions(list);
  }

  /** Copies the found devices from `addDevicesForm` to `addDevicesResult`, if the user wants to add them. */
  keepFoundDevices() {
    const { devices } = this.addDevicesForm.stepSearchControls;
    if (this.addDevices.includeDiscoveredDevices.value && devices.valid)
      this.addDevices.addDevicesResult.setValue(this.addDevicesForm.getDataToSave());
  }

  getDataToSave() {
    const { siteName, location } = this.identification;
    const { devices, gateway } = this.addDevices.addDevicesResult.value ?? { devices: [] };
    this.entityName = siteName.value;
    return new SiteCreationData(siteName.value, location.value, devices, gateway);
  }

  /** Whether to warn the user that the location is only approximate, because the service has detected it. */
  canShowGeolocationWarning() {
    const { address } = this.identification;
    return !address.dirty && address.value === this.initialLocation.getAddress();
  }

  setLocation(location: SiteLocationSelection) {
    this.identification.location.setValue(location);
  }
}

function validateLocation({ value }: AbstractControl<SiteLocationSelection | undefined>) {
  return value?.error ? { locationError: value.error } : null;
}
