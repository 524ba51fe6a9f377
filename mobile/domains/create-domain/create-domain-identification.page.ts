import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { RadioGroupBlockComponent, RadioItem } from '@mobile/blocks/fields/radio-group-block.component';
import { PageHeaderComponent } from '@mobile/blocks/page-header.component';
import { TranslatePipe } from '@ngx-translate/core';

import { DomainNameComponent } from '../domain-name.component';
import { WizardStepComponent } from '../wizard-step.component';
import { CREATE_DOMAIN_EDITOR } from './create-domain-editor';
import { CreateDomainStepEnum } from './create-domain-step-enum';
import { DomainCreationPageBase } from './domain-creation-page-base';

@Component({
  selector: 'app-create-domain-identification',
  imports: [
    DomainNameComponent,
    PageHeaderComponent,
    RadioGroupBlockComponent,
    ReactiveFormsModule,
    TranslatePipe,
    WizardStepComponent,
  ],
  providers: [CREATE_DOMAIN_EDITOR],
  template: `
    <app-domain-wizard-step
      name="domain-identification"
      [page]="this"
      [canContinue]="isReady && form.identificationStepFormGroup.valid"
      (continueClick)="next()"
    >
      @if (isReady) {
        <app-page-header title="domains.create.identification.title" />
        <p class="under-heading">{{ 'domains.create.identification.description' | translate }}</p>
        <app-domain-name [editForm]="form.domainIdentification" />
        <app-radio-group-block
          label="domains.create.identification.label-select-main-site"
          [radioItems]="sites"
          [formControl]="form.identificationStepFormGroup.controls.mainSite"
        />
      }
    </app-domain-wizard-step>
  `,
})
export class CreateDomainIdentificationPage extends DomainCreationPageBase {
  protected sites: RadioItem<string>[] = [];

  protected next() {
    const { domainAddSiteConnections } = this.form;
    domainAddSiteConnections.domainMainSiteName = this.form.getSelectedMainSiteName();
    domainAddSiteConnections.updateAvailableSitesWithNewMainSite(
      this.form.identificationStepFormGroup.controls.mainSite.value,
    );
    this.form.resetConnectedSites();
    void this.goTo(CreateDomainStepEnum.DOMAIN_CONNECT_SITES);
  }

  /** Selects the first site by default. */
  protected override onReady() {
    this.sites = this.form.mainSites.map(site => ({ id: site.id, value: site.id, label: site.getName() }));
    const { mainSite } = this.form.identificationStepFormGroup.controls;
    if (mainSite.pristine && this.sites.length) mainSite.setValue(this.sites[0].value);
  }
}
