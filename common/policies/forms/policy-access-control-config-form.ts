/*
 * Builds and runs the form for the sources, destinations, application categories and ports of one
 * access rule. Copies of the config's values become controls, and getDataToSave writes the
 * controls back to a config. In between, `chosen` remembers what the user picked, and
 * updateDependentValues derives the selections, visible controls and item lists from it. The
 * policy type, action and source type are controls of the caller that nothing here listens to, so
 * the caller has to run updateDependentValues after changing them. onAfterFormGroupReset has to
 * run before the first update, because it fills `chosen`.
 */
import { FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import type { ApplicationCategoryEnum } from '@common/applications/application-category-enum';
import { naturalCompare } from '@common/core/comparators';
import { CustomValidators, errorIf } from '@common/core/custom-validators';
import { IpSubnet } from '@common/core/ip-subnet';
import { sameEntityIds } from '@common/core/lists';
import { deepEqual } from '@common/core/records';
import type { DependenciesService } from '@common/forms/dependencies.service';
import type { FormItemDef } from '@common/forms/form-item-def';
import { FormModelBase } from '@common/forms/form-model-base';
import type { WiredNetworkDescription } from '@common/networks/network-description';
import { ApiPolicyRequirement } from '@common/wire/policies';
import type { Observable } from 'rxjs';

import { AccessControlPolicyConfig } from '../access-control-policy-config';
import { ClientsSelection } from '../clients-selection';
import { NetworkDescription, NetworksSelection } from '../networks-selection';
import { PolicyActionEnum } from '../policy-action-enum';
import type { PolicyContainer } from '../policy-container';
import { PolicyDestinationRuleTypeEnum } from '../policy-destination-rule-type-enum';
import { PolicySourceRuleTypeEnum } from '../policy-source-rule-type-enum';
import { PolicyTypeEnum } from '../policy-type-enum';
import type { ProtocolPortRange } from '../protocol-port-range';
import { RuleFormOptions, saveIfEdited, setWithoutEvent, validateIfEdited } from './rule-form-options';
import { PolicyRemoteSourcesForm, PolicyRemoteSourcesGroup } from './policy-remote-sources-form';

const { DOMAINS, INTERNET, IP_ADDRESSES, IP_SUBNET, WIRED_NETWORK } = PolicyDestinationRuleTypeEnum;

export interface PolicyCoreControls {
  policyType: FormControl<PolicyTypeEnum>;
  action: FormControl<PolicyActionEnum>;
  sourceRuleType: FormControl<PolicySourceRuleTypeEnum>;
}

/** An item of a checkbox list, with an optional second line. */
export type NetworkItem<Network = NetworkDescription> = FormItemDef<Network> & { id: string; additionalText?: string };

type SourcesGroup = FormGroup<{
  clientsSelection?: FormControl<ClientsSelection>;
  networksSelection?: FormControl<NetworksSelection>;
  remoteSourcesFormGroup?: PolicyRemoteSourcesGroup;
}>;
type DestinationsGroup = FormGroup<{
  domains?: FormControl<string[]>;
  /**
   * Addresses are edited as text: getDefaultFormData turns them into strings, and getDataToSave
   * turns them back into IpSubnet objects.
   */
  ipAddresses?: FormControl<string[]>;
  ipSubnets?: FormControl<IpSubnet[]>;
  wiredNetworksSelection?: FormControl<NetworksSelection<WiredNetworkDescription>>;
}>;
type ApplicationsGroup = FormGroup<{
  useApplicationCategories: FormControl<boolean>;
  applicationCategories?: FormControl<ApplicationCategoryEnum[]>;
}>;
type DestinationPortsGroup = FormGroup<{
  useDestinationProtocolPortRanges: FormControl<boolean>;
  destinationProtocolPortRanges?: FormControl<ProtocolPortRange[]>;
}>;

/**
 * Contains only the controls that the current choices require. Other controls are removed from the group, but keep
 * their values in case the user changes the choices again.
 */
export type PolicyAccessControlConfigGroup = FormGroup<{
  sourcesFormGroup: SourcesGroup;
  destinationRuleTypes: FormControl<PolicyDestinationRuleTypeEnum[]>;
  destinationsFormGroup: DestinationsGroup;
  applicationsFormGroup?: ApplicationsGroup;
  destinationPortsFormGroup?: DestinationPortsGroup;
}>;

/**
 * Other actions, such as those that turn networks on, have no entry, and destinationTitleKey is
 * then undefined.
 */
const TITLES = new Map([
  [PolicyActionEnum.ALLOW, 'policies.section-destination.title.to-access'],
  [PolicyActionEnum.BLOCK, 'policies.section-destination.title.from-accessing'],
  [PolicyActionEnum.RESTRICT, 'policies.section-destination.title.to-only-access'],
]);

/**
 * The form of an access rule. The rule defines which sources can access which destinations, or turns networks on or
 * off. In a new policy, the form replaces values that the service doesn't support in combination with the user's
 * choices. In a stored policy, the form shows an error instead.
 */
export class PolicyAccessControlConfigForm extends FormModelBase<
  PolicyAccessControlConfigGroup,
  AccessControlPolicyConfig | undefined
> {
  /**
   * Exists only if the config passed to the constructor has remote sources. The other methods
   * therefore reach it with `?.`.
   */
  readonly remoteSourcesForm?: PolicyRemoteSourcesForm;
  wiredWirelessNetworkItems: NetworkItem[] = [];
  wiredNetworkItems: NetworkItem<WiredNetworkDescription>[] = [];
  applicationItems: (FormItemDef<ApplicationCategoryEnum> & { id: string })[] = [];
  destinationRuleTypeItems: (FormItemDef<PolicyDestinationRuleTypeEnum> & { id: string })[] = [];
  /** The types of networks that the user can select as sources. Determines the texts of the page. */
  sourceNetworksType: 'networks' | 'wired-networks' | 'wireless-networks' = 'networks';

  /**
   * References to the controls themselves. A control that is removed from its group can't be
   * reached through `formGroup` any more, but still has to be read, changed and added again.
   */
  private sources!: {
    clientsSelection: FormControl<ClientsSelection>;
    networksSelection: FormControl<NetworksSelection>;
  };
  private destinations!: Required<DestinationsGroup['controls']>;
  private applications!: ApplicationsGroup;
  private applicationCategories!: FormControl<ApplicationCategoryEnum[]>;
  private destinationPorts!: DestinationPortsGroup;
  private destinationPortRanges!: FormControl<ProtocolPortRange[]>;
  /**
   * The latest choices of the user. Some can become unavailable, for example if the user changes the type of the
   * policy. They are selected again as soon as they are available again.
   */
  private chosen!: { networks: NetworksSelection; destinations: PolicyDestinationRuleTypeEnum[]; usesPorts: boolean };

  constructor(
    dependenciesService: DependenciesService,
    private container: PolicyContainer,
    private config: AccessControlPolicyConfig,
    private readonly core: PolicyCoreControls,
    private readonly options: RuleFormOptions,
  ) {
    super('policyAccessControlConfig', dependenciesService);
    this.isNew = options.isNew;
    if (config.remoteSources)
      this.remoteSourcesForm = new PolicyRemoteSourcesForm(dependenciesService, config.remoteSources, options);
  }

  /**
   * Read through the container each time, so that the methods see the new data as soon as
   * refreshPoliciesData has replaced the container.
   */
  get common() {
    return this.container.policiesCommon;
  }

  /** The translation key of the error if the service doesn't support the combination of values. */
  get invalidConfigurationKey() {
    return this.formGroup.hasError('unsupportedConfiguration')
      ? 'config-advisor-error-enum.UNSUPPORTED_CONFIGURATION.str'
      : undefined;
  }

  get destinationTitleKey() {
    return TITLES.get(this.core.action.value);
  }

  /**
   * Creates all controls, including those that the current choices don't need;
   * updateDependentValues removes these later. Angular runs validators while it constructs a
   * control or group, so the order matters: the validators of the destination types and of the
   * whole group read `this.sources`, which has to be set by then.
   */
  createFormGroup() {
    const {
      sourcesFormGroup,
      destinationRuleTypes,
      destinationsFormGroup,
      applicationsFormGroup,
      destinationPortsFormGroup,
    } = this.getDefaultFormData();
    // Makes a control that can't become null: a reset without a value goes back to the initial
    // value. Unless another rule is passed, the value is required, which for an array means that
    // it must not be empty.
    const newControl = <T>(value: T, rule: ValidatorFn = Validators.required) =>
      new FormControl(value, { nonNullable: true, validators: validateIfEdited(this.options, rule) });
    this.sources = {
      clientsSelection: newControl(sourcesFormGroup.clientsSelection, CustomValidators.requiredSelectionValidator),
      networksSelection: newControl(sourcesFormGroup.networksSelection, CustomValidators.requiredSelectionValidator),
    };
    this.destinations = {
      domains: newControl(destinationsFormGroup.domains),
      ipAddresses: newControl(destinationsFormGroup.ipAddresses),
      ipSubnets: newControl(destinationsFormGroup.ipSubnets),
      wiredNetworksSelection: newControl(
        destinationsFormGroup.wiredNetworksSelection,
        CustomValidators.requiredSelectionValidator,
      ),
    };
    this.applicationCategories = newControl(applicationsFormGroup.applicationCategories);
    this.applications = new FormGroup({
      useApplicationCategories: newFlag(applicationsFormGroup.useApplicationCategories),
      applicationCategories: this.applicationCategories,
    }) as ApplicationsGroup;
    this.destinationPortRanges = newControl(destinationPortsFormGroup.destinationProtocolPortRanges);
    this.destinationPorts = new FormGroup({
      useDestinationProtocolPortRanges: newFlag(destinationPortsFormGroup.useDestinationProtocolPortRanges),
      destinationProtocolPortRanges: this.destinationPortRanges,
    }) as DestinationPortsGroup;
    // The group validator gets the group as a parameter, because it first runs during this
    // construction, before `this.formGroup` is assigned. It runs again whenever the validity of a
    // child is updated and passed up, which is how the last step of updateDependentValues
    // refreshes the error after a change of the policy type.
    this.formGroup = new FormGroup(
      {
        sourcesFormGroup: new FormGroup({
          ...this.sources,
          ...(this.remoteSourcesForm && { remoteSourcesFormGroup: this.remoteSourcesForm.createFormGroup() }),
        }),
        destinationRuleTypes: newControl(destinationRuleTypes, control =>
          this.needsDestination() ? Validators.required(control) : null,
        ),
        destinationsFormGroup: new FormGroup({ ...this.destinations }),
        applicationsFormGroup: this.applications,
        destinationPortsFormGroup: this.destinationPorts,
      },
      group => this.checkSupport(group as PolicyAccessControlConfigGroup),
    ) as PolicyAccessControlConfigGroup;
    return this.formGroup;
  }

  /**
   * Returns a value for each control, in the structure of the form group. Selections and arrays
   * are copied, so that editing doesn't change the config that isStoredCombination compares with.
   * A new policy starts with all blockable categories selected, a stored one with its own.
   */
  getDefaultFormData() {
    const { config, common, remoteSourcesForm } = this;
    return {
      sourcesFormGroup: {
        clientsSelection: config.sourceClientsSelection?.clone() ?? new ClientsSelection(),
        networksSelection: config.sourceNetworksSelection?.clone() ?? new NetworksSelection(),
        ...(remoteSourcesForm && { remoteSourcesFormGroup: remoteSourcesForm.getDefaultFormData() }),
      },
      destinationRuleTypes: [...config.destinationRuleTypes],
      destinationsFormGroup: {
        domains: [...config.destinationDomains],
        ipAddresses: config.destinationIpAddresses.map(String),
        ipSubnets: [...config.destinationIpSubnets],
        wiredNetworksSelection:
          config.destinationWiredNetworksSelection?.clone() ?? new NetworksSelection<WiredNetworkDescription>(),
      },
      applicationsFormGroup: {
        useApplicationCategories: config.useApplicationCategories,
        applicationCategories: this.options.isNew
          ? [...common.blockableApplicationCategories]
          : [...config.applicationCategories],
      },
      destinationPortsFormGroup: {
        useDestinationProtocolPortRanges: config.useDestinationProtocolPortRanges,
        destinationProtocolPortRanges: [...config.destinationProtocolPortRanges],
      },
    };
  }

  /**
   * Writes into the given config and returns that same object. Values whose group is currently not
   * part of the form stay as they are in it, apart from the ports flag, which is read from its own
   * group at the end.
   */
  getDataToSave(config = new AccessControlPolicyConfig()) {
    const { controls } = this.formGroup;
    // Binds a group first, and then takes a control name and a setter. With an undefined group,
    // such as `applicationsFormGroup` after its removal, the call does nothing.
    const from =
      (group: FormGroup | undefined) =>
      <T>(name: string, set: (value: T) => void) =>
        group && saveIfEdited(this.options, group, name, set);
    const [source, destination, application, port] = [
      controls.sourcesFormGroup,
      controls.destinationsFormGroup,
      controls.applicationsFormGroup,
      controls.destinationPortsFormGroup,
    ].map(from);
    source('clientsSelection', (clients: ClientsSelection) => (config.sourceClientsSelection = clients.clone()));
    source('networksSelection', (networks: NetworksSelection) => (config.sourceNetworksSelection = networks.clone()));
    if (config.remoteSources) this.remoteSourcesForm?.getDataToSave(config.remoteSources);
    from(this.formGroup)(
      'destinationRuleTypes',
      (types: PolicyDestinationRuleTypeEnum[]) => (config.destinationRuleTypes = [...types]),
    );
    destination('domains', (domains: string[]) => (config.destinationDomains = [...domains]));
    destination(
      'ipAddresses',
      (addresses: string[]) => (config.destinationIpAddresses = addresses.map(address => new IpSubnet(address))),
    );
    destination('ipSubnets', (subnets: IpSubnet[]) => (config.destinationIpSubnets = [...subnets]));
    destination(
      'wiredNetworksSelection',
      (networks: NetworksSelection<WiredNetworkDescription>) =>
        (config.destinationWiredNetworksSelection = networks.clone()),
    );
    application('useApplicationCategories', (isOn: boolean) => (config.useApplicationCategories = isOn));
    application(
      'applicationCategories',
      (categories: ApplicationCategoryEnum[]) => (config.applicationCategories = [...categories]),
    );
    port(
      'destinationProtocolPortRanges',
      (ranges: ProtocolPortRange[]) => (config.destinationProtocolPortRanges = ranges),
    );
    // if the selected destinations don't support ports, `destinationPorts` isn't part of the form. Save the flag
    // anyway, to clear it in the stored rule
    saveIfEdited(
      this.options,
      this.destinationPorts,
      'useDestinationProtocolPortRanges',
      (isOn: boolean) => (config.useDestinationProtocolPortRanges = isOn),
    );
    return config;
  }

  /**
   * Replaces the data, but not the values of this form's own controls. The new config affects the
   * defaults of the next reset, the check for stored combinations and, once updateDependentValues
   * runs, the offered items.
   */
  refreshPoliciesData(container: PolicyContainer, config: AccessControlPolicyConfig) {
    this.container = container;
    this.config = config;
    if (config.remoteSources) this.remoteSourcesForm?.refreshData(config.remoteSources);
  }

  override addCustomFormSubscriptions(list: Observable<unknown>[]) {
    const { destinationRuleTypes } = this.formGroup.controls;
    this.remoteSourcesForm?.addCustomFormSubscriptions(list);
    // Handles a choice in two steps: first `chosen` gets the new value, then everything else is
    // derived from it. The reverse order would derive from the previous choice and put it back
    // into the control.
    const onChoice = <T>(control: FormControl<T>, remember: (value: T) => void) =>
      this.addOnControlChanges(list, control, value => {
        // The value of a pristine control was set by code, for example while the form is filled,
        // and isn't a choice of the user.
        if (!control.dirty) return;
        remember(value);
        this.updateDependentValues();
      });
    onChoice(this.sources.networksSelection, networks => (this.chosen.networks = networks));
    onChoice(destinationRuleTypes, destinations => (this.chosen.destinations = destinations));
    onChoice(
      this.destinationPorts.controls.useDestinationProtocolPortRanges,
      usesPorts => (this.chosen.usesPorts = usesPorts),
    );
  }

  /**
   * Takes the values after the reset as the starting choices. The ports flag is read from the kept
   * group, because that group may not be part of the form at this moment.
   */
  override onAfterFormGroupReset() {
    this.remoteSourcesForm?.onAfterFormGroupReset();
    this.chosen = {
      networks: this.sources.networksSelection.value,
      destinations: this.formGroup.controls.destinationRuleTypes.value,
      usesPorts: this.destinationPorts.controls.useDestinationProtocolPortRanges.value,
    };
  }

  /**
   * Updates the options, selections and visible controls. The result depends only on the current choices, not on the
   * order in which the user has made them.
   */
  updateDependentValues() {
    // The steps build on each other. The networks decide which destinations are offered, the
    // destinations decide whether ports are possible, and the resulting flags decide which
    // controls are shown. In another order, a step would work with outdated values.
    if (this.options.isNew) this.selectSupportedValues();
    this.selectDestinations();
    this.setPortsFlag();
    this.showSources();
    this.showDestinations();
    this.fillItems();
    // update the validity last, because it depends on all of the above
    this.formGroup.controls.destinationRuleTypes.updateValueAndValidity({ emitEvent: false });
  }

  /**
   * Adjusts the networks and application categories of a new policy to its type. The values of a stored policy stay
   * unchanged: if their combination isn't supported, the form shows an error.
   */
  private selectSupportedValues() {
    const { common, core, chosen, sources } = this;
    const kinds = common.capabilities.getAvailableSourceNetworkTypes(
      core.policyType.value,
      core.action.value,
      core.sourceRuleType.value,
    );
    // Filters the user's choice, not the current value of the control, so that networks dropped
    // for one type come back for the next. With a chosen wireless network and `kinds` of only
    // 'wired', nothing is left and the control gets an empty selection; a later type that offers
    // 'wireless' gets the full choice again.
    const specificEntities = chosen.networks.specificEntities.filter(({ networkKind }) => kinds.includes(networkKind));
    // With empty `kinds` there is nothing to filter by, so the choice stays whole. If no network
    // is dropped, the lengths are equal and the original object is used instead of a clone.
    const isAllOffered = !kinds.length || specificEntities.length === chosen.networks.specificEntities.length;
    setWithoutEvent(
      sources.networksSelection,
      isAllOffered ? chosen.networks : Object.assign(chosen.networks.clone(), { specificEntities }),
    );
    // In a new policy, the user doesn't decide this: the flag follows the policy type and is on
    // for TRAFFIC only.
    setWithoutEvent(
      this.applications.controls.useApplicationCategories,
      core.policyType.value === PolicyTypeEnum.TRAFFIC,
    );
  }

  private selectDestinations() {
    const { destinationRuleTypes } = this.formGroup.controls;
    const offered = this.getOfferedDestinations();
    // If only one destination is possible, a new policy selects it. `chosen` stays unchanged, so
    // the earlier choice returns when another type offers it. In a stored policy, a single
    // destination that the user has deselected stays deselected.
    const destinations =
      this.options.isNew && offered.length === 1
        ? offered
        : this.chosen.destinations.filter(type => offered.includes(type));
    if (!sameEntityIds(destinations, destinationRuleTypes.value)) setWithoutEvent(destinationRuleTypes, destinations);
  }

  /**
   * Sets whether the rule is limited to certain ports. The user can only decide this if ports are optional for the
   * selected destinations.
   */
  private setPortsFlag() {
    const { useDestinationProtocolPortRanges: flag } = this.destinationPorts.controls;
    const { isNew } = this.options;
    // Leaves a stored rule alone until the user touches its destinations or the flag. Opening a
    // rule whose ports no longer match the requirement thus doesn't change it.
    if (!isNew && !this.formGroup.controls.destinationRuleTypes.dirty && !flag.dirty) return;
    // `getCapability` returns `undefined` if the service doesn't support the rule, or if no destination is selected. In
    // this case, a stored rule keeps its ports, and a new rule has no ports
    const requirement =
      this.getCapability()?.destinationProtocolPortRange ??
      (isNew ? ApiPolicyRequirement.Forbidden : ApiPolicyRequirement.Optional);
    // Optional takes the user's choice, mandatory gives true and forbidden gives false. For
    // example, a rule with ports gets false when its new destination forbids them, and true again
    // when a destination with optional ports is selected, because `chosen.usesPorts` is still
    // true.
    const usesPorts =
      requirement === ApiPolicyRequirement.Optional
        ? this.chosen.usesPorts
        : requirement === ApiPolicyRequirement.Mandatory;
    if (flag.value === usesPorts) return;
    // A derived change has to be saved too, so the flag counts as edited. An event at this point
    // would pass the check for `dirty` in onChoice and overwrite the remembered choice with the
    // derived value.
    flag.markAsDirty();
    setWithoutEvent(flag, usesPorts);
  }

  private showSources() {
    const { sourcesFormGroup } = this.formGroup.controls;
    const source = this.core.sourceRuleType.value;
    this.toggleChildControl(
      sourcesFormGroup,
      'clientsSelection',
      this.sources.clientsSelection,
      source === PolicySourceRuleTypeEnum.CLIENTS,
    );
    this.toggleChildControl(
      sourcesFormGroup,
      'networksSelection',
      this.sources.networksSelection,
      source === PolicySourceRuleTypeEnum.NETWORKS,
    );
  }

  /**
   * Adds the controls of the selected destination types to the form, and removes those of the other types. Stored types
   * are selected even if the service no longer supports them, so their controls are added, too.
   */
  private showDestinations() {
    const { formGroup, destinations, applications, destinationPorts } = this;
    const { destinationsFormGroup, destinationRuleTypes } = formGroup.controls;
    const has = (type: PolicyDestinationRuleTypeEnum) => destinationRuleTypes.value.includes(type);
    this.toggleChildControl(destinationsFormGroup, 'domains', destinations.domains, has(DOMAINS));
    this.toggleChildControl(destinationsFormGroup, 'ipAddresses', destinations.ipAddresses, has(IP_ADDRESSES));
    this.toggleChildControl(destinationsFormGroup, 'ipSubnets', destinations.ipSubnets, has(IP_SUBNET));
    this.toggleChildControl(
      destinationsFormGroup,
      'wiredNetworksSelection',
      destinations.wiredNetworksSelection,
      has(WIRED_NETWORK),
    );

    // Without a capability, the flags alone keep the groups visible: a stored rule with categories
    // or ports still shows them, even if the service offers neither for it.
    const capability = this.getCapability();
    const usesCategories = applications.controls.useApplicationCategories.value;
    this.toggleChildControl(
      formGroup,
      'applicationsFormGroup',
      applications,
      usesCategories || !!capability?.applicationCategories,
    );
    // The flag decides about the list, while the capability alone brings in only the group with
    // the flag. A group can thus be visible without its list, which keeps an empty, unused list
    // from making the form invalid.
    this.toggleChildControl(applications, 'applicationCategories', this.applicationCategories, usesCategories);

    const usesPorts = destinationPorts.controls.useDestinationProtocolPortRanges.value;
    const canHavePorts = !!capability && capability.destinationProtocolPortRange !== ApiPolicyRequirement.Forbidden;
    this.toggleChildControl(formGroup, 'destinationPortsFormGroup', destinationPorts, usesPorts || canHavePorts);
    this.toggleChildControl(destinationPorts, 'destinationProtocolPortRanges', this.destinationPortRanges, usesPorts);
  }

  private fillItems() {
    const { common, core, formUtils, dependenciesService } = this;
    const { networkFormatterService } = dependenciesService;
    const chosen = this.formGroup.controls.destinationRuleTypes.value;
    const types = this.getOfferedDestinations().sort((a, b) => a.compareTo(b));
    const isHidden =
      core.policyType.value.hasHiddenDestination() || chosen.some(type => !type.isMultiDestinationsSupported());
    this.destinationRuleTypeItems = isHidden
      ? []
      : formUtils.toFormItemsDef(types.filter(type => type.isMultiDestinationsSupported()));
    // The stored categories are added so that one that the service no longer lists still has an
    // item. The set removes those that are in both lists.
    this.applicationItems = formUtils.toFormItemsDef([
      ...new Set([...common.blockableApplicationCategories, ...this.config.applicationCategories]),
    ]);

    this.wiredNetworkItems = common.wiredNetworks
      .map(value => ({
        value,
        id: value.id,
        label: networkFormatterService.getFormattedWiredNetworkName(value, false),
        additionalText: networkFormatterService.getWiredNetworkType(value),
      }))
      .sort(byLabel);
    // Stored networks widen the offer: a kind counts as offered if the stored rule uses it, even
    // when `kinds` lacks it. Otherwise the stored selection would contain networks without an
    // item.
    const storedNetworks = this.config.sourceNetworksSelection?.specificEntities ?? [];
    const kinds = common.capabilities.getAvailableSourceNetworkTypes(
      core.policyType.value,
      core.action.value,
      core.sourceRuleType.value,
    );
    const isOffered = (kind: string) =>
      kinds.includes(kind) || storedNetworks.some(({ networkKind }) => networkKind === kind);
    const [hasWired, hasWireless] = ['wired', 'wireless'].map(isOffered);
    this.sourceNetworksType = hasWired === hasWireless ? 'networks' : hasWired ? 'wired-networks' : 'wireless-networks';
    // A list with both kinds shows the kind as the second line, in place of the network type of a
    // wired item. The items are copied for this, so `wiredNetworkItems` keeps its own texts.
    const withKind = <Network>(items: NetworkItem<Network>[], kind: string) =>
      hasWired && hasWireless
        ? items.map(item => ({ ...item, additionalText: `policies.section-condition.networks.${kind}` }))
        : items;
    const wirelessNetworkItems = common.wirelessNetworks.map(value => ({
      value,
      id: value.id,
      label: value.getName(),
    }));
    this.wiredWirelessNetworkItems = [
      ...(hasWired ? withKind<NetworkDescription>(this.wiredNetworkItems, 'wired') : []),
      ...(hasWireless ? withKind<NetworkDescription>(wirelessNetworkItems, 'wireless') : []),
    ];
  }

  private getAvailableDestinations() {
    const { policyType, action, sourceRuleType } = this.core;
    return this.common.capabilities.getAvailableDestinationRuleTypes(
      policyType.value,
      action.value,
      sourceRuleType.value,
      this.getSourceNetworkKinds(),
    );
  }

  /**
   * Returns the destinations that the user can select. Includes the stored destinations, even if the service no longer
   * supports them, so that the user can select them again.
   */
  private getOfferedDestinations() {
    // A new traffic policy is fixed to the internet, whatever the capabilities say. As this is the
    // only entry, selectDestinations selects it without the user.
    if (this.options.isNew && this.core.policyType.value === PolicyTypeEnum.TRAFFIC) return [INTERNET];
    return [...new Set([...this.getAvailableDestinations(), ...this.config.destinationRuleTypes])];
  }

  /**
   * Whether the user has to select a destination. False for rules without destinations, such as those that turn
   * networks on.
   */
  private needsDestination() {
    // A destination is needed in two cases: the service offers some, or it knows no rule at all
    // with this type, action and source. Only a known rule without destinations needs none. The
    // second case makes a stored rule that has lost its support invalid once its destinations are
    // deselected.
    const { policyType, action, sourceRuleType } = this.core;
    return (
      this.getAvailableDestinations().length > 0 ||
      !this.common.capabilities.getPolicyTypeActionCapabilities(policyType.value, action.value, sourceRuleType.value)
        .length
    );
  }

  private getCapability() {
    const { policyType, action, sourceRuleType } = this.core;
    return this.common.capabilities.getActionCapability(
      policyType.value,
      action.value,
      sourceRuleType.value,
      this.formGroup.controls.destinationRuleTypes.value,
    );
  }

  /**
   * Returns an empty array if the source isn't a network or nothing is selected, 'all' for all
   * networks, or else the selected kinds. Wired comes before wireless regardless of the order of
   * selection, so that isStoredCombination can compare two results directly. With one wireless
   * network selected, the result is ['wireless'].
   */
  private getSourceNetworkKinds(networks = this.sources.networksSelection.value) {
    if (this.core.sourceRuleType.value !== PolicySourceRuleTypeEnum.NETWORKS) return [];
    if (networks.isAll()) return 'all';
    const wired = networks.hasSpecificWiredNetworks() ? ['wired'] : [];
    const wireless = networks.hasSpecificWirelessNetworks() ? ['wireless'] : [];
    return [...wired, ...wireless];
  }

  /**
   * Returns an error if the service doesn't support the combination of sources and destinations. Skips invalid
   * sources, which already have an error, and combinations that are already stored.
   */
  private checkSupport({ controls }: PolicyAccessControlConfigGroup) {
    const destinations = controls.destinationRuleTypes.value;
    if (controls.sourcesFormGroup.invalid || this.isStoredCombination(destinations)) return null;
    const { policyType, action, sourceRuleType } = this.core;
    const { capabilities } = this.common;
    const isSupported = capabilities.isSupportedConfiguration(
      policyType.value,
      action.value,
      sourceRuleType.value,
      this.getSourceNetworkKinds(),
      destinations,
    );
    return errorIf(!isSupported, 'unsupportedConfiguration');
  }

  /**
   * Whether the stored policy already has this combination of values. Such a combination is valid, even if the service
   * no longer offers it for new policies.
   */
  private isStoredCombination(destinations: readonly PolicyDestinationRuleTypeEnum[]) {
    const { destinationRuleTypes, sourceNetworksSelection } = this.config;
    // A subset of the stored destinations is enough. An empty list passes too: a missing
    // destination is left to the validator of `destinationRuleTypes` and isn't reported as an
    // unsupported combination. Strict forms have no exception for stored values.
    if (this.options.isStrict || !destinations.every(type => destinationRuleTypes.includes(type))) return false;
    const selectedKinds = this.getSourceNetworkKinds();
    // The fallback has to be explicit: passing undefined would activate the default parameter, and
    // the current selection would be compared with itself. If the stored networks give ['wired']
    // and the selected ones ['wireless'], the combination counts as new.
    const storedKinds = this.getSourceNetworkKinds(sourceNetworksSelection ?? new NetworksSelection());
    return deepEqual(selectedKinds, storedKinds);
  }
}

/**
 * Defined after the class that uses it, which works because createFormGroup runs only after the
 * module has been evaluated. There is no validator, as both values are acceptable.
 */
const newFlag = (isOn: boolean) => new FormControl(isOn, { nonNullable: true });

const byLabel = (a: { label: string }, b: { label: string }) => naturalCompare(a.label, b.label);
