import { Component } from '@angular/core';

import { ConnectSitesComponent } from '../../connect-sites.component';
import { WizardStepComponent } from '../../wizard-step.component';
import { ADD_SITE_EDITOR } from './add-site-editor';
import { AddSitePageBase } from './add-site-page-base';
import { SiteConnectionStepEnum } from './site-connection-step-enum';

@Component({
  selector: 'app-domain-add-site-connection-site',
  imports: [ConnectSitesComponent, WizardStepComponent],
  providers: [ADD_SITE_EDITOR],
  template: `
    <app-domain-wizard-step
      name="domain-connect-sites"
      [page]="this"
      [canContinue]="isReady && form.connectedSiteFormGroup.valid"
      (continueClick)="next()"
    >
      @if (isReady) {
        <app-domain-connect-sites [editForm]="form" [isLoading]="isLoading" />
      }
    </app-domain-wizard-step>
  `,
})
export class DomainAddSiteConnectionSitePage extends AddSitePageBase {
  protected override onReady() {
    this.form.proposeSite();
  }

  protected next() {
    const request = {
      domainId: this.selectedDomainService.getSelectedId(),
      connectedSiteIds: [this.form.connectedSiteFormGroup.controls.connectedSite.value],
    };
    void this.offerNetworks(this.form, request, SiteConnectionStepEnum.DOMAIN_NETWORK_ASSIGNMENT);
  }
}
