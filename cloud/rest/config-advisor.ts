/** Endpoints of the configuration advisor, which suggests policies for the user's prompts. */
import { randomUUID } from 'node:crypto';
import Type from 'typebox';
import { ApiSitePermission } from '@common/wire/access';
import { nowInSeconds } from '../model/alerts';
import { respond, type Suggestion, withType } from '../model/network/advisor';
import type { Conversation } from '../model/network/conversation';
import type { Site } from '../model/sites';
import type { Rest } from './rest';

/**
 * The same constant bounds the request schema and is sent to the client as maximumPromptLength, so
 * the limit that the client sees and the limit that the schema enforces can't drift apart.
 */
const MAX_PROMPT = 5000;
const Prompt = Type.Object({
  prompt: Type.String({ minLength: 1, maxLength: MAX_PROMPT }),
  isNewConversation: Type.Boolean(),
  modifiedSuggestion: Type.Optional(Type.Object({ policies: Type.Array(Type.Record(Type.String(), Type.Unknown())) })),
});

/**
 * An answer is computed in full when the prompt is posted, then stored on the site's network with
 * the time from which it may be shown. No timer runs: conversationRecord compares that time with
 * the clock on each request and withholds the answer until then.
 */
export function configAdvisor(rest: Rest): void {
  const permission = ApiSitePermission.ConfigAdvisorExecuteAll;

  rest.site.get('configAdvisor', ({ site }) => conversationRecord(site.network.conversation));

  rest.site.post('configAdvisor', { permission, body: Prompt }, ({ cloud, site, body }) => {
    const { advisorMode, advisorSeconds } = cloud.settings;
    // A new conversation starts from an empty list, so respond gets no previous exchange and the
    // old exchanges are dropped when the conversation is replaced below.
    const exchanges = body.isNewConversation ? [] : (site.network.conversation?.exchanges ?? []);
    // This has to run before respond. It changes the stored exchange objects, which the exchanges
    // list shares, so the advisor sees the user's edited policies in the previous exchange.
    rememberChanges(site, body.modifiedSuggestion);
    const exchange = {
      id: randomUUID(),
      prompt: body.prompt,
      ...respond(site.network, body.prompt, advisorMode, exchanges.at(-1)),
    };
    site.network.conversation = { exchanges: [...exchanges, exchange], responseTime: nowInSeconds() + advisorSeconds };
    return conversationRecord(site.network.conversation);
  });

  rest.site.delete('configAdvisor', { permission }, ({ site }) => {
    site.network.conversation = undefined;
  });
}

/** Stores the changes that the user made to the last suggestion. */
function rememberChanges({ network }: Site, suggestion?: { policies: object[] }): void {
  // The last exchange may hold no suggestion, so the search goes back to the latest one that does.
  // Without such an exchange, or without a modified suggestion in the request, nothing changes.
  const last = network.conversation?.exchanges.findLast(exchange => exchange.suggestion);
  if (last && suggestion) last.suggestion = { policies: (suggestion.policies as Suggestion[]).map(withType) };
}

function conversationRecord(conversation?: Conversation): object {
  // With a response time of 100, the conversation is processing at 99 and done at 100. A delay of
  // 0 seconds therefore shows the answer at once.
  const isProcessing = !!conversation && nowInSeconds() < conversation.responseTime;
  // While processing, the newest exchange is cut down to its id and prompt. Earlier exchanges keep
  // their answers.
  const exchanges = (conversation?.exchanges ?? []).map((exchange, index, all) =>
    isProcessing && index === all.length - 1 ? { id: exchange.id, prompt: exchange.prompt } : exchange,
  );
  return { isProcessing, exchanges, maximumPromptLength: MAX_PROMPT };
}
