import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { FormattedText } from '@common/core/formatted-text';
import type { DeviceStack } from '@common/devices/device-stack';
import type { InventoryDevice } from '@common/devices/inventory-device';
import type { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import type { DependenciesService } from '@common/forms/dependencies.service';
import { FormModelBase } from '@common/forms/form-model-base';

import { CableTestFormatter } from './cable-test-formatter';

const MIN_CABLE_LENGTH = 3;

type CableTestFormGroup = FormGroup<{
  stackMemberFormGroup: FormGroup<{ selectedDevice: FormControl<InventoryDevice> }>;
  portFormGroup: FormGroup<{ port: FormControl<number | null> }>;
}>;

/** The form for selecting the port of a cable test and, in a stack, the switch. Its values aren't saved. */
export class CableTestForm extends FormModelBase<CableTestFormGroup> {
  readonly availableStackMembers: readonly InventoryDevice[];
  selectedDevice: InventoryDevice;
  selectedPortNumber?: number;

  constructor(
    dependenciesService: DependenciesService,
    readonly context:
      { device: InventoryDevice; deviceStack?: undefined } | { device?: undefined; deviceStack: DeviceStack },
    private readonly inventoryFormatterService: InventoryFormatterService,
  ) {
    super('cableTestForm', dependenciesService);
    const { device, deviceStack } = context;
    const members =
      deviceStack?.memberList
        .map(member => member.device)
        .filter(({ capabilities }) => capabilities.canShowNetworkDiagnostics(true)) ?? [];
    this.availableStackMembers = deviceStack && !members.length ? [deviceStack.activeConductor] : members;
    this.selectedDevice = device ?? this.availableStackMembers[0];
  }

  get stackMemberFormItems() {
    return this.availableStackMembers.map(value => ({
      value,
      id: value.id,
      label: this.getRoleAndName(value) || value.name,
    }));
  }

  get selectedPortDisplayName() {
    const port = this.selectedDevice.config.findEthernetPort(this.selectedPortNumber);
    return port ? this.inventoryFormatterService.getPortDisplayName(port, !!port.name) : '';
  }

  createFormGroup(): CableTestFormGroup {
    return new FormGroup({
      stackMemberFormGroup: new FormGroup({
        selectedDevice: new FormControl(this.selectedDevice, { nonNullable: true, validators: [Validators.required] }),
      }),
      portFormGroup: new FormGroup({
        port: new FormControl<number | null>(null, { validators: [Validators.required] }),
      }),
    });
  }

  getDefaultFormData() {
    return {
      stackMemberFormGroup: { selectedDevice: this.selectedDevice },
      portFormGroup: { port: this.selectedPortNumber ?? null },
    };
  }

  getDataToSave() {
    return {};
  }

  override addCustomFormSubscriptions(list: Parameters<FormModelBase['addOnControlChanges']>[0]) {
    const { portFormGroup, stackMemberFormGroup } = this.formGroup.controls;
    this.addOnControlChanges(list, stackMemberFormGroup.controls.selectedDevice, device => {
      if (device === this.selectedDevice) return;
      this.selectedDevice = device;
      portFormGroup.controls.port.reset();
    });
    this.addOnControlChanges(list, portFormGroup.controls.port, port => (this.selectedPortNumber = port ?? undefined));
  }

  getSelectedDeviceName(withRole = false) {
    return (withRole && this.getRoleAndName(this.selectedDevice)) || this.selectedDevice.name;
  }

  getMinCableLengthWarningBannerDescription(className: string): FormattedText {
    const text = `${MIN_CABLE_LENGTH}\u00a0${CableTestFormatter.DISTANCE_UNIT_METERS}`;
    return {
      textTemplate: 'device-details.cable-test.banner-description-min-cable-length',
      replace: { cableLength: { text, className } },
    };
  }

  private getRoleAndName({ id }: InventoryDevice) {
    return this.context.deviceStack && this.inventoryFormatterService.getMemberRoleAndName(id);
  }
}
