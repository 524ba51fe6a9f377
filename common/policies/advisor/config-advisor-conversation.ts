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

/** The policies that an answer suggests. A person can change and remove them before they are created. */
export class ConfigAdvisorSuggestion {
  policies: Policy[];
  /** The advisor is told of it with the next prompt. */
  isEdited = false;
  error?: ConfigAdvisorErrorEnum;
  /** Something in it could not be understood. */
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

/** What a person asked for, and the answer. */
export class ConfigAdvisorExchange {
  readonly prompt: string;
  readonly message: string;
  readonly suggestion: ConfigAdvisorSuggestion;
  error?: ConfigAdvisorErrorEnum;

  constructor(
    { id, prompt, message = '', suggestion, suggestionText, error }: ExchangeReply,
    common?: PoliciesCommonData,
  ) {
    // the suggestion itself, in place of a text for the person
    const isSuggestionText = !suggestionText && message.startsWith('[') && message.endsWith(']');
    this.prompt = prompt ?? '';
    this.message = isSuggestionText ? '' : message.replace(/^\\|\\$/g, '').trim();
    this.suggestion = new ConfigAdvisorSuggestion(suggestion, common, id);
    this.error = error
      ? ConfigAdvisorErrorEnum.fromApiId(error)
      : this.suggestion.foundInvalidConfig
        ? ConfigAdvisorErrorEnum.INVALID_SUGGESTION
        : undefined;
  }

  /** The person has seen to it. */
  updatePolicy(policy: Policy) {
    this.error = undefined;
    this.suggestion.updatePolicy(policy);
  }

  removePolicy(policy: Policy) {
    this.error = undefined;
    this.suggestion.removePolicy(policy);
  }
}

/** All that has been asked and answered since it began. */
export class ConfigAdvisorConversation {
  static readonly defaultMaximumPromptLength = 5000;

  /** The advisor still thinks about the last prompt. */
  readonly isProcessing: boolean;
  readonly exchanges: ConfigAdvisorExchange[];
  readonly maximumPromptLength: number;

  constructor(reply: ConversationReply = {}, common?: PoliciesCommonData) {
    this.isProcessing = !!reply.isProcessing;
    this.exchanges = readEach(reply.exchanges, exchange => new ConfigAdvisorExchange(exchange, common));
    this.maximumPromptLength = reply.maximumPromptLength ?? ConfigAdvisorConversation.defaultMaximumPromptLength;
  }

  /** The same with a prompt that has been sent, or that got no answer. */
  static withPrompt(prompt: string, former?: ConfigAdvisorConversation, error?: ConfigAdvisorErrorEnum) {
    const exchange = Object.assign(new ConfigAdvisorExchange({ prompt }), { error });
    return Object.assign(
      new ConfigAdvisorConversation({ isProcessing: !error, maximumPromptLength: former?.maximumPromptLength }),
      { exchanges: [...(former?.exchanges ?? []), exchange] },
    );
  }

  /** The one whose suggestion the person works on: the last that has any. */
  get activeExchange() {
    return this.isProcessing ? undefined : this.exchanges.findLast(({ suggestion }) => !suggestion.isEmpty);
  }
}

function readPolicy(policy: PolicyReply, common?: PoliciesCommonData) {
  try {
    return [new Policy(policy, common, true)];
  } catch (error) {
    new Logger().error(
      `A suggested policy can't be read: ${JSON.stringify(policy, undefined, 2)} ${describeError(error)}`,
    );
    return [];
  }
}
