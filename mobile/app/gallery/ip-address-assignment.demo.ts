import { Component, inject, input, OnInit } from '@angular/core';
import { IpSubnet } from '@common/core/ip-subnet';
import { NetmaskEnum } from '@common/core/netmask-enum';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { FormEditionService } from '@common/forms/form-edition.service';
import { IpAddressAssignmentForm } from '@common/wan/ip-address-assignment-form';
import { IpAddressAssignment, IpAddressAssignmentBody } from '@common/wan/ip-address-assignment';
import { IpAssignmentSchemeEnum } from '@common/wan/ip-assignment-scheme-enum';
import { StaticIpConfig } from '@common/wan/static-ip-config';
import { IpAddressAssignmentComponent } from '@mobile/blocks/ip-address-assignment/ip-address-assignment.component';

interface State {
  name: string;
  stored: IpAddressAssignmentBody;
  readonly?: boolean;
  isSingle?: boolean;
  hasErrors?: boolean;
}

const ADDRESS = { ipAddress: '192.0.2.17', netmask: '255.255.255.0', ipGateway: '192.0.2.1', primaryDns: '9.9.9.9' };

@Component({
  selector: 'app-ip-address-assignment-state',
  imports: [IpAddressAssignmentComponent],
  providers: [DependenciesService, EditionStateService, FormEditionService],
  template: `
    <h3 class="ion-padding-horizontal">{{ state().name }}</h3>
    @if (edition.isInitialized) {
      <app-ip-address-assignment [editForm]="form" [ipProperties]="ipProperties" [readonly]="!!state().readonly" />
    }
  `,
})
export class IpAddressAssignmentStateComponent implements OnInit {
  private readonly dependencies = inject(DependenciesService);
  protected readonly edition = inject(FormEditionService);

  readonly state = input.required<State>();

  protected readonly ipProperties = new StaticIpConfig(ADDRESS);
  protected form!: IpAddressAssignmentForm;

  ngOnInit() {
    const { stored, isSingle, hasErrors } = this.state();
    this.form = this.edition.init(
      new IpAddressAssignmentForm(this.dependencies, {
        ipAddressAssignment: new IpAddressAssignment(stored),
        isNew: false,
        ...(isSingle && {
          ipAssignmentSchemeItems: this.dependencies.formUtils.toFormItemsDef([IpAssignmentSchemeEnum.DHCP]),
        }),
        pppoeMetaData: { mtuRange: { min: 576, max: 1492 }, maxUsernameLength: 64, maxPasswordLength: 64 },
        getExcludedIpAddressScopes: () => ({
          ipAddresses: [new IpSubnet('192.168.1.0', NetmaskEnum.LENGTH_24)],
          scopeType: 'subnet',
        }),
        formErrorKeys: {},
        warningKeys: {},
      }),
    );
    if (hasErrors) setTimeout(() => this.edition.onFormSubmit());
  }
}

@Component({
  selector: 'app-ip-address-assignment-demo',
  imports: [IpAddressAssignmentStateComponent],
  template: `
    @for (state of states; track state.name) {
      <app-ip-address-assignment-state [state]="state" />
    }
  `,
})
export default class IpAddressAssignmentDemo {
  protected readonly states: State[] = [
    { name: 'Automatic', stored: {} },
    { name: 'Static', stored: { ipAssignmentScheme: 'static', staticIpConfig: ADDRESS } },
    {
      name: 'PPPoE, with a password that the service keeps to itself',
      stored: { ipAssignmentScheme: 'pppoe', pppoeConfig: { pppoeUsername: 'harbour' } },
    },
    { name: 'Read-only', stored: { ipAssignmentScheme: 'static', staticIpConfig: ADDRESS }, readonly: true },
    { name: 'One way only', stored: {}, isSingle: true },
    {
      name: 'With errors',
      stored: { ipAssignmentScheme: 'static', staticIpConfig: { ...ADDRESS, ipAddress: '10.0.0.1', primaryDns: '' } },
      hasErrors: true,
    },
    {
      name: 'PPPoE with errors',
      stored: { ipAssignmentScheme: 'pppoe', pppoeConfig: { pppoeMtu: 9000 } },
      hasErrors: true,
    },
  ];
}
