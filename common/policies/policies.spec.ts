import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { SelectedDomainService, SelectedSiteService } from '@common/backend/selected-entities';
import { TranslateService } from '@ngx-translate/core';

import { AccessControlConfig } from './access-control-config';
import { AccessControlPolicy } from './access-control-policy';
import { PoliciesDatasource } from './policies.datasource';
import { Policy } from './policy';
import { PolicyActionEnum as Action } from './policy-action-enum';
import { PolicyActionCapabilitiesReply, PolicyCapabilities } from './policy-capabilities';
import { PoliciesReply, PolicyContainer } from './policy-container';
import { PolicyDestinationRuleTypeEnum as To } from './policy-destination-rule-type-enum';
import { PolicySourceRuleTypeEnum as From } from './policy-source-rule-type-enum';
import { PolicyStatusEnum as Status } from './policy-status-enum';
import { PolicyTypeEnum as Type } from './policy-type-enum';
import { PolicyNamePipe, PolicyScheduleStateDescriptionPipe } from './policy.pipes';
import { PortForwardingProtocolEnum } from './port-forwarding-protocol-enum';
import { PortRange } from './port-range';
import { ProtocolPortRange } from './protocol-port-range';

const scheduleOf = (id: string, active: boolean) => ({
  id,
  name: id,
  activeSchedule: 'week',
  weekSchedule: { state: { active, nextStateChangeDateTime: undefined } },
});
const COMMON: PoliciesReply = {
  schedules: [scheduleOf('on', true), scheduleOf('off', false)],
  wiredNetworks: [
    { id: 'main', name: 'Main' },
    { id: 'branch', name: 'Branch' },
  ],
};

describe('PolicyCapabilities', () => {
  const firewall = { policyType: 'networkFirewall', action: 'block', sourceRuleType: 'network' };
  const from = (...actionCapabilities: PolicyActionCapabilitiesReply[]) =>
    new PolicyCapabilities({ actionCapabilities });
  const BLOCK = [Type.NETWORK_FIREWALL, Action.BLOCK, From.NETWORKS] as const;

  it('offers only what the service supports', () => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    for (const capabilities of [new PolicyCapabilities(), from({ ...firewall, policyType: 'poe' }, null as never)]) {
      expect([
        capabilities.maxLengthOfPolicyNames,
        capabilities.maxPolicies,
        capabilities.maxItemsOnFirewallPolicyListAttributes,
      ]).toEqual([48, 32, 32]);
      const type = capabilities.getFirstAvailablePolicyType();
      expect([
        type,
        capabilities.getFirstAvailableAction(type),
        capabilities.getFirstAvailableSourceRuleType(type),
      ]).toEqual([Type.UNKNOWN, Action.UNKNOWN, From.UNKNOWN]);
      expect(capabilities.getActionCapability(...BLOCK)).toBeUndefined();
    }
    expect(log).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('Failed to initialize a policy capability'));
  });

  it('uses the first supported combination as the default and sorts the options', () => {
    const capabilities = from(
      { ...firewall, action: 'restrict' },
      firewall,
      { policyType: 'clientTraffic', action: 'block', sourceRuleType: 'clients' },
      { policyType: 'portForwarding', action: 'forward', sourceRuleType: 'ipSubnet' },
    );
    expect(capabilities.getAvailablePolicyTypes()).toEqual([
      Type.REMOTE_ACCESS,
      Type.CLIENT_TRAFFIC,
      Type.NETWORK_FIREWALL,
    ]);
    expect([
      capabilities.getFirstAvailableAction(Type.NETWORK_FIREWALL),
      capabilities.getAvailableActions(Type.NETWORK_FIREWALL),
    ]).toEqual([Action.RESTRICT, [Action.BLOCK, Action.RESTRICT]]);
    expect(capabilities.getAvailableSourceRuleTypes(Action.BLOCK)).toEqual([From.CLIENTS, From.NETWORKS]);
  });

  it.each([
    ['optional', 'mandatory', 'mandatory'],
    ['mandatory', undefined, 'forbidden'],
    ['optional', 'optional', 'optional'],
  ])('returns what all matching combinations support: %s and %s ports are %s', (one, other, both) => {
    const destinationRuleTypes = ['internet'];
    const capabilities = from(
      {
        ...firewall,
        destinationRuleTypes,
        sourceNetworkTypes: ['wired', 'wireless'],
        schedule: true,
        applicationCategories: true,
        destinationProtocolPortRange: one,
      },
      {
        ...firewall,
        destinationRuleTypes,
        sourceNetworkTypes: ['wireless'],
        schedule: true,
        destinationProtocolPortRange: other,
      },
      { ...firewall, sourceNetworkTypes: ['wired'] },
    );
    expect(capabilities.getActionCapability(...BLOCK, [To.INTERNET, To.DOMAINS])).toMatchObject({
      schedule: true,
      applicationCategories: false,
      sourceNetworkTypes: ['wireless'],
      destinationProtocolPortRange: both,
    });
    expect(capabilities.getActionCapability(...BLOCK)).toMatchObject({
      schedule: false,
      sourceNetworkTypes: ['wired'],
    });
    expect(capabilities.getActionCapability(...BLOCK, [To.DOMAINS])).toBeUndefined();
  });

  it.each([
    [['wireless'], [To.INTERNET, To.DOMAINS, To.IP_SUBNET, To.IP_ADDRESSES]],
    [['wired'], [To.INTERNET, To.WIRED_NETWORK]],
    ['all' as const, [To.INTERNET]],
    [['other'], [To.INTERNET, To.DOMAINS, To.IP_SUBNET, To.IP_ADDRESSES, To.WIRED_NETWORK]],
  ])('offers the destinations that all selected networks support: %j', (networkTypes, destinations) => {
    const capabilities = from(
      { ...firewall, sourceNetworkTypes: ['wireless'], destinationRuleTypes: ['ipSubnet', 'domains', 'ipAddresses'] },
      { ...firewall, sourceNetworkTypes: ['wired'], destinationRuleTypes: ['wiredNetwork'] },
      { ...firewall, sourceNetworkTypes: ['wired', 'wireless'], destinationRuleTypes: ['internet'] },
    );
    expect(capabilities.getAvailableDestinationRuleTypes(...BLOCK, networkTypes)).toEqual(destinations);
    expect(capabilities.isSupportedConfiguration(...BLOCK, networkTypes, destinations)).toBe(true);
    expect(capabilities.isSupportedConfiguration(...BLOCK, networkTypes, [To.SAME_NETWORK])).toBe(false);
  });
});

describe('Policy', () => {
  const { policiesCommon } = new PolicyContainer(COMMON);

  it.each([
    ['active', {}, Status.ACTIVE],
    ['active', { isEnabled: false }, Status.INACTIVE],
    ['active', { scheduleId: 'on' }, Status.ACTIVE],
    ['active', { scheduleId: 'off' }, Status.INACTIVE],
    [undefined, { scheduleId: 'off' }, Status.INACTIVE],
    ['limitExceeded', { scheduleId: 'off' }, Status.LIMIT_EXCEEDED],
    ['incomplete', { isEnabled: false }, Status.INCOMPLETE],
  ])('with the API status %s and %j has the status %s', (status, more, shown) => {
    const policy = new Policy({ action: 'block', isEnabled: true, status, ...more }, policiesCommon);
    expect(policy.status).toBe(shown);
    policy.setValid(true);
    expect(policy.status.canSavePolicy()).toBe(true);
    policy.setValid(false);
    expect(policy.status).toBe(Status.INCOMPLETE);
  });

  it('that was suggested is complete once it is valid, and is sent as a new policy', () => {
    const policy = new Policy(
      { id: 'exchange_0', action: 'block', isEnabled: true, status: 'incomplete' },
      policiesCommon,
      true,
    );
    policy.setValid(true);
    expect([policy.status, policy.prepareData().id]).toEqual([Status.COMPLETE, undefined]);
  });

  it('of a domain preserves its networks, even unknown ones', () => {
    const selections = {
      networksSelection: { selection: 'specific', specificEntityIds: ['main', 'lost'] },
      destinationWiredNetworksSelection: { selection: 'specific', specificEntityIds: ['branch'] },
    };
    const read = {
      id: 'p',
      name: 'Join',
      isEnabled: true,
      action: 'allow',
      policyType: 'networkRouting',
      sourceRuleType: 'network',
      destinationRuleTypes: ['wiredNetwork'],
      ...selections,
    };
    const sent = { ...read, wiredNetworkIds: ['main', 'lost'], destinationWiredNetworkIds: ['branch'] };
    expect(new AccessControlPolicy(read).prepareData()).toEqual(sent);
    const policy = new AccessControlPolicy(read, policiesCommon);
    expect(policy.prepareData()).toEqual(sent);
    (policy.policyConfig as AccessControlConfig).wiredNetworksGroupOne = [policiesCommon.wiredNetworks[0]];
    expect(policy.prepareData()).toMatchObject({
      wiredNetworkIds: ['branch'],
      networksSelection: { specificEntityIds: ['branch'] },
      destinationWiredNetworkIds: ['branch'],
    });
  });

  it.each([
    [10, 20, 20, 30, true],
    [10, 20, 5, 10, true],
    [10, 20, 12, 13, true],
    [10, 20, 5, 30, true],
    [10, 20, 21, 30, false],
  ])('detects whether ports %i - %i and %i - %i overlap: %s', (start, end, from, to, overlap) => {
    expect(new PortRange(start, end).overlapsRange(from, to)).toBe(overlap);
  });

  it('detects overlapping ports of the same protocol', () => {
    const { TCP, TCP_UDP, UDP } = PortForwardingProtocolEnum;
    expect(
      [TCP, TCP_UDP, UDP, undefined].map(protocol => ProtocolPortRange.fromValues(TCP, 80).isOverlapping(protocol, 80)),
    ).toEqual([true, true, false, false]);
    expect(new ProtocolPortRange({ protocol: 'sctp', portRangeStart: 80 }).isOverlapping(TCP_UDP, 80)).toBe(false);
  });

  it('is described by its name and state', () => {
    const instant = (key: string) => key;
    TestBed.configureTestingModule({ providers: [{ provide: TranslateService, useValue: { instant } }] });
    const [name, state] = TestBed.runInInjectionContext(() => [
      new PolicyNamePipe(),
      new PolicyScheduleStateDescriptionPipe(),
    ]);
    const policy = new Policy(
      { policyType: 'traffic', isEnabled: true, scheduleId: 'off', status: 'active' },
      policiesCommon,
    );
    expect([name.transform(policy), state.transform(policy)]).toEqual([
      Type.TRAFFIC.getStr(),
      'schedule-state-enum.INACTIVE.str',
    ]);
    policy.setValid(false);
    expect([name.transform(new Policy({ name: 'Mine' })), state.transform(policy), state.transform(undefined)]).toEqual(
      ['Mine', Status.INCOMPLETE.getStr(), ''],
    );
  });
});

describe('PoliciesDatasource', () => {
  let http: HttpTestingController;
  let datasource: PoliciesDatasource;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), PoliciesDatasource],
    });
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(SelectedSiteService).setSelected({ id: 's', domainName: 'Hotels' });
    TestBed.inject(SelectedDomainService).setSelected({ id: 'd' });
    datasource = TestBed.inject(PoliciesDatasource);
  });
  afterEach(() => http.verify());

  it('saves the complete list and caches the response', () => {
    const shown: (string | undefined)[] = [];
    datasource
      .getOnce()
      .subscribe(container =>
        datasource.typedUpdate(container.copy()).subscribe(saved => shown.push(saved.getEntity('p')?.name)),
      );
    // the policies are read twice: by `getOnce`, and again before they are saved
    for (let reading = 0; reading < 2; reading++)
      http
        .expectOne('/api/sites/s/policies')
        .flush({ policies: [{ id: 'p', name: 'Old', displayedPriority: 1, status: 'active' }] });
    const update = http.expectOne({ method: 'PUT', url: '/api/sites/s/policies' });
    expect(update.request.body).toEqual({ policies: [{ id: 'p', name: 'Old', isEnabled: false }] });
    update.flush({ policies: [{ id: 'p', name: 'New' }] });
    datasource.getOnceRecent().subscribe(({ context, policies }) => shown.push(policies[0].name, context.contextType));
    expect(shown).toEqual(['New', 'New', 'site']);
  });

  it.each([
    ['abc', 'abxc'],
    ['cab', 'cabx'],
    ['ac', 'axc'],
    ['', 'x'],
  ])('preserves invalid policies and unchanged rules: sends the order "%s" as "%s"', (order, sent) => {
    const older = {
      sourceProtocolPortRange: { protocol: 'sctp', portRangeStart: 8000, portRangeEnd: 8080 },
      sourceRuleType: 'internet',
      destinationRuleTypes: ['ipAddress'],
    };
    const policies = ['a', 'b', 'x', 'c'].map(id => ({
      id,
      name: id,
      isEnabled: true,
      action: 'block',
      ...older,
      ...(id === 'x' && { destinationRuleTypes: 'everything' }),
    }));
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    datasource.getOnce().subscribe(container => {
      const copy = container.copy();
      copy.policies = [...order].map(id => copy.getEntity(id)!);
      for (const policy of copy.policies) policy.name = 'New';
      datasource.typedUpdate(copy).subscribe();
    });
    // only the invalid policy is sent with its type: for the others, the service derives the type from the rule
    for (let reading = 0; reading < 2; reading++)
      http
        .expectOne('/api/sites/s/policies')
        .flush({ policies: policies.map(policy => ({ ...policy, policyType: 'networkFirewall' })) });
    const { body } = http.expectOne({ method: 'PUT', url: '/api/sites/s/policies' }).request;
    expect(body).toEqual({
      policies: [...sent].map(id => ({
        ...policies.find(policy => policy.id === id),
        ...(id === 'x' ? { policyType: 'networkFirewall' } : { name: 'New' }),
      })),
    });
  });

  it('reads the policies of a domain only after `setAsDomainRelated`', () => {
    expect(datasource.getContext()).toEqual({ contextType: 'site', sitesDomainName: 'Hotels' });
    datasource.setAsDomainRelated(false);
    let policy: Policy | undefined;
    datasource.getOnce().subscribe(({ policies }) => ([policy] = policies));
    http.expectOne('/api/domains/d/policies').flush({ ...COMMON, policies: [{ id: 'p', action: 'block' }] });
    expect(policy).toBeInstanceOf(AccessControlPolicy);
    expect(policy?.prepareData()).toMatchObject({
      action: 'block',
      policyType: 'networkRouting',
      destinationRuleTypes: ['wiredNetwork'],
    });
  });
});
