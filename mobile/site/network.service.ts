import { DestroyRef, inject, Injectable } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { WiredNetworkEntity } from '@common/networks/wired-network-entity';
import { WiredNetworkContainer, WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import { filter, map, Observable, Subject, Subscription, tap } from 'rxjs';

/** The networks of the open site, shared by its screens. Lives as long as the site's screen. */
@Injectable()
export class NetworkService {
  private readonly wiredNetworkDatasource = inject(WiredNetworkDatasource);
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly siteId = this.selectedSiteService.getSelectedId();
  private readonly containers = new Subject<WiredNetworkContainer>();
  private cachedWiredNetworkContainer?: WiredNetworkContainer;
  private polling?: Subscription;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.stopPulling());
  }

  get maxNumberOfWiredNetworksReached() {
    return (
      !!this.cachedWiredNetworkContainer &&
      this.cachedWiredNetworkContainer.getWiredNetworks().length >= this.capabilitiesService.maxWiredNetworkCount
    );
  }

  get maxNumberOfWirelessNetworksReached() {
    const container = this.cachedWiredNetworkContainer;
    if (!container) return false;
    const { maxWirelessNetworkCount, maxWirelessBssCount } = this.capabilitiesService;
    return (
      container.getWireless().length >= maxWirelessNetworkCount ||
      container.getWirelessBssCount() >= maxWirelessBssCount
    );
  }

  /** While the user opens another site, the networks of that site arrive, too: ignores them. */
  startPolling() {
    this.stopPulling();
    this.polling = this.wiredNetworkDatasource
      .getPeriodicallyNonNull()
      .pipe(filter(() => this.selectedSiteService.getSelectedId() === this.siteId))
      .subscribe(container => this.applyResponse(container));
  }

  stopPulling() {
    this.polling?.unsubscribe();
    this.polling = undefined;
  }

  forceRefresh() {
    this.wiredNetworkDatasource.forceRefresh();
  }

  getWiredNetworkListOnce(): Observable<WiredNetworkEntity[]> {
    return this.wiredNetworkDatasource.getOnce().pipe(
      tap(container => this.applyResponse(container)),
      map(container => container.getWiredNetworks()),
    );
  }

  /** Emits every response from now on. */
  getWiredNetworkContainerPeriodically(): Observable<WiredNetworkContainer> {
    return this.containers.asObservable();
  }

  getCachedWiredNetworkContainer() {
    return this.cachedWiredNetworkContainer;
  }

  getCachedMetaData() {
    return this.cachedWiredNetworkContainer?.metaData;
  }

  getWiredNetworkList() {
    return this.cachedWiredNetworkContainer?.getWiredNetworks();
  }

  getWirelessNetworkList() {
    return this.cachedWiredNetworkContainer?.getWireless();
  }

  getRadiusProfileList() {
    return this.getCachedMetaData()?.radiusProfiles;
  }

  /** Updates the cached list with a saved network, so that pages show the change before the next poll. */
  updateWiredNetwork(network: WiredNetworkEntity) {
    const networks = this.getWiredNetworkList();
    if (!networks) return;
    const index = networks.findIndex(({ id }) => id === network.id);
    networks.splice(index < 0 ? networks.length : index, 1, network);
  }

  private applyResponse(container: WiredNetworkContainer) {
    this.cachedWiredNetworkContainer = container;
    this.containers.next(container);
  }
}
