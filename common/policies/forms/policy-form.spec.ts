/*
 * Tests the policy form from the service's raw data to the records that would be sent back. The
 * constants describe a small site with one client, one wireless and one wired network, a schedule
 * and the supported kinds of rules. `open` builds a container and a form from them, `choose`
 * changes a control as a person would, and `sentBy` returns the resulting policies as plain JSON.
 * The services are set up again before each test, and a test can call `open` several times to
 * compare forms.
 */
import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AppLocale } from '@common/core/app-locale';
import { DayEnum } from '@common/core/day-enum';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { FormUtils } from '@common/forms/form-utils';
import { PageFormEditionService } from '@common/forms/page-form-edition.service';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';

import { NetworksSelection } from '../networks-selection';
import { PolicyActionEnum as Action } from '../policy-action-enum';
import { PolicyCategoryEnum as Category } from '../policy-category-enum';
import { PoliciesReply, PolicyContainer } from '../policy-container';
import { PolicyDestinationRuleTypeEnum as To } from '../policy-destination-rule-type-enum';
import { PolicyPositionEnum } from '../policy-position-enum';
import type { PolicyReply } from '../policy-reply';
import { PolicySourceRuleTypeEnum as From } from '../policy-source-rule-type-enum';
import { PolicyTypeEnum as Type } from '../policy-type-enum';
import { PolicyForm } from './policy-form';

/**
 * The first three values identify a kind of rule, and `more` says what the service supports for
 * it. A row without `destinationRuleTypes`, such as that of 'activate', describes a rule without
 * destinations.
 */
const row = (policyType: string, action: string, sourceRuleType: string, more: object) => ({
  policyType,
  action,
  sourceRuleType,
  ...more,
});
const outside = {
  destinationRuleTypes: ['internet', 'domains', 'ipSubnet'],
  destinationProtocolPortRange: 'optional',
  schedule: true,
};
/**
 * The rows include mandatory and optional ports, single and multiple destinations, and wired-only,
 * wireless-only and mixed sources. A second destination in a row with one would stop new policies
 * from selecting it by themselves. For clients, block comes before allow, yet a new client policy
 * is expected to start with allow.
 */
const CAPABILITIES = {
  actionCapabilities: [
    row('portForwarding', 'forward', 'internet', {
      destinationRuleTypes: ['ipAddress'],
      destinationProtocolPortRange: 'mandatory',
    }),
    row('clientTraffic', 'block', 'clients', outside),
    row('clientTraffic', 'allow', 'clients', outside),
    row('network', 'activate', 'network', { sourceNetworkTypes: ['wireless'], schedule: true }),
    row('networkRouting', 'allow', 'network', {
      sourceNetworkTypes: ['wired'],
      destinationRuleTypes: ['wiredNetwork'],
    }),
    row('networkFirewall', 'block', 'network', { ...outside, sourceNetworkTypes: ['wired', 'wireless'] }),
    row('traffic', 'block', 'network', {
      sourceNetworkTypes: ['wireless'],
      destinationRuleTypes: ['internet'],
      applicationCategories: true,
      schedule: true,
    }),
  ],
};
const COMMON: PoliciesReply = {
  clients: [{ id: 'AA:01', name: 'Till', macAddress: 'AA:01' }],
  networks: [{ id: 'guests', name: 'Guests' }],
  wiredNetworks: [{ id: 'office', name: 'Office' }],
  schedules: [
    {
      id: 'night',
      name: 'Night',
      activeSchedule: 'simple',
      schedule: { activeDays: DayEnum.members.map(({ id }) => String(id)) },
    },
  ],
  blockableApplicationCategories: ['gaming', 'streaming'],
  capabilities: CAPABILITIES,
};
/**
 * A single port is a range that ends where it starts: ports('tcp', 80) gives 80 to 80.
 */
const ports = (protocol: string, portRangeStart: number, portRangeEnd = portRangeStart) => ({
  protocol,
  portRangeStart,
  portRangeEnd,
});
/**
 * The `wan` arguments are those of `ports` and describe the source range. The destination has the
 * same protocol, but always the single port 80: with 'tcp', 8000, 8080, the source range is 8000
 * to 8080 and the destination range is 80 to 80.
 */
const forwarding = (name: string, ...wan: Parameters<typeof ports>) => ({
  name,
  isEnabled: true,
  action: 'forward',
  policyType: 'portForwarding',
  sourceRuleType: 'internet',
  destinationRuleTypes: ['ipAddress'],
  destinationIpAddress: '192.168.1.9',
  useDestinationProtocolPortRanges: true,
  sourceProtocolPortRange: ports(...wan),
  destinationProtocolPortRanges: [ports(wan[0], 80)],
});
const GAMES = {
  name: 'Games',
  isEnabled: true,
  action: 'block',
  policyType: 'traffic',
  sourceRuleType: 'network',
  destinationRuleTypes: ['internet'],
  useApplicationCategories: true,
  applicationCategories: ['gaming'],
  networksSelection: { selection: 'specific', specificEntityIds: ['guests'] },
};

describe('PolicyForm', () => {
  let edition: PageFormEditionService<PolicyForm>;

  beforeEach(() => {
    AppLocale.setLocale('en-us');
    const names = { getFormattedWiredNetworkName: ({ name }: { name: string }) => name, getWiredNetworkType: () => '' };
    // Runs when the service is first injected, after the module is configured, which is why it can
    // call `TestBed.inject`. Code that reads a dependency other than these four gets undefined.
    const useFactory = () => ({
      translateService: TestBed.inject(TranslateService),
      formUtils: new FormUtils(TestBed.inject(TranslateService)),
      networkFormatterService: names,
      logger: console,
    });
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: DependenciesService, useFactory },
        EditionStateService,
        PageFormEditionService,
      ],
    });
    edition = TestBed.inject(Injector).get<PageFormEditionService<PolicyForm>>(PageFormEditionService);
  });

  // Opens the policy with the ID `edited`, or a new policy if it is undefined. The IDs are the
  // positions in the argument list, so '0' is the first policy. The fields of a policy are spread
  // last and can replace the defaults, as the incomplete policy does with its status.
  function open(edited: string | undefined, ...policies: object[]) {
    const records = policies.map((policy, index) => ({
      id: `${index}`,
      displayedPriority: index + 1,
      status: 'active',
      ...policy,
    }));
    const container = new PolicyContainer(
      { ...COMMON, policies: records },
      { contextType: 'site', sitesDomainName: 'Coast' },
    );
    const form = edition.init(
      new PolicyForm(TestBed.inject(DependenciesService), {
        policiesContainer: container,
        editedPolicy: edited ? container.getEntity(edited) : undefined,
      }),
    );
    const {
      stepTypeFormGroup: type,
      stepRuleFormGroup: rule,
      stepApplicabilityFormGroup: where,
    } = form.formGroup.controls;
    return { container, form, type: type.controls, rule: rule.controls, where: where.controls };
  }
  /** Changes a control as the user does. */
  function choose<T>(control: { markAsDirty(): void; setValue(value: T): void } | undefined, value: T) {
    // The order matters, because the access rule form ignores changes of a pristine control. If
    // the control isn't part of the form at the moment, it is undefined, and this line throws and
    // fails the test.
    control!.markAsDirty();
    control!.setValue(value);
  }
  // The detour through JSON turns objects into plain data and drops undefined properties, so that
  // the result can be compared with literals.
  const sentBy = (form: PolicyForm) =>
    (JSON.parse(JSON.stringify(form.getDataToSave().prepareData())) as { policies: PolicyReply[] }).policies;

  it.each<[string, object]>([
    ['that this version knows', GAMES],
    ['that forwards a port range, next to another one with the same ports', forwarding('Camera', 'tcp', 8000, 8080)],
    ['of an unknown type and action', { ...GAMES, policyType: 'quarantine', action: 'quarantine' }],
    ['from an unknown source', { ...GAMES, policyType: undefined, sourceRuleType: 'country' }],
    [
      'that the service no longer supports',
      {
        ...GAMES,
        policyType: 'network',
        action: 'activate',
        destinationRuleTypes: ['sameNetwork'],
        scheduleId: 'night',
      },
    ],
    [
      'that is incomplete',
      {
        ...GAMES,
        status: 'incomplete',
        applicationCategories: [],
        networksSelection: { selection: 'specific', specificEntityIds: [] },
      },
    ],
    [
      'without a selection of its own',
      {
        name: 'All',
        isEnabled: true,
        action: 'allow',
        policyType: 'clientTraffic',
        sourceRuleType: 'clients',
        destinationRuleTypes: ['domains'],
        useDestinationProtocolPortRanges: true,
      },
    ],
  ])('renames a stored policy %s without changing anything else', (_, policy) => {
    // The tested policy is the second one. The first forwards port 8010, which lies within the
    // camera's range of 8000 to 8080, so that case also contains a stored overlap.
    const { container, form, where } = open('1', forwarding('Web', 'tcp', 8010), policy);
    const [first, second] = (JSON.parse(JSON.stringify(container.prepareData())) as { policies: PolicyReply[] })
      .policies;
    expect([edition.editionStatus().isEdited, sentBy(form)]).toEqual([false, [first, second]]);
    choose(where.name, 'Renamed');
    // The form has to be valid even though some of these policies lack values that a new one would
    // need: a change of name must not bring up the other settings.
    expect([form.formGroup.valid, sentBy(form)]).toEqual([true, [first, { ...second, name: 'Renamed' }]]);
  });

  it("shows a new policy's settings until the page has closed after saving", () => {
    const { form, where } = open(undefined, GAMES);
    choose(where.name, 'New');
    // The expected status is taken before saving, with only `isSaving` switched on. `of` emits
    // synchronously, so the reply has already arrived when the comparison runs; the input and the
    // saving state still have to be there.
    const edited = { ...edition.editionStatus(), isSaving: true };
    edition.handleCreate(of(form.getDataToSave())).subscribe();
    expect([where.name.value, edition.editionStatus()]).toEqual(['New', edited]);
  });

  it('creates each type of policy with its own settings at the selected position', () => {
    const { form, type, rule, where } = open(undefined, GAMES, forwarding('Web', 'tcp', 80));
    expect([form.policyType, form.action, form.categoryItems.map(({ value }) => value)]).toEqual([
      Type.REMOTE_ACCESS,
      Action.FORWARD,
      [Category.SITE, Category.CLIENTS, Category.NETWORKS, Category.APPLICATIONS],
    ]);
    // A new forwarding rule lacks input and is therefore invalid. At first, only its own config
    // form exists, and there is no schedule control, as the capability row of port forwarding has
    // no `schedule`.
    expect([form.formGroup.valid, Object.keys(rule.configFormRecord.controls), 'schedule' in where]).toEqual([
      false,
      ['forwarding'],
      false,
    ]);

    choose(where.name, 'New');
    // Chosen once, this position has to hold for every type in the loop. The new policy is
    // expected between the two stored ones, with an undefined ID because it hasn't been saved.
    choose(where.position, PolicyPositionEnum.LOWER);
    const made: Record<string, PolicyReply> = {};
    // One form passes through all types in turn, so that values left over from an earlier type
    // would show up in a later result. An entry without a second value uses the type that the
    // category selects by itself.
    for (const [category, policyType] of [
      [Category.CLIENTS],
      [Category.NETWORKS],
      [Category.NETWORKS, Type.NETWORK_ROUTING],
      [Category.NETWORKS, Type.NETWORK_FIREWALL],
      [Category.APPLICATIONS],
    ]) {
      choose(type.category, category as Category);
      if (policyType) choose(type.policyType, policyType as Type);
      const config = form.getSelectedPolicyAccessControlConfigForm()!;
      if (config.destinationRuleTypeItems.length) choose(config.formGroup.controls.destinationRuleTypes, [To.INTERNET]);
      const sent = sentBy(form);
      expect([form.formGroup.valid, sent.map(({ id }) => id)]).toEqual([true, ['0', undefined, '1']]);
      made[String(form.policyType.id)] = sent[1];
    }
    const all = { selection: 'all', specificEntityIds: [] };
    // Compares only the listed fields. The wired destination of 'networkRouting' and the two
    // categories of 'traffic' are not explicitly entered in the loop: the form has to fill them
    // in.
    expect(made).toMatchObject({
      clientTraffic: {
        action: 'allow',
        sourceRuleType: 'clients',
        clientsSelection: { selection: 'all' },
        destinationRuleTypes: ['internet'],
      },
      network: { action: 'activate', sourceRuleType: 'network', networksSelection: all, destinationRuleTypes: [] },
      networkRouting: {
        action: 'allow',
        sourceRuleType: 'network',
        destinationRuleTypes: ['wiredNetwork'],
        destinationWiredNetworksSelection: all,
      },
      networkFirewall: {
        action: 'block',
        sourceRuleType: 'network',
        destinationRuleTypes: ['internet'],
        useApplicationCategories: false,
      },
      traffic: {
        action: 'block',
        sourceRuleType: 'network',
        destinationRuleTypes: ['internet'],
        useApplicationCategories: true,
        applicationCategories: ['gaming', 'streaming'],
      },
    });
    choose(where.schedule, form.scheduleItems[1].value);
    expect(sentBy(form)[1].scheduleId).toBe('night');
  });

  type Way = Record<string, unknown>[];
  // The order is required: a control has to be in the form when its turn comes, and `domains` is
  // added only after its destination type has been selected.
  const blockedSite = [
    { category: Category.CLIENTS },
    { action: Action.BLOCK },
    { destinationRuleTypes: [To.DOMAINS] },
    { domains: ['shop.example'] },
  ];
  const firewall = {
    ...GAMES,
    policyType: 'networkFirewall',
    destinationRuleTypes: ['domains'],
    destinationDomains: ['shop.example'],
    useDestinationProtocolPortRanges: true,
    destinationProtocolPortRanges: [ports('tcp', 80)],
  };

  // Each case has a stored policy or undefined, a way with detours, and the direct way to the same
  // final choices. Both ways have to give the same form and the same data. In the last case the
  // direct way is empty, so entering and deleting a name has to equal doing nothing.
  it.each<[string, object | undefined, Way, Way]>([
    [
      'after blocking a site, the user switches to another type and back',
      undefined,
      [...blockedSite, { category: Category.APPLICATIONS }, { category: Category.CLIENTS }],
      blockedSite,
    ],
    [
      'after blocking a site, the user switches to a type with other actions and back',
      undefined,
      [...blockedSite, { category: Category.NETWORKS }, { category: Category.CLIENTS }],
      blockedSite,
    ],
    [
      'the user switches from a type with destinations to one without',
      undefined,
      [{ category: Category.CLIENTS }, { category: Category.NETWORKS }],
      [{ category: Category.NETWORKS }],
    ],
    [
      'the user does the same within a category',
      undefined,
      [{ category: Category.NETWORKS }, { policyType: Type.NETWORK_FIREWALL }, { policyType: Type.NETWORK_ACTIVATION }],
      [{ category: Category.NETWORKS }],
    ],
    [
      'after selecting ports, the user switches to a type without ports and back',
      undefined,
      [
        ...blockedSite,
        { useDestinationProtocolPortRanges: true },
        { category: Category.APPLICATIONS },
        { category: Category.CLIENTS },
      ],
      [...blockedSite, { useDestinationProtocolPortRanges: true }],
    ],
    [
      'in a stored rule with a port, the user deselects the only destination before selecting another',
      firewall,
      [{ destinationRuleTypes: [] }, { destinationRuleTypes: [To.INTERNET] }],
      [{ destinationRuleTypes: [To.INTERNET] }],
    ],
    [
      'the user enters a name for a stored policy without one and deletes it again',
      { ...GAMES, name: '' },
      [{ name: 'Games' }, { name: '' }],
      [],
    ],
  ])('depends only on the final choices, not on previous ones: %s', (_, stored, allChoices, finalChoices) => {
    const [end, expected] = [allChoices, finalChoices].map(choices => {
      const { form } = stored ? open('0', stored) : open(undefined);
      // A function and not a list, because each choice can add or remove controls.
      const leaves = () => FormUtils.getLeafControls(form.formGroup);
      for (const [name, value] of choices.flatMap(choice => Object.entries(choice))) {
        // when a page renders the controls, it also updates their validity
        for (const { control } of leaves()) control.updateValueAndValidity({ emitEvent: false });
        choose(leaves().find(leaf => leaf.name === name)?.control, value);
      }
      const { destinationRuleTypeItems, wiredWirelessNetworkItems } = form.getSelectedPolicyAccessControlConfigForm()!;
      // The comparison includes what the user could select, not only what is selected. The path of
      // each control is part of it, so an additional or missing control is noticed even if its
      // value is empty.
      return {
        offered: [form.typeItems, form.actionItems, destinationRuleTypeItems, wiredWirelessNetworkItems].map(items =>
          items.map(({ id }) => id),
        ),
        values: leaves().map(({ path, control }) => [path, control.value as unknown, control.valid]),
        isValid: form.formGroup.controls.stepRuleFormGroup.valid,
        sent: sentBy(form),
      };
    });
    expect(end).toEqual(expected);
  });

  it('deselects networks that the selected policy type does not support', () => {
    const { container, form, type } = open(undefined);
    choose(type.category, Category.APPLICATIONS);
    // Taken once and used after each change of type, so the test relies on the config form keeping
    // the same control object for the networks.
    const { networksSelection } =
      form.getSelectedPolicyAccessControlConfigForm()!.formGroup.controls.sourcesFormGroup.controls;
    choose(networksSelection, NetworksSelection.fromNetworkDescriptions(container.policiesCommon.wirelessNetworks));
    expect(networksSelection!.valid).toBe(true);
    // The wireless network passes from traffic to network activation, as both rows accept
    // wireless, so one network remains. Routing accepts only wired networks: the list becomes
    // empty, and the control becomes invalid because a selection is required.
    choose(type.category, Category.NETWORKS);
    expect(networksSelection!.value.specificEntities).toHaveLength(1);
    choose(type.policyType, Type.NETWORK_ROUTING);
    expect([networksSelection!.value.specificEntities, networksSelection!.valid]).toEqual([[], false]);
  });

  it('rejects a WAN port that is already in use, and shows by what', () => {
    const { form } = open(undefined, forwarding('Camera', 'tcp', 8000, 8080));
    const config = form.getSelectedForwardingConfigForm()!;
    const { portRangeStart, protocol } = config.protocolPortSelectionForm.formGroup.controls;
    const overlaps = () =>
      config.sourceOverlapBannerMessages.map(({ replace }) => (replace!['name'] as { text: string }).text);
    // 8050 lies in the camera's range of 8000 to 8080, while 4500 doesn't. With the initial
    // protocol, 4500 is attributed to the site itself, whose name comes from `open`; with the
    // first protocol in the list, there is no conflict.
    choose(portRangeStart, '8050');
    expect([overlaps(), config.formGroup.controls.sourcesFormGroup.valid]).toEqual([['Camera'], false]);
    choose(portRangeStart, '4500');
    expect(overlaps()).toEqual(['Coast']);
    choose(protocol, config.protocolPortSelectionForm.protocolItems[0].value);
    expect([overlaps(), config.formGroup.controls.sourcesFormGroup.valid]).toEqual([[], true]);
  });

  it('accepts a stored WAN port that two policies share, even after it was changed and restored', () => {
    const { form } = open('1', forwarding('Web', 'tcp', 8000), forwarding('Camera', 'tcp', 8000));
    const { portRangeStart } = form.getSelectedForwardingConfigForm()!.protocolPortSelectionForm.formGroup.controls;
    const isValidWith = (port: string) => {
      choose(portRangeStart, port);
      return form.formGroup.valid;
    };
    // The same form goes through the three ports in order, so 8000 is entered after 4500 has
    // replaced it. It is accepted despite the policy 'Web', because it is the stored port of this
    // policy.
    expect(['4500', '8000', '8001'].map(isValidWith)).toEqual([true, true, true]);
    // The counterpart: here the camera's stored port is 8001, so 8000 is a new conflict with 'Web'
    // and is rejected.
    const other = open('1', forwarding('Web', 'tcp', 8000), forwarding('Camera', 'tcp', 8001)).form;
    choose(
      other.getSelectedForwardingConfigForm()!.protocolPortSelectionForm.formGroup.controls.portRangeStart,
      '8000',
    );
    expect(other.formGroup.valid).toBe(false);
  });

  it('preserves a forwarded port range, and rejects one that ends before it starts', () => {
    const { form } = open('0', forwarding('Camera', 'tcp', 8000, 8080));
    const { portRangeStart, portRangeEnd } =
      form.getSelectedForwardingConfigForm()!.protocolPortSelectionForm.formGroup.controls;
    choose(portRangeStart, '8100');
    expect([form.formGroup.valid, portRangeEnd!.errors]).toEqual([false, { min: { min: 8100 } }]);
    choose(portRangeEnd, '8110');
    // The destination range follows the length of the source range: 8110 is ten above 8100, so the
    // destination that starts at 80 ends at 90.
    expect([form.formGroup.valid, sentBy(form)[0]]).toMatchObject([
      true,
      { sourceProtocolPortRange: ports('tcp', 8100, 8110), destinationProtocolPortRanges: [ports('tcp', 80, 90)] },
    ]);
  });

  it('shows a port range that another user has entered instead of a single port', () => {
    const { form } = open('0', forwarding('Camera', 'tcp', 8000));
    edition.resetFormGroupOnDataRefresh(
      new PolicyContainer({ ...COMMON, policies: [{ id: '0', ...forwarding('Camera', 'tcp', 8000, 8080) }] }),
    );
    // Read only after the refresh. The end of the range is an optional control, and its value is
    // text, like that of the other port inputs.
    const { formGroup, portSelectionItems } = form.getSelectedForwardingConfigForm()!.protocolPortSelectionForm;
    expect([formGroup.controls.portRangeEnd?.value, portSelectionItems.length]).toEqual(['8080', 2]);
  });

  it('accepts a stored destination that is no longer supported, but not for other network types', () => {
    const { container, form } = open('0', {
      ...GAMES,
      policyType: 'networkRouting',
      action: 'allow',
      destinationRuleTypes: ['domains'],
      destinationDomains: ['shop.example'],
      useApplicationCategories: false,
      networksSelection: { selection: 'specific', specificEntityIds: ['office'] },
    });
    const config = form.getSelectedPolicyAccessControlConfigForm()!;
    const { destinationRuleTypes, sourcesFormGroup } = config.formGroup.controls;
    // The capability row for routing offers only 'wiredNetwork', so 'domains' is selectable just
    // because it is stored. Without a destination, the form is invalid. Selected again with the
    // same wired source, it is the stored combination and is accepted.
    choose(destinationRuleTypes, []);
    expect(form.formGroup.valid).toBe(false);
    choose(destinationRuleTypes, [To.DOMAINS]);
    expect([config.invalidConfigurationKey, form.formGroup.valid]).toEqual([undefined, true]);

    const { networksSelection } = sourcesFormGroup.controls;
    // The kinds of the source change from ['wired'] to ['wireless']. This is no longer the stored
    // combination, and the service doesn't support it. The destination isn't removed: the form
    // shows the error and leaves the decision to the user.
    choose(networksSelection, NetworksSelection.fromNetworkDescriptions(container.policiesCommon.wirelessNetworks));
    expect([config.invalidConfigurationKey, form.formGroup.valid, destinationRuleTypes.value]).toEqual([
      'config-advisor-error-enum.UNSUPPORTED_CONFIGURATION.str',
      false,
      [To.DOMAINS],
    ]);
    choose(networksSelection, NetworksSelection.fromNetworkDescriptions([]));
    expect(destinationRuleTypes.value).toEqual([To.DOMAINS]);
  });

  it('requires the values that a new choice adds to a stored policy', () => {
    const { form } = open('0', {
      ...GAMES,
      policyType: 'networkFirewall',
      useApplicationCategories: false,
      applicationCategories: [],
    });
    const { destinationRuleTypes, destinationsFormGroup } =
      form.getSelectedPolicyAccessControlConfigForm()!.formGroup.controls;
    // The policy had no domains before, so the new control is empty. It has to be filled even
    // though the user hasn't touched it.
    choose(destinationRuleTypes, [To.DOMAINS]);
    expect(form.formGroup.valid).toBe(false);
    choose(destinationsFormGroup.controls.domains, ['shop.example']);
    expect(form.formGroup.valid).toBe(true);

    // The source of this rule is still a network, while the rows for client traffic accept only
    // clients, so the capabilities have no match for it. A destination is required nevertheless,
    // and the stored 'domains' remains selectable.
    const outdated = open('0', {
      ...firewall,
      policyType: 'clientTraffic',
    }).form.getSelectedPolicyAccessControlConfigForm()!;
    choose(outdated.formGroup.controls.destinationRuleTypes, []);
    expect([outdated.formGroup.valid, outdated.destinationRuleTypeItems.map(({ value }) => value)]).toEqual([
      false,
      [To.DOMAINS],
    ]);

    const { singleSourceRuleType } = open(
      '0',
      forwarding('Camera', 'tcp', 8000),
    ).form.getSelectedForwardingConfigForm()!.remoteSourcesForm.formGroup.controls;
    choose(singleSourceRuleType, From.IP_ADDRESSES);
    expect(edition.formGroup.valid).toBe(false);
    choose(singleSourceRuleType, From.INTERNET);
    expect(edition.formGroup.valid).toBe(true);
  });

  it('keeps the input if another user has deleted the policy', () => {
    const { container, form, where } = open('1', GAMES, forwarding('Web', 'tcp', 80));
    choose(where.name, 'Renamed');
    // The new container has only the first policy; the one being edited, '1', is gone. The form
    // still treats it as a stored policy and sends it after the remaining one.
    form.refreshData(new PolicyContainer({ ...COMMON, policies: container.rawData.policies!.slice(0, 1) }));
    expect([form.isNew, where.name.value, sentBy(form).map(({ name }) => name)]).toEqual([
      false,
      'Renamed',
      ['Games', 'Renamed'],
    ]);
  });
});
