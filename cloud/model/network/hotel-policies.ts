import {
  ApiApplicationCategory,
  ApiDay,
  ApiPolicyAction as Action,
  ApiPolicyDestinationRuleType as Destination,
  ApiPolicySourceRuleType as Source,
  ApiPolicyType as Type,
  ApiPortForwardingProtocol,
  ApiScheduleKind,
  ApiTimeRangePeriod,
} from '@common/wire/policies';
import type { Network } from './network';
import type { Policy } from './policies';

const { ActiveBetweenStartTimeAndEndTime: Between, InactiveAllDay } = ApiTimeRangePeriod;

/** Adds policies of every type, one of them in the format of older software. */
export function addPolicies(network: Network): void {
  const idOf = (name: string) =>
    [...network.wired, ...network.wireless].find(
      ({ settings }) => ('networkName' in settings ? settings.networkName : settings.wiredNetworkName) === name,
    )!.id;
  const networks = (...names: string[]) => ({ selection: 'specific', specificEntityIds: names.map(idOf) });
  const policy = (id: string, name: string, action: Action, policyType: Type, more: Partial<Policy>): Policy => ({
    id,
    name,
    isEnabled: true,
    action,
    policyType,
    ...more,
  });
  const tcp = (port: number) => ({ protocol: ApiPortForwardingProtocol.Tcp, portRangeStart: port, portRangeEnd: port });

  network.schedules = [
    {
      id: 'night',
      name: 'Night',
      activeSchedule: ApiScheduleKind.Simple,
      schedule: {
        activeDays: Object.values(ApiDay),
        activeTimeRange: { timeRangePeriod: Between, startTime: '23:00', endTime: '06:00' },
      },
    },
    {
      id: 'bar-hours',
      name: 'Bar hours',
      activeSchedule: ApiScheduleKind.Week,
      weekSchedule: {
        schedulePerWeekdayMap: Object.fromEntries(
          Object.values(ApiDay).map(day => [
            day,
            day === ApiDay.Monday
              ? { timeRangePeriod: InactiveAllDay }
              : { timeRangePeriod: Between, startTime: '17:00', endTime: '01:00' },
          ]),
        ) as Record<ApiDay, { timeRangePeriod: ApiTimeRangePeriod }>,
      },
    },
  ];
  network.policies = [
    policy('policy-booking', 'Booking server from outside', Action.Forward, Type.PortForwarding, {
      sourceRuleType: Source.Internet,
      sourceProtocolPortRange: tcp(443),
      destinationRuleTypes: [Destination.IpAddress],
      destinationIpAddress: network.client('harbour-hotel-client-booking-server')!.ipAddress,
      destinationProtocolPortRanges: [tcp(8443)],
      useDestinationProtocolPortRanges: true,
    }),
    policy('policy-guests', 'Guests stay among themselves', Action.Block, Type.NetworkFirewall, {
      sourceRuleType: Source.Network,
      networksSelection: networks('Guests'),
      destinationRuleTypes: [Destination.IpSubnet],
      destinationIpSubnets: [{ network: '10.12.1.0', netmask: '255.255.255.0' }],
    }),
    policy('policy-streaming', 'No films for staff', Action.Block, Type.Traffic, {
      sourceRuleType: Source.Network,
      networksSelection: networks('Harbour Staff'),
      destinationRuleTypes: [Destination.Internet],
      useApplicationCategories: true,
      applicationCategories: [ApiApplicationCategory.Streaming, ApiApplicationCategory.Gaming],
    }),
    policy('policy-events', 'Events in bar hours', Action.Activate, Type.Network, {
      sourceRuleType: Source.Network,
      networksSelection: networks('Harbour Events'),
      scheduleId: 'bar-hours',
    }),
    policy('policy-cameras', 'Cameras reach the office', Action.Allow, Type.NetworkRouting, {
      sourceRuleType: Source.Network,
      networksSelection: networks('Cameras'),
      destinationRuleTypes: [Destination.WiredNetwork],
      destinationWiredNetworksSelection: networks('Office'),
    }),
    policy('policy-till', '', Action.Restrict, Type.ClientTraffic, {
      isEnabled: false,
      sourceRuleType: Source.Clients,
      clientsSelection: {
        selection: 'specific',
        specificMacAddresses: [network.client('harbour-hotel-client-card-terminal')!.macAddress],
      },
      destinationRuleTypes: [Destination.Domains],
      destinationDomains: ['payments.example'],
      scheduleId: 'night',
    }),
    // an incomplete policy: no network is selected
    policy('policy-unfinished', 'Quiet hours', Action.Deactivate, Type.Network, {
      sourceRuleType: Source.Network,
      networksSelection: networks(),
      scheduleId: 'night',
    }),
    policy('policy-camera-app', 'Camera app', Action.Forward, Type.PortForwarding, {
      sourceIpAddresses: ['203.0.113.40'],
      protocol: ApiPortForwardingProtocol.Tcp,
      sourcePortRangeStart: 554,
      sourcePortRangeEnd: 554,
      destinationPortRangeStart: 554,
      destinationPortRangeEnd: 554,
      destinationIpAddress: network.client('harbour-hotel-client-camera-entrance')!.ipAddress,
    }),
  ];
}
