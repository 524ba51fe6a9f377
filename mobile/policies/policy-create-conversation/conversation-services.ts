import { Injectable } from '@angular/core';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { ConfigAdvisorService } from '@common/policies/advisor/config-advisor.service';
import type { Policy } from '@common/policies/policy';
import { sharedByPages } from '@mobile/site/shared-by-pages';

/** The suggestion that the person has opened, with the others of the same answer. */
@Injectable()
export class SelectedSuggestedPolicyService {
  selectedPolicy?: Policy;
  suggestedPolicies: readonly Policy[] = [];
  /** Of the last answer: earlier ones can only be read. */
  isEditable = false;

  setSelected(policy: Policy, suggestedPolicies: readonly Policy[], isEditable: boolean) {
    Object.assign(this, { selectedPolicy: policy, suggestedPolicies, isEditable });
  }
}

/** Taken into the providers of the conversation, and of the suggestion that is opened from it. */
export const POLICY_CONVERSATION = sharedByPages(
  ConfigAdvisorService,
  DependenciesService,
  EditionStateService,
  SelectedSuggestedPolicyService,
);

export enum PolicyConversationRouteEnum {
  CONVERSATION = 'conversation',
  POLICY = 'policy',
}
