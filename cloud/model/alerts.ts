import { ApiAlertSeverity, ApiAlertType, type ApiYorbAlertType } from '@common/wire/health';
import type { ApiStackTopology } from '@common/wire/devices';
import { type Device, nameOf, parentOf, type Port, type Stack, stackNameOf } from './network/device';
import { type Client, clientNameOf, type Wan } from './network/network';

/**
 * The entities that an alert is about. All responses derive the state of these entities from the active alerts: for
 * example, a device is offline while an alert about its outage is active.
 */
export interface AlertSubject {
  devices?: Device[];
  ports?: Port[];
  stack?: Stack;
  /** The detected cabling of the stack. */
  topology?: ApiStackTopology;
  wan?: Wan;
  client?: Client;
  /** The site at the other end, if the alert is about a connection between two sites of a domain. */
  site?: { id: string; name: string };
  domain?: { id: string; name: string };
  /** The cause of an outage: a port that the user deactivated, or a device that lost its power. */
  causedBy?: Port | Device;
}

export interface Alert {
  id: string;
  type: ApiAlertType | ApiYorbAlertType;
  severity: ApiAlertSeverity;
  /** In seconds since the epoch, like all times in the model. */
  raisedTime: number;
  clearedTime?: number;
  about?: AlertSubject;
  alertTypeProperties?: Record<string, unknown>;
}

export const nowInSeconds = () => Math.floor(Date.now() / 1000);

export const isActive = (alert: Alert) => alert.clearedTime === undefined;

export function latest(alerts: Alert[]): Alert | undefined {
  return alerts.reduce<Alert | undefined>(
    (newest, alert) => (newest && newest.raisedTime >= alert.raisedTime ? newest : alert),
    undefined,
  );
}

export function alertRecord(alert: Alert | undefined): object | undefined {
  if (!alert) return undefined;
  const now = nowInSeconds();
  const { about, alertTypeProperties, ...record } = alert;
  return {
    ...record,
    alertTypeProperties: { ...alertTypeProperties, ...(about && propertiesOf(alert, about)) },
    numberOfSecondsSinceRaised: now - alert.raisedTime,
    ...(alert.clearedTime === undefined ? {} : { numberOfSecondsSinceCleared: now - alert.clearedTime }),
  };
}

/** Returns the ID and name of the entity that an alert is about. */
export function entityOf({ client, wan, stack, devices, site, domain }: AlertSubject = {}):
  { id: string; name: string } | undefined {
  if (client) return { id: client.id, name: clientNameOf(client) };
  if (wan) return { id: wan.id, name: wan.settings.name };
  if (stack) return { id: stack.id, name: stackNameOf(stack) };
  return devices ? { id: devices[0].id, name: nameOf(devices[0]) } : (site ?? domain);
}

function propertiesOf(
  { type, severity, raisedTime }: Alert,
  { devices, stack, topology, wan, client, site, domain }: AlertSubject,
): object {
  return {
    devices: devices?.map(device => ({
      deviceId: device.id,
      deviceName: nameOf(device),
      deviceStackRole: device.stackRole,
      severity,
      raisedTime,
      uplinkDeviceMacAddress: parentOf(device)?.macAddress,
      isUplinkDevicePartOfTheSameStack: !!device.stack && parentOf(device)?.stack === device.stack,
    })),
    ...(stack && {
      stackId: stack.id,
      stackName: stackNameOf(stack),
      isStackDown: type === ApiAlertType.StackDown,
      detectedStackRedundancyTopology: topology,
    }),
    ...(wan && { wanId: wan.id, wanName: wan.settings.name }),
    ...(client && { clientId: client.id, clientName: clientNameOf(client) }),
    ...(site && { siteId: site.id, siteName: site.name }),
    ...(domain && { domainId: domain.id, domainName: domain.name }),
  };
}

export function alertCounters(alerts: Alert[]): object {
  const count = (...severities: ApiAlertSeverity[]) =>
    alerts.filter(alert => isActive(alert) && severities.includes(alert.severity)).length;
  return {
    activeInfoAlertsCount: count(ApiAlertSeverity.Info),
    activeMinorAlertsCount: count(ApiAlertSeverity.Minor),
    activeMajorAlertsCount: count(ApiAlertSeverity.Major, ApiAlertSeverity.Critical),
  };
}
