import { inject, Injectable } from '@angular/core';
import { clockTimer } from '@common/backend/clock-timer';
import { ConnectivityIssueService, RequestErrorEnum } from '@common/backend/connectivity-issue.service';
import { NotificationDisplayService, NotificationSeverityEnum } from '@common/backend/notification-display.service';
import type { QueryParams } from '@common/backend/rest.datasource';
import { SecurityService } from '@common/backend/security.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { PluralMapping, PluralService, selectPlural } from '@common/core/plural.service';
import { ReplacePipe } from '@common/core/replace.pipe';
import { TranslateService } from '@ngx-translate/core';
import {
  catchError,
  distinctUntilChanged,
  exhaustMap,
  finalize,
  first,
  map,
  Observable,
  of,
  Subscription,
  switchMap,
  takeUntil,
  TeardownLogic,
  timer,
} from 'rxjs';

import type { AllowList, AllowListClient } from './allow-list';
import type { AllowListDatasource } from './allow-list.datasource';
import { ExtendMode } from './extend-mode';

const SEARCH_LIMIT_MS = 600_000;
/** When to warn the user that a network or port is still open to every client. */
const STILL_OPEN_WARNING_DELAY_MS = 30_000;

/**
 * Searches for clients that are missing in an allow list, and lets the user select some of them. During the search, the
 * restricted network or port is open to every client, so the search stops when the user leaves the page.
 */
@Injectable()
export abstract class ExtendAllowListSearchService {
  private readonly pluralService = inject(PluralService);
  private readonly translateService = inject(TranslateService);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly logger = inject(Logger);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly securityService = inject(SecurityService);
  private readonly connectivityIssueService = inject(ConnectivityIssueService);
  private readonly replacePipe = new ReplacePipe();

  /**
   * The clients that the user can select. A selected client stays in the list even if the search no longer finds it, so
   * that the user sees which clients will be added.
   */
  clients: readonly AllowListClient[] = [];
  selectedAvailableClientMacAddresses: string[] = [];
  isSearching = false;
  maxAllowedClientWarning = '';
  addClientButtonMapping: PluralMapping = {};
  private descriptionMapping: PluralMapping = {};
  private isAdding = false;
  private search?: Subscription;
  private extendMode?: ExtendMode;
  /** Stored here, because the page may already be destroyed when the search ends. */
  private lastSearch!: { allowList: AllowList; entityName: string; user: string };

  /** The allow list of the network or port. Subclasses store it in a service that other pages use, too. */
  abstract get allowList(): AllowList;
  abstract set allowList(allowList: AllowList);
  /** Prefix of all translation keys, with a dot at its end. */
  abstract readonly baseStringKey: string;
  protected abstract readonly allowListDatasource: AllowListDatasource;

  /** Name of the network or port that the clients connect to. */
  abstract getEntityName(): string;

  /** Called when clients have been added. */
  onNextStep: () => void = () => undefined;
  /** Called when a search begins. The returned function is called when the search ends. */
  onSearch: () => TeardownLogic = () => undefined;

  init() {
    this.addClientButtonMapping = this.pluralService.createPluralMapping(`${this.baseStringKey}button-add-new-clients`);
    this.descriptionMapping = this.pluralService.createPluralMapping(`${this.baseStringKey}text-add-new-clients`);
    this.clients = this.allowList.availableClients;
    this.isSearching = true;
  }

  /**
   * Searches for clients until the caller unsubscribes. A later call continues an interrupted search, but doesn't
   * restart a search that has ended. Stay subscribed while the application is in the background: the user may be
   * connecting this phone in the Wi-Fi settings.
   */
  run(): Subscription {
    if (this.isSearching) this.startPolling();
    return new Subscription(() => this.interrupt());
  }

  get pastilleIcon() {
    if (this.clients.length) return '';
    return this.isSearching ? 'qv-client-search' : 'qv-client-not-found';
  }

  get pastilleAnimation() {
    return this.isSearching && this.pastilleIcon ? 'animateGrowPulse' : '';
  }

  getHeaderTitle() {
    return `${this.baseStringKey}${this.isSearching ? 'header-find' : 'header-add'}`;
  }

  getDescriptionText(): string {
    const { length } = this.clients;
    const isWaiting = this.isSearching && !length;
    const text = isWaiting
      ? (this.translateService.instant(`${this.baseStringKey}text-searching-new-clients`) as string)
      : selectPlural(this.descriptionMapping, length);
    return this.replacePipe.transform(text ?? '', { entityName: this.getEntityName() });
  }

  getAddButtonTitle() {
    return selectPlural(this.addClientButtonMapping, this.selectedAvailableClientMacAddresses.length) ?? '';
  }

  onAvailableClientSelect(macAddress: string, isSelected: boolean) {
    const others = this.selectedAvailableClientMacAddresses.filter(one => one !== macAddress);
    this.selectedAvailableClientMacAddresses = isSelected ? [...others, macAddress] : others;
    this.checkLimit();
  }

  isSelected(macAddress: string) {
    return this.selectedAvailableClientMacAddresses.includes(macAddress);
  }

  isCheckboxDisabled(macAddress: string) {
    return !!this.maxAllowedClientWarning && !this.isSelected(macAddress);
  }

  isAddButtonDisabled() {
    return this.isAdding || !this.selectedAvailableClientMacAddresses.length;
  }

  onAddClients() {
    if (this.isAddButtonDisabled()) return;
    this.isAdding = true;
    this.stopPolling();
    const end = () => {
      this.isAdding = false;
      this.endExtendMode();
    };
    this.allowListDatasource
      .addToAllowList(this.allowList.id ?? '', this.selectedAvailableClientMacAddresses, this.getOptions())
      .pipe(finalize(end))
      .subscribe({
        next: response => {
          this.selectedAvailableClientMacAddresses = [];
          this.applyAllowList(response.getAllowList());
          this.onNextStep();
        },
        // the error message is already displayed; keep the selection, so that the user can try again
        error: (error: unknown) => this.logger.error(`Failed to add clients to an allow list: ${describeError(error)}`),
      });
  }

  onSearchAgain() {
    this.startPolling();
  }

  /** Returns the parameters that identify the port in each request. A wireless network needs none. */
  protected getParams(): QueryParams | undefined {
    return undefined;
  }

  private getOptions() {
    const params = this.getParams();
    return params && { params };
  }

  private interrupt() {
    const { isSearching } = this;
    this.stopPolling();
    this.endExtendMode();
    // `stopPolling` has set `isSearching` to `false`. Restore the previous value, so that `run` continues the search
    // when the user returns to this page
    this.isSearching = isSearching;
  }

  private startPolling() {
    this.stopPolling();
    const user = this.securityService.getCurrentUser();
    this.lastSearch = { allowList: this.allowList, entityName: this.getEntityName(), user };
    const extendMode = (this.extendMode = new ExtendMode(this.prepareEnd()));
    this.isSearching = true;
    const end = () => this.endExtendMode();
    // `setExtendMode` needs an allow list that was just read: don't start with a cached one
    this.allowListDatasource.forceRefresh();
    this.search = this.allowListDatasource
      .getPeriodicallyNonNull({ subPath: this.allowList.id, ...this.getOptions() })
      .pipe(
        map(response => response.getAllowList()),
        // a failed poll repeats the previous allow list
        distinctUntilChanged(),
        exhaustMap(allowList =>
          allowList.isExtendAllowListEnabled ? of(allowList) : extendMode.begin(this.startExtendMode(allowList)),
        ),
        takeUntil(clockTimer(SEARCH_LIMIT_MS)),
        finalize(() => (this.isSearching = false)),
      )
      .subscribe({ next: allowList => this.applyAllowList(allowList), error: end, complete: end });
    this.search.add(this.onSearch());
  }

  private startExtendMode(allowList: AllowList): Observable<AllowList> {
    return this.allowListDatasource
      .setExtendMode(allowList, true, this.getOptions())
      .pipe(
        catchError((error: unknown) =>
          this.connectivityIssueService.handleReadError(error, RequestErrorEnum.SEARCH_REFUSED),
        ),
      );
  }

  /**
   * Returns the requests that end the extend mode, for the current user and site. Each attempt reads the allow list
   * first, because another user may have changed it meanwhile. After a sign-out, the requests wait until the same user
   * signs in again.
   */
  private prepareEnd(): Observable<AllowList> {
    const options = { ...this.getOptions(), siteId: this.selectedSiteService.getSelectedId() };
    const subPath = this.allowList.id;
    const user = this.securityService.getCurrentUser();
    return this.securityService.isLoggedInObservable().pipe(
      first(isLoggedIn => isLoggedIn && this.securityService.getCurrentUser() === user),
      switchMap(() =>
        this.allowListDatasource.getOnce({ ...options, subPath, isBackground: true, failsIfDenied: true }),
      ),
      switchMap(response => this.allowListDatasource.setExtendMode(response.getAllowList(), false, options)),
    );
  }

  private stopPolling() {
    this.search?.unsubscribe();
  }

  private endExtendMode() {
    const { extendMode } = this;
    if (!extendMode) return;
    this.extendMode = undefined;
    const { allowList, entityName, user } = this.lastSearch;
    allowList.isExtendAllowListEnabled = false;
    const messageKey = `${this.baseStringKey}error-still-open`;
    const reportStillOpen = () =>
      // another user may have signed in meanwhile
      this.securityService.getCurrentUser() === user &&
      this.notificationDisplayService.showNotification({
        severity: NotificationSeverityEnum.ERROR,
        messageKey,
        templateReplaceMapping: { entityName },
        showClose: true,
        isPersistent: true,
      });
    const hideWarning = () => this.notificationDisplayService.hideNotification(messageKey);
    const warning = timer(STILL_OPEN_WARNING_DELAY_MS).subscribe(reportStillOpen);
    extendMode
      .end()
      .pipe(finalize(() => warning.unsubscribe()))
      .subscribe({
        error: (error: unknown) => {
          this.logger.error(`Failed to end the search for clients: ${describeError(error)}`);
          reportStillOpen();
        },
        complete: hideWarning,
      });
    // the next user of the phone must not see the warning
    this.securityService.userSignedOut.pipe(first()).subscribe(hideWarning);
  }

  private applyAllowList(allowList: AllowList) {
    this.lastSearch.allowList = this.allowList = allowList;
    const allowed = new Set(allowList.allowedClients.map(({ id }) => id));
    this.selectedAvailableClientMacAddresses = this.selectedAvailableClientMacAddresses.filter(
      macAddress => !allowed.has(macAddress),
    );
    const found = new Set(allowList.availableClients.map(({ id }) => id));
    // selected clients that are missing in this response stay in the list: the next response may contain them again
    const lost = this.clients.filter(({ id }) => !found.has(id) && this.isSelected(id));
    this.clients = [...allowList.availableClients, ...lost].sort((a, b) => a.compareByConnectionDuration(b));
    this.checkLimit();
  }

  private checkLimit() {
    const { allowedClients, maxAllowedClients } = this.allowList;
    const isReached = this.selectedAvailableClientMacAddresses.length + allowedClients.length >= maxAllowedClients;
    this.maxAllowedClientWarning = isReached ? `${this.baseStringKey}warning-add-new-clients-exceeded` : '';
  }
}
