import { isIPv4 } from 'node:net';
import type { AdvisorResponse, Exchange } from './conversation';
import { clientNameOf, type Network } from './network';
import { policyTypeOf } from './policies';
import { ApiNetworkType } from '@common/wire/networks';
import {
  ApiApplicationCategory as Category,
  ApiConfigAdvisorError,
  ApiEntitiesSelection as Selection,
  ApiPolicyAction as Action,
  ApiPolicyDestinationRuleType as Destination,
  ApiPolicySourceRuleType as Source,
  ApiPortForwardingProtocol as Protocol,
} from '@common/wire/policies';

/** How the advisor responds. `normal` evaluates the prompt, the others simulate a refusal or unusable suggestions. */
export const ADVISOR_MODES = ['normal', 'filtered', 'incomplete', 'unknown'] as const;
export type AdvisorMode = (typeof ADVISOR_MODES)[number];

const HELP = `What should be allowed or blocked? This demonstration only understands English sentences such as:
• No games
• Allow clients to access 192.168.1.100 using HTTPS
• Restrict clients to only access the internet
• Close the Wi-Fi
• Forward port 443 to 192.168.1.100
You can also name guests, a client or a wireless network. If you have a schedule called “Night”, you can add “at night”.`;

const ACTIONS = new Map([
  ['no', Action.Block],
  ['block', Action.Block],
  ['allow', Action.Allow],
  ['restrict', Action.Restrict],
  ['open', Action.Activate],
  ['enable', Action.Activate],
  ['close', Action.Deactivate],
  ['disable', Action.Deactivate],
  ['forward', Action.Forward],
]);
const APPLICATIONS = new Map([
  ['games', [Category.Gaming]],
  ['video streaming', [Category.Streaming]],
  ['social media', [Category.SocialNetwork]],
  ['social networks', [Category.SocialNetwork]],
  ['inappropriate content', [Category.AdultContent, Category.ExplicitContent, Category.MaliciousAndRisk]],
]);
/** The sentences that the advisor understands, without the time at their end. */
const SENTENCES = [
  new RegExp(`^(?<verb>no|block|allow) (?<what>${[...APPLICATIONS.keys()].join('|')})(?: for (?<who>.+))?$`, 'i'),
  /^(?<verb>block|allow) (?<who>.+?)(?: (?:from accessing|to access) (?<what>.+?)(?: using (?<service>.+))?)?$/i,
  /^(?<verb>restrict) (?<who>.+) to only access (?<what>.+)$/i,
  /^(?<verb>open|enable|close|disable) (?<who>.+?)(?: all day)?$/i,
  /^(?<verb>forward) (?<service>.+) to (?<what>.+)$/i,
];
const PORTS = new Map([
  ['ssh', 22],
  ['http', 80],
  ['https', 443],
  ['rdp', 3389],
]);
const MAC_ADDRESS = /^([\da-f]{2}:){5}[\da-f]{2}$/;
const CLOCK = String.raw`\d{1,2}(?::\d\d)?(?: ?[ap]m)?`;
const TIME = new RegExp(`^(${CLOCK})(?: (?:to|until|and) ${CLOCK})?$`, 'i');

/**
 * Suggests a policy if the advisor understands the whole prompt. Otherwise, says what it can do. If the prompt is only
 * the name of a schedule, adds that schedule to the previous prompt.
 */
export function respond(network: Network, prompt: string, mode: AdvisorMode, previous?: Exchange): AdvisorResponse {
  if (mode === 'filtered') return { error: ApiConfigAdvisorError.InvalidPrompt };
  if (mode === 'unknown')
    return {
      suggestion: {
        policies: [
          { name: shorten(prompt), isEnabled: true, action: 'unknownAction', sourceRuleType: 'unknownSource' },
        ],
      },
    };
  const scheduleNamed = (words: string) => network.schedules.find(schedule => isSame(schedule.name, words));
  const answer = scheduleNamed(prompt.replace(/^(at|on|during) /i, ''));
  const text = (answer && previous ? previous.prompt : prompt).replace(/[.!]$/, '');
  const [, start = text, preposition = '', when = ''] =
    /^(.+) (at|on|during|from|after|before|between) (.+)$/i.exec(text) ?? [];
  const time = TIME.exec(when)?.[1];
  const schedule = /^(at|on|during)$/i.test(preposition) ? scheduleNamed(when) : undefined;
  const request = time || schedule ? start : text;
  const suggestion = suggest(network, request);
  const scheduleId = (answer ?? schedule)?.id;
  if (!suggestion || (suggestion.action === Action.Forward && (time || scheduleId))) return { message: HELP };
  if (time && !scheduleId) {
    const names = network.schedules.map(one => `“${one.name}”`).join(', ');
    const answers = names
      ? `Name one of your schedules: ${names}. You can make another under “Schedules”.`
      : 'You have no schedule yet. You can make one under “Schedules”.';
    return { message: `When is “${time}”? ${answers}` };
  }
  const name = shorten(answer ? request : prompt);
  const policy = { name, isEnabled: true, ...(scheduleId && { scheduleId }), ...withType(suggestion) };
  const networksSelection = { selection: Selection.Specific, specificEntityIds: [] };
  return {
    message: 'This is what I suggest. Look it over before you create it.',
    suggestion: { policies: [mode === 'incomplete' ? { ...policy, networksSelection } : policy] },
  };
}

/** Shortens a text to the maximum length of a policy name. */
const shorten = (text: string) => (text.length > 48 ? `${text.slice(0, 47)}…` : text);

export type Suggestion = Parameters<typeof policyTypeOf>[0] & Record<string, unknown>;

/** Adds the policy type if it is missing. */
export const withType = (policy: Suggestion) => ({ policyType: policyTypeOf(policy), ...policy });

const withoutArticle = (words: string) => words.replace(/^(?:(?:the|all|my|client|server|IP) )+/i, '').toLowerCase();
const isSame = (name: string, words: string) =>
  [words.toLowerCase(), withoutArticle(words)].includes(name.toLowerCase());

/** Returns the policy for a request, or undefined if a part of it is unknown or no policy can express it. */
function suggest({ clients, wired, wireless }: Network, request: string): Suggestion | undefined {
  const words = SENTENCES.map(sentence => sentence.exec(request)).find(match => match)?.groups;
  if (!words) return undefined;
  const { verb, who = 'networks', what = 'the internet', service = '' } = words;
  const action = ACTIONS.get(verb.toLowerCase())!;

  const port = PORTS.get(service.toLowerCase()) ?? Number(/^port (\d+)$/i.exec(service)?.[1]);
  if (service && !(port > 0 && port <= 65_535)) return undefined;
  const sourceProtocolPortRange = { protocol: Protocol.Tcp, portRangeStart: port, portRangeEnd: port };
  const ports = service && {
    useDestinationProtocolPortRanges: true,
    destinationProtocolPortRanges: [sourceProtocolPortRange],
  };

  const target = withoutArticle(what);
  const address = isIPv4(target) ? target : clients.find(client => isSame(clientNameOf(client), what))?.ipAddress;
  if (action === Action.Forward)
    return address === undefined
      ? undefined
      : {
          action,
          sourceRuleType: Source.Internet,
          sourceProtocolPortRange,
          destinationRuleTypes: [Destination.IpAddress],
          destinationIpAddress: address,
          ...ports,
        };
  const applicationCategories = APPLICATIONS.get(target);
  const destinationIpSubnets = address
    ? [{ network: address, netmask: '255.255.255.255' }]
    : wired.flatMap(({ settings: { dhcpScope } }) =>
        target === 'networks' && dhcpScope?.network ? { network: dhcpScope.network, netmask: dhcpScope.netmask } : [],
      );
  if (!applicationCategories && !destinationIpSubnets.length && target !== 'internet') return undefined;

  if (applicationCategories && (action === Action.Restrict || service)) return undefined;

  const isOnOffAction = action === Action.Activate || action === Action.Deactivate;
  // these policies only apply to wireless networks
  const isForWireless = isOnOffAction || !!applicationCategories;
  const source = withoutArticle(who);
  const isForGuests = /^guests?( networks?| wi-?fi)?$/.test(source);
  const isForAll =
    (isForWireless && /^(wireless networks|wi-?fi)$/.test(source)) ||
    (!isOnOffAction && /^(networks|clients|everybody)$/.test(source));
  const networkName = who.replace(/ (network|wi-?fi)$/i, '');
  const specificEntityIds = wireless
    .filter(({ settings }) =>
      isForGuests
        ? settings.type === ApiNetworkType.Guest
        : isSame(settings.networkName, who) || isSame(settings.networkName, networkName),
    )
    .map(({ id }) => id);
  const specificMacAddresses = MAC_ADDRESS.test(source)
    ? [source]
    : clients.filter(client => isSame(clientNameOf(client), who)).map(({ macAddress }) => macAddress);
  if (!isForAll && !specificEntityIds.length && !specificMacAddresses.length) return undefined;

  const isForNetworks = specificEntityIds.length > 0 || (isForAll && isForWireless);
  if (isForWireless && !isForNetworks) return undefined;
  // policies can allow networks to use applications, but not to access destinations
  if (isForNetworks && action === Action.Allow && !applicationCategories) return undefined;
  const selection = isForAll ? Selection.All : Selection.Specific;
  return {
    action,
    ...(isForNetworks
      ? { sourceRuleType: Source.Network, networksSelection: { selection, specificEntityIds } }
      : { sourceRuleType: Source.Clients, clientsSelection: { selection, specificMacAddresses } }),
    ...(!isOnOffAction && {
      destinationRuleTypes: [destinationIpSubnets.length ? Destination.IpSubnet : Destination.Internet],
      destinationIpSubnets,
    }),
    ...(applicationCategories && { useApplicationCategories: true, applicationCategories }),
    ...ports,
  };
}
