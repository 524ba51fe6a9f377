import { isAbsent } from '@common/core/comparators';
import type { IpSubnetBody } from '@common/core/ip-subnet';
import type { NamedRecord } from '@common/core/named-entity';
import { memberOf } from '@common/wire/member-of';
import {
  ApiEntitiesSelection,
  ApiPolicyDestinationRuleType as Destination,
  ApiPolicySourceRuleType as Source,
  ApiPolicyType,
} from '@common/wire/policies';

export interface NetworksSelectionBody {
  selection?: string;
  specificEntityIds?: string[];
}

export interface ClientsSelectionBody {
  selection?: string;
  specificMacAddresses?: string[];
}

export interface ProtocolPortsBody {
  protocol?: string;
  portRangeStart?: number;
  portRangeEnd?: number;
}

/** The rule of a policy in requests and responses. The action and the rule types determine which fields are used. */
export interface PolicyRuleBody {
  sourceRuleType?: string;
  clientsSelection?: ClientsSelectionBody;
  networksSelection?: NetworksSelectionBody;
  sourceIpSubnets?: IpSubnetBody[];
  sourceIpAddresses?: string[];
  sourceProtocolPortRange?: ProtocolPortsBody;
  destinationRuleTypes?: string[];
  destinationDomains?: string[];
  destinationIpAddress?: string;
  destinationIpSubnets?: IpSubnetBody[];
  destinationServiceIds?: string[];
  destinationWiredNetworksSelection?: NetworksSelectionBody;
  useApplicationCategories?: boolean;
  applicationCategories?: string[];
  useDestinationProtocolPortRanges?: boolean;
  destinationProtocolPortRanges?: ProtocolPortsBody[];
}

export interface PolicyBody extends PolicyRuleBody, NamedRecord {
  isEnabled?: boolean;
  action?: string;
  policyType?: string;
  scheduleId?: string;
  clientMacAddresses?: string[];
  wiredNetworkIds?: string[];
  destinationWiredNetworkIds?: string[];
}

export interface PolicyReply extends PolicyBody {
  displayedPriority?: number;
  status?: string;
  networkIds?: string[];
  /** The ports of a rule that an older version created. */
  protocol?: string;
  sourcePortRangeStart?: number;
  sourcePortRangeEnd?: number;
  destinationPortRangeStart?: number;
  destinationPortRangeEnd?: number;
}

/** Converts a policy of any version to the current format. Omits keys without a value. */
export function toCurrentFormat(reply: PolicyReply): PolicyReply {
  const present: PolicyReply = Object.fromEntries(Object.entries(reply).filter(([, value]) => !isAbsent(value)));
  return [getPorts, getRuleTypes, getClients].reduce(
    (policy, getFields) => ({ ...policy, ...getFields(policy) }),
    present,
  );
}

function getPorts(reply: PolicyReply): PolicyRuleBody {
  const {
    sourceProtocolPortRange,
    sourcePortRangeStart,
    sourcePortRangeEnd,
    destinationPortRangeStart,
    destinationPortRangeEnd,
  } = reply;
  const protocol = reply.protocol ?? sourceProtocolPortRange?.protocol;
  const toRange = (portRangeStart?: number, portRangeEnd?: number) =>
    portRangeStart && portRangeEnd ? { protocol, portRangeStart, portRangeEnd } : undefined;
  const source = sourceProtocolPortRange ? undefined : toRange(sourcePortRangeStart, sourcePortRangeEnd);
  const destination = reply.useDestinationProtocolPortRanges
    ? undefined
    : toRange(destinationPortRangeStart, destinationPortRangeEnd);
  return {
    ...(source && { sourceProtocolPortRange: source }),
    ...(destination && { useDestinationProtocolPortRanges: true, destinationProtocolPortRanges: [destination] }),
  };
}

/** Adds missing source and destination types. In older versions, the policy type determined them. */
function getRuleTypes({
  policyType,
  sourceRuleType,
  sourceIpAddresses,
  sourceIpSubnets,
  destinationRuleTypes = [],
}: PolicyReply): PolicyRuleBody {
  const withDestinations = (...types: Destination[]) => [...new Set([...destinationRuleTypes, ...types])];
  if (policyType === ApiPolicyType.Traffic) {
    const isNew = sourceRuleType && !memberOf(Source, sourceRuleType);
    const newTypes = destinationRuleTypes.filter(type => !memberOf(Destination, type));
    return {
      sourceRuleType: isNew ? sourceRuleType : Source.Network,
      destinationRuleTypes: [Destination.Internet, ...newTypes],
      useApplicationCategories: true,
    };
  }
  if (sourceRuleType) return sourceRuleType === Source.WiredNetwork ? { sourceRuleType: Source.Network } : {};
  switch (policyType) {
    case ApiPolicyType.Network:
      return { sourceRuleType: Source.Network };
    case ApiPolicyType.NetworkRouting:
      return { sourceRuleType: Source.Network, destinationRuleTypes: withDestinations(Destination.WiredNetwork) };
    case ApiPolicyType.ClientTraffic:
      return {
        sourceRuleType: Source.Clients,
        destinationRuleTypes: withDestinations(Destination.Domains, Destination.IpSubnet),
      };
    case ApiPolicyType.PortForwarding:
      return {
        destinationRuleTypes: withDestinations(Destination.IpAddress),
        // the API has no source type for single addresses. `INTERNET` would be wrong: it would open the port to everyone
        ...(!sourceIpAddresses?.length && {
          sourceRuleType: sourceIpSubnets?.length ? Source.IpSubnet : Source.Internet,
        }),
      };
    default:
      return {};
  }
}

function getClients({ sourceRuleType, clientsSelection, clientMacAddresses }: PolicyReply): PolicyRuleBody {
  if (clientsSelection) return {};
  if (sourceRuleType === Source.AllClients)
    return { sourceRuleType: Source.Clients, clientsSelection: { selection: ApiEntitiesSelection.All } };
  if (sourceRuleType !== Source.ClientMacAddresses) return {};
  return {
    sourceRuleType: Source.Clients,
    clientsSelection: { selection: ApiEntitiesSelection.Specific, specificMacAddresses: clientMacAddresses ?? [] },
  };
}
