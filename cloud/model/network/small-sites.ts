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
import { Plan } from './plan';

const OPEN = {
  type: ApiNetworkType.Guest,
  authentication: ApiNetworkAuthentication.None,
  security: ApiWirelessSecurity.Open,
};

/** A wireless router, a small switch and a second access point. */
export function marketStreet(site: Site): void {
  const plan = new Plan(site, '10.21');
  const shop = plan.wired('Shop', 1);
  const guests = plan.wired('Customers', 20, { type: ApiWiredNetworkType.Guest });
  const staffWifi = plan.wireless('Market Street', shop);
  const guestWifi = plan.wireless('Market Street Free', guests, OPEN);
  const router = plan.device(Model.VA62W, 'Counter');
  plan.wan('Internet', 1, 0, ApiPortSpeed.Mbps1000);
  const backRoom = plan.device(Model.BR8P, 'Back room switch', router);
  const storage = plan.device(Model.VA52, 'Storage', backRoom);
  plan.client('Till', router, shop, { system: System.Win10, speed: ApiPortSpeed.Mbps1000 });
  plan.client('Receipt printer', backRoom, shop, { speed: ApiPortSpeed.Mbps100, megabits: 0.01 });
  plan.client('Camera door', backRoom, shop, {
    system: System.Linux,
    watts: 6.1,
    speed: ApiPortSpeed.Mbps100,
    megabits: 1,
  });
  plan.guest('Owner iPhone', router, staffWifi);
  plan.guest('Stock tablet', storage, staffWifi, { system: System.Android });
  plan.guest('Customer 1', router, guestWifi, { presence: 0.5 });
  plan.guest('Customer 2', router, guestWifi, { presence: 0.4, system: System.Android });
  plan.found(Model.VA62, Model.BR8P);
  const { newVersion } = site.maintenance;
  plan.alert(Type.NewSoftwareAvailable, Severity.Info, 30, undefined, {
    alertTypeProperties: { newSoftwareVersion: newVersion, partialUpdate: false },
  });
}

export function kesslerDental(site: Site): void {
  const plan = new Plan(site, '10.31');
  const practice = plan.wired('Praxis', 1);
  const wifi = plan.wireless('Praxis Kessler', practice);
  const waiting = plan.wireless('Wartezimmer', plan.wired('Patienten', 20, { type: ApiWiredNetworkType.Guest }), OPEN);
  const gateway = plan.device(Model.VG4, 'Gateway');
  plan.wan('DSL', 1, 0, ApiPortSpeed.Mbps1000, {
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
  const rack = plan.device(Model.TM24P, 'Schrank', gateway);
  const reception = plan.device(Model.VA62, 'Empfang', rack);
  const surgery = plan.device(Model.VA62, 'Behandlung', rack);
  plan.client('Praxisserver', rack, practice, { system: System.WinServer, megabits: 2, isWatched: true });
  for (const room of [1, 2, 3]) plan.client(`Behandlung ${room}`, rack, practice, { system: System.Win10 });
  const xRay = plan.client('Röntgen', rack, practice, { system: System.Win7, speed: ApiPortSpeed.Mbps100, watts: 9 });
  plan.guest('Tablet Empfang', reception, wifi, { system: System.IPad });
  plan.guest('Tablet Behandlung', surgery, wifi, { system: System.IPad, snr: 15 });
  plan.guest('iPhone', reception, waiting, { presence: 0.5 });
  plan.alert(
    Type.DeviceUnderpowered,
    Severity.Minor,
    5,
    { devices: [surgery] },
    { alertTypeProperties: { minimumInputPowerInWatts: 13 } },
  );
  plan.alert(Type.PoePsePortDenied, Severity.Minor, 3, { devices: [rack], ports: [xRay.port!] });
}

/** Half of its devices are offline, and the model of one is unknown to the application. */
export function northsideWorks(site: Site): void {
  const plan = new Plan(site, '10.41');
  const plant = plan.wired('Plant', 1);
  const wifi = plan.wireless('Northside', plant);
  const gateway = plan.device(Model.VG4, 'Gateway');
  plan.wan('Main line', 1, 0, ApiPortSpeed.Mbps1000);
  const backup = plan.wan('Backup line', 2, 1, ApiPortSpeed.Mbps100);
  const hall = plan.device(Model.TM48P, 'Hall switch', gateway);
  const office = plan.device(Model.VA72, 'Office', hall);
  const dock = plan.device(Model.VA64X, 'Loading dock', hall);
  const press = plan.device(Model.TM8, 'Press switch', hall);
  const watched = plan.client('Press control', press, plant, { system: System.Linux, isWatched: true });
  plan.client('Gate terminal', hall, plant, { system: System.Win10 });
  plan.guest('Foreman phone', office, wifi, { system: System.Android, snr: 10 });
  plan.guest('Forklift 1', dock, wifi, { system: System.Android, snr: 9, band: ApiRadioBand.Type24Ghz });
  plan.alert(Type.DeviceDown, Severity.Major, 2, { devices: [press] });
  plan.alert(Type.DeviceDown, Severity.Major, 2, { devices: [dock] });
  plan.alert(Type.WatchlistEntityDown, Severity.Major, 1.9, { client: watched });
  plan.alert(Type.WanDown, Severity.Major, 1, { wan: backup });
}

export function warehouse(site: Site): void {
  const plan = new Plan(site, '10.51');
  const floor = plan.wired('Floor', 1);
  const wifi = plan.wireless('Warehouse 12', floor);
  const main = plan.device(Model.TM24, 'Main switch');
  const aisle = plan.device(Model.BR24P, 'Aisle switch', main);
  const points = [1, 2, 3, 4].map(number => plan.device(Model.VA64, `Aisle ${number}`, aisle));
  plan.client('Label printer', aisle, floor, { speed: ApiPortSpeed.Mbps100, megabits: 0.01 });
  points.forEach((point, index) =>
    plan.guest(`Scanner ${index + 1}`, point, wifi, { system: System.Android, megabits: 0.1 }),
  );
}

/** A switch and an access point behind a router that isn't part of the site. */
export function tiny(names: { network: string; wifi: string; point: string; switch: string }, subnet: string) {
  return (site: Site): { point: Device } => {
    const plan = new Plan(site, subnet);
    const network = plan.wired(names.network, 1);
    const wifi = plan.wireless(names.wifi, network);
    const box = plan.device(Model.TM8P, names.switch);
    const point = plan.device(Model.VA64, names.point, box);
    plan.client('Workstation', box, network, { system: System.OSX, megabits: 2 });
    plan.guest('iPhone', point, wifi);
    plan.guest('iPad', point, wifi, { system: System.IPad, presence: 0.6 });
    if (!site.isOnline) plan.alert(Type.SiteDown, Severity.Major, 70);
    return { point };
  };
}
