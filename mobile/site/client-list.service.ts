import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { RestDatasource } from '@common/backend/rest.datasource';
import { SaveAnnouncerService } from '@common/backend/save-announcer.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { debounceReplies } from '@common/backend/debounce-replies';
import { BlockedClient, BlockedClientList } from '@common/clients/blocked-client';
import { ClientBlacklistDatasource } from '@common/clients/client-blacklist.datasource';
import { ClientDetails } from '@common/clients/client-details';
import { ClientDetailsDatasource } from '@common/clients/client-details.datasource';
import { ClientList } from '@common/clients/client-list';
import { ClientListEntry } from '@common/clients/client-list-entry';
import { ClientSummaryDatasource } from '@common/clients/client-summary.datasource';
import { describeError } from '@common/core/describe-error';
import { ListFilter } from '@common/core/list-filter';
import { Logger } from '@common/core/logger';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { RadioData } from '@common/devices/radio-data';
import { sitePath } from '@mobile/app/paths';
import { NavigationTab } from '@mobile/blocks/navigation-tabs.component';
import { ListActions } from '@mobile/shell/list-actions';
import { TranslateService } from '@ngx-translate/core';
import { BehaviorSubject, combineLatest, defer, filter, map, Observable, Subscription, tap } from 'rxjs';

export enum ClientListTypeEnum {
  CONNECTED,
  BLOCKED,
  WATCHLISTED,
}

export enum ClientActionEnum {
  BLOCK,
  POWER_CYCLE,
  ADD_TO_WATCHLIST,
  REMOVE_FROM_WATCHLIST,
}

export interface ClientListFilter {
  filter: ListFilter<ClientListEntry>;
  /** The translated text that describes the filter. */
  label: string;
  /** Set if the list shows only the clients of this radio. */
  radio?: RadioData;
}

const TOAST_MS = 3_000;

interface ClientAction {
  request: Observable<unknown>;
  toast: string;
  failure?: string;
}

/** The clients of the open site and the actions on them, shared by its screens. Lives as long as the site's screen. */
@Injectable()
export class ClientListService {
  private readonly clientBlacklistDatasource = inject(ClientBlacklistDatasource);
  private readonly clientSummaryDatasource = inject(ClientSummaryDatasource);
  private readonly clientDetailsDatasource = inject(ClientDetailsDatasource);
  private readonly inventoryDatasource = inject(InventoryDatasource);
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly saveAnnouncerService = inject(SaveAnnouncerService);
  private readonly translateService = inject(TranslateService);
  private readonly logger = inject(Logger);
  private readonly destroyRef = inject(DestroyRef);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly siteId = this.selectedSiteService.getSelectedId();

  blockedList: BlockedClient[] = [];
  clientList: ClientListEntry[] = [];
  clientsWatchlisted: ClientListEntry[] = [];
  clientFilter?: ClientListFilter;
  clientWatchlistFilter?: ClientListFilter;
  clientListReady = false;
  readonly topNavigationTabs = getTabs(this.siteId);

  private readonly selectedClient = new BehaviorSubject<ClientDetails | undefined>(undefined);
  private currentClientId?: string;
  private polling?: Subscription;
  /** The latest response, without filters. */
  private clients?: ClientList;
  private readonly actions = new ListActions([this.clientBlacklistDatasource, this.clientSummaryDatasource]);

  get canAddWatchlistClient() {
    return !!this.clients?.canAddWatchlistClient(this.capabilitiesService.maxWatchlistClientNumber);
  }

  /** While the user opens another site, the clients of that site arrive, too: ignores them. */
  startPolling() {
    this.stopPolling();
    const isSelected = () => this.selectedSiteService.getSelectedId() === this.siteId;
    // start the slower request first
    this.polling = combineLatest([
      this.clientSummaryDatasource.getPeriodicallyNonNull().pipe(filter(isSelected)),
      this.clientBlacklistDatasource.getPeriodicallyNonNull().pipe(filter(isSelected)),
    ])
      .pipe(
        // show the first list immediately. Later, if both responses arrive at about the same time, update it only once
        debounceReplies(() => !this.clientListReady),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(([clients, blocked]) => this.applyResponses(clients, blocked));
  }

  stopPolling() {
    this.polling?.unsubscribe();
    this.polling = undefined;
  }

  getCurrentClient() {
    return this.selectedClient.value;
  }

  /** Emits the selected client, then every change. */
  getSelectedClient(): Observable<ClientDetails | undefined> {
    return this.selectedClient.asObservable();
  }

  setSelectedClient(client?: ClientDetails) {
    this.currentClientId = client?.id;
    this.selectedClient.next(client);
  }

  clearClient() {
    this.setSelectedClient();
  }

  /**
   * Loads and selects a client. Emits `undefined` and keeps the selection if the client is gone or the user has
   * selected another one meanwhile.
   */
  setSelectedClientById(clientId: string): Observable<ClientDetails | undefined> {
    return defer(() => {
      this.currentClientId = clientId;
      return this.clientDetailsDatasource.getClientDetailsWithNull(clientId);
    }).pipe(
      map(client => {
        if (this.currentClientId !== clientId) return undefined;
        if (client?.id !== clientId) {
          this.currentClientId = this.getCurrentClient()?.id;
          return undefined;
        }
        this.setSelectedClient(client);
        return client;
      }),
    );
  }

  setFiltering(filter: ClientListFilter) {
    this.clientFilter = filter;
    this.refilter();
  }

  setWatchlistFiltering(filter: ClientListFilter) {
    this.clientWatchlistFilter = filter;
    this.refilter();
  }

  resetFiltering() {
    this.clientFilter = undefined;
    this.clientWatchlistFilter = undefined;
    this.refilter();
  }

  performAction(action: ClientActionEnum, client: ClientListEntry | ClientDetails): Observable<unknown> {
    const { request, toast, failure } = this.getAction(action, client);
    return this.actions.run(client.id, action, request).pipe(
      tap({
        next: reply => {
          if (reply instanceof ClientDetails && reply.id === this.currentClientId) this.setSelectedClient(reply);
          if (client.name)
            this.notificationDisplayService.showNotification({
              messageKey: toast,
              templateReplaceMapping: { clientName: client.name },
              hideAfterMs: TOAST_MS,
            });
        },
        error: (error: unknown) => failure && this.logger.error(`${failure} : ${describeError(error)}`),
      }),
    );
  }

  unblock(client: BlockedClient): Observable<unknown> {
    const request = this.clientBlacklistDatasource.delete(client).pipe(this.saveAnnouncerService.monitor());
    return this.actions.run(client.id, 'unblock', request);
  }

  private getAction(
    action: ClientActionEnum,
    { id, macAddress, deviceId, portNumber }: ClientListEntry | ClientDetails,
  ): ClientAction {
    switch (action) {
      case ClientActionEnum.BLOCK:
        return {
          request: this.clientBlacklistDatasource.create(
            new BlockedClient({ macAddress: macAddress.getFormattedStr() }),
          ),
          toast: 'clients-list.toast-blocked',
        };
      case ClientActionEnum.POWER_CYCLE:
        return {
          request: this.inventoryDatasource.powerCyclePort(deviceId!, portNumber!),
          toast: 'clients-list.toast-power-cycling',
        };
      case ClientActionEnum.ADD_TO_WATCHLIST:
        return {
          request: this.clientDetailsDatasource.addClientToWatchlist(id),
          toast: 'clients-list.toast-watchlist.add',
          failure: 'Failed to add client to watchlist',
        };
      case ClientActionEnum.REMOVE_FROM_WATCHLIST:
        return {
          request: this.clientDetailsDatasource.removeClientFromWatchlist(id),
          toast: 'clients-list.toast-watchlist.remove',
          failure: 'Failed to remove client from watchlist',
        };
    }
  }

  /** Filters the cached clients at once, then loads them again. */
  private refilter() {
    if (this.clients) this.show(this.clients);
    this.clientSummaryDatasource.forceRefresh();
  }

  private applyResponses(clients: ClientList, blockedClients: BlockedClientList) {
    const blocked = blockedClients.sortedBlacklistedClient();
    if (
      blocked.length !== this.blockedList.length ||
      RestDatasource.refreshData(this.blockedList, blocked, ['name'], true)
    )
      this.blockedList = blocked;
    if (this.currentClientId)
      this.setSelectedClientById(this.currentClientId).pipe(takeUntilDestroyed(this.destroyRef)).subscribe();

    this.clients = clients;
    this.show(clients);
    this.clientListReady = true;
  }

  private show(clients: ClientList) {
    const [connected, watchlisted] = [clients.getSortedClientList(), clients.getSortedClientsWatchlisted()];
    this.clientList = this.clientFilter?.filter.applyFilter(connected) ?? connected;
    this.clientsWatchlisted = this.clientWatchlistFilter?.filter.applyFilter(watchlisted) ?? watchlisted;

    const counts = {
      [ClientListTypeEnum.CONNECTED]: this.clientList.length,
      [ClientListTypeEnum.BLOCKED]: this.blockedList.length,
      [ClientListTypeEnum.WATCHLISTED]: this.clientsWatchlisted.length,
    };
    for (const tab of this.topNavigationTabs)
      tab.text = this.translateService.instant('clients-list.popup-selected-list.label', {
        clientCount: counts[Number(tab.id) as ClientListTypeEnum],
      });
  }
}

function getTabs(siteId?: string): NavigationTab[] {
  const path = sitePath(siteId, 'tabs', 'clients');
  return [
    {
      id: String(ClientListTypeEnum.CONNECTED),
      text: '',
      name: 'clients-list.title',
      iconClass: 'qv-client',
      route: `${path}/client-list`,
    },
    {
      id: String(ClientListTypeEnum.WATCHLISTED),
      text: '',
      name: 'clients-list.title-watchlist',
      iconClass: 'qv-client-watchlist',
      route: `${path}/client-watchlist`,
    },
    {
      id: String(ClientListTypeEnum.BLOCKED),
      text: '',
      name: 'clients-list.title-blocked',
      iconClass: 'qv-client-blocked',
      route: `${path}/block-client-list`,
    },
  ];
}
