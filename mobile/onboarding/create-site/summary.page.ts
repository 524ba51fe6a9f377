import { Component } from '@angular/core';
import { SetupStepEnum } from '@common/onboarding/step-names';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { TranslatePipe } from '@ngx-translate/core';

import { AddedDevicesComponent } from '../blocks/added-devices.component';
import { SearchStatusComponent } from '../blocks/search-status.component';
import { CreateSiteContentComponent } from '../wizard/create-site-content.component';
import { CreateSiteHeaderComponent } from '../wizard/create-site-header.component';
import { RedirectingComponent } from '../wizard/redirecting.component';
import { WIZARD } from '../wizard/shared-by-wizard';
import { CreateSitePageBase } from './create-site-page-base';

/** Summarises the new site, or shows why it can't be created. */
@Component({
  selector: 'app-summary',
  imports: [
    AddedDevicesComponent,
    CreateSiteContentComponent,
    CreateSiteHeaderComponent,
    RedirectingComponent,
    SearchStatusComponent,
    StaticFieldComponent,
    TranslatePipe,
  ],
  providers: [WIZARD],
  template: `
    @if (createSiteService.isRedirecting) {
      <app-redirecting />
    } @else {
      <app-create-site-header pageName="summary" />
      <app-create-site-content
        pageName="summary"
        contentTitle="create-site.summary.title"
        [continueButtonText]="createSiteService.getCreateButtonStr()"
        [isPageValid]="!!editForm?.formGroup?.valid && !createSiteService.siteWarningErrorMessage"
        [isLast]="true"
      >
        <ng-container create-site-content-body>
          <app-static-field
            label="create-site.site-identification.label-name"
            [text]="editForm?.identification?.siteName?.value ?? ''"
          />
          <app-static-field label="location.label-location" [text]="editForm?.identification?.address?.value ?? ''" />
          <app-added-devices [addedDevices]="addedDevices" [isRouter]="isRouter" />
        </ng-container>
        <ng-container create-site-content-footer>
          <app-search-status [message]="createSiteService.siteWarningErrorMessage?.getStr() ?? '' | translate" />
        </ng-container>
      </app-create-site-content>
    }
  `,
})
export class SummaryPage extends CreateSitePageBase {
  private readonly result = this.editForm?.addDevices.addDevicesResult.value;
  protected readonly addedDevices = this.result?.devices ?? [];
  /** Whether the only device is an access point that will also be the router of the site. */
  protected readonly isRouter =
    this.addedDevices.length === 1 &&
    !!this.result?.gateway?.capabilities.has.gatewayRoleSupport &&
    !this.result.gateway.capabilities.has.gatewayOnly;

  constructor() {
    super();
    this.createSiteService.siteWarningErrorMessage = undefined;
  }

  ionViewWillEnter() {
    this.createSiteService.setCurrentStep(SetupStepEnum.SUMMARY);
  }
}
