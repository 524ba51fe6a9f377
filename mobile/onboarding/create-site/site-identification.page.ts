import { Component, inject } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { Timezone } from '@common/core/timezone';
import { SetupStepEnum } from '@common/onboarding/step-names';
import type { Site } from '@common/sites/site';
import { SiteLocationChangeService } from '@common/sites/site-location-change.service';
import { SiteLocationSelection } from '@common/sites/site-location-selection';
import { InputAutocompleteComponent } from '@mobile/blocks/fields/input-autocomplete.component';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { ThemingService } from '@mobile/shell/theming.service';
import { TranslatePipe } from '@ngx-translate/core';
import { Subscription } from 'rxjs';

import { CreateSiteContentComponent } from '../wizard/create-site-content.component';
import { CreateSiteHeaderComponent } from '../wizard/create-site-header.component';
import { WIZARD } from '../wizard/shared-by-wizard';
import { CreateSitePageBase } from './create-site-page-base';

/** The name and the location of a new site. */
@Component({
  selector: 'app-site-identification',
  imports: [
    CreateSiteContentComponent,
    CreateSiteHeaderComponent,
    InputAutocompleteComponent,
    InputFieldComponent,
    ReactiveFormsModule,
    StaticFieldComponent,
    TranslatePipe,
    WarningRowComponent,
  ],
  providers: [WIZARD],
  templateUrl: './site-identification.page.html',
})
export class SiteIdentificationPage extends CreateSitePageBase {
  protected readonly siteLocationChangeService = inject(SiteLocationChangeService);
  private readonly themingService = inject(ThemingService);
  private readonly source = injectNavigationState<{ site: Site }>().site;

  protected readonly locationTextOptions = {
    label: 'location.label-location',
    title: 'location.modal-title',
    placeholder: 'location.search-placeholder',
  };
  protected readonly nameMaxLength = CustomValidators.SITE_NAME_MAX_LENGTH;
  protected readonly getErrorStr = CustomValidators.getErrorStr;
  protected selectedLocation?: SiteLocationSelection;
  protected isLoading = false;
  private subscription = new Subscription();

  constructor() {
    super();
    // starts the wizard before the components of the page are created, because they depend on the type of wizard
    if (!this.createSiteService.currentStep)
      this.createSiteService.initialise(SetupStepEnum.SITE_IDENTIFICATION, this.source);
  }

  ionViewWillEnter() {
    this.themingService.enableDarkTheme();
    this.createSiteService.setCurrentStep(SetupStepEnum.SITE_IDENTIFICATION);
    this.subscription = this.siteLocationChangeService
      .getSelectedLocationObservable()
      .subscribe(location => location && this.showLocation(location));
    this.subscription.add(
      this.siteLocationChangeService
        .getSearchInProgressObservable()
        .subscribe(isLoading => (this.isLoading = isLoading)),
    );
  }

  ionViewWillLeave() {
    this.subscription.unsubscribe();
  }

  protected get identification() {
    return this.editForm?.identification;
  }

  protected get isPageValid() {
    return !this.isLoading && !!this.editForm?.formGroup.controls.identificationFormGroup.valid;
  }

  protected get coordinatesText() {
    const { latitude, longitude } = this.selectedLocation?.location ?? {};
    return latitude === undefined ? '-' : `${latitude}, ${longitude}`;
  }

  protected get timeZoneText() {
    const { location, timezone, error } = this.selectedLocation ?? {};
    // after a failed lookup, the time is that of the phone
    return location || timezone || error ? DateTimeFormatter.getCurrentLocalDateTime(new Timezone(timezone)) : '-';
  }

  protected canShowGeolocationWarning() {
    return (
      !this.createSiteService.isSiteCloningFlow() &&
      !!this.identification?.address.value &&
      !!this.editForm?.canShowGeolocationWarning()
    );
  }

  protected getLocationErrorStr() {
    return this.selectedLocation?.error?.getStr() ?? '';
  }

  private showLocation(location: SiteLocationSelection) {
    this.selectedLocation = location;
    this.editForm?.setLocation(location);
  }
}
