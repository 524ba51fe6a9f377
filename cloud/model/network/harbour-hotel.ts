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
import { ApiPortSpeed } from '@common/wire/ports';
import { ApiRadioBand } from '@common/wire/radios';
import type { Site } from '../sites';
import { portOf } from './device';
import { addPolicies } from './hotel-policies';
import { officeHours } from './network';
import { Plan } from './plan';

/** A site with every kind of device and setting, and with every kind of problem. */
export function harbourHotel(site: Site): void {
  const plan = new Plan(site, '10.12');
  const office = plan.wired('Office', 1, { isIpRoutingEnabled: true });
  const guests = plan.wired('Guests', 20, {
    type: ApiWiredNetworkType.Guest,
    isAccessRestricted: true,
    isIntraSubnetTrafficAllowed: false,
    isGuestPortalEnabled: true,
  });
  const phones = plan.wired('Phones', 30, { type: ApiWiredNetworkType.Voice });
  const cameras = plan.wired('Cameras', 40, { isInternetAllowed: false, isAccessRestricted: true });
  plan.wired('Old till system', 50, { isEnabled: false });

  const staffWifi = plan.wireless('Harbour Staff', office, {
    isAvailableOn6GHzRadioBand: true,
    security: ApiWirelessSecurity.Wpa3,
  });
  const guestWifi = plan.wireless('Harbour Guest', guests, {
    type: ApiNetworkType.Guest,
    authentication: ApiNetworkAuthentication.None,
    security: ApiWirelessSecurity.Open,
  });
  const backOffice = plan.wireless('Harbour Back Office', office, {
    authentication: ApiNetworkAuthentication.Type8021X,
    radiusProfileId: 'hotel-accounts',
  });
  plan.wireless('Harbour Events', guests, { ...officeHours(ApiScheduleKind.Week), isEnabled: false });

  const server = { sharedSecret: 'demo-radius', timeout: 5, retryCount: 3, authPort: 1812, accountingPort: 1813 };
  plan.network.radiusProfiles = [
    {
      id: 'hotel-accounts',
      name: 'Hotel accounts',
      primaryServer: { ...server, serverHost: '10.12.1.250' },
      secondaryServer: { ...server, serverHost: '10.12.1.251' },
    },
  ];
  plan.network.accessControl.radiusServerPrimary = { ...server, serverHost: '10.12.1.250' };

  const gateway = plan.device(Model.VG5, 'Gateway');
  const fibre = plan.wan('Fibre', 1, 0, ApiPortSpeed.Mbps1000, { ipAssignmentScheme: ApiIpAssignmentScheme.Static });
  const backup = plan.wan('Cable backup', 2, 1, ApiPortSpeed.Mbps1000, { vlanId: 7, vlanTagged: true });

  const stack = plan.stack(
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
  const kitchen = plan.device(Model.TM24P, 'Kitchen switch', core, { of: 51 });
  const rooms = plan.device(Model.BR48P, 'Guest rooms switch', third, { of: 27 });
  const bar = plan.device(Model.WN12P, 'Bar switch', second, { of: 51 });
  const reception = plan.device(Model.TM8P, 'Reception switch', core);
  const attic = plan.device(Model.BR8, 'Attic switch', rooms);

  const lobby = plan.device(Model.VA66E, 'Lobby', core);
  const restaurant = plan.device(Model.VA64E, 'Restaurant', bar);
  const firstFloor = plan.device(Model.VA64, 'First floor', rooms);
  const secondFloor = plan.device(Model.VA62, 'Second floor', rooms);
  const kitchenAir = plan.device(Model.VA54, 'Kitchen', kitchen);
  const terrace = plan.device(Model.VA64X, 'Terrace', third);
  const carPark = plan.device(Model.VA54X, 'Car park', third);
  const room101 = plan.device(Model.VA62W, 'Room 101', rooms);
  const room204 = plan.device(Model.VA52W, 'Room 204', rooms);
  const boathouse = plan.meshed(Model.VA54X, 'Boathouse', terrace, 18);
  kitchen.settings.location = 'Behind the cold store';

  const computer = { system: System.Win10, megabits: 1.2 };
  plan.client('Reception desk', reception, office, computer);
  plan.client('Concierge desk', reception, office, { system: System.OSX, megabits: 0.8 });
  plan.client('Card terminal', reception, office, {
    system: System.Linux,
    speed: ApiPortSpeed.Mbps100,
    megabits: 0.02,
  });
  const switchboard = { system: System.Linux, isPhone: true, watts: 4.2, speed: ApiPortSpeed.Mbps100, megabits: 0.05 };
  plan.client('Phone reception', reception, phones, switchboard);
  plan.client('Phone kitchen', kitchen, phones, switchboard);
  plan.client('Phone office', core, phones, switchboard);
  const booking = plan.client('Booking server', core, office, {
    system: System.WinServer,
    megabits: 3,
    isWatched: true,
  });
  plan.client('File server', core, office, {
    system: System.Linux,
    megabits: 2,
    speed: ApiPortSpeed.Mbps1000,
    further: { networkId: cameras.id, ipAddress: plan.nextAddress(cameras) },
  });
  plan.client('Accounts', second, office, computer);
  const officePrinter = plan.client('Office printer', second, office, {
    speed: ApiPortSpeed.Mbps100,
    megabits: 0.01,
    isWatched: true,
    services: [Service.Airprint],
  });
  const camera = { system: System.Linux, watts: 7.4, speed: ApiPortSpeed.Mbps100, megabits: 1.5 };
  plan.client('Camera entrance', third, cameras, camera);
  plan.client('Camera car park', third, cameras, camera);
  const cellar = plan.client('Camera cellar', third, cameras, camera);
  const delivery = plan.client('Camera delivery', kitchen, cameras, camera);
  const menu = plan.client('Menu display', bar, office, { system: System.Android, watts: 18, megabits: 0.3 });
  menu.port!.settings.usePoeSchedule = true;
  // they leave too little power for the camera at the delivery entrance
  for (let light = 1; light <= 9; light++)
    plan.client(`Kitchen light ${light}`, kitchen, office, {
      system: System.Linux,
      watts: 25,
      speed: ApiPortSpeed.Mbps100,
      megabits: 0.001,
    });
  plan.client('Kitchen display', kitchen, office, { system: System.Android, megabits: 0.2 });
  plan.client('Television 101', room101, guests, {
    system: System.AppleTV,
    megabits: 6,
    presence: 0.7,
    port: 3,
    services: [Service.Airplay],
  });

  const phone = { presence: 0.8, megabits: 0.6 };
  plan.guest('Manager iPhone', lobby, staffWifi, { band: ApiRadioBand.Type5Ghz });
  plan.guest('Reception tablet', lobby, staffWifi, { system: System.IPad, snr: 41 });
  plan.guest('Luggage scanner', lobby, staffWifi, { system: System.Android, band: ApiRadioBand.Type24Ghz, snr: 17 });
  plan.guest('Waiter tablet 1', restaurant, staffWifi, { system: System.IPad });
  plan.guest('Waiter tablet 2', restaurant, staffWifi, { system: System.IPad, snr: 28 });
  plan.guest('Chef phone', kitchenAir, staffWifi, { system: System.Android, snr: 24 });
  plan.guest('Bar loudspeaker', restaurant, staffWifi, {
    system: System.Linux,
    band: ApiRadioBand.Type24Ghz,
    megabits: 0.3,
    services: [Service.Spotify, Service.SmartSpeaker],
  });
  plan.guest('Director laptop', firstFloor, backOffice, { system: System.OSX, megabits: 2 });
  plan.guest('Bookkeeping laptop', firstFloor, backOffice, { system: System.Win10, megabits: 1 });
  plan.guest("Anna's iPhone", lobby, guestWifi, phone);
  plan.guest('Galaxy of Tom', lobby, guestWifi, { ...phone, system: System.Android });
  plan.guest('iPad family Roth', lobby, guestWifi, { ...phone, system: System.IPad, megabits: 3 });
  plan.guest('Pixel', restaurant, guestWifi, { ...phone, system: System.Android });
  plan.guest('iPhone', restaurant, guestWifi, { ...phone, snr: 22 });
  plan.guest('Surface of J. Brandt', firstFloor, guestWifi, { ...phone, system: System.Win10, megabits: 2 });
  plan.guest('Chromebook', firstFloor, guestWifi, { ...phone, system: System.ChromeOS });
  plan.guest('iPhone von Lena', secondFloor, guestWifi, phone);
  plan.guest('MacBook Air', secondFloor, guestWifi, { ...phone, system: System.OSX, megabits: 4 });
  plan.guest('Handheld console', secondFloor, guestWifi, {
    ...phone,
    system: System.Nintendo3DS,
    band: ApiRadioBand.Type24Ghz,
    snr: 14,
  });
  plan.guest('Android phone 204', room204, guestWifi, { ...phone, system: System.Android });
  plan.guest('iPhone 101', room101, guestWifi, phone);
  plan.guest('Kindle', terrace, guestWifi, {
    ...phone,
    system: System.Kindle,
    band: ApiRadioBand.Type24Ghz,
    megabits: 0.1,
  });
  plan.guest('iPhone terrace', terrace, guestWifi, { ...phone, snr: 19 });
  plan.guest('Harbour master', boathouse, guestWifi, {
    system: System.Android,
    band: ApiRadioBand.Type24Ghz,
    snr: 8,
    megabits: 0.2,
  });

  addPolicies(plan.network);
  plan.found(Model.VA64E, Model.VA62, Model.TM24P, Model.BR8P, Model.WN24P);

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

  // link aggregation 1 of the stack
  const [firstPort, secondPort] = second.ports.slice(20, 22);
  firstPort.trunkNumber = secondPort.trunkNumber = 1;
  stack.trunks[0].settings.name = 'Storage';

  plan.alert(Type.NewSoftwareAvailable, Severity.Info, 30, undefined, {
    alertTypeProperties: { newSoftwareVersion: '3.4.0', partialUpdate: false },
  });
  plan.alert(Type.DeviceDown, Severity.Major, 5.2, { devices: [carPark] });
  plan.alert(Type.StackRedundancyTopologyMismatch, Severity.Minor, 26, { stack, topology: ApiStackTopology.Chain });
  plan.alert(Type.UplinkTypeChanged, Severity.Minor, 9, { devices: [boathouse] });
  plan.alert(
    Type.DeviceUnderpowered,
    Severity.Minor,
    70,
    { devices: [secondFloor] },
    { alertTypeProperties: { minimumInputPowerInWatts: 13 } },
  );
  plan.alert(Type.PoePsePortDenied, Severity.Minor, 3, { devices: [kitchen], ports: [delivery.port!] });
  plan.alert(Type.StackMemberPoePseFault, Severity.Major, 12, { stack, devices: [third], ports: [cellar.port!] });
  plan.alert(Type.DeviceNotUpdated, Severity.Minor, 290, { devices: [room204] });
  plan.alert(Type.WatchlistEntityDown, Severity.Major, 1.4, { client: officePrinter });
  plan.alert(Type.WanDown, Severity.Major, 2.1, { wan: backup });

  plan.alert(Type.VpnConnectionDown, Severity.Major, 70, {
    site: { id: 'summer-camp', name: 'Summer Camp' },
    domain: { id: 'harbour-group', name: 'Harbour Group' },
  });

  const past = (
    type: Type,
    severity: Severity,
    hoursAgo: number,
    hours: number,
    about?: Parameters<Plan['alert']>[3],
    properties?: Record<string, unknown>,
  ) =>
    plan.alert(type, severity, hoursAgo, about, { clearedHoursAgo: hoursAgo - hours, alertTypeProperties: properties });
  past(Type.SiteDown, Severity.Major, 17, 1.2);
  past(Type.WanDown, Severity.Major, 17, 1.2, { wan: fibre });
  // a power failure, so that the history has an hour with many problems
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
