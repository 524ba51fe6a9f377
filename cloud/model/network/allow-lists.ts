import { ApiAllowListState, ApiNetworkAuthentication, ApiNetworkType } from '@common/wire/networks';
import type { Device } from './device';
import type { AllowList, Client, Network } from './network';

export const MAX_ALLOWED_CLIENTS = 10;
export const MAX_ALLOW_LISTS = 10;

export const portListId = (device: Device, kind: 'port' | 'trunk', number: number) => `${device.id}-${kind}-${number}`;

export function allowListOf({ allowLists }: Network, id: string): AllowList {
  let list = allowLists.get(id);
  if (!list) allowLists.set(id, (list = { id, isEnabled: false, allowed: new Set() }));
  return list;
}

/** Whether the client is admitted by the allow lists of its port or wireless network. */
export function isAdmitted({ allowLists }: Network, { macAddress, port, radio }: Client): boolean {
  if (!allowLists.size) return true;
  const ids = port
    ? [
        portListId(port.device, 'port', port.number),
        port.trunkNumber && portListId(port.device, 'trunk', port.trunkNumber),
      ]
    : [radio?.networkId];
  return ids.every(id => {
    const list = allowLists.get(id || '');
    return !list?.isEnabled || list.searchTime !== undefined || list.allowed.has(macAddress);
  });
}

export function stateOfList(network: Network, { id, isEnabled, allowed }: AllowList): ApiAllowListState {
  const settings = network.wirelessNetwork(id)?.settings;
  if (
    settings &&
    (settings.type !== ApiNetworkType.Employee || settings.authentication !== ApiNetworkAuthentication.Psk)
  )
    return ApiAllowListState.Forbidden;
  if (allowed.size >= MAX_ALLOWED_CLIENTS) return ApiAllowListState.MaxAllowedClientsReached;
  const enabled = [...network.allowLists.values()].filter(list => list.isEnabled).length;
  return !isEnabled && enabled >= MAX_ALLOW_LISTS
    ? ApiAllowListState.MaxEntityAllowedAllowListReached
    : ApiAllowListState.Allowed;
}
