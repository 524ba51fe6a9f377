import type { HttpErrorResponse } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';
import { map, Observable, throwError } from 'rxjs';

import type { PoliciesCommonData } from '../policies-common-data';
import { ConfigAdvisorConversation, ConfigAdvisorSuggestion, ConversationReply } from './config-advisor-conversation';

export interface Prompt {
  prompt: string;
  isNewConversation: boolean;
  suggestion?: ConfigAdvisorSuggestion;
}

const RESPONSE_TIMEOUT_MS = 40_000;

@Injectable({ providedIn: 'root' })
export class ConfigAdvisorDatasource extends RestDatasource<ConfigAdvisorConversation> {
  protected readonly resourcePath = 'configAdvisor';
  protected readonly objectType = ConfigAdvisorConversation;
  protected override readonly periodMs = 1_000;
  /** The entities that the suggested policies refer to. */
  private common?: PoliciesCommonData;

  /** Sends a prompt. The request is never retried automatically, because the advisor would respond twice. */
  submitPrompt(
    { prompt, isNewConversation, suggestion }: Prompt,
    common: PoliciesCommonData,
  ): Observable<ConfigAdvisorConversation> {
    this.common = common;
    const body = {
      prompt,
      isNewConversation,
      ...(suggestion?.isEdited && { modifiedSuggestion: suggestion.prepareData() }),
    };
    // no error message here: the conversation shows the failure
    const fail = (error: HttpErrorResponse) => throwError(() => error);
    return this.executeAction<ConversationReply>(
      { prepareData: () => body },
      { timeoutMs: RESPONSE_TIMEOUT_MS, isIdempotent: false, kind: 'query' },
      fail,
    ).pipe(map(reply => this.newResponseType(reply)));
  }

  /** Polls the conversation without emitting the cached one first. */
  pollWithoutCache() {
    this.emptyCache();
    return this.getPeriodicallyNonNull();
  }

  protected override newResponseType(body: unknown) {
    const reply = body as ConversationReply | null;
    // such a response would delete the displayed conversation, including the user's prompt
    if (!reply?.exchanges) throw new Error('The response contains no exchanges');
    return new ConfigAdvisorConversation(reply, this.common);
  }
}
