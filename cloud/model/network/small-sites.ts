import { ApiOperatingSystem as System } from '@common/wire/clients';
import { ApiDeviceModel as Model } from '@common/wire/devices';
import { ApiAlertSeverity as Severity, ApiAlertType as Type } from '@common/wire/health';
import {
  ApiIpAssignmentScheme,
  ApiNetworkAuthentication,
  ApiNetworkType,
  ApiWiredNetworkType,
  ApiWirelessSecurity,
} from '@common/wire/networks';
import { ApiPortSpeed } from '@common/wire/ports';
import { ApiRadioBand } from '@common/wire/radios';
import type { Site } from '../sites';
import type { Device } from './device';
import { NetworkBuilder } from './network-builder';

const OPEN = {
  type: ApiNetworkType.Guest,
  authentication: ApiNetworkAuthentication.None,
  security: ApiWirelessSecurity.Open,
};

/** Builds the network of a shop: a wireless router, a small switch and a second access point. */
export function marketStreet(site: Site): void {
  const builder = new NetworkBuilder(site, '10.21');
  const shop = builder.addWiredNetwork('Shop', 1);
  const guests = builder.addWiredNetwork('Customers', 20, { type: ApiWiredNetworkType.Guest });
  const staffWifi = builder.addWirelessNetwork('Market Street', shop);
  const guestWifi = builder.addWirelessNetwork('Market Street Free', guests, OPEN);
  const router = builder.addDevice(Model.VA62W, 'Counter');
  builder.addWan('Internet', 1, 0, ApiPortSpeed.Mbps1000);
  const backRoom = builder.addDevice(Model.BR8P, 'Back room switch', router);
  const storage = builder.addDevice(Model.VA52, 'Storage', backRoom);
  builder.addWiredClient('Till', router, shop, { system: System.Win10, speed: ApiPortSpeed.Mbps1000 });
  builder.addWiredClient('Receipt printer', backRoom, shop, { speed: ApiPortSpeed.Mbps100, megabits: 0.01 });
  builder.addWiredClient('Camera door', backRoom, shop, {
    system: System.Linux,
    watts: 6.1,
    speed: ApiPortSpeed.Mbps100,
    megabits: 1,
  });
  builder.addWirelessClient('Owner iPhone', router, staffWifi);
  builder.addWirelessClient('Stock tablet', storage, staffWifi, { system: System.Android });
  builder.addWirelessClient('Customer 1', router, guestWifi, { presence: 0.5 });
  builder.addWirelessClient('Customer 2', router, guestWifi, { presence: 0.4, system: System.Android });
  builder.addFoundDevices(Model.VA62, Model.BR8P);
  const { newVersion } = site.maintenance;
  builder.addAlert(Type.NewSoftwareAvailable, Severity.Info, 30, undefined, {
    alertTypeProperties: { newSoftwareVersion: newVersion, partialUpdate: false },
  });
}

export function kesslerDental(site: Site): void {
  const builder = new NetworkBuilder(site, '10.31');
  const practice = builder.addWiredNetwork('Praxis', 1);
  const wifi = builder.addWirelessNetwork('Praxis Kessler', practice);
  const waiting = builder.addWirelessNetwork(
    'Wartezimmer',
    builder.addWiredNetwork('Patienten', 20, { type: ApiWiredNetworkType.Guest }),
    OPEN,
  );
  const gateway = builder.addDevice(Model.VG4, 'Gateway');
  builder.addWan('DSL', 1, 0, ApiPortSpeed.Mbps1000, {
    ipAssignmentScheme: ApiIpAssignmentScheme.Pppoe,
    pppoeConfig: {
      useStaticDns: false,
      pppoeUsername: 'kessler@dsl.example',
      pppoePassword: 'demo-line',
      pppoeServiceName: '',
      pppoeMtu: 1492,
    },
    vlanId: 7,
    vlanTagged: true,
  });
  const rack = builder.addDevice(Model.TM24P, 'Schrank', gateway);
  const reception = builder.addDevice(Model.VA62, 'Empfang', rack);
  const surgery = builder.addDevice(Model.VA62, 'Behandlung', rack);
  builder.addWiredClient('Praxisserver', rack, practice, { system: System.WinServer, megabits: 2, isWatched: true });
  for (const room of [1, 2, 3]) builder.addWiredClient(`Behandlung ${room}`, rack, practice, { system: System.Win10 });
  const xRay = builder.addWiredClient('Röntgen', rack, practice, {
    system: System.Win7,
    speed: ApiPortSpeed.Mbps100,
    watts: 9,
  });
  builder.addWirelessClient('Tablet Empfang', reception, wifi, { system: System.IPad });
  builder.addWirelessClient('Tablet Behandlung', reception, wifi, { system: System.IPad, snr: 15 });
  builder.addWirelessClient('iPhone', reception, waiting, { presence: 0.5 });
  builder.addAlert(
    Type.DeviceUnderpowered,
    Severity.Minor,
    5,
    { devices: [surgery] },
    { alertTypeProperties: { minimumInputPowerInWatts: 13 } },
  );
  builder.addAlert(Type.PoePsePortDenied, Severity.Minor, 3, { devices: [rack], ports: [xRay.port!] });
}

/**
 * Builds a network with problems: some devices are offline, and the application doesn't know the model of one device.
 */
export function northsideWorks(site: Site): void {
  const builder = new NetworkBuilder(site, '10.41');
  const plant = builder.addWiredNetwork('Plant', 1);
  const wifi = builder.addWirelessNetwork('Northside', plant);
  const gateway = builder.addDevice(Model.VG4, 'Gateway');
  builder.addWan('Main line', 1, 0, ApiPortSpeed.Mbps1000);
  const backup = builder.addWan('Backup line', 2, 1, ApiPortSpeed.Mbps100);
  const hall = builder.addDevice(Model.TM48P, 'Hall switch', gateway);
  const office = builder.addDevice(Model.VA72, 'Office', hall);
  const dock = builder.addDevice(Model.VA64X, 'Loading dock', hall);
  const press = builder.addDevice(Model.TM8, 'Press switch', hall);
  const watched = builder.addWiredClient('Press control', press, plant, { system: System.Linux, isWatched: true });
  builder.addWiredClient('Gate terminal', hall, plant, { system: System.Win10 });
  builder.addWirelessClient('Foreman phone', office, wifi, { system: System.Android, snr: 10 });
  builder.addWirelessClient('Forklift 1', dock, wifi, { system: System.Android, snr: 9, band: ApiRadioBand.Type24Ghz });
  builder.addAlert(Type.DeviceDown, Severity.Major, 2, { devices: [press] });
  builder.addAlert(Type.DeviceDown, Severity.Major, 2, { devices: [dock] });
  builder.addAlert(Type.WatchlistEntityDown, Severity.Major, 1.9, { client: watched });
  builder.addAlert(Type.WanDown, Severity.Major, 1, { wan: backup });
}

export function warehouse(site: Site): void {
  const builder = new NetworkBuilder(site, '10.51');
  const floor = builder.addWiredNetwork('Floor', 1);
  const wifi = builder.addWirelessNetwork('Warehouse 12', floor);
  const main = builder.addDevice(Model.TM24, 'Main switch');
  const aisle = builder.addDevice(Model.BR24P, 'Aisle switch', main);
  const accessPoints = [1, 2, 3, 4].map(number => builder.addDevice(Model.VA64, `Aisle ${number}`, aisle));
  builder.addWiredClient('Label printer', aisle, floor, { speed: ApiPortSpeed.Mbps100, megabits: 0.01 });
  accessPoints.forEach((point, index) =>
    builder.addWirelessClient(`Scanner ${index + 1}`, point, wifi, { system: System.Android, megabits: 0.1 }),
  );
}

/** Returns a function that builds a network of a switch and an access point. Their router isn't part of the site. */
export function smallSite(names: { network: string; wifi: string; point: string; switch: string }, subnet: string) {
  return (site: Site): { point: Device } => {
    const builder = new NetworkBuilder(site, subnet);
    const network = builder.addWiredNetwork(names.network, 1);
    const wifi = builder.addWirelessNetwork(names.wifi, network);
    const switchDevice = builder.addDevice(Model.TM8P, names.switch);
    const point = builder.addDevice(Model.VA64, names.point, switchDevice);
    builder.addWiredClient('Workstation', switchDevice, network, { system: System.OSX, megabits: 2 });
    builder.addWirelessClient('iPhone', point, wifi);
    builder.addWirelessClient('iPad', point, wifi, { system: System.IPad, presence: 0.6 });
    if (!site.isOnline) builder.addAlert(Type.SiteDown, Severity.Major, 70);
    return { point };
  };
}
