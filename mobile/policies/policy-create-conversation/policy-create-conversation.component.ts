import { Component, effect, inject, untracked, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { HttpConstants } from '@common/backend/http-constants';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { AnimatedDotsComponent } from '@common/blocks/animated-dots.component';
import { ConfigAdvisorConversation, ConfigAdvisorExchange } from '@common/policies/advisor/config-advisor-conversation';
import { ConfigAdvisorService } from '@common/policies/advisor/config-advisor.service';
import { PoliciesDatasource } from '@common/policies/policies.datasource';
import type { Policy } from '@common/policies/policy';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { SubmitService } from '@mobile/shell/submit.service';
import { injectGoTo } from '@mobile/site/inject-go-to';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { TranslateService } from '@ngx-translate/core';
import { map, Observable, switchMap, timeout } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import {
  POLICY_CONVERSATION,
  PolicyConversationRouteEnum,
  SelectedSuggestedPolicyService,
} from './conversation-services';
import { PolicySuggestionCardComponent } from './policy-suggestion-card.component';
import { PromptSuggestionsComponent } from './prompt-suggestions.component';

/**
 * Creates policies by conversation: the user describes them, reviews the suggestions and creates all of them at once.
 */
@Component({
  selector: 'app-policy-create-conversation',
  imports: [
    PAGE_PARTS,
    AnimatedDotsComponent,
    InputFieldComponent,
    IonButton,
    PolicySuggestionCardComponent,
    PromptSuggestionsComponent,
    ReactiveFormsModule,
  ],
  providers: [POLICY_CONVERSATION],
  templateUrl: './policy-create-conversation.component.html',
  styleUrl: './policy-create-conversation.component.scss',
})
export class PolicyCreateConversationComponent {
  protected readonly configAdvisorService = inject(ConfigAdvisorService);
  private readonly selectedSuggestedPolicyService = inject(SelectedSuggestedPolicyService);
  private readonly policiesDatasource = inject(PoliciesDatasource);
  private readonly submitService = inject(SubmitService);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly goTo = injectGoTo();
  private readonly content = viewChild.required(IonContent);

  protected readonly policiesAddress = injectSitePath('tabs', 'policies');
  protected readonly texts = 'policies.create-as-conversation.conversation';
  protected readonly suggestedPrompts = toSignal(
    inject(TranslateService).stream('policies.create-as-conversation.suggested-prompts') as Observable<string[]>,
    { initialValue: [] },
  );
  protected readonly maximumPromptLength = ConfigAdvisorConversation.defaultMaximumPromptLength;
  protected readonly prompt = new FormControl('', { nonNullable: true });

  constructor() {
    effect(() => {
      // runs when the prompt is sent and when the advisor has finished, but not at each poll in between
      this.configAdvisorService.isProcessing();
      if (untracked(this.configAdvisorService.exchanges).length)
        requestAnimationFrame(() => void this.content().scrollToBottom(500));
    });
  }

  protected onSubmitText() {
    const text = this.prompt.value.trim();
    if (text && this.configAdvisorService.getSuggestion(text)) this.prompt.reset();
  }

  protected onSelectedPolicy(policy: Policy, exchange: ConfigAdvisorExchange) {
    this.selectedSuggestedPolicyService.setSelected(
      policy,
      exchange.suggestion.policies,
      exchange === this.configAdvisorService.activeExchange,
    );
    this.goTo('..', PolicyConversationRouteEnum.POLICY, policy.id);
  }

  protected canCreate({ error, suggestion }: ConfigAdvisorExchange) {
    return !error && !suggestion.error;
  }

  protected async onAcceptSuggestion(exchange: ConfigAdvisorExchange) {
    if (!this.configAdvisorService.canAccept(exchange)) return;
    const siteId = this.selectedSiteService.getSelectedId();
    const names = exchange.suggestion.policies.map(({ name }) => name);
    await this.submitService.submitAndGoBack({
      request: this.policiesDatasource.getOnceRecent().pipe(
        timeout(HttpConstants.REQUEST_TIMEOUT_MS),
        map(container => this.configAdvisorService.getAcceptedPolicies(exchange, container)),
        switchMap(accepted => this.policiesDatasource.typedUpdate(accepted, { siteId })),
      ),
      reload: () => this.policiesDatasource.forceRefreshObservable(),
      name: names.join(', '),
      backTo: this.policiesAddress,
    });
  }
}
