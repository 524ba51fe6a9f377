/** Endpoints for policies and their schedules. */
import { randomUUID } from 'node:crypto';
import Type from 'typebox';
import { ApiSitePermission } from '@common/wire/access';
import {
  type ApiApplicationCategory,
  ApiDay,
  ApiPolicyAction as Action,
  ApiPolicyDestinationRuleType as Destination,
  ApiPolicyRequirement,
  ApiPolicySourceRuleType as Source,
  ApiPolicyStatus,
  ApiPolicyType,
  ApiScheduleKind,
  ApiTimeRangePeriod,
} from '@common/wire/policies';
import { type Domain, isAdministrator } from '../model/domains';
import type { Model } from '../model/model';
import { snapshotOf } from '../model/network/changes';
import { effectivePolicyOf } from '../model/network/effective-policies';
import type { Snapshot } from '../model/network/snapshot';
import { clientNameOf } from '../model/network/network';
import {
  BLOCKABLE,
  type NamedSchedule,
  type Policy,
  policyTypeOf,
  selectsNetwork,
  statusOf,
  toWeeklySchedule,
} from '../model/network/policies';
import { scheduleState } from '../model/network/schedule';
import { badRequest, conflict, forbidden, notFound } from '../http-error';
import { listOf, type Rest, type SiteCall } from './rest';
import { checkScheduleKind, ScheduleKind, Time } from './schemas';
import { oneOf } from '../validation';

const MAX_POLICIES = 32;
const MAX_SCHEDULES = 16;

const PolicyBody = Type.Object(
  {
    id: Type.Optional(Type.String()),
    name: Type.String({ maxLength: 48 }),
    isEnabled: Type.Boolean(),
    action: oneOf(Action),
    sourceRuleType: Type.Optional(oneOf(Source)),
    destinationRuleTypes: Type.Optional(Type.Array(oneOf(Destination))),
    scheduleId: Type.Optional(Type.String()),
  },
  { additionalProperties: true },
);
const DomainPolicyBody = Type.Object(
  {
    id: Type.Optional(Type.String()),
    name: Type.String({ maxLength: 48 }),
    policyType: Type.Literal(ApiPolicyType.NetworkRouting),
    wiredNetworkIds: Type.Array(Type.String()),
    destinationWiredNetworkIds: Type.Array(Type.String()),
  },
  { additionalProperties: true },
);
const TimeRange = Type.Object({
  timeRangePeriod: oneOf(ApiTimeRangePeriod),
  startTime: Type.Optional(Time),
  endTime: Type.Optional(Time),
});
const ScheduleBody = Type.Object({
  name: Type.String({ minLength: 1, maxLength: 32 }),
  activeSchedule: ScheduleKind,
  schedule: Type.Optional(Type.Object({ activeDays: Type.Array(oneOf(ApiDay)), activeTimeRange: TimeRange })),
  weekSchedule: Type.Optional(Type.Object({ schedulePerWeekdayMap: Type.Record(Type.Enum(ApiDay), TimeRange) })),
});

const { Mandatory, Optional } = ApiPolicyRequirement;
const OUTSIDE = [Destination.Internet, Destination.Domains, Destination.IpSubnet];
const allowed = (policyType: ApiPolicyType, actions: Action[], sourceRuleType: Source, more: object) =>
  actions.map(action => ({ policyType, action, sourceRuleType, ...more }));
const forwarding = {
  destinationRuleTypes: [Destination.IpAddress],
  sourceProtocolPortRange: Mandatory,
  destinationProtocolPortRange: Mandatory,
};

/**
 * The combinations of type, action, source and destination that the application offers for policies. The first one is
 * the default of a new policy.
 */
const ACTION_CAPABILITIES = [
  ...allowed(ApiPolicyType.PortForwarding, [Action.Forward], Source.Internet, forwarding),
  ...allowed(ApiPolicyType.PortForwarding, [Action.Forward], Source.IpSubnet, forwarding),
  ...allowed(ApiPolicyType.ClientTraffic, [Action.Allow, Action.Block, Action.Restrict], Source.Clients, {
    destinationRuleTypes: OUTSIDE,
    destinationProtocolPortRange: Optional,
    schedule: true,
  }),
  ...allowed(ApiPolicyType.Network, [Action.Activate, Action.Deactivate], Source.Network, {
    sourceNetworkTypes: ['wireless'],
    schedule: true,
  }),
  ...allowed(ApiPolicyType.NetworkRouting, [Action.Allow], Source.Network, {
    sourceNetworkTypes: ['wired'],
    destinationRuleTypes: [Destination.WiredNetwork],
  }),
  ...allowed(ApiPolicyType.NetworkFirewall, [Action.Block, Action.Restrict], Source.Network, {
    sourceNetworkTypes: ['wired', 'wireless'],
    destinationRuleTypes: [Destination.Internet, Destination.SameNetwork, Destination.Domains, Destination.IpSubnet],
    destinationProtocolPortRange: Optional,
    schedule: true,
  }),
  ...allowed(ApiPolicyType.Traffic, [Action.Allow, Action.Block], Source.Network, {
    sourceNetworkTypes: ['wireless'],
    destinationRuleTypes: [Destination.Internet],
    applicationCategories: true,
    schedule: true,
  }),
];

export function policies(rest: Rest): void {
  rest.site.get('policies', ({ site, query }) => policyList(snapshotOf(site), query));

  rest.site.put(
    'policies',
    {
      permission: ApiSitePermission.PoliciesUpdateAll,
      body: Type.Object({ policies: Type.Array(PolicyBody, { maxItems: MAX_POLICIES }) }),
    },
    ({ site, body }) => {
      const { network } = site;
      const unknown = body.policies.find(
        ({ scheduleId }) => scheduleId && !network.schedules.some(({ id }) => id === scheduleId),
      );
      if (unknown) throw badRequest('Unknown schedule');
      network.policies = body.policies.map(policy => {
        const stored = network.policies.find(({ id }) => id === policy.id);
        return { ...policy, id: stored?.id ?? randomUUID(), policyType: stored?.policyType ?? policyTypeOf(policy) };
      });
      return policyList(snapshotOf(site), {});
    },
  );

  rest.domain.get('policies', ({ model, domain }) => domainPolicyList(model, domain));

  rest.domain.put(
    'policies',
    { body: Type.Object({ policies: Type.Array(DomainPolicyBody, { maxItems: MAX_POLICIES }) }) },
    ({ model, account, domain, body }) => {
      if (!isAdministrator(account, model.domains.sitesOf(domain)[0]))
        throw forbidden("Only an administrator of its main site may change a domain's policies");
      domain.policies = body.policies.map(policy => ({
        ...policy,
        id: domain.policies.find(({ id }) => id === policy.id)?.id ?? randomUUID(),
      }));
      return domainPolicyList(model, domain);
    },
  );

  rest.site.get('schedules', ({ site }) => {
    const snapshot = snapshotOf(site);
    return {
      ...listOf(
        site.network.schedules.map(schedule => scheduleRecord(snapshot, schedule, true)),
        { defaultSchedule: NEW_SCHEDULE, maxLengthOfScheduleNames: 32 },
      ),
      maxElements: MAX_SCHEDULES,
    };
  });

  rest.site.post(
    'schedules',
    { permission: ApiSitePermission.SchedulesCreateAll, body: ScheduleBody },
    ({ site, body }) => {
      checkScheduleKind(body.activeSchedule);
      if (site.network.schedules.length >= MAX_SCHEDULES) throw conflict('The maximum number of schedules is reached');
      const schedule: NamedSchedule = { ...body, id: randomUUID() };
      site.network.schedules.push(schedule);
      return scheduleRecord(snapshotOf(site), schedule, true);
    },
  );

  rest.site.put(
    'schedules/:scheduleId',
    { permission: ApiSitePermission.SchedulesUpdateAll, body: ScheduleBody },
    call => {
      const schedule = scheduleOf(call);
      checkScheduleKind(call.body.activeSchedule, schedule.activeSchedule);
      Object.assign(schedule, { schedule: undefined, weekSchedule: undefined }, call.body);
      return scheduleRecord(snapshotOf(call.site), schedule, true);
    },
  );

  rest.site.delete('schedules/:scheduleId', { permission: ApiSitePermission.SchedulesDeleteAll }, call => {
    const removed = scheduleOf(call);
    call.site.network.schedules = call.site.network.schedules.filter(schedule => schedule !== removed);
    for (const policy of call.site.network.policies) if (policy.scheduleId === removed.id) delete policy.scheduleId;
  });
}

function scheduleOf({ site, params }: SiteCall): NamedSchedule {
  const schedule = site.network.schedules.find(({ id }) => id === params['scheduleId']);
  if (!schedule) throw notFound('Schedule');
  return schedule;
}

function policyList(snapshot: Snapshot, query: Record<string, string>): object {
  const { clients, wired, wireless, schedules } = snapshot.network;
  const matches = filterOf(query);
  return {
    policies: policyRecords(snapshot),
    clients: clients.map(client => ({
      id: client.macAddress,
      name: clientNameOf(client),
      macAddress: client.macAddress,
    })),
    networks: wireless.map(({ id, settings }) => ({ id, name: settings.networkName })),
    wiredNetworks: wired.map(({ id, isManagement, settings }) => ({
      id,
      name: settings.wiredNetworkName,
      type: settings.type,
      isManagement,
      vlanId: settings.vlanId,
    })),
    schedules: schedules.map(schedule => scheduleRecord(snapshot, schedule)),
    sites: [],
    blockableApplicationCategories: BLOCKABLE,
    capabilities: {
      maxPolicies: MAX_POLICIES,
      maxLengthOfPolicyNames: 48,
      maxItemsOnFirewallPolicyListAttributes: 32,
      actionCapabilities: ACTION_CAPABILITIES,
    },
    ...(matches && { filteredPolicyIds: snapshot.network.policies.filter(matches).map(({ id }) => id) }),
  };
}

/** Returns the policies between the sites of a domain. */
function domainPolicyList(model: Model, domain: Domain): object {
  const sites = model.domains.sitesOf(domain);
  return {
    policies: domain.policies.map((policy, index) => ({
      ...policy,
      displayedPriority: index + 1,
      status: ApiPolicyStatus.Active,
    })),
    clients: [],
    networks: [],
    wiredNetworks: sites.flatMap(site =>
      site.network.wired.map(({ id, isManagement, settings }) => ({
        id,
        name: settings.wiredNetworkName,
        type: settings.type,
        isManagement,
        vlanId: settings.vlanId,
        siteId: site.id,
        overlapsDomainIpSubnets: false,
      })),
    ),
    schedules: [],
    sites: sites.map(({ id, name, network }) => ({
      id,
      name,
      wiredNetworkIds: network.wired.map(wired => wired.id),
      wirelessNetworkIds: network.wireless.map(wireless => wireless.id),
    })),
    blockableApplicationCategories: [],
    capabilities: {
      maxPolicies: MAX_POLICIES,
      maxLengthOfPolicyNames: 48,
      maxItemsOnFirewallPolicyListAttributes: 32,
      actionCapabilities: allowed(ApiPolicyType.NetworkRouting, [Action.Allow], Source.Network, {
        sourceNetworkTypes: ['wired'],
        destinationRuleTypes: [Destination.WiredNetwork],
      }),
    },
  };
}

const policyRecords = ({ network }: Snapshot) =>
  network.policies.map((policy, index) => ({ ...policy, displayedPriority: index + 1, status: statusOf(policy) }));

/** Returns the policy that applies to a network, or to a category of applications on it. */
export function effectivePolicyRecord(
  snapshot: Snapshot,
  networkId: string,
  category?: ApiApplicationCategory,
): object | undefined {
  const found = effectivePolicyOf(snapshot.network, networkId, category);
  const schedule = snapshot.network.schedules.find(({ id }) => id === found?.scheduleId);
  return (
    found && {
      policy: policyRecords(snapshot).find(({ id }) => id === found.id),
      schedule: schedule ? scheduleRecord(snapshot, schedule) : { activeSchedule: ApiScheduleKind.None },
    }
  );
}

function filterOf(query: Record<string, string>): ((policy: Policy) => boolean) | undefined {
  const { effectiveOnNetworkId: network, effectiveOnApplicationCategory: category, effectiveFirewallPolicies } = query;
  if (network) return policy => policy.isEnabled && selectsNetwork(policy, network);
  if (category)
    return policy =>
      policy.isEnabled && !!(policy['applicationCategories'] as string[] | undefined)?.includes(category);
  const firewall = [ApiPolicyType.NetworkFirewall, ApiPolicyType.ClientTraffic, ApiPolicyType.PortForwarding];
  return effectiveFirewallPolicies ? policy => policy.isEnabled && firewall.includes(policy.policyType) : undefined;
}

function scheduleRecord(snapshot: Snapshot, schedule: NamedSchedule, withPolicies = false): object {
  const state = scheduleState(toWeeklySchedule(schedule), snapshot.time, snapshot.site.timezone);
  return {
    ...schedule,
    schedule: schedule.schedule && { ...schedule.schedule, state },
    weekSchedule: schedule.weekSchedule && { ...schedule.weekSchedule, state },
    ...(withPolicies && {
      referencingPolicies: policyRecords(snapshot).filter(({ scheduleId }) => scheduleId === schedule.id),
    }),
  };
}

const OFFICE_HOURS = {
  timeRangePeriod: ApiTimeRangePeriod.ActiveBetweenStartTimeAndEndTime,
  startTime: '08:00',
  endTime: '18:00',
};
const NEW_SCHEDULE = {
  name: '',
  activeSchedule: ApiScheduleKind.Simple,
  schedule: { activeDays: Object.values(ApiDay).slice(0, 5), activeTimeRange: OFFICE_HOURS },
  weekSchedule: { schedulePerWeekdayMap: Object.fromEntries(Object.values(ApiDay).map(day => [day, OFFICE_HOURS])) },
};
