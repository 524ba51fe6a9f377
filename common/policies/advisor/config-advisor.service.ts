import { computed, inject, Injectable, OnDestroy, signal } from '@angular/core';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { DependenciesService } from '@common/forms/dependencies.service';
import { BehaviorSubject, concat, finalize, first, of, Subject, switchMap, takeUntil, takeWhile } from 'rxjs';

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
import { ConfigAdvisorDatasource } from './config-advisor.datasource';

const PATIENCE_MS = 10_000;

/** Holds the conversation in which a person says in plain words which policies a site shall have. It ends with its pages. */
@Injectable()
export class ConfigAdvisorService implements OnDestroy {
  private readonly configAdvisorDatasource = inject(ConfigAdvisorDatasource);
  private readonly policiesDatasource = inject(PoliciesDatasource);
  private readonly dependenciesService = inject(DependenciesService);
  private readonly logger = inject(Logger);
  /** Ends whatever is under way. */
  private readonly cut = new Subject<void>();
  private readonly conversation = signal<ConfigAdvisorConversation | undefined>(undefined);
  private isNextPromptNew = true;
  /** The advisor is told to forget the last conversation: a prompt that overtook that would be forgotten with it. */
  private readonly isEnding = new BehaviorSubject(false);
  /** As the policies were when the advisor answered. */
  private container?: PolicyContainer;
  private patience?: ReturnType<typeof setTimeout>;

  readonly exchanges = computed(() => this.conversation()?.exchanges ?? []);
  readonly isProcessing = computed(() => !!this.conversation()?.isProcessing);
  /** The answer takes so long that the person is told. */
  readonly isStillProcessing = signal(false);
  /** Stays the same while the person removes what it suggests, to the last policy: the advisor hears of that. */
  private readonly active = computed(() => this.conversation()?.activeExchange);
  readonly canShowPromptSuggestions = computed(
    () => !this.isProcessing() && (this.exchanges().at(-1)?.suggestion.isEmpty ?? true),
  );

  ngOnDestroy() {
    clearTimeout(this.patience);
    this.cut.next();
  }

  get activeExchange() {
    return this.active();
  }

  /** Asks the advisor, one thing at a time. */
  getSuggestion(prompt: string): boolean {
    if (this.isProcessing()) return false;
    const former = this.conversation();
    const isNewConversation = this.isNextPromptNew;
    const suggestion = this.activeExchange?.suggestion;
    this.isNextPromptNew = false;
    this.conversation.set(ConfigAdvisorConversation.withPrompt(prompt, former));
    this.waitPatiently();
    this.isEnding
      .pipe(
        first(isEnding => !isEnding),
        switchMap(() => this.policiesDatasource.getOnceRecent()),
        switchMap(container =>
          this.configAdvisorDatasource
            .submitPrompt({ prompt, isNewConversation, suggestion }, container.policiesCommon)
            .pipe(
              switchMap(answer =>
                answer.isProcessing ? concat(of(answer), this.configAdvisorDatasource.pollAnew()) : of(answer),
              ),
              takeWhile(answer => answer.isProcessing, true),
              switchMap(answer => of({ answer, container })),
            ),
        ),
        takeUntil(this.cut),
      )
      .subscribe({
        next: ({ answer, container }) => this.publish(answer, container),
        error: (error: unknown) => {
          this.logger.error(`Failed to obtain suggestions ${describeError(error)}`);
          // the advisor may never have heard of it
          this.isNextPromptNew = isNewConversation;
          this.conversation.set(
            ConfigAdvisorConversation.withPrompt(prompt, former, ConfigAdvisorErrorEnum.NO_RESPONSE),
          );
        },
      });
    return true;
  }

  /** Forgets the conversation, here and with the advisor. */
  startOverConversation() {
    this.cut.next();
    this.conversation.set(undefined);
    this.isNextPromptNew = true;
    this.isEnding.next(true);
    this.configAdvisorDatasource
      .delete({})
      .pipe(finalize(() => this.isEnding.next(false)))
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

  /** Where one of the suggested policies lacks something, the exchange tells it. */
  canAccept({ error, suggestion }: ConfigAdvisorExchange) {
    if (!error && !suggestion.isValidConfiguration()) suggestion.error = ConfigAdvisorErrorEnum.INVALID_CONFIGURATION;
    return !error && !suggestion.error && !suggestion.isEmpty;
  }

  /** The policies of the site with the suggested ones behind them. */
  getAcceptedPolicies({ suggestion }: ConfigAdvisorExchange, container: PolicyContainer): PolicyContainer {
    const accepted = copyToEdit(container);
    accepted.policies = [...accepted.policies, ...suggestion.policies];
    return accepted;
  }

  private publish(answer: ConfigAdvisorConversation, container: PolicyContainer) {
    this.container = container;
    if (!answer.isProcessing) for (const { suggestion } of answer.exchanges) this.validate(suggestion, container);
    this.conversation.set(answer);
  }

  /** As the page of each policy would. All of them anew: two that take the same port are both right once one of them has gone. */
  private validate({ policies: suggestedPolicies }: ConfigAdvisorSuggestion, policiesContainer: PolicyContainer) {
    for (const editedPolicy of suggestedPolicies) {
      const form = new PolicyForm(this.dependenciesService, { policiesContainer, editedPolicy, suggestedPolicies });
      const formGroup = form.createFormGroup();
      form.onAfterFormGroupReset();
      formGroup.updateValueAndValidity();
      editedPolicy.setValid(formGroup.valid);
    }
  }

  private waitPatiently() {
    this.isStillProcessing.set(false);
    clearTimeout(this.patience);
    this.patience = setTimeout(() => this.isStillProcessing.set(true), PATIENCE_MS);
  }
}
