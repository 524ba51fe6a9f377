import type { ApiConfigAdvisorError } from '@common/wire/policies';

export interface AdvisorResponse {
  message?: string;
  suggestion?: { policies: object[] };
  error?: ApiConfigAdvisorError;
}

export interface Exchange extends AdvisorResponse {
  id: string;
  prompt: string;
}

/** The user's conversation with the configuration advisor. The last response is withheld until `responseTime`. */
export interface Conversation {
  exchanges: Exchange[];
  responseTime: number;
}
