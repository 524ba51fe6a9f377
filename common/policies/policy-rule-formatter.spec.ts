import { NamedEntity } from '@common/core/named-entity';
import { IpSubnet } from '@common/core/ip-subnet';
import { NetmaskEnum } from '@common/core/netmask-enum';
import { WiredNetworkDescription } from '@common/networks/network-description';
import { TranslateService } from '@ngx-translate/core';

import { ApplicationCategoryEnum } from '../applications/application-category-enum';

import { AccessControlConfig } from './access-control-config';
import { AccessControlPolicyConfig } from './access-control-policy-config';
import { EntitiesSelection } from './entities-selection';
import { ForwardingPolicyConfig } from './forwarding-policy-config';
import { PolicyActionEnum } from './policy-action-enum';
import { PolicyDestinationRuleTypeEnum as To } from './policy-destination-rule-type-enum';
import { PolicyRule, PolicyRuleFormatter } from './policy-rule-formatter';
import { PolicySourceRuleTypeEnum as From } from './policy-source-rule-type-enum';
import { PolicyTypeEnum } from './policy-type-enum';
import { PortForwardingProtocolEnum as Protocol } from './port-forwarding-protocol-enum';
import { ProtocolPortRange } from './protocol-port-range';

const HEADER = 'policies.table.rule-column-header';
const SEPARATOR = 'policies.table.rule-column-separator';
const translate = { instant: (key: string) => key } as TranslateService;
const selectionOf = (selection: 'all' | 'specific', ...names: string[]) =>
  new EntitiesSelection(
    { selection },
    names.map(name => new NamedEntity({ id: name, name })),
  );
const accessControl = (config: object) =>
  Object.assign(new AccessControlPolicyConfig(), {
    destinationDomains: ['example.org'],
    destinationIpSubnets: [new IpSubnet('10.1.0.0', NetmaskEnum.fromValue(16))],
    destinationIpAddresses: [new IpSubnet('10.2.0.1')],
    ...config,
  });

function format(
  rule: Partial<PolicyRule>,
  ...more: [ConstructorParameters<typeof PolicyRuleFormatter>[1]?, 'domain'?]
) {
  const blocks = new PolicyRuleFormatter(translate, ...more).getFormattedRule({
    action: PolicyActionEnum.ALLOW,
    policyType: PolicyTypeEnum.CLIENT_TRAFFIC,
    sourceRuleType: From.CLIENTS,
    ...rule,
  });
  return blocks.map(({ separator, title, data }) => [
    separator?.replace(SEPARATOR, ''),
    title.replace(HEADER, ''),
    ...data,
  ]);
}

describe('PolicyRuleFormatter', () => {
  it('joins destinations with "or" and sorts names naturally', () => {
    const policyConfig = accessControl({
      sourceClientsSelection: selectionOf('specific', 'Client 10', 'client 9'),
      destinationRuleTypes: [To.IP_ADDRESSES, To.DOMAINS, To.WIRED_NETWORK, To.IP_SUBNET],
      destinationWiredNetworksSelection: selectionOf('specific', 'Office'),
      useDestinationProtocolPortRanges: true,
      destinationProtocolPortRanges: [
        ProtocolPortRange.fromValues(Protocol.TCP, 443),
        ProtocolPortRange.fromValues(Protocol.UDP, 1000, 2000),
        new ProtocolPortRange(),
      ],
    });
    expect(format({ policyConfig })).toEqual([
      [undefined, '.clients', 'client 9', 'Client 10'],
      ['.to-access', '.networks', 'Office'],
      ['.or', '.domains', 'example.org'],
      ['.or', '.ip-subnets', '10.1.0.0/16'],
      ['.or', '.ip-addresses', '10.2.0.1'],
      [undefined, '.port', `${Protocol.TCP.getStr()} 443`, `${Protocol.UDP.getStr()} 1000 - 2000`],
    ]);
  });

  it('shows application categories instead of the Internet', () => {
    const config = {
      sourceNetworksSelection: selectionOf('all'),
      destinationRuleTypes: [To.INTERNET],
      useApplicationCategories: true,
      applicationCategories: [ApplicationCategoryEnum.WEB, ApplicationCategoryEnum.GAMING],
    };
    const rule = {
      action: PolicyActionEnum.BLOCK,
      sourceRuleType: From.NETWORKS,
      capabilities: { sourceNetworkTypes: ['wireless'] },
      policyConfig: accessControl(config),
    };
    const applications = ['application-category-enum.GAMING.str', 'application-category-enum.WEB.str'];
    expect(format(rule)).toEqual([
      [undefined, '.networks', 'entities-selection-enum.wireless-networks.ALL'],
      ['.from-accessing', '.applications', ...applications],
    ]);
    expect(format({ ...rule, policyConfig: accessControl({ ...config, useApplicationCategories: false }) })[1]).toEqual(
      ['.from-accessing', To.INTERNET.getStr()],
    );
  });

  it('reports an empty selection', () => {
    const [block] = new PolicyRuleFormatter(translate).getFormattedRule({
      action: PolicyActionEnum.ALLOW,
      policyType: PolicyTypeEnum.TRAFFIC,
      sourceRuleType: From.CLIENTS,
      policyConfig: accessControl({}),
    });
    expect(block).toEqual({
      title: `${HEADER}.clients`,
      data: ['policies.table.value-unspecified'],
      isSystemStateData: true,
      isEmptyData: true,
    });
  });

  it('uses the network formatter for names, and shows an empty group as all networks', () => {
    const networkFormatter = {
      getFormattedWiredNetworkName: (network: WiredNetworkDescription, _: unknown, scope: unknown) =>
        `${network.name} ${scope}`,
    };
    const policyConfig = Object.assign(new AccessControlConfig(), {
      wiredNetworksGroupOne: [new WiredNetworkDescription({ name: 'Office' })],
    });
    expect(format({ policyConfig }, networkFormatter, 'domain')).toEqual([
      [undefined, '.networks', 'Office domain'],
      ['.to-access', '.networks', 'entities-selection-enum.wired-networks.ALL'],
    ]);
  });

  it('shows the destination of a forwarded WAN port', () => {
    const policyConfig = Object.assign(new ForwardingPolicyConfig(), {
      sourceProtocolPortRange: ProtocolPortRange.fromValues(Protocol.TCP, 8080),
      destinationIpAddress: new IpSubnet('192.168.1.10'),
      destinationPort: 80,
    });
    expect(format({ action: PolicyActionEnum.FORWARD, policyConfig })).toEqual([
      [undefined, 'policies.section-condition.port-forwarding.label-wan-sources', From.INTERNET.getStr()],
      [undefined, 'policies.section-condition.port-forwarding.label-wan-port', `${Protocol.TCP.getStr()} 8080`],
      ['.to-reach', '.ip-address', '192.168.1.10'],
      [undefined, '.port', '80'],
    ]);
    expect(format({ action: PolicyActionEnum.FORWARD })).toEqual([]);
  });

  it('logs a rule that it cannot format and shows the policy type instead', () => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const policyConfig = accessControl({ destinationRuleTypes: undefined });
    expect(format({ policyConfig })).toEqual([[undefined, PolicyTypeEnum.CLIENT_TRAFFIC.getStr(), '-']]);
    expect(log).toHaveBeenCalledWith(expect.stringContaining('Error formatting policy rule:'));
  });
});
