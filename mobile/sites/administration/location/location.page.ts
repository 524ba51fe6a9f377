import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { describeError } from '@common/core/describe-error';
import { EMPTY_VALUE } from '@common/core/empty-value';
import { TEXT_BOLD_CLASS } from '@common/core/formatted-text';
import { Logger } from '@common/core/logger';
import { AdministrationDatasource } from '@common/sites/administration.datasource';
import { LocationServiceDatasource, SiteLocationServiceDatasource } from '@common/sites/location-service.datasource';
import { LocationSuggestionDatasource } from '@common/sites/location-suggestion.datasource';
import { SiteAdministration } from '@common/sites/site-administration';
import { SiteLocationChangeService } from '@common/sites/site-location-change.service';
import { SiteLocationSelection } from '@common/sites/site-location-selection';
import { SiteDatasource } from '@common/sites/site.datasource';
import { TimezoneDatasource } from '@common/sites/timezone.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { askPopup } from '@mobile/blocks/ask-popup';
import { InputAutocompleteComponent } from '@mobile/blocks/fields/input-autocomplete.component';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { LoadingSpinnerService } from '@mobile/shell/loading-spinner.service';
import { PopoverController } from '@mobile/shell/popover-controller';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectPermission } from '@mobile/site/inject-permission';
import { firstValueFrom, forkJoin } from 'rxjs';

import { PAGE_PARTS } from '../../../blocks/page-parts';

const TEXTS = 'location';

/** The address of the site, which determines its country and time zone. */
@Component({
  selector: 'app-location',
  imports: [PAGE_PARTS, FormsModule, InputAutocompleteComponent, StaticFieldComponent],
  providers: [
    LocationSuggestionDatasource,
    { provide: LocationServiceDatasource, useClass: SiteLocationServiceDatasource },
    SiteLocationChangeService,
  ],
  template: `
    <header id="location-page-header">
      <app-header
        [headerOptions]="headerOptions"
        [editionStatus]="{ isEdited, isValid: canSave }"
        (applyChanges)="applyChanges()"
      />
    </header>
    <ion-content id="location-page-content">
      @if (selection) {
        @if (administration?.location?.isAutoGeoLocated) {
          <app-warning-row text="location.warning-geolocation" />
        }
        <p class="about">{{ 'location.description' | translate }}</p>
        <div class="ion-padding-horizontal">
          <app-input-autocomplete
            fid="input-address"
            [textOptions]="{
              label: 'location.label-location',
              title: 'location.modal-title',
              placeholder: 'location.search-placeholder',
            }"
            [ngModel]="address"
            [suggestions]="$any(locationChangeService.searchResults)"
            [errorMsg]="selection.error?.getStr() ?? '' | translate"
            [showSpinner]="isSearching"
            [readonly]="!canUpdate() || isSaving"
            (searchChange)="locationChangeService.searchFieldValue = $event"
            (selectionChange)="locationChangeService.onSelectAddress($event)"
          />
          <app-static-field
            label="location.label-coordinates"
            [text]="isSearching ? '-' : coordinates"
            [loading]="isSearching"
          />
          <app-static-field
            label="location.label-date-time"
            [text]="isSearching ? '-' : localTime"
            [loading]="isSearching"
          />
        </div>
      } @else {
        <app-pending-state [loadState]="loadState" />
      }
    </ion-content>
  `,
  styles: `
    .about {
      margin: var(--qv-space-4) var(--qv-edge);
    }
  `,
})
export class LocationPage {
  protected readonly locationChangeService = inject(SiteLocationChangeService);
  private readonly administrationDatasource = inject(AdministrationDatasource);
  private readonly timezoneDatasource = inject(TimezoneDatasource);
  private readonly siteDatasource = inject(SiteDatasource);
  protected readonly canUpdate = injectPermission(ApiSitePermission.AdministrationUpdateAll);
  private readonly popoverController = inject(PopoverController);
  private readonly loadingSpinnerService = inject(LoadingSpinnerService);
  private readonly navController = inject(NavController);
  private readonly logger = inject(Logger);
  private readonly screen = injectScreenVisibility();
  private readonly siteId = inject(SelectedSiteService).getSelectedId();
  private readonly parentAddress = sitePath(this.siteId, 'administration');

  protected administration?: SiteAdministration;
  protected selection?: SiteLocationSelection;
  protected isSearching = false;
  protected isSaving = false;
  protected address = EMPTY_VALUE;
  protected coordinates = EMPTY_VALUE;
  protected readonly loadState = this.screen.readOnce(
    () =>
      forkJoin([
        this.administrationDatasource.getOnce({ handleError: true }),
        this.timezoneDatasource.getOnce({ handleError: true }),
      ]),
    ([container, record]) => {
      this.administration = container.getAdministration();
      this.locationChangeService.initFromSite(this.administration, record.getTimezone(), this.siteId);
    },
  );

  constructor() {
    this.locationChangeService
      .getSelectedLocationObservable()
      .pipe(takeUntilDestroyed())
      .subscribe(selection => selection && this.show(selection));
    this.locationChangeService
      .getSearchInProgressObservable()
      .pipe(takeUntilDestroyed())
      .subscribe(isSearching => (this.isSearching = isSearching));
  }

  /** Enables "Done" also for an unchanged location that the server has detected, so that the user can confirm it. */
  protected get headerOptions(): HeaderOptions {
    return {
      headerTitleKey: `${TEXTS}.title`,
      hasAlertsButton: true,
      backButtonDefaultHref: this.parentAddress,
      canConfirm: this.canSave,
    };
  }

  protected get isEdited() {
    const { location } = this.administration ?? {};
    return (
      !!location &&
      !!this.selection &&
      (this.selection.getAddress() !== location.getAddress() || this.coordinates !== location.getCoordinatesString())
    );
  }

  protected get localTime() {
    return DateTimeFormatter.getCurrentLocalDateTime(this.selection?.timezone) || EMPTY_VALUE;
  }

  protected get canSave() {
    return this.canUpdate() && !this.isSearching && !this.isSaving && this.locationChangeService.canSaveChanges();
  }

  protected async applyChanges() {
    const { administration } = this;
    if (!administration || !this.canSave) return;
    // ask first, because access points may have to change their channels in another country
    if (this.locationChangeService.hasRegulatoryDomainChanged() && !(await this.askToChangeCountry(administration)))
      return;
    this.isSaving = true;
    try {
      await this.loadingSpinnerService.present('global-common.loading', 0);
      await firstValueFrom(this.locationChangeService.saveChanges(administration));
      this.siteDatasource.forceRefresh(false);
      if (this.screen.isVisible) await this.navController.navigateBack(this.parentAddress);
    } catch (error) {
      this.logger.error(`Failed to save the location: ${describeError(error)}`);
    } finally {
      this.isSaving = false;
      // after leaving the page, the spinner may belong to another page
      if (this.screen.isVisible) await this.loadingSpinnerService.dismiss();
    }
  }

  private askToChangeCountry({ siteName }: SiteAdministration) {
    return askPopup(this.popoverController, {
      title: `${TEXTS}.popup-title-change-country`,
      message: {
        textTemplate: `${TEXTS}.popup-message-change-country`,
        replace: { siteName: { text: siteName ?? '', className: TEXT_BOLD_CLASS } },
      },
      confirmKey: `${TEXTS}.popup-button-change-country`,
      confirmId: 'popup-confirm.button-change-country',
    });
  }

  private show(selection: SiteLocationSelection) {
    this.selection = selection;
    const { location } = selection;
    this.address =
      location?.address ||
      (selection.error ? this.address : (this.administration?.regulatoryDomain?.getStr() ?? EMPTY_VALUE));
    this.coordinates = location?.toString() ?? EMPTY_VALUE;
  }
}
