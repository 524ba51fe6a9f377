import { ApiOperatingSystem as System } from '@common/wire/clients';
import { ApiDeviceModel as Model } from '@common/wire/devices';
import { ApiAlertSeverity, ApiAlertType } from '@common/wire/health';
import {
  ApiNetworkAuthentication,
  ApiNetworkType,
  ApiWiredNetworkType,
  ApiWirelessSecurity,
} from '@common/wire/networks';
import { ApiPortSpeed } from '@common/wire/ports';
import { ApiRadioBand } from '@common/wire/radios';
import type { Site } from '../sites';
import { seededRandom, pickRandom, seedOf } from './random';
import { NetworkBuilder } from './network-builder';

const DEVICES = 55;
const CLIENTS = 2000;
const SYSTEMS = [System.IPhone, System.Android, System.Win10, System.OSX, System.IPad, System.ChromeOS];

/** Builds a network of the maximum size: stacks of 48-port switches, 55 devices and 2,000 clients. */
export function conventionCentre(site: Site): void {
  const builder = new NetworkBuilder(site, '10.60');
  const { dhcpScope } = builder.addWiredNetwork('Operations', 1).settings;
  const operations = builder.network.management;
  const largeScope = (third: number) => ({ ...dhcpScope, network: `10.61.${third}.0`, netmask: '255.255.240.0' });
  const exhibitors = builder.addWiredNetwork('Exhibitors', 20, { dhcpScope: largeScope(0) });
  const visitors = builder.addWiredNetwork('Visitors', 21, {
    dhcpScope: largeScope(64),
    type: ApiWiredNetworkType.Guest,
  });
  for (let hall = 1; hall <= 19; hall++) builder.addWiredNetwork(`Hall ${hall}`, 100 + hall);
  const wifi = [
    builder.addWirelessNetwork('Exhibitors', exhibitors),
    builder.addWirelessNetwork('Visitors', visitors, {
      type: ApiNetworkType.Guest,
      authentication: ApiNetworkAuthentication.None,
      security: ApiWirelessSecurity.Open,
    }),
    ...['Crew', 'Press', 'Speakers', 'Catering', 'Security', 'Tills'].map(name =>
      builder.addWirelessNetwork(name, operations),
    ),
  ];

  const gateway = builder.addDevice(Model.VG5, 'Gateway');
  builder.addWan('Fibre north', 1, 0, ApiPortSpeed.Mbps2500);
  builder.addWan('Fibre south', 2, 1, ApiPortSpeed.Mbps2500);
  const stacks = ['North', 'South', 'East'].map(name =>
    builder.addStack(
      `${name} rack`,
      gateway,
      [1, 2, 3, 4].map(number => [Model.WN48P, `${name} rack ${number}`]),
    ),
  );
  const switches = stacks.flatMap(({ members }) => members);
  while (builder.network.devices.length < DEVICES) {
    const number = builder.network.devices.length;
    builder.addDevice(
      number % 3 ? Model.VA66E : Model.VA64,
      `Access point ${number - 12}`,
      switches[number % switches.length],
    );
  }
  const accessPoints = builder.network.devices.filter(device => !switches.includes(device) && device !== gateway);

  const seed = seedOf(site.id);
  const booths = switches.length * 38;
  for (let number = 1; number <= CLIENTS; number++) {
    const system = pickRandom(SYSTEMS, seed, number);
    if (number <= booths)
      builder.addWiredClient(`Booth ${number}`, switches[number % switches.length], exhibitors, {
        system,
        megabits: 1,
      });
    else
      builder.addWirelessClient(
        `Visitor ${number - booths}`,
        accessPoints[number % accessPoints.length],
        wifi[number % 7 ? 1 : number % wifi.length],
        {
          system,
          snr: 10 + Math.round(35 * seededRandom(seed, -number)),
          band: number % 4 ? ApiRadioBand.Type5Ghz : ApiRadioBand.Type24Ghz,
          megabits: 0.2,
        },
      );
  }
  for (const device of accessPoints.slice(0, 3))
    builder.addAlert(ApiAlertType.DeviceDown, ApiAlertSeverity.Major, 4, { devices: [device] });
}
