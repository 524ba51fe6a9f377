import { ApiOperatingSystem } from '@common/wire/clients';
import { ApiDeviceType, ApiPowerSource } from '@common/wire/devices';
import { ApiAlertSeverity, ApiAlertType } from '@common/wire/health';
import { ApiNetworkType } from '@common/wire/networks';
import { ApiApplicationCategory } from '@common/wire/policies';
import { ApiRadioBand } from '@common/wire/radios';
import { type Alert, isActive, nowInSeconds } from '../alerts';
import type { Site } from '../sites';
import { renewAddresses } from './addresses';
import { connectDevice, freePort } from './cabling';
import { macAddressOf, seedOf } from './random';
import { type Device, modelOf, type Port, type Stack } from './device';
import { Snapshot, OFFLINE } from './snapshot';
import type { WirelessNetwork } from './networks';
import type { Network, Wan } from './network';

const POWER_DENIED = [
  ApiAlertType.PoePsePortDenied,
  ApiAlertType.StackMemberPoePsePortDenied,
  ApiAlertType.StackMembersPoePsePortDenied,
];

export function restart(device: Device): void {
  device.startedTime = nowInSeconds();
  device.locatorTime = undefined;
}

/** Switches the port's power off for a few seconds, which restarts the device behind it. */
export function powerCycle(port: Port): void {
  port.powerCycledTime = nowInSeconds();
  if (port.peer && port.peer === port.peer.device.uplink) restart(port.peer.device);
}

/** Deactivates or activates a port. Devices behind a deactivated port go offline. */
export function setDeactivated(site: Site, port: Port, isDeactivated: boolean): void {
  if (port.settings.userDeactivated === isDeactivated) return;
  port.settings.userDeactivated = isDeactivated;
  port.deactivatedTime = isDeactivated ? nowInSeconds() : undefined;
  if (!isDeactivated) bringOnline(site, port);
  else if (port.peer && port.peer === port.peer.device.uplink) takeOffline(site, port.peer.device, port);
}

/** Simulates that the device loses its power, or gets it back. */
export function setUnplugged(site: Site, device: Device, isUnplugged: boolean): void {
  const isUp = new Snapshot(site).isUp(device);
  if (isUnplugged && isUp) takeOffline(site, device, device);
  if (isUnplugged || isUp) return;
  clearAlerts(
    site,
    ({ type, about }) =>
      OFFLINE.includes(type as ApiAlertType) && (type === ApiAlertType.SiteDown || !!about?.devices?.includes(device)),
  );
  site.isOnline = true;
  restart(device);
  bringOnline(site, device);
}

/** Simulates that the cable of a WAN is unplugged, or plugged in again. Without any WAN the whole site is offline. */
export function setWanUnplugged(site: Site, wan: Wan, isUnplugged: boolean): void {
  const isUp = new Snapshot(site).isWanUp(wan);
  if (isUnplugged && isUp) {
    raiseAlert(site, { type: ApiAlertType.WanDown, severity: ApiAlertSeverity.Major, about: { wan } });
    if (!site.network.wans.some(new Snapshot(site).isWanUp) && site.network.gateway)
      takeOffline(site, site.network.gateway, site.network.gateway);
  }
  if (isUnplugged || isUp) return;
  clearAlerts(
    site,
    ({ type, about }) => type === ApiAlertType.SiteDown || (type === ApiAlertType.WanDown && about?.wan === wan),
  );
  site.isOnline = true;
}

/** Takes a device and all devices behind it offline. Without its gateway the whole site is offline. */
function takeOffline(site: Site, failedDevice: Device, causedBy: Port | Device): void {
  const severity = ApiAlertSeverity.Major;
  if (failedDevice.isSiteGateway) {
    site.isOnline = false;
    raiseAlert(site, { type: ApiAlertType.SiteDown, severity });
    return;
  }
  const before = new Snapshot(site);
  const withDevicesBehind = (device: Device): Device[] => [
    device,
    ...before
      .childrenOf(device)
      // the other members of a stack stay online, because more than one cable connects them
      .filter(({ stack }) => !stack || stack !== device.stack)
      .flatMap(withDevicesBehind),
  ];
  for (const device of withDevicesBehind(failedDevice).filter(before.isUp)) {
    const { stack } = device;
    raiseAlert(site, {
      type: stack ? ApiAlertType.StackMemberDown : ApiAlertType.DeviceDown,
      severity,
      about: { devices: [device], stack, causedBy },
    });
  }
  moveWirelessClients(site);
}

/** Ends the outage of all devices that went offline because of `cause`. Devices that are powered by PoE restart. */
function bringOnline(site: Site, cause: Port | Device): void {
  const isCausedBy = ({ about }: Alert) => about?.causedBy === cause;
  const devices = site.alerts
    .filter(alert => isActive(alert) && isCausedBy(alert))
    .flatMap(({ about }) => about?.devices ?? []);
  clearAlerts(site, isCausedBy);
  const snapshot = new Snapshot(site);
  for (const device of devices) if (snapshot.powerSourceOf(device) === ApiPowerSource.Poe) restart(device);
  for (const client of site.network.clients) {
    if (!client.formerRadio || !snapshot.isUp(client.formerRadio.device)) continue;
    client.radio = client.formerRadio;
    client.formerRadio = undefined;
  }
}

/** Moves the clients of offline access points to another access point, where their signal is weaker. */
function moveWirelessClients(site: Site): void {
  const { network } = site;
  const snapshot = new Snapshot(site);
  const band = ApiRadioBand.Type24Ghz;
  for (const client of network.clients) {
    const { radio } = client;
    if (!radio || snapshot.isUp(radio.device)) continue;
    const next = network.devices.find(
      device => snapshot.isRunning(device) && snapshot.isBroadcast(device, radio.networkId, band),
    );
    if (!next) continue;
    client.formerRadio ??= radio;
    client.radio = { ...radio, device: next, band, snrInDb: Math.max(5, Math.round(radio.snrInDb / 4)) };
  }
}

/** Clears the alerts about ports that got no power, if the power budget of the device is now sufficient for them. */
export function grantDeniedPower(site: Site, device: Device): void {
  const { budgetInWatts = 0 } = modelOf(device).poe ?? {};
  for (const alert of site.alerts) {
    const denied = alert.about?.ports?.filter(port => port.device === device);
    if (!isActive(alert) || !POWER_DENIED.includes(alert.type as ApiAlertType) || !denied?.length) continue;
    const snapshot = new Snapshot(site);
    const demands = [...denied, ...device.ports.filter(port => snapshot.powerOf(port))].map(port =>
      snapshot.powerDemandOf(port),
    );
    if (demands.reduce((all, watts) => all + watts, 0) <= budgetInWatts) alert.clearedTime = nowInSeconds();
  }
}

export function raiseAlert(
  site: Site,
  alert: Pick<Alert, 'type' | 'severity' | 'about' | 'alertTypeProperties'>,
): Alert {
  const raised = { id: `${site.id}-alert-${site.alerts.length + 1}`, raisedTime: nowInSeconds(), ...alert };
  site.alerts.push(raised);
  return raised;
}

export function clearAlerts(site: Site, isMatch: (alert: Alert) => boolean): void {
  for (const alert of site.alerts) if (isActive(alert) && isMatch(alert)) alert.clearedTime = nowInSeconds();
}

/** Clears the alerts about devices, clients and WANs that are no longer part of the site. */
export function clearObsoleteAlerts(site: Site): void {
  const { devices, clients, wans } = site.network;
  clearAlerts(
    site,
    ({ about = {} }) =>
      !!about.devices?.every(device => !devices.includes(device)) ||
      (!!about.client && !clients.includes(about.client)) ||
      (!!about.wan && !wans.includes(about.wan)),
  );
}

const STAFF: [string, ApiOperatingSystem][] = [
  ['Phone', ApiOperatingSystem.IPhone],
  ['Tablet', ApiOperatingSystem.IPad],
  ['Laptop', ApiOperatingSystem.OSX],
];
const GUESTS: [string, ApiOperatingSystem][] = [
  ['Emmas-iPhone', ApiOperatingSystem.IPhone],
  ['Noahs-Galaxy', ApiOperatingSystem.Android],
  ['Mias-MacBook', ApiOperatingSystem.OSX],
  ['Familie-Roth', ApiOperatingSystem.IPad],
];
const SECONDS_BETWEEN_ARRIVALS = 4;

/** Adds clients that connect to a new wireless network, one every few seconds. */
export function addClients({ network }: Site, { id, settings }: WirelessNetwork): void {
  const accessPoints = network.devices.filter(device => modelOf(device).wifi);
  const wiredNetwork = network.wiredNetwork(settings.wiredNetworkId) ?? network.management;
  const newClients = settings.type === ApiNetworkType.Guest ? GUESTS : STAFF;
  newClients.slice(0, accessPoints.length && newClients.length).forEach(([hostName, system], index) => {
    const seed = seedOf(id + hostName);
    network.clients.push({
      id: `${id}-${hostName.toLowerCase()}`,
      seed,
      macAddress: macAddressOf(seed),
      hostName,
      system,
      name: '',
      networkId: wiredNetwork.id,
      ipAddress: '',
      radio: {
        device: accessPoints[index % accessPoints.length],
        band: ApiRadioBand.Type5Ghz,
        networkId: id,
        snrInDb: 30,
      },
      arrivedTime: nowInSeconds() + index * SECONDS_BETWEEN_ARRIVALS,
      averageBitsPerSecond: 500_000,
      presence: 1,
      categories: [ApiApplicationCategory.Web, ApiApplicationCategory.Streaming],
      isWatched: false,
    });
  });
}

/** Removes a device from the site, with its clients and connections. */
export function removeDevice(site: Site, device: Device): void {
  const { network } = site;
  for (const port of device.ports) {
    if (!port.peer) continue;
    if (port.peer === port.peer.device.uplink) port.peer.device.uplink = undefined;
    port.peer.peer = undefined;
    port.peer = undefined;
  }
  device.uplink = undefined;
  for (const other of network.devices) if (other.mesh?.parent === device) other.mesh = undefined;
  network.clients = network.clients.filter(client => (client.port?.device ?? client.radio?.device) !== device);
  for (const client of network.clients) if (client.formerRadio?.device === device) client.formerRadio = undefined;
  network.devices = network.devices.filter(other => other !== device);
  clearObsoleteAlerts(site);
  if (device.stack) removeFromStack(site, device);
  device.mesh = device.removedTime = undefined;
  network.foundDevices.push(device);
}

/**
 * Adds a found device to the site. Connects it to a free port, or by mesh if there is none. The first gateway becomes
 * the site's gateway.
 */
export function addDevice({ network }: Site, device: Device): void {
  network.foundDevices = network.foundDevices.filter(other => other !== device);
  resetSettings(network, device);
  device.isSiteGateway = !network.gateway && modelOf(device).type === ApiDeviceType.Gateway;
  const parent =
    network.bridges.find(bridge => freePort(network, bridge, !!modelOf(device).wifi)) ??
    (network.gateway && freePort(network, network.gateway, false) ? network.gateway : undefined);
  const accessPoint = network.devices.find(other => modelOf(other).wifi);
  network.devices.push(device);
  if (device.isSiteGateway) device.uplink = undefined;
  else if (parent) connectDevice(network, device, parent);
  else if (accessPoint && modelOf(device).wifi)
    device.mesh = { parent: accessPoint, band: ApiRadioBand.Type5Ghz, snrInDb: 24 };
  restart(device);
}

/** Adds a stack to the site. Its members stay connected to each other. */
export function addStack({ network }: Site, stack: Stack): void {
  const parent = network.bridges.find(bridge => freePort(network, bridge, false)) ?? network.gateway;
  for (const member of stack.members) {
    resetSettings(network, member);
    network.devices.push(member);
    restart(member);
  }
  network.stacks.push(stack);
  if (parent) connectDevice(network, stack.members[0], parent);
}

/** Resets the name and the VLANs that the device had on its previous site. */
function resetSettings({ management }: Network, device: Device): void {
  device.settings.name = '';
  for (const { settings } of [...device.ports, ...device.trunks]) {
    settings.customMappingUntaggedWiredNetworkId = management.id;
    settings.customMappingTaggedWiredNetworkIds = [];
  }
}

/** Replaces a device. The new device gets the settings, connections, clients and stack role of the old one. */
export function replaceDevice(site: Site, old: Device, device: Device): void {
  const { network } = site;
  const isDefective = !new Snapshot(site).isUp(old);
  bringOnline(site, old);
  const { settings, uplink, mesh, isSiteGateway, stack, stackRole } = old;
  const parentPort = uplink?.peer;
  const children = network.devices.filter(({ uplink: port }) => port?.peer?.device === old);
  for (const client of network.clients) {
    if (client.radio?.device === old) client.radio.device = device;
    if (client.port?.device === old) client.port = device.ports[old.ports.indexOf(client.port)] ?? device.ports[0];
  }
  if (stack) stack.members = stack.members.map(member => (member === old ? device : member));
  Object.assign(old, { stack: undefined, stackRole: undefined });
  removeDevice(site, old);
  // a search finds the old device again, unless it is defective
  network.foundDevices = network.foundDevices.filter(other => other !== device && !(isDefective && other === old));
  network.devices.push(device);
  Object.assign(device, { settings, mesh, isSiteGateway, stack, stackRole });
  Object.assign(old, { settings: { ...settings, name: '' }, isSiteGateway: false });
  device.ports.forEach((port, index) => {
    const { settings: portSettings, trunkNumber } = old.ports[index] ?? {};
    if (portSettings) Object.assign(port, { settings: structuredClone(portSettings), trunkNumber });
  });
  device.trunks = structuredClone(old.trunks);
  if (parentPort) connectDevice(network, device, parentPort.device, parentPort.number);
  for (const child of children)
    if (freePort(network, device, !!modelOf(child).wifi)) connectDevice(network, child, device);
  if (isSiteGateway) {
    site.isOnline = true;
    clearAlerts(site, ({ type }) => type === ApiAlertType.SiteDown);
  }
  restart(device);
}

/** Removes a device from its stack. A stack with a single member is dissolved. */
export function removeFromStack(site: Site, device: Device): void {
  const { stack } = device;
  if (!stack) return;
  stack.members = stack.members.filter(member => member !== device);
  device.stack = device.stackRole = undefined;
  if (stack.members.length < 2) dissolveStack(site, stack);
}

export function dissolveStack(site: Site, stack: Stack): void {
  for (const member of stack.members) member.stack = member.stackRole = undefined;
  site.network.stacks = site.network.stacks.filter(other => other !== stack);
  clearAlerts(site, ({ about }) => about?.stack === stack);
}

/**
 * Returns the current state of the site's network. First removes devices whose reset is complete, and renews the
 * addresses: doing this here covers every request that changes a network, a port or a device.
 */
export function snapshotOf(site: Site): Snapshot {
  renewAddresses(site.network);
  const snapshot = new Snapshot(site);
  const gone = site.network.devices.filter(snapshot.isResetComplete);
  for (const device of gone) removeDevice(site, device);
  return gone.length ? new Snapshot(site) : snapshot;
}
