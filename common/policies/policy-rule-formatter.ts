import { naturalCompare } from '@common/core/comparators';
import { describeError } from '@common/core/describe-error';
import { EMPTY_VALUE } from '@common/core/empty-value';
import type { EntityBase } from '@common/core/entity-base';
import type { IpSubnet } from '@common/core/ip-subnet';
import { Logger } from '@common/core/logger';
import { WiredNetworkDescription } from '@common/networks/network-description';
import type { NetworkFormatterService } from '@common/networks/network-formatter.service';
import { TranslateService } from '@ngx-translate/core';

import { AccessControlConfig } from './access-control-config';
import { AccessControlPolicyConfig } from './access-control-policy-config';
import { EntitiesSelection } from './entities-selection';
import { EntitiesSelectionEnum } from './entities-selection-enum';
import { ForwardingPolicyConfig } from './forwarding-policy-config';
import type { Policy } from './policy';
import { PolicyActionEnum } from './policy-action-enum';
import { PolicyDestinationRuleTypeEnum } from './policy-destination-rule-type-enum';
import type { PolicySourceRule } from './policy-source-rule';
import { PolicySourceRuleTypeEnum } from './policy-source-rule-type-enum';
import type { ProtocolPortRange } from './protocol-port-range';

/**
 * A labelled part of a rule, displayed in one line. `separator` and `title` are translation keys, `data` contains
 * translated texts.
 */
export interface PolicyRuleBlock {
  separator?: string;
  title: string;
  data: string[];
  /** Whether `data` contains a text of the application, such as "All clients", instead of names of entities. */
  isSystemStateData?: boolean;
  isEmptyData?: boolean;
}

export type PolicyRule = Pick<Policy, 'action' | 'policyType' | 'sourceRuleType' | 'policyConfig'> & {
  capabilities?: { sourceNetworkTypes: readonly string[] };
};

type EntityKind = 'clients' | 'networks' | 'wired-networks' | 'wireless-networks';

const ACTION_SEPARATORS = new Map([
  [PolicyActionEnum.ALLOW, 'policies.table.rule-column-separator.to-access'],
  [PolicyActionEnum.BLOCK, 'policies.table.rule-column-separator.from-accessing'],
  [PolicyActionEnum.RESTRICT, 'policies.table.rule-column-separator.to-only-access'],
]);

/** Formats the rule of a policy as a sequence of blocks: source, "to access", destination, "or", destination. */
export class PolicyRuleFormatter {
  private readonly logger = new Logger();

  constructor(
    private readonly translateService: TranslateService,
    private readonly networkFormatter?: Pick<NetworkFormatterService, 'getFormattedWiredNetworkName'>,
    private readonly scope: 'site' | 'domain' = 'site',
  ) {}

  getFormattedRule(policy: PolicyRule): PolicyRuleBlock[] {
    try {
      const { action, policyConfig: config } = policy;
      if (action === PolicyActionEnum.FORWARD)
        return config instanceof ForwardingPolicyConfig ? this.getForwardingBlocks(config) : [];
      if (config instanceof AccessControlConfig) return this.getRoutingBlocks(config, action);
      if (config instanceof AccessControlPolicyConfig)
        return [...this.getSourceBlocks(policy, config), ...this.getDestinationBlocks(config, action)];
      return [];
    } catch (error) {
      this.logger.error(`Error formatting policy rule: ${describeError(error)}`);
      return [{ title: policy.policyType.getStrShort(), data: [EMPTY_VALUE] }];
    }
  }

  getSourceDestinationSeparatorKey(action: PolicyActionEnum) {
    return ACTION_SEPARATORS.get(action);
  }

  private getSourceBlocks(
    { sourceRuleType, capabilities }: PolicyRule,
    config: AccessControlPolicyConfig,
  ): PolicyRuleBlock[] {
    switch (sourceRuleType) {
      case PolicySourceRuleTypeEnum.CLIENTS:
        return [
          this.getSelectionBlock('policies.table.rule-column-header.clients', config.sourceClientsSelection, 'clients'),
        ];
      case PolicySourceRuleTypeEnum.NETWORKS:
        return [
          this.getSelectionBlock(
            'policies.table.rule-column-header.networks',
            config.sourceNetworksSelection,
            getNetworkKind(capabilities?.sourceNetworkTypes),
          ),
        ];
      case PolicySourceRuleTypeEnum.IP_SUBNETS:
        return getRemoteSourceBlocks(config.remoteSources);
      default:
        return [];
    }
  }

  private getDestinationBlocks(config: AccessControlPolicyConfig, action: PolicyActionEnum): PolicyRuleBlock[] {
    const has = (type: PolicyDestinationRuleTypeEnum) => config.destinationRuleTypes.includes(type);
    const { DOMAINS, INTERNET, IP_ADDRESS, IP_ADDRESSES, IP_SUBNET, SAME_NETWORK, WIRED_NETWORK } =
      PolicyDestinationRuleTypeEnum;
    const destinations: PolicyRuleBlock[] = [];
    if (has(WIRED_NETWORK))
      destinations.push(
        this.getSelectionBlock(
          'policies.table.rule-column-header.networks',
          config.destinationWiredNetworksSelection,
          'wired-networks',
        ),
      );
    const generalDestination = config.destinationRuleTypes.findLast(type => type === INTERNET || type === SAME_NETWORK);
    if (generalDestination && !config.useApplicationCategories)
      destinations.push({ title: generalDestination.getStr(), data: [] });
    if (has(DOMAINS))
      destinations.push({ title: 'policies.table.rule-column-header.domains', data: [...config.destinationDomains] });
    if (has(IP_SUBNET)) destinations.push(getIpSubnetsBlock(config.destinationIpSubnets));
    if (has(IP_ADDRESSES)) destinations.push(getIpAddressesBlock(config.destinationIpAddresses));

    const separator = this.getSourceDestinationSeparatorKey(action);
    const blocks = destinations.map((block, index) => ({
      ...block,
      separator: index ? 'policies.table.rule-column-separator.or' : separator,
    }));
    if (config.useDestinationProtocolPortRanges && config.destinationRuleTypes.some(type => type !== IP_ADDRESS)) {
      const ports = config.destinationProtocolPortRanges.map(range => this.getPortsText(range)).filter(Boolean);
      blocks.push({ title: 'policies.table.rule-column-header.port', data: ports, separator: undefined });
    }
    if (config.useApplicationCategories) {
      const names = config.applicationCategories.map(category => this.translate(category.getStr()));
      blocks.push({ ...this.getNamesBlock('policies.table.rule-column-header.applications', names), separator });
    }
    return blocks;
  }

  private getRoutingBlocks(
    { wiredNetworksGroupOne, wiredNetworksGroupTwo }: AccessControlConfig,
    action: PolicyActionEnum,
  ): PolicyRuleBlock[] {
    const [one, two] = [wiredNetworksGroupOne, wiredNetworksGroupTwo].map(networks => {
      const selection = networks.length ? EntitiesSelectionEnum.SPECIFIC : EntitiesSelectionEnum.ALL;
      return this.getSelectionBlock(
        'policies.table.rule-column-header.networks',
        new EntitiesSelection({ selection: String(selection.getApiId()) }, networks),
        'wired-networks',
      );
    });
    return [one, { ...two, separator: this.getSourceDestinationSeparatorKey(action) }];
  }

  private getForwardingBlocks({
    remoteSources,
    sourceProtocolPortRange,
    destinationIpAddress,
    destinationPort,
  }: ForwardingPolicyConfig): PolicyRuleBlock[] {
    const wanPort = this.getPortsText(sourceProtocolPortRange);
    const isFromEverywhere = remoteSources.singleSourceRuleType === PolicySourceRuleTypeEnum.INTERNET;
    const address = destinationIpAddress.toString();
    return [
      {
        title: 'policies.section-condition.port-forwarding.label-wan-sources',
        data: this.getWanSources(remoteSources),
        ...(isFromEverywhere && { isSystemStateData: true }),
      },
      ...(wanPort ? [{ title: 'policies.section-condition.port-forwarding.label-wan-port', data: [wanPort] }] : []),
      {
        separator: 'policies.table.rule-column-separator.to-reach',
        title: 'policies.table.rule-column-header.ip-address',
        data: address ? [address] : [],
      },
      { title: 'policies.table.rule-column-header.port', data: [String(destinationPort)] },
    ];
  }

  private getWanSources(sources?: PolicySourceRule) {
    switch (sources?.singleSourceRuleType) {
      case PolicySourceRuleTypeEnum.INTERNET:
        return [this.translate(PolicySourceRuleTypeEnum.INTERNET.getStr())];
      case PolicySourceRuleTypeEnum.IP_SUBNETS:
        return getIpSubnetsBlock(sources.ipSubnets).data;
      case PolicySourceRuleTypeEnum.IP_ADDRESSES:
        return getIpAddressesBlock(sources.ipAddresses).data;
      default:
        return [];
    }
  }

  private getSelectionBlock(
    title: string,
    selection: EntitiesSelection | undefined,
    kind: EntityKind,
  ): PolicyRuleBlock {
    if (selection?.isAll())
      return { title, data: [this.translate(EntitiesSelectionEnum.ALL.getKeyFor(kind))], isSystemStateData: true };
    return this.getNamesBlock(
      title,
      selection?.getSpecificSelection().map(entity => this.getDisplayName(entity)) ?? [],
    );
  }

  private getNamesBlock(title: string, names: string[]): PolicyRuleBlock {
    if (names.length) return { title, data: names.sort(naturalCompare) };
    return {
      title,
      data: [this.translate('policies.table.value-unspecified')],
      isSystemStateData: true,
      isEmptyData: true,
    };
  }

  private getDisplayName(entity: EntityBase) {
    if (!this.networkFormatter || !(entity instanceof WiredNetworkDescription)) return entity.getName();
    return this.networkFormatter.getFormattedWiredNetworkName(entity, true, this.scope);
  }

  /** Returns a text such as "TCP 1000 - 2000". */
  private getPortsText({ protocol, portRange }: ProtocolPortRange) {
    return [protocol && this.translate(protocol.getStr()), portRange.start && String(portRange)]
      .filter(Boolean)
      .join(' ');
  }

  private translate(key: string): string {
    return this.translateService.instant(key);
  }
}

function getNetworkKind(types: readonly string[] = []): EntityKind {
  const [type] = types;
  return types.length === 1 && (type === 'wired' || type === 'wireless') ? `${type}-networks` : 'networks';
}

function getRemoteSourceBlocks(sources?: PolicySourceRule) {
  const types = sources?.multiSourceRuleTypes ?? [];
  return [
    ...(sources && types.includes(PolicySourceRuleTypeEnum.IP_SUBNETS) ? [getIpSubnetsBlock(sources.ipSubnets)] : []),
    ...(sources && types.includes(PolicySourceRuleTypeEnum.IP_ADDRESSES)
      ? [getIpAddressesBlock(sources.ipAddresses)]
      : []),
  ];
}

function getIpSubnetsBlock(subnets: readonly IpSubnet[]): PolicyRuleBlock {
  return {
    title: 'policies.table.rule-column-header.ip-subnets',
    data: subnets.map(subnet => subnet.getCIDRAddressStr()),
  };
}

function getIpAddressesBlock(addresses: readonly IpSubnet[]): PolicyRuleBlock {
  return { title: 'policies.table.rule-column-header.ip-addresses', data: addresses.map(String) };
}
