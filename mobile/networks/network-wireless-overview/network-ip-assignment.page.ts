import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { NetworkTopologyEnum } from '@common/access/network-topology-enum';
import { setInUse } from '@common/core/custom-validators';
import { IpAddressingModeEnum } from '@common/networks/ip-addressing-mode-enum';
import { IpAddressingModeItemsBuilder } from '@common/networks/ip-addressing-mode-items-builder';
import { NetworkValidators } from '@common/networks/network-validators';
import { ReservedIpSubnetsDatasource } from '@common/networks/reserved-ip-subnets.datasource';
import { WirelessNetworkConfig } from '@common/networks/wireless-network-config';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { RadioGroupBlockComponent, RadioItem } from '@mobile/blocks/fields/radio-group-block.component';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { WIRELESS_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { NetworkService } from '@mobile/site/network.service';
import { WirelessNetworkService } from '@mobile/site/wireless-network.service';
import { TranslateService } from '@ngx-translate/core';
import { merge } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { DhcpScopeForm } from '../dhcp-scope/dhcp-scope-form';
import { DhcpScopeComponent } from '../dhcp-scope/dhcp-scope.component';
import { DnsSettingsComponent } from '../dhcp-scope/dns-settings.component';
import { NetworkPartPageBase } from '../network-part-page-base';

/** Selects whether the clients of a wireless network use the subnet of a wired network or a separate one. */
@Component({
  selector: 'app-network-ip-assignment',
  imports: [
    PAGE_PARTS,
    DhcpScopeComponent,
    DnsSettingsComponent,
    InputFieldComponent,
    RadioGroupBlockComponent,
    ReactiveFormsModule,
    SelectBlockComponent,
    ToggleBlockComponent,
  ],
  providers: [WIRELESS_NETWORK_EDITOR],
  styleUrl: '../network-editor.scss',
  template: `
    <header><app-header [headerOptions]="headerOptions" [formGroup]="form" /></header>
    <ion-content>
      @if (isReady) {
        <form [formGroup]="form">
          <app-radio-group-block
            [radioItems]="networkIpAssignmentRadioOptions"
            [readonly]="readonly"
            formControlName="ipAddressingMode"
          >
            <ng-template>
              @if (form.controls.ipAddressingMode.value.shown === internal) {
                <app-dhcp-scope [form]="scopeForm" [readonly]="readonly" />
              } @else if (networkTopology === topologies.WIRELESS_AND_WIRED) {
                <app-select-block
                  label="network-ip-assignment.label-assigned-network"
                  [selectItems]="wiredNetworkListSelectionOptions"
                  [readonly]="readonly"
                  [formControl]="form.controls.wiredNetworkId"
                />
              } @else if (vlanSupported) {
                <app-toggle-block
                  type="secondary"
                  label="network-ip-assignment.label-assign-vlan"
                  [readonly]="readonly"
                  [formControl]="form.controls.useVlan"
                />
                @if (form.controls.useVlan.value) {
                  <app-input-field
                    inputmode="numeric"
                    label="network-overview.label-vlan-id"
                    [errorMsg]="getVlanErrorStr()"
                    [readonly]="readonly"
                    [formControl]="form.controls.vlanId"
                  />
                }
              }
            </ng-template>
          </app-radio-group-block>
          @if (form.controls.ipAddressingMode.value.shown === internal) {
            <app-dns-settings [form]="scopeForm" [readonly]="readonly" />
          }
        </form>
      } @else {
        <app-pending-state [loadState]="loadState" />
      }
    </ion-content>
  `,
})
export class NetworkIpAssignmentPage extends NetworkPartPageBase {
  private readonly networkService = inject(NetworkService);
  private readonly reservedIpSubnetsDatasource = inject(ReservedIpSubnetsDatasource);
  private readonly translateService = inject(TranslateService);
  private readonly service = inject(WirelessNetworkService);
  private readonly network = this.service.network;

  protected readonly headerOptions = {
    ...this.service.getSubPageHeader('network-ip-assignment.title'),
    isSubPage: true,
  };
  protected readonly internal = IpAddressingModeEnum.INTERNAL;
  protected readonly topologies = NetworkTopologyEnum;
  protected readonly networkTopology = this.capabilities.networkTopology;
  protected readonly vlanSupported =
    this.networkTopology === NetworkTopologyEnum.WIRELESS && !this.capabilities.isGatewayConfigurationSupported;
  private readonly wiredNetworkList =
    this.networkService
      .getWiredNetworkList()
      ?.filter(({ active, id }) => active || id === this.network.wiredNetworkId) ?? [];
  protected readonly wiredNetworkListSelectionOptions = this.wiredNetworkList.map(({ id, name }) => ({
    id,
    value: name,
  }));
  protected readonly networkIpAssignmentRadioOptions = [
    IpAddressingModeEnum.NETWORK,
    IpAddressingModeEnum.INTERNAL,
  ].map(mode => this.getIpAddressingModeItem(mode));
  protected readonly scopeForm = new DhcpScopeForm(this.capabilities);
  readonly form = new FormGroup({
    ipAddressingMode: new FormControl(this.network.ipAddressingMode, { nonNullable: true }),
    useVlan: new FormControl(this.network.useVlan, { nonNullable: true }),
    // starts empty if the network has no VLAN of its own, because `vlanId` then contains the VLAN of the site
    vlanId: new FormControl((this.network.useVlan && this.network.vlanId?.toString()) || '', {
      nonNullable: true,
      validators: NetworkValidators.getVlanIdValidation(),
    }),
    wiredNetworkId: new FormControl(
      this.network.wiredNetworkId ?? this.wiredNetworkList.find(({ isManagement }) => isManagement)?.id ?? '',
      { nonNullable: true },
    ),
    scope: this.scopeForm.group,
  });
  protected isReady = false;
  protected readonly loadState = injectScreenVisibility().readOnce(
    () => this.reservedIpSubnetsDatasource.getOnce({ handleError: true }),
    ({ reservedIpSubnets }) => {
      const { network, ownSubnet } = this.service;
      this.scopeForm.fill(
        network.dhcpScope,
        reservedIpSubnets.generateAvailableDhcpScope(),
        reservedIpSubnets.copySelf(ownSubnet),
      );
      this.start();
    },
  );

  protected getVlanErrorStr(): string {
    const {
      NETWORK_VLAN_ID_RESERVED_RANGE_MIN_VALUE: reservedVlanRangeMin,
      NETWORK_VLAN_ID_RESERVED_RANGE_MAX_VALUE: reservedVlanRangeMax,
    } = WirelessNetworkConfig;
    const key = NetworkValidators.getVlanIdErrorStr(this.form.controls.vlanId.errors);
    return key && this.translateService.instant(key, { reservedVlanRangeMin, reservedVlanRangeMax });
  }

  private start() {
    const { ipAddressingMode, useVlan } = this.form.controls;
    this.enable();
    merge(ipAddressingMode.valueChanges, useVlan.valueChanges)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => this.enable());
    this.writeWhileValid(
      this.network,
      ['ipAddressingMode', 'useVlan', 'vlanId', 'wiredNetworkId', 'dhcpScope'],
      this.form,
      () => this.write(),
    );
    this.isReady = true;
  }

  private enable() {
    const { ipAddressingMode, useVlan, vlanId } = this.form.controls;
    const isInternal = ipAddressingMode.value.shown === IpAddressingModeEnum.INTERNAL;
    this.scopeForm.setActive(isInternal);
    setInUse(vlanId, !isInternal && this.vlanSupported && useVlan.value);
  }

  private write() {
    const { network } = this;
    const { ipAddressingMode, useVlan, vlanId, wiredNetworkId } = this.form.controls;
    if (ipAddressingMode.dirty) network.ipAddressingMode = ipAddressingMode.value;
    if (network.ipAddressingMode.shown === IpAddressingModeEnum.INTERNAL) {
      if (ipAddressingMode.dirty) network.useVlan = false;
      network.dhcpScope = this.scopeForm.getScope();
      return;
    }
    if (useVlan.dirty) network.useVlan = useVlan.value;
    if (vlanId.dirty && vlanId.enabled) network.vlanId = parseInt(vlanId.value, 10);
    // a wired network is preselected without making the field dirty: also save it if the user has only changed the
    // addressing mode
    if (this.networkTopology !== NetworkTopologyEnum.WIRELESS && (wiredNetworkId.dirty || ipAddressingMode.dirty))
      network.wiredNetworkId = wiredNetworkId.value;
  }

  private getIpAddressingModeItem(mode: IpAddressingModeEnum): RadioItem<IpAddressingModeEnum> {
    const item = new IpAddressingModeItemsBuilder(this.translateService).getItem(
      mode,
      this.network.type,
      '',
      this.capabilities.isSiteGatewayWirelessOnly,
    );
    const key = `ip-addressing-mode-enum.${mode === IpAddressingModeEnum.INTERNAL ? 'INTERNAL' : 'NETWORK'}`;
    const descriptiveLabelArray: string[] = [];
    if (this.networkTopology === NetworkTopologyEnum.WIRELESS)
      descriptiveLabelArray.push(`${key}.description-wireless`);
    if (this.networkTopology === NetworkTopologyEnum.WIRELESS_AND_WIRED)
      descriptiveLabelArray.push(`${key}.description-wireless-and-wired`);
    if (!this.capabilities.isGatewayConfigurationSupported)
      descriptiveLabelArray.push(
        mode === IpAddressingModeEnum.INTERNAL
          ? 'ip-addressing-mode-enum.INTERNAL.nat-mode'
          : 'ip-addressing-mode-enum.NETWORK.bridged-mode',
      );
    return { ...item, descriptiveLabelArray };
  }
}
