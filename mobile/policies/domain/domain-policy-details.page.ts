import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { SelectedDomainService, SelectedPolicyService } from '@common/backend/selected-entities';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import type { Policy } from '@common/policies/policy';
import type { PolicyContainer } from '@common/policies/policy-container';
import { NavController } from '@ionic/angular/nav-controller';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { PolicyDetailsContentComponent } from '../policy-details/policy-details-content.component';
import { PolicyDetailsPageBase } from '../policy-details/policy-details-page-base';
import { PolicyFormEditService } from '../policy-editor';
import { canUpdateDomainPolicies, domainPath } from './domain-policies';
import { DomainPolicyEditForm } from './domain-policy-edit-form';

/** The details of a domain's policy. It has no sub-pages, so it provides the services of its form itself. */
@Component({
  selector: 'app-domain-policy-details',
  imports: [PAGE_PARTS, PolicyDetailsContentComponent],
  providers: [DependenciesService, EditionStateService, PolicyFormEditService, SelectedPolicyService],
  template: `
    <header id="policy-details-page-header">
      <app-header
        [headerOptions]="headerOptions"
        [editionStatus]="edition.editionStatus()"
        (applyChanges)="edition.onFormSubmit()"
      />
    </header>
    <ion-content id="policy-details-page-content">
      @if (edition.isInitialized) {
        <app-policy-details-content [editForm]="edition.formEditable" [config]="{ canDisable: false }" />
      } @else {
        <app-pending-state [loadState]="loadState" />
      }
    </ion-content>
  `,
})
export class DomainPolicyDetailsPage extends PolicyDetailsPageBase {
  private readonly selectedDomainService = inject(SelectedDomainService);
  private readonly policyId = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';

  private readonly navController = inject(NavController);
  protected readonly parentAddress = domainPath(this.selectedDomainService, 'policies');
  protected readonly permissionsLoaded = this.selectedDomainService.getSelectedObservable();
  protected readonly loadState = this.screen.read(this.policiesDatasource, container => this.showPolicy(container));

  protected canUpdate() {
    return canUpdateDomainPolicies(this.selectedDomainService);
  }

  protected canDelete() {
    return false;
  }

  protected override newPolicyForm(policiesContainer: PolicyContainer, editedPolicy: Policy) {
    return new DomainPolicyEditForm(this.dependenciesService, { policiesContainer, editedPolicy });
  }

  private showPolicy(container: PolicyContainer) {
    if (!this.selectedPolicyService.getSelected())
      this.selectedPolicyService.setSelected(container.getEntity(this.policyId));
    // a link can refer to a deleted policy
    if (this.selectedPolicyService.getSelected()) this.selectedPolicyService.setContainer(container);
    else void this.navController.navigateBack(this.parentAddress, { animated: false });
  }
}
