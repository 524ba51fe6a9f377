import { ApiAlertSeverity, ApiAlertType } from '@common/wire/health';
import { type Alert, isActive, nowInSeconds } from '../alerts';
import type { Site } from '../sites';
import type { Device, Port, Stack } from './device';
import { Moment } from './moment';

export function restart(device: Device): void {
  device.startedTime = nowInSeconds();
  device.locatorTime = undefined;
}

/** Whatever the port powers goes off and starts anew. */
export function powerCycle(port: Port): void {
  port.powerCycledTime = nowInSeconds();
  if (port.peer && port.peer === port.peer.device.uplink) restart(port.peer.device);
}

/** Cuts off what hangs on the port, or lets it back. What is cut off counts as down, like anything that is not heard of. */
export function setDeactivated(site: Site, port: Port, isDeactivated: boolean): void {
  if (port.settings.userDeactivated === isDeactivated) return;
  port.settings.userDeactivated = isDeactivated;
  const child = port.peer && port.peer === port.peer.device.uplink ? port.peer.device : undefined;
  if (!child) return;
  const moment = new Moment(site);
  const behind = (device: Device): Device[] => [device, ...moment.childrenOf(device).flatMap(behind)];
  for (const device of behind(child)) {
    if (isDeactivated && moment.isUp(device)) raise(site, { type: ApiAlertType.DeviceDown, severity: ApiAlertSeverity.Major, about: { devices: [device], causedBy: port } });
    if (!isDeactivated) clear(site, alert => alert.about?.causedBy === port);
  }
}

export function raise(site: Site, alert: Pick<Alert, 'type' | 'severity' | 'about' | 'alertTypeProperties'>): Alert {
  const raised = { id: `${site.id}-alert-${site.alerts.length + 1}`, raisedTime: nowInSeconds(), ...alert };
  site.alerts.push(raised);
  return raised;
}

export function clear(site: Site, concerns: (alert: Alert) => boolean): void {
  for (const alert of site.alerts) if (isActive(alert) && concerns(alert)) alert.clearedTime = nowInSeconds();
}

/** Takes a device off the site at once, with all that hung on it alone. */
export function detach(site: Site, device: Device): void {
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
  network.devices = network.devices.filter(other => other !== device);
  clear(site, ({ about }) => !!about?.devices?.every(other => !network.devices.includes(other)));
  if (device.stack) leaveStack(site, device);
}

/** A stack of one is none. */
export function leaveStack(site: Site, device: Device): void {
  const { stack } = device;
  if (!stack) return;
  stack.members = stack.members.filter(member => member !== device);
  device.stack = device.stackRole = undefined;
  if (stack.members.length < 2) dissolve(site, stack);
}

export function dissolve(site: Site, stack: Stack): void {
  for (const member of stack.members) member.stack = member.stackRole = undefined;
  site.network.stacks = site.network.stacks.filter(other => other !== stack);
  clear(site, ({ about }) => about?.stack === stack);
}

/** Lets go of the devices whose reset has ended. */
export function momentOf(site: Site): Moment {
  const moment = new Moment(site);
  const gone = site.network.devices.filter(moment.isGone);
  for (const device of gone) detach(site, device);
  return gone.length ? new Moment(site) : moment;
}

