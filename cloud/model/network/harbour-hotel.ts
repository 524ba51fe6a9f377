import { ApiOperatingSystem as System } from '@common/wire/clients';
import { ApiDeviceModel as Model, ApiStackTopology } from '@common/wire/devices';
import { ApiAlertSeverity as Severity, ApiAlertType as Type } from '@common/wire/health';
import {
  ApiIpAssignmentScheme,
  ApiNetworkAuthentication,
  ApiNetworkType,
  ApiSharedServiceType as Service,
  ApiWiredNetworkType,
  ApiWirelessSecurity,
} from '@common/wire/networks';
import { ApiScheduleKind } from '@common/wire/policies';
import { ApiPortNetworkMapping, ApiPortSpeed } from '@common/wire/ports';
import { ApiRadioBand } from '@common/wire/radios';
import type { Site } from '../sites';
import { portOf } from './device';
import { addPolicies } from './hotel-policies';
import { officeHours } from './network';
import { NetworkBuilder } from './network-builder';

/** Builds a network with every kind of device, setting and problem. */
export function harbourHotel(site: Site): void {
  const builder = new NetworkBuilder(site, '10.12');
  const office = builder.addWiredNetwork('Office', 1, { isIpRoutingEnabled: true });
  const guests = builder.addWiredNetwork('Guests', 20, {
    type: ApiWiredNetworkType.Guest,
    isAccessRestricted: true,
    isIntraSubnetTrafficAllowed: false,
    isGuestPortalEnabled: true,
  });
  const phones = builder.addWiredNetwork('Phones', 30, { type: ApiWiredNetworkType.Voice });
  const cameras = builder.addWiredNetwork('Cameras', 40, { isInternetAllowed: false, isAccessRestricted: true });
  builder.addWiredNetwork('Old till system', 50, { isEnabled: false });

  const staffWifi = builder.addWirelessNetwork('Harbour Staff', office, {
    isAvailableOn6GHzRadioBand: true,
    security: ApiWirelessSecurity.Wpa3,
  });
  const guestWifi = builder.addWirelessNetwork('Harbour Guest', guests, {
    type: ApiNetworkType.Guest,
    authentication: ApiNetworkAuthentication.None,
    security: ApiWirelessSecurity.Open,
  });
  const backOffice = builder.addWirelessNetwork('Harbour Back Office', office, {
    authentication: ApiNetworkAuthentication.Type8021X,
    radiusProfileId: 'hotel-accounts',
  });
  builder.addWirelessNetwork('Harbour Events', guests, { ...officeHours(ApiScheduleKind.Week), isEnabled: false });

  const server = { sharedSecret: 'demo-radius', timeout: 5, retryCount: 3, authPort: 1812, accountingPort: 1813 };
  builder.network.radiusProfiles = [
    {
      id: 'hotel-accounts',
      name: 'Hotel accounts',
      primaryServer: { ...server, serverHost: '10.12.1.250' },
      secondaryServer: { ...server, serverHost: '10.12.1.251' },
    },
  ];
  builder.network.accessControl.radiusServerPrimary = { ...server, serverHost: '10.12.1.250' };

  const gateway = builder.addDevice(Model.VG5, 'Gateway');
  const fibre = builder.addWan('Fibre', 1, 0, ApiPortSpeed.Mbps1000, {
    ipAssignmentScheme: ApiIpAssignmentScheme.Static,
  });
  const backup = builder.addWan('Cable backup', 2, 1, ApiPortSpeed.Mbps1000, { vlanId: 7, vlanTagged: true });

  const stack = builder.addStack(
    'Server room',
    gateway,
    [
      [Model.WN48P, 'Server room 1'],
      [Model.WN48, 'Server room 2'],
      [Model.WN24P, 'Server room 3'],
    ],
    ApiStackTopology.Chain,
  );
  const [core, second, third] = stack.members;
  const kitchen = builder.addDevice(Model.TM24P, 'Kitchen switch', core, 51);
  const rooms = builder.addDevice(Model.BR48P, 'Guest rooms switch', third, 27);
  const bar = builder.addDevice(Model.WN12P, 'Bar switch', second, 51);
  const reception = builder.addDevice(Model.TM8P, 'Reception switch', core);
  const attic = builder.addDevice(Model.BR8, 'Attic switch', rooms);

  const lobby = builder.addDevice(Model.VA66E, 'Lobby', core);
  const restaurant = builder.addDevice(Model.VA64E, 'Restaurant', bar);
  const firstFloor = builder.addDevice(Model.VA64, 'First floor', rooms);
  const secondFloor = builder.addDevice(Model.VA62, 'Second floor', rooms);
  const kitchenAir = builder.addDevice(Model.VA54, 'Kitchen', kitchen);
  const terrace = builder.addDevice(Model.VA64X, 'Terrace', third);
  const carPark = builder.addDevice(Model.VA54X, 'Car park', third);
  const room101 = builder.addDevice(Model.VA62W, 'Room 101', rooms);
  const room204 = builder.addDevice(Model.VA52W, 'Room 204', rooms);
  const boathouse = builder.addMeshDevice(Model.VA54X, 'Boathouse', terrace, 18);
  kitchen.settings.location = 'Behind the cold store';

  const computer = { system: System.Win10, megabits: 1.2 };
  builder.addWiredClient('Reception desk', reception, office, computer);
  builder.addWiredClient('Concierge desk', reception, office, { system: System.OSX, megabits: 0.8 });
  builder.addWiredClient('Card terminal', reception, office, {
    system: System.Linux,
    speed: ApiPortSpeed.Mbps100,
    megabits: 0.02,
  });
  const switchboard = { system: System.Linux, isPhone: true, watts: 4.2, speed: ApiPortSpeed.Mbps100, megabits: 0.05 };
  builder.addWiredClient('Phone reception', reception, phones, switchboard);
  builder.addWiredClient('Phone kitchen', kitchen, phones, switchboard);
  builder.addWiredClient('Phone office', core, phones, switchboard);
  const booking = builder.addWiredClient('Booking server', core, office, {
    system: System.WinServer,
    megabits: 3,
    isWatched: true,
  });
  builder.addWiredClient('File server', core, office, {
    system: System.Linux,
    megabits: 2,
    speed: ApiPortSpeed.Mbps1000,
    secondNetwork: { networkId: cameras.id, ipAddress: '10.12.40.10' },
  });
  builder.addWiredClient('Accounts', second, office, computer);
  const officePrinter = builder.addWiredClient('Office printer', second, office, {
    speed: ApiPortSpeed.Mbps100,
    megabits: 0.01,
    isWatched: true,
    services: [Service.Airprint],
  });
  const camera = { system: System.Linux, watts: 7.4, speed: ApiPortSpeed.Mbps100, megabits: 1.5 };
  builder.addWiredClient('Camera entrance', third, cameras, camera);
  builder.addWiredClient('Camera car park', third, cameras, camera);
  const cellar = builder.addWiredClient('Camera cellar', third, cameras, camera);
  const delivery = builder.addWiredClient('Camera delivery', kitchen, cameras, camera);
  const menu = builder.addWiredClient('Menu display', bar, office, {
    system: System.Android,
    watts: 18,
    megabits: 0.3,
  });
  menu.port!.settings.usePoeSchedule = true;
  // the lights use so much power that too little is left for the camera at the delivery entrance
  for (let light = 1; light <= 9; light++)
    builder.addWiredClient(`Kitchen light ${light}`, kitchen, office, {
      system: System.Linux,
      watts: 25,
      speed: ApiPortSpeed.Mbps100,
      megabits: 0.001,
    });
  builder.addWiredClient('Kitchen display', kitchen, office, { system: System.Android, megabits: 0.2 });
  builder.addWiredClient('Television 101', room101, guests, {
    system: System.AppleTV,
    megabits: 6,
    presence: 0.7,
    port: 3,
    services: [Service.Airplay],
  });

  const phone = { presence: 0.8, megabits: 0.6 };
  builder.addWirelessClient('Manager iPhone', lobby, staffWifi, { band: ApiRadioBand.Type5Ghz });
  builder.addWirelessClient('Reception tablet', lobby, staffWifi, { system: System.IPad, snr: 41 });
  builder.addWirelessClient('Luggage scanner', lobby, staffWifi, {
    system: System.Android,
    band: ApiRadioBand.Type24Ghz,
    snr: 17,
  });
  builder.addWirelessClient('Waiter tablet 1', restaurant, staffWifi, { system: System.IPad });
  builder.addWirelessClient('Waiter tablet 2', restaurant, staffWifi, { system: System.IPad, snr: 28 });
  builder.addWirelessClient('Chef phone', kitchenAir, staffWifi, { system: System.Android, snr: 24 });
  builder.addWirelessClient('Bar loudspeaker', restaurant, staffWifi, {
    system: System.Linux,
    band: ApiRadioBand.Type24Ghz,
    megabits: 0.3,
    services: [Service.Spotify, Service.SmartSpeaker],
  });
  builder.addWirelessClient('Director laptop', firstFloor, backOffice, { system: System.OSX, megabits: 2 });
  builder.addWirelessClient('Bookkeeping laptop', firstFloor, backOffice, { system: System.Win10, megabits: 1 });
  builder.addWirelessClient("Anna's iPhone", lobby, guestWifi, phone);
  builder.addWirelessClient('Galaxy of Tom', lobby, guestWifi, { ...phone, system: System.Android });
  builder.addWirelessClient('iPad family Roth', lobby, guestWifi, { ...phone, system: System.IPad, megabits: 3 });
  builder.addWirelessClient('Pixel', restaurant, guestWifi, { ...phone, system: System.Android });
  builder.addWirelessClient('iPhone', restaurant, guestWifi, { ...phone, snr: 22 });
  builder.addWirelessClient('Surface of J. Brandt', firstFloor, guestWifi, {
    ...phone,
    system: System.Win10,
    megabits: 2,
  });
  builder.addWirelessClient('Chromebook', firstFloor, guestWifi, { ...phone, system: System.ChromeOS });
  builder.addWirelessClient('iPhone von Lena', firstFloor, guestWifi, phone);
  builder.addWirelessClient('MacBook Air', firstFloor, guestWifi, { ...phone, system: System.OSX, megabits: 4 });
  builder.addWirelessClient('Handheld console', firstFloor, guestWifi, {
    ...phone,
    system: System.Nintendo3DS,
    band: ApiRadioBand.Type24Ghz,
    snr: 14,
  });
  builder.addWirelessClient('Android phone 204', room204, guestWifi, { ...phone, system: System.Android });
  builder.addWirelessClient('iPhone 101', room101, guestWifi, phone);
  builder.addWirelessClient('Kindle', terrace, guestWifi, {
    ...phone,
    system: System.Kindle,
    band: ApiRadioBand.Type24Ghz,
    megabits: 0.1,
  });
  builder.addWirelessClient('iPhone terrace', terrace, guestWifi, { ...phone, snr: 19 });
  builder.addWirelessClient('Harbour master', boathouse, guestWifi, {
    system: System.Android,
    band: ApiRadioBand.Type24Ghz,
    snr: 8,
    megabits: 0.2,
  });

  addPolicies(builder.network);
  builder.addFoundDevices(Model.VA64E, Model.VA62, Model.TM24P, Model.BR8P, Model.WN24P);

  // these ports were set up with an older application
  for (const port of attic.ports) port.settings.networkMapping = ApiPortNetworkMapping.Access;
  attic.ports[4].detection = 'loop';
  kitchen.ports[18].detection = 'flapping';
  const sfp = { vendor: 'Lumaro Optics', type: '10GBASE-SR', sku: 'LO-SR10' };
  for (const [port, support] of [
    [portOf(core, 51), 'supported'],
    [kitchen.uplink, 'supported'],
    [portOf(third, 27), 'supportedButUnrecognized'],
    [portOf(second, 52), 'notSupported'],
  ] as const)
    port!.transceiver = { ...sfp, support, serialNumber: `LO${port!.device.serialNumber.slice(3)}` };

  // these two ports form link aggregation 1 of the stack
  const [firstPort, secondPort] = second.ports.slice(20, 22);
  firstPort.trunkNumber = secondPort.trunkNumber = 1;
  stack.trunks[0].settings.name = 'Storage';

  builder.addAlert(Type.NewSoftwareAvailable, Severity.Info, 30, undefined, {
    alertTypeProperties: { newSoftwareVersion: '3.4.0', partialUpdate: false },
  });
  builder.addAlert(Type.DeviceDown, Severity.Major, 5.2, { devices: [carPark] });
  builder.addAlert(Type.StackRedundancyTopologyMismatch, Severity.Minor, 26, {
    stack,
    topology: ApiStackTopology.Chain,
  });
  builder.addAlert(Type.UplinkTypeChanged, Severity.Minor, 9, { devices: [boathouse] });
  builder.addAlert(
    Type.DeviceUnderpowered,
    Severity.Minor,
    70,
    { devices: [secondFloor] },
    { alertTypeProperties: { minimumInputPowerInWatts: 13 } },
  );
  builder.addAlert(Type.PoePsePortDenied, Severity.Minor, 3, { devices: [kitchen], ports: [delivery.port!] });
  builder.addAlert(Type.StackMemberPoePseFault, Severity.Major, 12, { stack, devices: [third], ports: [cellar.port!] });
  builder.addAlert(Type.DeviceNotUpdated, Severity.Minor, 290, { devices: [room204] });
  officePrinter.switchedOffTime = builder.addAlert(Type.WatchlistEntityDown, Severity.Major, 1.4, {
    client: officePrinter,
  }).raisedTime;
  builder.addAlert(Type.WanDown, Severity.Major, 2.1, { wan: backup });

  builder.addAlert(Type.VpnConnectionDown, Severity.Major, 70, {
    site: { id: 'summer-camp', name: 'Summer Camp' },
    domain: { id: 'harbour-group', name: 'Harbour Group' },
  });

  const past = (
    type: Type,
    severity: Severity,
    hoursAgo: number,
    hours: number,
    about?: Parameters<NetworkBuilder['addAlert']>[3],
    properties?: Record<string, unknown>,
  ) =>
    builder.addAlert(type, severity, hoursAgo, about, {
      clearedHoursAgo: hoursAgo - hours,
      alertTypeProperties: properties,
    });
  past(Type.SiteDown, Severity.Major, 17, 1.2);
  past(Type.WanDown, Severity.Major, 17, 1.2, { wan: fibre });
  // a power failure eight hours ago, so that the health history has an hour with many problems
  past(Type.DeviceDown, Severity.Major, 8, 1.1, { devices: [kitchen, kitchenAir, bar, reception] });
  past(Type.WanDown, Severity.Major, 8.1, 1.4, { wan: fibre });
  past(Type.StackDown, Severity.Major, 8, 0.9, { stack });
  past(Type.WatchlistEntityDown, Severity.Major, 21, 0.5, { client: booking });
  past(Type.DeviceDown, Severity.Major, 13, 1.1, { devices: [restaurant] }, { unexpectedReboot: true });
  past(Type.PoePseFault, Severity.Major, 20, 2, { devices: [bar], ports: [bar.ports[8]] });
  past(Type.StackMemberDown, Severity.Major, 11, 0.7, { stack, devices: [third] });
  past(Type.StackMembersDown, Severity.Major, 44, 0.4, { stack, devices: [second, third] });
  past(Type.StackMiswired, Severity.Minor, 91, 0.8, { stack });
  past(Type.StackMembersPoePseFault, Severity.Major, 60, 1, {
    stack,
    devices: [core, third],
    ports: [core.ports[30], third.ports[20]],
  });
  past(Type.StackMemberPoePsePortDenied, Severity.Minor, 62, 3, { stack, devices: [core], ports: [core.ports[30]] });
  past(Type.StackMembersPoePsePortDenied, Severity.Minor, 66, 2, {
    stack,
    devices: [core, third],
    ports: [core.ports[30], third.ports[20]],
  });
  past(Type.StackMemberNotUpdated, Severity.Minor, 299, 5, { stack, devices: [third] });
  past(Type.StackMembersNotUpdated, Severity.Minor, 300, 1, { stack, devices: [second, third] });
  past(Type.VpnConnectionDown, Severity.Major, 120, 2, {
    site: { id: 'kessler-dental', name: 'Praxis Kessler' },
    domain: { id: 'harbour-group', name: 'Harbour Group' },
  });
  past(Type.DomainDown, Severity.Major, 121, 0.5, { domain: { id: 'harbour-group', name: 'Harbour Group' } });
}
