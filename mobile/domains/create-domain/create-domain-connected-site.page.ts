import { Component } from '@angular/core';

import { ConnectSitesComponent } from '../connect-sites.component';
import { WizardStepComponent } from '../wizard-step.component';
import { CREATE_DOMAIN_EDITOR } from './create-domain-editor';
import { CreateDomainStepEnum } from './create-domain-step-enum';
import { DomainCreationPageBase } from './domain-creation-page-base';

@Component({
  selector: 'app-create-domain-connected-site',
  imports: [ConnectSitesComponent, WizardStepComponent],
  providers: [CREATE_DOMAIN_EDITOR],
  template: `
    <app-domain-wizard-step
      name="domain-connect-sites"
      [page]="this"
      [canContinue]="isReady && form.domainAddSiteConnections.connectedSiteFormGroup.valid"
      (continueClick)="next()"
    >
      @if (isReady) {
        <app-domain-connect-sites [editForm]="form.domainAddSiteConnections" [isLoading]="isLoading" />
      }
    </app-domain-wizard-step>
  `,
})
export class CreateDomainConnectedSitePage extends DomainCreationPageBase {
  protected override onReady() {
    this.form.domainAddSiteConnections.proposeSite();
  }

  protected next() {
    const { domainAddSiteConnections: form, identificationStepFormGroup } = this.form;
    const request = {
      mainSiteId: identificationStepFormGroup.controls.mainSite.value,
      connectedSiteIds: [form.connectedSiteFormGroup.controls.connectedSite.value],
    };
    void this.offerNetworks(form, request, CreateDomainStepEnum.DOMAIN_NETWORK_ASSIGNMENT);
  }
}
