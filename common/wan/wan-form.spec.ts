import { TestBed } from '@angular/core/testing';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { FormEditionService } from '@common/forms/form-edition.service';
import { NetworkFormatterService } from '@common/networks/network-formatter.service';
import { provideTranslateService } from '@ngx-translate/core';

import { WanContainer } from './wan-container';
import { WanForm } from './wan-form';

const DSL = {
  id: 'dsl',
  name: 'DSL',
  vlanId: 7,
  vlanTagged: true,
  portNumber: 0,
  ipAssignmentScheme: 'pppoe',
  pppoeConfig: { pppoeUsername: 'me', pppoeMtu: 1492 },
};
const FIBRE = { id: 'fibre', name: 'Fibre', portNumber: 1 };
const MOBILE = { id: 'mobile', name: 'Mobile', linkType: 'cellular', ipAssignmentScheme: 'dhcp' };
const META = {
  excludedVlanIds: [
    { id: 'dsl', vlanId: 7 },
    { id: 'office', vlanId: 20 },
  ],
  maxLengthOfWanNames: 32,
  pppoeMinMtu: 576,
  pppoeMaxMtu: 1492,
};

describe('WanForm', () => {
  let edition: FormEditionService<WanForm>;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        DependenciesService,
        EditionStateService,
        FormEditionService,
        { provide: CapabilitiesService, useValue: {} },
        { provide: NetworkFormatterService, useValue: {} },
      ],
    });
    edition = TestBed.inject<FormEditionService<WanForm>>(FormEditionService);
  });

  function open(id?: string) {
    const container = new WanContainer({ elements: [DSL, FIBRE, MOBILE], metaData: META });
    const wan = id ? container.getEntity(id) : undefined;
    return { wan, form: edition.init(new WanForm(TestBed.inject(DependenciesService), { wan, container })) };
  }

  it.each([
    ['dsl', '7', ''],
    [undefined, '7', 'network-validators.vlan-id-error.duplicate'],
    ['dsl', '20', 'network-validators.vlan-id-error.duplicate'],
    ['dsl', '3340', 'network-validators.vlan-id-error.reserved-range'],
    ['dsl', '4093', 'network-validators.vlan-id-error.range-management'],
    ['dsl', '1', ''],
    ['dsl', '', 'network-validators.vlan-id-error.required'],
    [undefined, '', 'network-validators.vlan-id-error.required'],
    ['fibre', '', ''],
  ])('for %s, validates the VLAN "%s": %s', (id, vlan, error) => {
    const { form } = open(id);
    const { vlanId } = form.stepConnectivityControls;
    vlanId.setValue(vlan);
    expect([vlanId.valid, form.getVlanIdErrorMessage(), form.getVlanIdWarning()]).toEqual([!error, error, '']);
    vlanId.markAsDirty();
    expect(form.getVlanIdWarning()).toBe(id ? 'wans.details.vlan-warning' : '');
  });

  it('saves a copy, including port 0, and leaves the original unchanged', () => {
    const { form, wan } = open('dsl');
    const saveChanges = (form.saveChanges = vi.fn());
    form.stepIdentityControls.name.setValue('Fibre');
    edition.onFormSubmit();
    expect(saveChanges).not.toHaveBeenCalled();
    form.stepIdentityControls.name.setValue('Copper');
    form.ipAddressAssignmentForm.formGroup.controls.pppoeConfigFormGroup?.controls.mtu.setValue('1400');
    edition.onFormSubmit();
    expect(saveChanges.mock.lastCall?.[0].prepareData()).toMatchObject({
      id: 'dsl',
      name: 'Copper',
      vlanId: 7,
      portNumber: 0,
      pppoeConfig: { pppoeMtu: 1400 },
    });
    expect([wan?.name, wan?.ipAddressAssignment.pppoeConfig.pppoeMtu]).toEqual(['DSL', 1492]);
  });

  it('can rename a WAN without a port', () => {
    const { form } = open('mobile');
    form.stepIdentityControls.name.setValue('Backup');
    expect(form.formGroup.valid).toBe(true);
  });

  it('requires a VLAN once the user has switched the port to tagged', () => {
    const { form } = open('fibre');
    const { wanAssignmentPort } = form.stepAssignNetworkControls;
    const isValidIfTagged = (vlanTagged: boolean) => {
      wanAssignmentPort.setValue({ portNumber: 1, vlanTagged });
      return form.formGroup.valid;
    };
    expect([isValidIfTagged(true), isValidIfTagged(false), isValidIfTagged(true)]).toEqual([false, true, false]);
    form.stepConnectivityControls.vlanId.setValue('8');
    expect(form.formGroup.valid).toBe(true);
  });

  it('reports a missing port only when the user saves', () => {
    const { form } = open();
    form.stepIdentityControls.name.setValue('Cable');
    form.stepConnectivityControls.vlanId.setValue('8');
    expect([form.formGroup.valid, form.getWanAssignmentPortErrorMessage()]).toEqual([false, '']);
    edition.onFormSubmit();
    expect(form.getWanAssignmentPortErrorMessage()).toBe('wans.details.required-wan-port');
    form.stepAssignNetworkControls.wanAssignmentPort.setValue({ portNumber: 0, vlanTagged: false });
    expect(form.formGroup.valid).toBe(true);
  });

  it('restores the stored IP address settings', () => {
    const { form } = open('dsl');
    const address = form.ipAddressAssignmentForm;
    address.formGroup.controls.ipAssignmentScheme.setValue(address.ipAssignmentSchemeItems[1].value);
    address.formGroup.markAsDirty();
    expect([address.formGroup.valid, Object.keys(address.formGroup.controls)]).toEqual([
      false,
      ['ipAssignmentScheme', 'staticConfigFormGroup'],
    ]);
    address.discardChanges();
    expect([address.formGroup.valid, address.formGroup.dirty, Object.keys(address.formGroup.controls)]).toEqual([
      true,
      false,
      ['ipAssignmentScheme', 'pppoeConfigFormGroup'],
    ]);
  });
});
