import { computed, inject, Injectable, OnDestroy, signal } from '@angular/core';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { DependenciesService } from '@common/forms/dependencies.service';
import { BehaviorSubject, concat, finalize, first, map, of, Subject, switchMap, takeUntil, takeWhile } from 'rxjs';

import { PolicyForm } from '../forms/policy-form';
import { PoliciesDatasource } from '../policies.datasource';
import type { Policy } from '../policy';
import type { PolicyContainer } from '../policy-container';
import {
  ConfigAdvisorConversation,
  ConfigAdvisorExchange,
  ConfigAdvisorSuggestion,
} from './config-advisor-conversation';
import { ConfigAdvisorErrorEnum } from './config-advisor-error-enum';
import { ConfigAdvisorDatasource, Prompt } from './config-advisor.datasource';

const STILL_PROCESSING_MS = 10_000;

/**
 * Manages a conversation with the configuration advisor, in which the user describes the desired policies in plain
 * words. The conversation ends when its pages are closed.
 */
@Injectable()
export class ConfigAdvisorService implements OnDestroy {
  private readonly configAdvisorDatasource = inject(ConfigAdvisorDatasource);
  private readonly policiesDatasource = inject(PoliciesDatasource);
  private readonly dependenciesService = inject(DependenciesService);
  private readonly logger = inject(Logger);
  /** Cancels the current request. */
  private readonly cancelled = new Subject<void>();
  private readonly conversation = signal<ConfigAdvisorConversation | undefined>(undefined);
  private isNextPromptNew = true;
  /**
   * True while the last conversation is being deleted. The next prompt has to wait: otherwise, it would be deleted as
   * well.
   */
  private readonly isDeletingConversation = new BehaviorSubject(false);
  /**
   * The site's policies at the time of the last prompt. They are needed to validate the suggested policies, for example
   * to find ports that are already in use.
   */
  private container?: PolicyContainer;
  private stillProcessingTimer?: ReturnType<typeof setTimeout>;

  readonly exchanges = computed(() => this.conversation()?.exchanges ?? []);
  readonly isProcessing = computed(() => !!this.conversation()?.isProcessing);
  /** Whether the next response takes so long that the page displays a message about it. */
  readonly isStillProcessing = signal(false);
  /**
   * The exchange whose suggested policies the user can edit. Stays the same if the user removes all of these policies,
   * because the next prompt has to inform the advisor about the removals.
   */
  private readonly active = computed(() => this.conversation()?.activeExchange);
  readonly canShowPromptSuggestions = computed(
    () => !this.isProcessing() && (this.exchanges().at(-1)?.suggestion.isEmpty ?? true),
  );

  ngOnDestroy() {
    clearTimeout(this.stillProcessingTimer);
    this.cancelled.next();
  }

  get activeExchange() {
    return this.active();
  }

  /** Sends a prompt to the advisor. Returns false if the last one is still being processed. */
  getSuggestion(prompt: string): boolean {
    if (this.isProcessing()) return false;
    const previous = this.conversation();
    const isNewConversation = this.isNextPromptNew;
    const suggestion = this.activeExchange?.suggestion;
    this.isNextPromptNew = false;
    this.conversation.set(ConfigAdvisorConversation.withPrompt(prompt, previous));
    this.isStillProcessing.set(false);
    this.restartStillProcessingTimer();
    const submit = (container: PolicyContainer) =>
      this.submitPrompt({ prompt, isNewConversation, suggestion }, container).pipe(
        map(response => ({ response, container })),
      );
    const reportFailure = (error: unknown) => {
      this.logger.error(`Failed to obtain suggestions ${describeError(error)}`);
      // the advisor may not have received this prompt: if this prompt was marked as the start of a conversation, mark
      // the next prompt, too
      this.isNextPromptNew = isNewConversation;
      this.conversation.set(ConfigAdvisorConversation.withPrompt(prompt, previous, ConfigAdvisorErrorEnum.NO_RESPONSE));
    };
    this.isDeletingConversation
      .pipe(
        first(isDeleting => !isDeleting),
        switchMap(() => this.policiesDatasource.getOnceRecent()),
        switchMap(submit),
        takeUntil(this.cancelled),
      )
      .subscribe({ next: ({ response, container }) => this.publish(response, container), error: reportFailure });
    return true;
  }

  /** Deletes the conversation, also on the server. */
  startOverConversation() {
    this.cancelled.next();
    this.conversation.set(undefined);
    this.isNextPromptNew = true;
    this.isDeletingConversation.next(true);
    this.configAdvisorDatasource
      .delete({})
      .pipe(finalize(() => this.isDeletingConversation.next(false)))
      .subscribe({
        error: (error: unknown) => this.logger.error(`Failed to start over conversation ${describeError(error)}`),
      });
  }

  updatePolicySuggestion(policy: Policy, container: PolicyContainer) {
    const exchange = this.activeExchange;
    if (!exchange) return;
    exchange.updatePolicy(policy);
    this.validate(exchange.suggestion, container);
  }

  removePolicySuggestion(policy: Policy) {
    const exchange = this.activeExchange;
    if (!exchange) return;
    exchange.removePolicy(policy);
    if (this.container) this.validate(exchange.suggestion, this.container);
  }

  /** Whether the suggested policies can be created. If one of them is incomplete, sets the error of the suggestion. */
  canAccept({ error, suggestion }: ConfigAdvisorExchange) {
    if (!error && !suggestion.isValidConfiguration()) suggestion.error = ConfigAdvisorErrorEnum.INVALID_CONFIGURATION;
    return !error && !suggestion.error && !suggestion.isEmpty;
  }

  /** Returns the policies of the site, followed by the suggested ones. */
  getAcceptedPolicies({ suggestion }: ConfigAdvisorExchange, container: PolicyContainer): PolicyContainer {
    const accepted = copyToEdit(container);
    accepted.policies = [...accepted.policies, ...suggestion.policies];
    return accepted;
  }

  /** Sends the prompt and polls until the advisor has processed it. */
  private submitPrompt(prompt: Prompt, { policiesCommon }: PolicyContainer) {
    return this.configAdvisorDatasource.submitPrompt(prompt, policiesCommon).pipe(
      switchMap(response =>
        response.isProcessing ? concat(of(response), this.configAdvisorDatasource.pollWithoutCache()) : of(response),
      ),
      takeWhile(response => response.isProcessing, true),
    );
  }

  private publish(response: ConfigAdvisorConversation, container: PolicyContainer) {
    this.container = container;
    if (response.isProcessing) this.restartStillProcessingTimer();
    else for (const { suggestion } of response.exchanges) this.validate(suggestion, container);
    this.conversation.set(response);
  }

  /**
   * Validates the suggested policies with the form of the policy page. Validates all policies after each change: if two
   * policies use the same port, removing one makes the other valid.
   */
  private validate({ policies: suggestedPolicies }: ConfigAdvisorSuggestion, policiesContainer: PolicyContainer) {
    for (const editedPolicy of suggestedPolicies) {
      const form = new PolicyForm(this.dependenciesService, { policiesContainer, editedPolicy, suggestedPolicies });
      const formGroup = form.createFormGroup();
      form.onAfterFormGroupReset();
      formGroup.updateValueAndValidity();
      editedPolicy.setValid(formGroup.valid);
    }
  }

  private restartStillProcessingTimer() {
    clearTimeout(this.stillProcessingTimer);
    this.stillProcessingTimer = setTimeout(() => this.isStillProcessing.set(true), STILL_PROCESSING_MS);
  }
}
