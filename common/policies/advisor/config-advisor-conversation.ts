import { describeError } from '@common/core/describe-error';
import { readEach } from '@common/core/lists';
import { Logger } from '@common/core/logger';

import type { PoliciesCommonData } from '../policies-common-data';
import { Policy } from '../policy';
import type { PolicyReply } from '../policy-reply';
import { ConfigAdvisorErrorEnum } from './config-advisor-error-enum';

interface SuggestionReply {
  policies?: PolicyReply[];
}

export interface ExchangeReply {
  id?: string;
  prompt?: string;
  message?: string;
  suggestion?: SuggestionReply;
  suggestionText?: string;
  error?: string;
}

export interface ConversationReply {
  isProcessing?: boolean;
  exchanges?: ExchangeReply[];
  maximumPromptLength?: number;
}

/**
 * The policies that the configuration advisor suggests in one response. The user can edit and remove them before
 * creating them.
 */
export class ConfigAdvisorSuggestion {
  policies: Policy[];
  /** Whether the user has changed the suggestion. If so, the next prompt includes the changed suggestion. */
  isEdited = false;
  error?: ConfigAdvisorErrorEnum;
  /** Whether a suggested policy can't be read, or has an unknown action or source. */
  readonly foundInvalidConfig: boolean;

  constructor({ policies = [] }: SuggestionReply = {}, common?: PoliciesCommonData, exchangeId = '') {
    this.policies = policies.flatMap((policy, index) =>
      readPolicy({ ...policy, id: policy?.id || `${exchangeId}_${index}` }, common),
    );
    this.foundInvalidConfig =
      this.policies.length < policies.length || !this.policies.every(policy => policy.hasValidCoreAttributes());
  }

  get isEmpty() {
    return !this.policies.length;
  }

  isValidConfiguration() {
    return this.policies.every(policy => policy.canSavePolicy());
  }

  updatePolicy(policy: Policy) {
    this.replace(this.policies.map(other => (other.id === policy.id ? policy : other)));
  }

  removePolicy(policy: Policy) {
    this.replace(this.policies.filter(({ id }) => id !== policy.id));
  }

  prepareData() {
    return { policies: this.policies.map(policy => policy.prepareData()) };
  }

  private replace(policies: Policy[]) {
    this.policies = policies;
    this.isEdited = true;
    this.error = undefined;
  }
}

/** A prompt of the user and the response of the configuration advisor. */
export class ConfigAdvisorExchange {
  readonly prompt: string;
  readonly message: string;
  readonly suggestion: ConfigAdvisorSuggestion;
  error?: ConfigAdvisorErrorEnum;

  constructor(
    { id, prompt, message = '', suggestion, suggestionText, error }: ExchangeReply,
    common?: PoliciesCommonData,
  ) {
    // the message can contain the raw suggestion instead of a text for the user
    const isSuggestionText = !suggestionText && message.startsWith('[') && message.endsWith(']');
    this.prompt = prompt ?? '';
    this.message = isSuggestionText ? '' : message.replace(/^\\|\\$/g, '').trim();
    this.suggestion = new ConfigAdvisorSuggestion(suggestion, common, id);
    const suggestionError = this.suggestion.foundInvalidConfig ? ConfigAdvisorErrorEnum.INVALID_SUGGESTION : undefined;
    this.error = error ? ConfigAdvisorErrorEnum.fromApiId(error) : suggestionError;
  }

  /**
   * Replaces a suggested policy with the edited one. Clears the error, because the user has corrected the suggestion.
   */
  updatePolicy(policy: Policy) {
    this.error = undefined;
    this.suggestion.updatePolicy(policy);
  }

  removePolicy(policy: Policy) {
    this.error = undefined;
    this.suggestion.removePolicy(policy);
  }
}

/** A conversation between the user and the configuration advisor. */
export class ConfigAdvisorConversation {
  static readonly defaultMaximumPromptLength = 5000;

  /** Whether the advisor is still working on the last prompt. */
  readonly isProcessing: boolean;
  readonly exchanges: ConfigAdvisorExchange[];
  readonly maximumPromptLength: number;

  constructor(reply: ConversationReply = {}, common?: PoliciesCommonData) {
    this.isProcessing = !!reply.isProcessing;
    this.exchanges = readEach(reply.exchanges, exchange => new ConfigAdvisorExchange(exchange, common));
    this.maximumPromptLength = reply.maximumPromptLength ?? ConfigAdvisorConversation.defaultMaximumPromptLength;
  }

  /**
   * Returns a copy of the conversation with the new prompt at the end. If there is an `error`, the prompt counts as
   * failed, otherwise as being processed.
   */
  static withPrompt(prompt: string, previous?: ConfigAdvisorConversation, error?: ConfigAdvisorErrorEnum) {
    const exchange = Object.assign(new ConfigAdvisorExchange({ prompt }), { error });
    return Object.assign(
      new ConfigAdvisorConversation({ isProcessing: !error, maximumPromptLength: previous?.maximumPromptLength }),
      { exchanges: [...(previous?.exchanges ?? []), exchange] },
    );
  }

  /**
   * The last exchange with suggested policies, which the user can edit. `undefined` while the advisor is processing a
   * prompt.
   */
  get activeExchange() {
    return this.isProcessing ? undefined : this.exchanges.findLast(({ suggestion }) => !suggestion.isEmpty);
  }
}

function readPolicy(policy: PolicyReply, common?: PoliciesCommonData) {
  try {
    return [new Policy(policy, common, true)];
  } catch (error) {
    new Logger().error(
      `Skipped an invalid suggested policy: ${JSON.stringify(policy, undefined, 2)} ${describeError(error)}`,
    );
    return [];
  }
}
