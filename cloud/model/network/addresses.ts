import { ApiIpAddressingMode, ApiIpAssignmentScheme } from '@common/wire/networks';
import { linkSettingsOf } from './device';
import type { Network } from './network';
import type { DhcpScope } from './networks';

/** Lower addresses of a subnet are left to routers and static addresses. */
const FIRST_HOST = 12;

/**
 * Moves clients to the network that their port or their wireless network leads to, and assigns IP addresses as a DHCP
 * server does. A valid address stays the same. Devices can have a static address instead.
 */
export function renewAddresses(network: Network): void {
  const { devices, clients, wired, wireless, management } = network;
  const owners = new Map([...devices, ...clients].map(({ ipAddress, macAddress }) => [ipAddress, macAddress]));
  for (const { secondNetwork, macAddress } of clients)
    if (secondNetwork) owners.set(secondNetwork.ipAddress, macAddress);
  for (const { settings } of [...wired, ...wireless])
    for (const { ipAddress, macAddress } of settings.dhcpScope?.ipReservations ?? []) owners.set(ipAddress, macAddress);

  const renew = (member: { ipAddress: string }, macAddress: string, scope?: DhcpScope | null) => {
    const reserved = scope?.ipReservations?.find(reservation => reservation.macAddress === macAddress);
    const subnet = toNumber(scope?.network ?? '10.0.0.0');
    const size = 2 ** 32 - toNumber(scope?.netmask ?? '255.255.255.0');
    const current = toNumber(member.ipAddress) - subnet;
    if (reserved) member.ipAddress = reserved.ipAddress;
    else if (!(current > 0 && current < size) || owners.get(member.ipAddress) !== macAddress) {
      let host = Math.min(FIRST_HOST, size / 4);
      // if the subnet is full, its last address is used several times
      while (host < size - 2 && owners.has(toAddress(subnet + host))) host++;
      member.ipAddress = toAddress(subnet + host);
      owners.set(member.ipAddress, macAddress);
    }
  };

  for (const device of devices) {
    const { ipAssignmentScheme, staticIpAddress } = device.settings.managementIpAddress ?? {};
    if (ipAssignmentScheme === ApiIpAssignmentScheme.Static && staticIpAddress) device.ipAddress = staticIpAddress;
    else renew(device, device.macAddress, management.settings.dhcpScope);
  }
  const scopeOf = (networkId: string) => network.wiredNetwork(networkId)?.settings.dhcpScope;
  for (const client of clients) {
    const { macAddress, secondNetwork } = client;
    const wifi = client.radio && network.wirelessNetwork(client.radio.networkId)?.settings;
    const networkId = wifi
      ? wifi.wiredNetworkId
      : client.port && linkSettingsOf(client.port).customMappingUntaggedWiredNetworkId;
    client.networkId = networkId || client.networkId;
    const hasOwnSubnet = wifi?.ipAddressingMode === ApiIpAddressingMode.Internal && wifi.dhcpScope?.network;
    renew(client, macAddress, hasOwnSubnet ? wifi.dhcpScope : scopeOf(client.networkId));
    if (secondNetwork) renew(secondNetwork, macAddress, scopeOf(secondNetwork.networkId));
  }
}

export const toNumber = (address: string) =>
  address.split('.').reduce((number, part) => number * 256 + Number(part), 0);

const toAddress = (number: number) => [24, 16, 8, 0].map(bits => (number >>> bits) & 255).join('.');
