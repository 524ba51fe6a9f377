import { Component } from '@angular/core';

import { NetworkAssignmentComponent } from '../../network-assignment.component';
import { WizardStepComponent } from '../../wizard-step.component';
import { ADD_SITE_EDITOR } from './add-site-editor';
import { AddSitePageBase } from './add-site-page-base';

@Component({
  selector: 'app-domain-add-site-network-assignment',
  imports: [NetworkAssignmentComponent, WizardStepComponent],
  providers: [ADD_SITE_EDITOR],
  template: `
    <app-domain-wizard-step
      name="domain-network-assignment"
      next="yorb.customers.customer.domains.domain.site-connections.add-site-connection.label-add-site"
      [page]="this"
      [canContinue]="isReady && form.formGroup.valid"
      (continueClick)="submit()"
    >
      @if (isReady) {
        <app-domain-network-assignment [editForm]="form" [isLoading]="isLoading" />
      }
    </app-domain-wizard-step>
  `,
})
export class DomainAddSiteNetworkAssignmentPage extends AddSitePageBase {}
