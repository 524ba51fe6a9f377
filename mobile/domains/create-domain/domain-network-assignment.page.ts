import { Component } from '@angular/core';

import { NetworkAssignmentComponent } from '../network-assignment.component';
import { WizardStepComponent } from '../wizard-step.component';
import { CREATE_DOMAIN_EDITOR } from './create-domain-editor';
import { DomainCreationPageBase } from './domain-creation-page-base';

@Component({
  selector: 'app-domain-network-assignment-page',
  imports: [NetworkAssignmentComponent, WizardStepComponent],
  providers: [CREATE_DOMAIN_EDITOR],
  template: `
    <app-domain-wizard-step
      name="domain-network-assignment"
      next="domains.create.button-create"
      [page]="this"
      [canContinue]="isReady && form.formGroup.valid"
      (continueClick)="submit()"
    >
      @if (isReady) {
        <app-domain-network-assignment [editForm]="form.domainAddSiteConnections" [isLoading]="isLoading" />
      }
    </app-domain-wizard-step>
  `,
})
export class DomainNetworkAssignmentPage extends DomainCreationPageBase {}
