import { inject, Injectable, OnDestroy } from '@angular/core';
import { hasNoResponse } from '@common/backend/lost-response';
import {
  NotificationDisplayService,
  NotificationSeverityEnum,
  READ_FAILED_MESSAGE,
} from '@common/backend/notification-display.service';
import { RequestDeniedError } from '@common/backend/request-denied-error';
import type { CountryEnum } from '@common/core/country-enum';
import { defaultTimeZone } from '@common/core/default-time-zone';
import { describeError } from '@common/core/describe-error';
import { Coordinates, GeoLocation } from '@common/core/geo-location';
import { Logger } from '@common/core/logger';
import type { Timezone } from '@common/core/timezone';
import {
  asyncScheduler,
  BehaviorSubject,
  combineLatest,
  distinctUntilChanged,
  filter,
  map,
  Observable,
  of,
  Subscription,
  switchMap,
  tap,
  throttleTime,
  throwError,
} from 'rxjs';

import { AdministrationDatasource } from './administration.datasource';
import { LocationSearchStateEnum as SearchState } from './location-search-state-enum';
import { LocationServiceErrorEnum } from './location-service-error-enum';
import { LocationServiceDatasource } from './location-service.datasource';
import { LocationSuggestionDatasource, LocationSuggestions } from './location-suggestion.datasource';
import type { SiteAdministration } from './site-administration';
import type { SiteLocation } from './site-location';
import { SiteLocationSelection } from './site-location-selection';
import { TimezoneDatasource } from './timezone.datasource';

interface LocatedSite {
  location: SiteLocation;
  regulatoryDomain?: CountryEnum;
}

const SEARCH_PERIOD_MS = 700;
const MIN_SEARCH_LENGTH = 2;

/**
 * Changes the location of a site: suggests addresses while the user types, looks up the address that the user selects,
 * and saves its location. Each screen provides its own instance.
 */
@Injectable()
export class SiteLocationChangeService implements OnDestroy {
  static readonly MAX_SUGGESTIONS = 9;

  private readonly suggestionDatasource = inject(LocationSuggestionDatasource);
  private readonly locationServiceDatasource = inject(LocationServiceDatasource);
  private readonly administrationDatasource = inject(AdministrationDatasource);
  private readonly timezoneDatasource = inject(TimezoneDatasource);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly logger = inject(Logger);

  private searchText = new BehaviorSubject('');
  private selectedLocation = new BehaviorSubject<SiteLocationSelection | undefined>(undefined);
  /** State of the search for suggestions. */
  private searchState = new BehaviorSubject<SearchState>(SearchState.NONE);
  private isLookingUp = new BehaviorSubject(false);
  private suggestions?: LocationSuggestions;
  /** Offered as the only suggestion if the search has failed. */
  private typedAddress?: LocationSuggestions;
  private initialCountry?: CountryEnum;
  private siteId?: string;

  private typing?: Subscription;
  private suggesting?: Subscription;
  private lookup?: Subscription;

  ngOnDestroy() {
    this.endSearch();
    this.lookup?.unsubscribe();
    for (const state of [this.searchText, this.selectedLocation, this.searchState, this.isLookingUp]) state.complete();
  }

  initFromSite({ location, regulatoryDomain }: LocatedSite, timezone?: Timezone, siteId?: string) {
    this.siteId = siteId;
    this.initFromLocation(SiteLocationSelection.fromSiteLocation(location, timezone, regulatoryDomain));
  }

  initFromLocation(location: SiteLocationSelection) {
    this.initialCountry = location.country;
    this.selectedLocation.next(location);
  }

  get searchResults(): readonly string[] {
    return this.suggestions?.addresses ?? [];
  }

  get searchFieldValue() {
    return this.searchText.value;
  }

  set searchFieldValue(text: string) {
    this.searchText.next(text ?? '');
    this.typing ??= this.watchTyping();
  }

  getSelectedLocationObservable() {
    return this.selectedLocation.pipe(distinctUntilChanged());
  }

  getSearchInProgressObservable() {
    return combineLatest([this.searchState, this.isLookingUp]).pipe(
      map(([state, isLookingUp]) => isLookingUp || state !== SearchState.NONE),
      distinctUntilChanged(),
    );
  }

  hasSelectedLocation() {
    return !!this.selectedLocation.value;
  }

  hasRegulatoryDomainChanged() {
    const selected = this.selectedLocation.value;
    return !!this.initialCountry && !!selected && selected.country !== this.initialCountry;
  }

  hasLocationChanged() {
    return !!this.selectedLocation.value?.location;
  }

  canSaveChanges() {
    return SiteLocationSelection.isValidLocation(this.selectedLocation.value);
  }

  onSelectAddress(address: string) {
    const { addresses, coordinates } = this.suggestions ?? {};
    const typed = addresses?.includes(address) ? coordinates : undefined;
    this.endSearch();
    this.lookup?.unsubscribe();
    this.searchState.next(SearchState.NONE);
    const isChosenAlready = !typed && this.selectedLocation.value?.location?.address === address;
    this.isLookingUp.next(!isChosenAlready);
    if (isChosenAlready) return;
    this.lookup = this.locationServiceDatasource.getLocation(address).subscribe({
      next: found => this.select(typed ? atCoordinates(found, address, typed) : found),
      error: (error: unknown) => {
        this.select(
          new SiteLocationSelection(undefined, undefined, undefined, LocationServiceErrorEnum.UNKNOWN_LOCATION),
        );
        // without a response, the address may be valid: tell the user why it isn't accepted
        if (hasNoResponse(error)) this.notificationDisplayService.showNotification(READ_FAILED_MESSAGE);
      },
    });
  }

  saveChanges(
    administration: SiteAdministration,
  ): Observable<{ timezone?: Timezone; administration: SiteAdministration }> {
    const { location, country, timezone } = this.selectedLocation.value ?? {};
    if (!location) return throwError(() => new Error('Can not save without a selected location'));
    const options = { siteId: this.siteId };
    // if the time zone of the location is unknown, the site keeps its current time zone
    const saveTimezone = (): Observable<Timezone | undefined> => {
      if (!timezone) return of(undefined);
      const saving = this.timezoneDatasource.updateTyped(timezone, options);
      // a user who has signed out or lost the permission has already got a message about that
      return saving.pipe(
        tap({ error: (error: unknown) => error instanceof RequestDeniedError || this.reportTimezoneError() }),
      );
    };
    return this.administrationDatasource.updateTyped(administration.moveTo(location, country), options).pipe(
      // if only the time zone has to be saved again, the user isn't asked again about the country
      tap(() => (this.initialCountry = country)),
      switchMap(saved =>
        saveTimezone().pipe(map(savedTimezone => ({ timezone: savedTimezone, administration: saved }))),
      ),
      tap(saved => saved.timezone && defaultTimeZone.next(saved.timezone.timezoneIana)),
    );
  }

  /** Informs the user that only the location was saved, not the time zone. The next save sends both again. */
  private reportTimezoneError() {
    // after the user has left the page, there is no "Done" to tap again
    const isPageOpen = this.selectedLocation.observed;
    this.notificationDisplayService.showNotification({
      severity: NotificationSeverityEnum.ERROR,
      messageKey: isPageOpen ? 'location.error-timezone' : 'location.timezone-not-saved',
      delayedHide: true,
    });
  }

  resetService() {
    this.ngOnDestroy();
    this.searchText = new BehaviorSubject('');
    this.selectedLocation = new BehaviorSubject<SiteLocationSelection | undefined>(undefined);
    this.searchState = new BehaviorSubject<SearchState>(SearchState.NONE);
    this.isLookingUp = new BehaviorSubject(false);
    this.suggestions = undefined;
    this.initialCountry = undefined;
  }

  private watchTyping() {
    return this.searchText
      .pipe(
        map(text => text.trim()),
        distinctUntilChanged(),
        filter(text => this.prepareSearch(text)),
        throttleTime(SEARCH_PERIOD_MS, asyncScheduler, { leading: true, trailing: true }),
        // `throttleTime` emits some texts later: skip a text if the user has changed it in the meantime
        filter(text => text === this.searchText.value.trim()),
      )
      .subscribe(text => this.suggest(text));
  }

  private prepareSearch(text: string) {
    const isLongEnough = text.length >= MIN_SEARCH_LENGTH;
    const isSearched = isLongEnough && text !== this.selectedLocation.value?.getAddress();
    this.searchState.next(isSearched ? SearchState.PENDING : SearchState.NONE);
    if (isSearched) return true;
    this.suggesting?.unsubscribe();
    this.suggestions = isLongEnough ? new LocationSuggestions({ addresses: [text] }) : undefined;
    return false;
  }

  private suggest(text: string) {
    this.suggesting?.unsubscribe();
    this.searchState.next(SearchState.IN_PROGRESS);
    this.suggesting = this.suggestionDatasource.execute(text, SiteLocationChangeService.MAX_SUGGESTIONS).subscribe({
      next: found => {
        const { addresses, coordinates } = found;
        this.suggestions =
          !addresses.length && coordinates
            ? { coordinates, addresses: [LocationSuggestionDatasource.getCoordinateSearchString(coordinates)] }
            : found;
        this.endRequest();
      },
      error: (error: unknown) => {
        // the search text isn't logged: it can be a private address
        this.logger.error(`Failed to retrieve address suggestions: ${describeError(error)}`);
        // the typed address may be valid: let the user choose it, which looks it up
        if (!this.searchResults.length || this.suggestions === this.typedAddress)
          this.suggestions = this.typedAddress = new LocationSuggestions({ addresses: [text] });
        this.notificationDisplayService.showNotification(READ_FAILED_MESSAGE);
        this.endRequest();
      },
    });
  }

  /** Ends the state `IN_PROGRESS`. Leaves `PENDING` unchanged, because a newer text may be waiting for its search. */
  private endRequest() {
    if (this.searchState.value === SearchState.IN_PROGRESS) this.searchState.next(SearchState.NONE);
  }

  /** Stops suggesting addresses until the user types again. */
  private endSearch() {
    this.typing?.unsubscribe();
    this.typing = undefined;
    this.suggesting?.unsubscribe();
  }

  private select(location: SiteLocationSelection) {
    this.isLookingUp.next(false);
    this.selectedLocation.next(location);
  }
}

/**
 * Returns the found location with the coordinates that the user has entered, because the service returns the
 * coordinates of the nearest address.
 */
function atCoordinates(found: SiteLocationSelection, address: string, { latitude, longitude }: Coordinates) {
  if (!found.location) return found;
  const location = new GeoLocation(address, latitude, longitude);
  return new SiteLocationSelection(location, found.timezone, found.country, found.error);
}
