import { IpSubnet } from '@common/core/ip-subnet';

import { PolicyDestinationRuleTypeEnum } from './policy-destination-rule-type-enum';
import type { PolicyRuleBody } from './policy-reply';
import { PolicySourceRule } from './policy-source-rule';
import { PolicySourceRuleTypeEnum } from './policy-source-rule-type-enum';
import type { PortForwardingProtocolEnum } from './port-forwarding-protocol-enum';
import { ProtocolPortRange } from './protocol-port-range';

/**
 * The rule of a policy that forwards a port of the WAN, or a range of ports, to a device in the LAN. Without arguments,
 * the constructor creates the defaults of a new policy.
 */
export class ForwardingPolicyConfig {
  readonly destinationRuleTypes = [PolicyDestinationRuleTypeEnum.IP_ADDRESS];
  sourceProtocolPortRange: ProtocolPortRange;
  remoteSources: PolicySourceRule;
  destinationIpAddress: IpSubnet;
  /** The port in the LAN. For a port range, its first port. */
  destinationPort: number;

  constructor(rule: PolicyRuleBody = {}, sourceRuleType = PolicySourceRuleTypeEnum.INTERNET) {
    this.sourceProtocolPortRange = new ProtocolPortRange(rule.sourceProtocolPortRange);
    this.remoteSources = new PolicySourceRule(rule, sourceRuleType, 'single');
    this.destinationIpAddress = new IpSubnet(rule.destinationIpAddress);
    this.destinationPort = rule.destinationProtocolPortRanges?.at(0)?.portRangeStart ?? 0;
  }

  /** Whether the given ports overlap with the WAN ports of this rule. */
  isOverlapping(protocol: PortForwardingProtocolEnum | undefined, start: number, end?: number) {
    return this.sourceProtocolPortRange.isOverlapping(protocol, start, end);
  }

  prepareData(): PolicyRuleBody {
    const { start, end } = this.sourceProtocolPortRange.portRange;
    const source = this.sourceProtocolPortRange.prepareData();
    return {
      ...this.remoteSources.prepareData(),
      sourceProtocolPortRange: source,
      destinationRuleTypes: this.destinationRuleTypes.map(type => String(type.getApiId())),
      destinationIpAddress: this.destinationIpAddress.toString(),
      useDestinationProtocolPortRanges: true,
      destinationProtocolPortRanges: [
        {
          protocol: source.protocol,
          portRangeStart: this.destinationPort,
          portRangeEnd: this.destinationPort + end - start,
        },
      ],
    };
  }
}
