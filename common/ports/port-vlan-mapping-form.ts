import { Directive, inject } from '@angular/core';
import type { FormItemDef } from '@common/forms/form-item-def';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { NetworkFormatterService } from '@common/networks/network-formatter.service';
import { WiredNetwork } from '@common/networks/wired-network';

import type { PortNetworkMapping } from './ethernet-port-config';

export interface TaggedNetworkItem {
  readonly networkId: string;
  readonly label: string;
  readonly isVoiceNetwork: boolean;
  isSelected: boolean;
  isDisabled: boolean;
  /** Whether to warn that the device can't be managed without this network. */
  showManagementNetworkWarning: boolean;
}

/**
 * Selects the wired networks of a port: at most one untagged, and any number of tagged ones. Validated by
 * `NetworkValidators.portNetworkMappingValidator`.
 */
@Directive()
export abstract class PortVlanMappingForm extends ValueAccessorBase<PortNetworkMapping> {
  static readonly NONE_SELECTED_VALUE = '';

  private readonly networkFormatterService = inject(NetworkFormatterService);

  untaggedNetworkId = PortVlanMappingForm.NONE_SELECTED_VALUE;
  untaggedNetworkItems: FormItemDef<string>[] = [];
  taggedNetworkItems: TaggedNetworkItem[] = [];
  private managementItem?: TaggedNetworkItem;
  /** Tagged networks that are inactive. The form doesn't list them, but they stay assigned to the port. */
  private inactiveTaggedNetworkIds: string[] = [];
  private wiredNetworks: readonly WiredNetwork[] = [];
  private port = { isUplink: false, canTagManagement: false, hasVoice: false };

  initContent(
    isUplinkPort: boolean,
    wiredNetworks: readonly WiredNetwork[],
    isTaggedManagementNetworkSupported: boolean,
    isVoiceSupported: boolean,
  ) {
    this.port = {
      isUplink: isUplinkPort,
      canTagManagement: isTaggedManagementNetworkSupported,
      hasVoice: isVoiceSupported,
    };
    this.wiredNetworks = wiredNetworks.toSorted(WiredNetwork.vlanIdComparator);
    this.resetValues();
  }

  override writeValue(mapping?: PortNetworkMapping | null) {
    if (!mapping) return;
    super.writeValue(mapping);
    this.resetValues();
  }

  changeUntaggedNetwork(networkId: string) {
    this.untaggedNetworkId = networkId;
    for (const item of this.taggedNetworkItems) {
      item.isSelected = item.networkId !== networkId && (item.isSelected || this.isRequiredByPhones(item));
      item.isDisabled = item.networkId === networkId || this.isFixed(item);
    }
    this.applyUplinkRule();
    this.updateValue();
  }

  updateValue() {
    const selected = this.taggedNetworkItems.filter(({ isSelected }) => isSelected).map(({ networkId }) => networkId);
    this.value = {
      untaggedNetworkId: this.untaggedNetworkId || null,
      taggedNetworkIdList: [...selected, ...this.inactiveTaggedNetworkIds].filter(id => id !== this.untaggedNetworkId),
    };
  }

  private resetValues() {
    const { value: mapping } = this;
    const networks = mapping ? this.wiredNetworks : [];
    const active = networks.filter(network => network.active);
    const isTagged = ({ id }: WiredNetwork) => !!mapping?.taggedNetworkIdList.includes(id);
    this.untaggedNetworkId =
      networks.find(({ id }) => id === mapping?.untaggedNetworkId)?.id ?? PortVlanMappingForm.NONE_SELECTED_VALUE;
    this.inactiveTaggedNetworkIds = networks
      .filter(network => !network.active && isTagged(network))
      .map(({ id }) => id);
    this.taggedNetworkItems = active.map(network => this.createItem(network, isTagged(network)));
    this.managementItem = this.taggedNetworkItems[active.findIndex(({ isManagement }) => isManagement)];
    const isOffered = (network: WiredNetwork) =>
      !this.isRequiredByPhones(network) || network.id === this.untaggedNetworkId;
    this.untaggedNetworkItems = [
      { value: PortVlanMappingForm.NONE_SELECTED_VALUE, label: 'port-network-mapping-component.none' },
      ...active.filter(isOffered).map(network => ({ value: network.id, label: this.getLabel(network) })),
    ];
    this.applyUplinkRule();
  }

  private createItem(network: WiredNetwork, isTagged: boolean): TaggedNetworkItem {
    const { id: networkId, isManagement, isVoiceNetwork } = network;
    const isUntagged = networkId === this.untaggedNetworkId;
    const isVoice = this.isRequiredByPhones(network) && !isUntagged;
    return {
      networkId,
      isVoiceNetwork,
      label: this.getLabel(network),
      isSelected: !isUntagged && (isTagged || isVoice),
      isDisabled: isUntagged || isVoice || (!!isManagement && !this.port.canTagManagement),
      showManagementNetworkWarning: false,
    };
  }

  private isFixed(item: TaggedNetworkItem) {
    return (item === this.managementItem && !this.port.canTagManagement) || this.isRequiredByPhones(item);
  }

  /** Whether the port must carry the network with a tag: IP phones find the voice network only by its VLAN tag. */
  private isRequiredByPhones({ isVoiceNetwork }: Pick<WiredNetwork, 'isVoiceNetwork'>) {
    return isVoiceNetwork && this.port.hasVoice;
  }

  /**
   * An uplink must carry the management network. Selects this network as tagged, unless it is already the untagged
   * network.
   */
  private applyUplinkRule() {
    const item = this.managementItem;
    if (!item) return;
    item.showManagementNetworkWarning = this.port.isUplink && item.networkId !== this.untaggedNetworkId;
    if (item.showManagementNetworkWarning) item.isSelected = item.isDisabled = true;
  }

  private getLabel(network: WiredNetwork) {
    return this.networkFormatterService.getFormattedWiredNetworkName(network);
  }
}
