import { Component, inject, OnInit } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { DependenciesService } from '@common/forms/dependencies.service';
import { ConfigAdvisorService } from '@common/policies/advisor/config-advisor.service';
import { PoliciesDatasource } from '@common/policies/policies.datasource';
import type { Policy } from '@common/policies/policy';
import type { PolicyContainer } from '@common/policies/policy-container';
import { NavController } from '@ionic/angular/nav-controller';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { PolicyDetailsContentComponent } from '../policy-details/policy-details-content.component';
import { PolicyEditForm } from '../policy-edit-form';
import { POLICY_EDITOR, PolicyFormEditService } from '../policy-editor';
import { POLICY_CONVERSATION, SelectedSuggestedPolicyService } from './conversation-services';

/** The details of a policy that the configuration advisor suggests. Changes are returned to the conversation. */
@Component({
  selector: 'app-suggested-policy-details',
  imports: [PAGE_PARTS, PolicyDetailsContentComponent],
  providers: [POLICY_CONVERSATION, POLICY_EDITOR],
  template: `
    <header>
      <app-header
        [headerOptions]="{ headerTitleKey: 'policies.details.title', backButtonDefaultHref: '..' }"
        [editionStatus]="edition.editionStatus()"
        (applyChanges)="edition.onFormSubmit()"
      />
    </header>
    <ion-content>
      @if (edition.isInitialized) {
        <app-policy-details-content [editForm]="edition.formEditable" [config]="{ canDisable: false }" />
      }
    </ion-content>
  `,
})
export class SuggestedPolicyDetailsPage implements OnInit {
  protected readonly edition = inject(PolicyFormEditService);
  private readonly configAdvisorService = inject(ConfigAdvisorService);
  private readonly dependenciesService = inject(DependenciesService);
  private readonly policiesDatasource = inject(PoliciesDatasource);
  private readonly selected = inject(SelectedSuggestedPolicyService);
  private readonly navController = inject(NavController);
  private readonly route = inject(ActivatedRoute);

  ngOnInit() {
    const { selectedPolicy } = this.selected;
    // no policy is selected if the user opened the page by its URL
    if (!selectedPolicy)
      void this.navController.navigateBack(['../../..'], { relativeTo: this.route, replaceUrl: true, animated: false });
    else
      this.policiesDatasource.getOnceRecent().subscribe({
        next: container => this.open(selectedPolicy, container),
        error: () => void this.navController.pop(),
      });
  }

  private open(editedPolicy: Policy, policiesContainer: PolicyContainer) {
    const { suggestedPolicies, isEditable } = this.selected;
    const form = this.edition.init(
      new PolicyEditForm(this.dependenciesService, { policiesContainer, editedPolicy, suggestedPolicies }),
    );
    form.setReadonly(!isEditable);
    form.saveChanges = () => {
      this.configAdvisorService.updatePolicySuggestion(form.policy!, policiesContainer);
      void this.navController.pop();
    };
  }
}
