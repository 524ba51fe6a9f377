import type { AdvisorResponse, Exchange } from './conversation';
import { type Client, clientNameOf, type Network } from './network';
import { policyTypeOf } from './policies';
import {
  ApiApplicationCategory as Category,
  ApiConfigAdvisorError,
  ApiEntitiesSelection,
  ApiPolicyAction as Action,
  ApiPolicyDestinationRuleType as Destination,
  ApiPolicySourceRuleType as Source,
  ApiPortForwardingProtocol as Protocol,
} from '@common/wire/policies';

/** How the advisor responds. `normal` evaluates the prompt, the others simulate a refusal or unusable suggestions. */
export const ADVISOR_MODES = ['normal', 'filtered', 'incomplete', 'unknown'] as const;
export type AdvisorMode = (typeof ADVISOR_MODES)[number];

const SERVICES: [RegExp, number][] = [
  [/\bssh\b/i, 22],
  [/\bhttps\b/i, 443],
  [/\bhttp\b/i, 80],
  [/\brdp\b/i, 3389],
];
const TOPICS: [RegExp, Category[]][] = [
  [/gam(es?|ing)|spiel/i, [Category.Gaming]],
  [/film|video|stream/i, [Category.Streaming]],
  [/social/i, [Category.SocialNetwork]],
  [/inappropriate|adult|unangemessen/i, [Category.AdultContent, Category.ExplicitContent, Category.MaliciousAndRisk]],
];
const FORWARD = /forward|weiterleit/i;
const IP_ADDRESS = /\b\d{1,3}(\.\d{1,3}){3}\b/g;
const MAC_ADDRESS = /\b([\da-f]{2}[:-]){5}[\da-f]{2}\b/gi;
const TIME =
  /\b(\d{1,2}(:\d\d)? ?([ap]\.?m\b|o.clock|uhr)|\d{1,2}:\d\d|(nights?|evenings?|mornings?|afternoons?|noon|weekends?|weekdays?|(mon|tues|wednes|thurs|fri|satur|sun)days?|nachts?|abends?|morgens?)\b)/i;

/** Suggests policies for the keywords in the prompt. If `previous` ended with a question, the prompt can answer it. */
export function respond(network: Network, prompt: string, mode: AdvisorMode, previous?: Exchange): AdvisorResponse {
  if (mode === 'filtered') return { error: ApiConfigAdvisorError.InvalidPrompt };
  if (mode === 'unknown')
    return {
      suggestion: {
        policies: [
          { name: prompt.slice(0, 48), isEnabled: true, action: 'unknownAction', sourceRuleType: 'unknownSource' },
        ],
      },
    };
  const text = withAddresses(network, prompt);
  const time = TIME.exec(text.replace(IP_ADDRESS, '').replace(MAC_ADDRESS, ''))?.[0];
  const schedule = network.schedules.find(({ name }) => text.toLowerCase().includes(name.toLowerCase()));
  const suggestions = suggest(network, text);
  if (!suggestions.length && previous && !previous.suggestion && !previous.error)
    return respond(network, `${previous.prompt} ${prompt}`, mode);
  const policies = suggestions.map(policy => ({
    name: prompt.slice(0, 48),
    isEnabled: true,
    ...(policy.action !== Action.Forward && schedule && { scheduleId: schedule.id }),
    ...withType(policy),
  }));
  if (time && !schedule && policies.some(({ action }) => action !== Action.Forward)) {
    const names = network.schedules.map(({ name }) => `“${name}”`).join(', ');
    return {
      message: `When is “${time}”? ${names ? `Name one of your schedules: ${names}.` : 'You have no schedule yet.'} You can make another under “Schedules”.`,
    };
  }
  if (!policies.length)
    return {
      message:
        'I can suggest policies about applications, networks, clients and forwarded ports. What should be allowed or blocked?',
    };
  if (mode === 'incomplete')
    return {
      suggestion: {
        policies: policies.map(policy => ({
          ...policy,
          networksSelection: { selection: ApiEntitiesSelection.Specific, specificEntityIds: [] },
        })),
      },
    };
  return { message: 'This is what I suggest. Look it over before you create it.', suggestion: { policies } };
}

export type Suggestion = Parameters<typeof policyTypeOf>[0] & Record<string, unknown>;

/** Adds the policy type if it is missing. */
export const withType = (policy: Suggestion) => ({ policyType: policyTypeOf(policy), ...policy });

/**
 * Replaces client names in the prompt by addresses. Uses the IP address if the client is a destination or the prompt is
 * about port forwarding, and otherwise the MAC address.
 */
function withAddresses({ clients }: Network, prompt: string): string {
  if (!clients.length) return prompt;
  const byName = new Map(clients.map(client => [clientNameOf(client).toLowerCase(), client]));
  // match the longest names first, because a name can be contained in another one
  const names = [...byName.keys()].sort((a, b) => b.length - a.length).map(escapeForRegExp);
  const mention = new RegExp(`(\\b(?:to|access|accessing|reach) (?:the )?)?(?<!\\w)(${names.join('|')})(?!\\w)`, 'gi');
  return prompt.replace(mention, (_, target: string | undefined, name: string) => {
    const { ipAddress, macAddress } = byName.get(name.toLowerCase()) as Client;
    return (target ?? '') + (target || FORWARD.test(prompt) ? ipAddress : macAddress);
  });
}

const escapeForRegExp = (text: string) => text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&');

function suggest(network: Network, prompt: string): Suggestion[] {
  const address = prompt.match(IP_ADDRESS)?.[0];
  const port = SERVICES.find(([word]) => word.test(prompt))?.[1] ?? Number(/port (\d+)/i.exec(prompt)?.[1] ?? 0);
  const ports = port
    ? {
        useDestinationProtocolPortRanges: true,
        destinationProtocolPortRanges: [{ protocol: Protocol.Tcp, portRangeStart: port, portRangeEnd: port }],
      }
    : {};
  const networksSelection = selectNetworks(network, prompt);
  const fromNetworks = { sourceRuleType: Source.Network, networksSelection };
  const specificMacAddresses = (prompt.match(MAC_ADDRESS) ?? []).map(address => address.toLowerCase());
  const toAddress = address && {
    destinationRuleTypes: [Destination.IpSubnet],
    destinationIpSubnets: [{ network: address, netmask: '255.255.255.255' }],
  };

  if (FORWARD.test(prompt) && address && port) {
    const sourceProtocolPortRange = { protocol: Protocol.Tcp, portRangeStart: port, portRangeEnd: port };
    return [
      {
        action: Action.Forward,
        sourceRuleType: Source.Internet,
        sourceProtocolPortRange,
        destinationRuleTypes: [Destination.IpAddress],
        destinationIpAddress: address,
        ...ports,
      },
    ];
  }
  const applicationCategories = TOPICS.flatMap(([word, categories]) => (word.test(prompt) ? categories : []));
  if (applicationCategories.length)
    return [
      {
        action: Action.Block,
        ...fromNetworks,
        destinationRuleTypes: [Destination.Internet],
        useApplicationCategories: true,
        applicationCategories,
      },
    ];
  if (specificMacAddresses.length || toAddress) {
    const clientsSelection = specificMacAddresses.length
      ? { selection: ApiEntitiesSelection.Specific, specificMacAddresses }
      : { selection: ApiEntitiesSelection.All };
    return [
      {
        action: /block|no /i.test(prompt) ? Action.Block : Action.Allow,
        sourceRuleType: Source.Clients,
        clientsSelection,
        ...(toAddress ?? { destinationRuleTypes: [Destination.Internet] }),
        ...ports,
      },
    ];
  }
  if (/restrict|only/i.test(prompt))
    return [{ action: Action.Restrict, ...fromNetworks, destinationRuleTypes: [Destination.Internet] }];
  if (/enable|disable|switch|close|open/i.test(prompt))
    return [{ action: /disable|off|close/i.test(prompt) ? Action.Deactivate : Action.Activate, ...fromNetworks }];
  return [];
}

/** Selects the networks that the prompt mentions, by name or as "guest". If it mentions none, selects all networks. */
function selectNetworks(network: Network, prompt: string) {
  const names = [...network.wireless.map(({ id, settings }) => ({ id, name: settings.networkName }))];
  const isMentioned = ({ name }: { name: string }) =>
    prompt.toLowerCase().includes(name.toLowerCase()) || (/guest|gast/i.test(prompt) && /guest/i.test(name));
  const specificEntityIds = names.filter(isMentioned).map(({ id }) => id);
  return {
    selection: specificEntityIds.length ? ApiEntitiesSelection.Specific : ApiEntitiesSelection.All,
    specificEntityIds,
  };
}
