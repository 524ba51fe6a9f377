import { Injectable } from '@angular/core';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { ConfigAdvisorService } from '@common/policies/advisor/config-advisor.service';
import type { Policy } from '@common/policies/policy';
import { sharedByPages } from '@mobile/site/shared-by-pages';

/** The suggested policy that the user has opened, and all policies that the advisor suggested in the same response. */
@Injectable()
export class SelectedSuggestedPolicyService {
  selectedPolicy?: Policy;
  suggestedPolicies: readonly Policy[] = [];
  /** Whether the user can edit the policy. True only for the policies of the advisor's last response. */
  isEditable = false;

  setSelected(policy: Policy, suggestedPolicies: readonly Policy[], isEditable: boolean) {
    Object.assign(this, { selectedPolicy: policy, suggestedPolicies, isEditable });
  }
}

/**
 * Services shared by the conversation and the details of a suggested policy. Add them to the `providers` of each page.
 */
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
