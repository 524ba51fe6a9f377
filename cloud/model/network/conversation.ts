import type { ApiConfigAdvisorError } from '@common/wire/policies';

export interface Answer {
  message?: string;
  suggestion?: { policies: object[] };
  error?: ApiConfigAdvisorError;
}

export interface Exchange extends Answer {
  id: string;
  prompt: string;
}

/** What somebody has asked the configuration advisor of a site; the last answer comes after a while. */
export interface Conversation {
  exchanges: Exchange[];
  answerTime: number;
}
