import { inject, Injectable } from '@angular/core';
import { NotificationDisplayService, NotificationSeverityEnum } from '@common/backend/notification-display.service';
import { PersonLeftError } from '@common/backend/person-left-error';
import type { QueryParams } from '@common/backend/rest.datasource';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { PluralMapping, PluralService, selectPlural } from '@common/core/plural.service';
import { ReplacePipe } from '@common/core/replace.pipe';
import { TranslateService } from '@ngx-translate/core';
import { exhaustMap, finalize, map, of, Subscription, takeUntil, timer } from 'rxjs';

import type { AllowList, AllowListClient } from './allow-list';
import type { AllowListDatasource } from './allow-list.datasource';
import { ExtendMode } from './extend-mode';

const SEARCH_LIMIT_MS = 600_000;

/**
 * Searches for clients that are missing in an allow list, and lets the user select some of them. During the search the
 * restricted network or port is open to every client, so the search runs only while the user sees its page.
 */
@Injectable()
export abstract class ExtendAllowListSearchService {
  private readonly pluralService = inject(PluralService);
  private readonly translateService = inject(TranslateService);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly logger = inject(Logger);
  private readonly replacePipe = new ReplacePipe();

  /** The clients to choose from. A ticked client stays in the list when the network no longer finds it, or it would be added unseen. */
  clients: readonly AllowListClient[] = [];
  selectedAvailableClientMacAddresses: string[] = [];
  isSearching = false;
  maxAllowedClientWarning = '';
  addClientButtonMapping: PluralMapping = {};
  private descriptionMapping: PluralMapping = {};
  private isAdding = false;
  private search?: Subscription;
  private extendMode?: ExtendMode;
  /** The list and the name for the last request, which can outlive whoever holds them. */
  private last!: { allowList: AllowList; entityName: string };

  /** Kept where the other screens of the network or port find it. */
  abstract get allowList(): AllowList;
  abstract set allowList(allowList: AllowList);
  /** The beginning of the keys of all texts, with a dot at its end. */
  abstract readonly baseStringKey: string;
  protected abstract readonly allowListDatasource: AllowListDatasource;

  /** What newcomers shall connect to. */
  abstract getEntityName(): string;

  /** Once clients have been added. */
  onNextStep: () => void = () => undefined;

  init() {
    this.addClientButtonMapping = this.pluralService.createPluralMapping(`${this.baseStringKey}button-add-new-clients`);
    this.descriptionMapping = this.pluralService.createPluralMapping(`${this.baseStringKey}text-add-new-clients`);
    this.clients = this.allowList.availableClients;
    this.isSearching = true;
  }

  /**
   * Searches until it is unsubscribed. The next call continues an interrupted search. It goes on while the application is in the
   * background: the user may be connecting this phone in its Wi-Fi settings.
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
          this.takeIn(response.getAllowList());
          this.onNextStep();
        },
        // it has been reported; what has been picked stays for another try
        error: (error: unknown) => this.logger.error(`Failed to add clients to an allow list: ${describeError(error)}`),
      });
  }

  onSearchAgain() {
    this.startPolling();
  }

  /** Names the port in each request. */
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
    // the page still shows its search while another page slides over it
    this.isSearching = isSearching;
  }

  private startPolling() {
    this.stopPolling();
    this.last = { allowList: this.allowList, entityName: this.getEntityName() };
    const [on, off] = [true, false].map(isOn =>
      this.allowListDatasource.prepareExtendMode(() => this.last.allowList, isOn, this.getOptions()),
    );
    const extendMode = (this.extendMode = new ExtendMode(on, off));
    this.isSearching = true;
    const end = () => this.endExtendMode();
    this.search = this.allowListDatasource
      .getPeriodicallyNonNull({ subPath: this.allowList.id, ...this.getOptions() })
      .pipe(
        map(response => response.getAllowList()),
        exhaustMap(allowList => (allowList.isExtendAllowListEnabled ? of(allowList) : extendMode.begin())),
        takeUntil(timer(SEARCH_LIMIT_MS)),
        finalize(() => (this.isSearching = false)),
      )
      .subscribe({ next: allowList => this.takeIn(allowList), error: end, complete: end });
  }

  private stopPolling() {
    this.search?.unsubscribe();
  }

  private endExtendMode() {
    if (!this.extendMode) return;
    const { allowList, entityName } = this.last;
    allowList.isExtendAllowListEnabled = false;
    this.extendMode.end().subscribe({
      error: (error: unknown) => {
        this.logger.error(`Failed to end the search for clients: ${describeError(error)}`);
        if (error instanceof PersonLeftError) return;
        const message = {
          messageKey: `${this.baseStringKey}error-still-open`,
          templateReplaceMapping: { entityName },
          showClose: true,
        };
        this.notificationDisplayService.showNotification({ severity: NotificationSeverityEnum.ERROR, ...message });
      },
    });
  }

  private takeIn(allowList: AllowList) {
    this.last.allowList = this.allowList = allowList;
    // one that a reading lacks may be there again in the next
    const allowed = new Set(allowList.allowedClients.map(({ id }) => id));
    this.selectedAvailableClientMacAddresses = this.selectedAvailableClientMacAddresses.filter(
      macAddress => !allowed.has(macAddress),
    );
    const found = new Set(allowList.availableClients.map(({ id }) => id));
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
