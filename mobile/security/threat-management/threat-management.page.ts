import { Component, inject, Injectable } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { PageFormEditionService } from '@common/forms/page-form-edition.service';
import { SecurityThreatConfiguration } from '@common/security/security-threat-configuration';
import { SecurityThreatConfigurationForm } from '@common/security/security-threat-configuration-form';
import { SecurityThreatConfigurationDatasource } from '@common/security/security-threat-configuration.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { SubmitService } from '@mobile/shell/submit.service';
import { injectPermission } from '@mobile/site/inject-permission';
import { injectSitePath } from '@mobile/site/inject-site-path';

import { PAGE_PARTS } from '../../blocks/page-parts';

@Injectable()
class ThreatManagementFormEditService extends PageFormEditionService<SecurityThreatConfigurationForm> {
  protected override readonly staysOpen = true;
}

/** Selects whether threats are detected and blocked. The page stays open after saving. */
@Component({
  selector: 'app-threat-management-page',
  imports: [PAGE_PARTS, RadioGroupBlockComponent, ReactiveFormsModule],
  providers: [DependenciesService, EditionStateService, ThreatManagementFormEditService],
  template: `
    <header>
      <app-header
        [headerOptions]="headerOptions"
        [editionStatus]="edition.editionStatus()"
        (applyChanges)="edition.onFormSubmit()"
      />
    </header>
    <ion-content>
      @if (edition.isInitialized) {
        <form class="ion-padding-top padding-small" [formGroup]="edition.formGroup">
          <app-radio-group-block
            formControlName="securityThreatManagementMode"
            label="security.threat-management.label-threat-management"
            [boldLabel]="true"
            [radioItems]="edition.formEditable.radioItems"
            [readonly]="!canUpdate()"
          />
        </form>
      } @else {
        <app-pending-state [loadState]="loadState" />
      }
    </ion-content>
  `,
})
export class ThreatManagementPageComponent {
  private readonly securityThreatConfigurationDatasource = inject(SecurityThreatConfigurationDatasource);
  protected readonly canUpdate = injectPermission(ApiSitePermission.SecurityThreatConfigUpdateAll);
  private readonly dependenciesService = inject(DependenciesService);
  private readonly submitService = inject(SubmitService);
  protected readonly edition = inject(ThreatManagementFormEditService);

  protected readonly headerOptions = {
    headerTitleKey: 'security.threat-management.title',
    backButtonDefaultHref: injectSitePath('tabs', 'security', 'threat-list'),
  };
  protected readonly loadState = injectScreenVisibility().read(
    this.securityThreatConfigurationDatasource,
    ({ securityThreatConfiguration }) => this.applyConfiguration(securityThreatConfiguration),
  );

  private applyConfiguration(configuration: SecurityThreatConfiguration) {
    if (this.edition.isInitialized) return this.edition.resetFormGroupOnDataRefresh(configuration);
    this.edition.init(new SecurityThreatConfigurationForm(this.dependenciesService, configuration)).saveChanges =
      changed => this.saveChanges(changed);
  }

  /** Saves the user's choice. After an error, the page keeps the choice. */
  private saveChanges(changed: SecurityThreatConfiguration) {
    void this.submitService.submitAndGoBack({
      request: this.edition.handleUpdate(this.securityThreatConfigurationDatasource.typedUpdate(changed)),
      name: this.edition.getEntityName(),
      staysOpen: true,
    });
  }
}
