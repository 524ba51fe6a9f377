import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { deepEqual } from '@common/core/records';
import { DhcpLeasesDatasource } from '@common/networks/dhcp-leases.datasource';
import type { IpReservation } from '@common/networks/ip-reservation';
import type { NetworkIpSettings } from '@common/networks/network-ip-settings';
import type { ReservedIpSubnets } from '@common/networks/reserved-ip-subnets';
import { ReservedIpSubnetsDatasource } from '@common/networks/reserved-ip-subnets.datasource';
import type { WiredNetworkEntity } from '@common/networks/wired-network-entity';
import { WiredNetworkDatasource } from '@common/networks/wired-network.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { SaveOnLeave } from '@mobile/shell/save-on-leave';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { SubmitService } from '@mobile/shell/submit.service';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { InventoryService } from '@mobile/site/inventory.service';
import { WIRED_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { NetworkService } from '@mobile/site/network.service';
import { WiredNetworkService } from '@mobile/site/wired-network.service';
import { debounceTime, filter, forkJoin, Observable, of, switchMap, take, tap } from 'rxjs';

import { PAGE_PARTS } from '../../../blocks/page-parts';
import { DhcpScopeForm } from '../../dhcp-scope/dhcp-scope-form';
import { DhcpScopeComponent } from '../../dhcp-scope/dhcp-scope.component';
import { DnsSettingsComponent } from '../../dhcp-scope/dns-settings.component';
import { NetworkPartPageBase } from '../../network-part-page-base';
import { IpReservations } from './ip-reservations';

/** The DHCP settings and reservations of a wired network. */
@Component({
  selector: 'app-wired-network-ip-assignment',
  imports: [PAGE_PARTS, DhcpScopeComponent, DnsSettingsComponent, EmptyStateComponent],
  providers: [WIRED_NETWORK_EDITOR, IpReservations],
  templateUrl: './wired-network-ip-assignment.page.html',
  styleUrl: '../../network-editor.scss',
})
export class WiredNetworkIpAssignmentPage extends NetworkPartPageBase {
  private readonly dhcpLeasesDatasource = inject(DhcpLeasesDatasource);
  private readonly inventoryNavigationService = inject(InventoryNavigationService);
  private readonly inventoryService = inject(InventoryService);
  private readonly navController = inject(NavController);
  private readonly networkService = inject(NetworkService);
  private readonly reservedIpSubnetsDatasource = inject(ReservedIpSubnetsDatasource);
  private readonly route = inject(ActivatedRoute);
  private readonly submitService = inject(SubmitService);
  private readonly siteId = inject(SelectedSiteService).getSelectedId();
  private readonly wiredNetworkDatasource = inject(WiredNetworkDatasource);
  private readonly service = inject(WiredNetworkService);
  protected readonly reservations = inject(IpReservations);
  /**
   * Saves the changes when the user leaves the page. Only set if the page was opened from the details of a gateway.
   * Otherwise, the editor of the network saves the changes.
   */
  private readonly saveOnLeave = injectNavigationState<{ saveOnExit: boolean }>().saveOnExit
    ? new SaveOnLeave<WiredNetworkEntity>(
        'wired-network-ip-assignment.title',
        () => this.save(),
        this.service.network.id,
      )
    : undefined;

  protected readonly headerOptions = {
    ...this.service.getSubPageHeader('wired-network-ip-assignment.title'),
    isSubPage: true,
  };
  protected readonly isIpReservationSupported = this.capabilities.isDhcpIpReservationSupported;
  readonly form = new DhcpScopeForm(this.capabilities);
  /** The scope when the user entered the page. */
  protected initialScope?: NetworkIpSettings;
  private wasScopeUsed = false;
  private wasChanged = false;
  private dhcpLeases?: IpReservation[];
  private reservedIpSubnets?: ReservedIpSubnets;
  protected isReady = false;
  private isStored = false;
  private isReservationOpen = false;
  private readonly screen = injectScreenVisibility();
  protected readonly loadState = this.screen.readOnce(
    () => forkJoin([this.reservedIpSubnetsDatasource.getOnce({ handleError: true }), this.resumeChanges()]),
    ([{ reservedIpSubnets }]) => {
      this.reservedIpSubnets = reservedIpSubnets;
      this.fill(reservedIpSubnets);
    },
  );

  constructor() {
    super();
    this.form.group.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => this.isReady && this.write());
    this.form.group.valueChanges
      .pipe(debounceTime(100), takeUntilDestroyed())
      .subscribe(() => this.evaluateNavigation());
    // doesn't save when the user opens a reservation: the changes of both pages are saved together later
    this.screen.whileVisible(() => () => this.isReservationOpen || this.saveOnLeave?.run());
    const canReserve = toObservable(computed(() => !!this.network.id && !this.readonly));
    this.screen.readOnEntry(
      () =>
        canReserve.pipe(
          filter(Boolean),
          take(1),
          switchMap(() => this.dhcpLeasesDatasource.getOnceByWiredNetworkId(this.network.id)),
        ),
      ({ dhcpLeases }) => (this.dhcpLeases = dhcpLeases),
    );
  }

  protected get network() {
    return this.service.network;
  }

  /** Also runs when the user returns from a reservation. */
  ionViewWillEnter() {
    this.isReservationOpen = false;
    // uses the subnets that are already loaded, so that the form is filled before the user can type
    if (this.reservedIpSubnets) this.fill(this.reservedIpSubnets);
  }

  /** Whether the edited scope no longer contains the reservation, which is then deleted when the network is saved. */
  isOutside({ ipAddress }: IpReservation) {
    const subnet = this.form.getSubnet();
    return subnet.isValid() && !!ipAddress && !subnet.isIpAddressInSubnet(ipAddress);
  }

  /** Whether the user can open a client or a device without losing changes. */
  get canNavigate() {
    return this.readonly || this.isStored;
  }

  get canAddReservation() {
    const subnet = this.form.getSubnet();
    const isFree = ({ ipAddress, macAddress }: IpReservation) =>
      !!ipAddress &&
      subnet.isValid() &&
      subnet.isIpAddressInSubnet(ipAddress) &&
      !this.reservations.all.some(reservation => reservation.macAddress.isSame(macAddress));
    return (
      !this.readonly &&
      // the network must already have a subnet: the one in the form may only be a proposal
      !!this.network.dhcpScope?.ipSubnet.isValid() &&
      this.reservations.all.length < this.capabilities.maxDhcpIpReservationsCount &&
      !!this.dhcpLeases?.some(isFree)
    );
  }

  protected addIpReservation() {
    this.isReservationOpen = true;
    void this.navController.navigateForward(['wired-network-add-ip-reservation'], { relativeTo: this.route });
  }

  protected editIpReservation({ macAddress }: IpReservation) {
    this.isReservationOpen = true;
    void this.navController.navigateForward(['wired-network-edit-ip-reservation', macAddress.getValue()], {
      relativeTo: this.route,
    });
  }

  protected async gotoEntity({ id, isClient, isDevice }: IpReservation) {
    let path: string | undefined;
    if (isClient) path = sitePath(this.siteId, 'clients', 'client-overview', id);
    else if (isDevice) path = await this.findDevicePath(id);
    if (path) await this.navController.navigateForward(path, { state: { showPortsForDeviceId: id } });
  }

  /** Continues with changes that couldn't be saved. Reads the network first, because the cached one can be outdated. */
  private resumeChanges(): Observable<unknown> {
    const { saveOnLeave, service } = this;
    if (!saveOnLeave?.latest) return of(undefined);
    return this.networkService.getWiredNetworkListOnce().pipe(
      switchMap(() => service.initNetwork(service.network.id)),
      tap(network => network && (service.network = saveOnLeave.resume(network, ['useDhcpScope', 'dhcpScope']))),
    );
  }

  private save() {
    if (this.isReady && this.canSave())
      this.saveOnLeave?.send(
        this.network,
        this.wiredNetworkDatasource.typedUpdate(this.network, { siteId: this.siteId }),
      );
  }

  private async findDevicePath(id: string) {
    const { inventoryService, submitService } = this;
    if (!inventoryService.findDeviceById(id) && !(await submitService.loadWithSpinner(inventoryService.initialize())))
      return undefined;
    const device = inventoryService.findDeviceById(id);
    return device && this.inventoryNavigationService.getDeviceEntityDetailsPathFromDevice(device);
  }

  private fill(reservedIpSubnets: ReservedIpSubnets) {
    this.isReady = false;
    this.initialScope = this.network.dhcpScope;
    this.wasScopeUsed = this.network.useDhcpScope;
    this.wasChanged = this.service.hasChanges();
    const proposed = reservedIpSubnets.generateAvailableWiredDhcpScope();
    this.form.fill(this.initialScope, proposed, reservedIpSubnets.copySelf(this.service.ownSubnet));
    this.isReady = true;
    this.evaluateNavigation();
  }

  /**
   * Writes the form into the network while the form is valid. While the form is invalid, the network gets back the
   * values that it had when the user entered the page.
   */
  private write() {
    const { dirty, valid } = this.form.group;
    const isEdited = dirty && valid;
    const { useDhcpScope, dhcpScope } = this.service.originalNetwork;
    this.network.dhcpScope = isEdited ? this.form.getScope(!useDhcpScope) : this.initialScope;
    this.network.useDhcpScope = isEdited ? useDhcpScope || this.isSubnetSet(dhcpScope) : this.wasScopeUsed;
  }

  /**
   * Whether the user has entered a new subnet, which enables DHCP for the network. Other changes, for example of the
   * DNS servers, don't enable DHCP, because the network may already have another DHCP server.
   */
  private isSubnetSet(stored?: NetworkIpSettings) {
    const subnet = this.network.dhcpScope?.ipSubnet;
    return !!subnet?.isValid() && !deepEqual(subnet.prepareData(), stored?.ipSubnet.prepareData());
  }

  private evaluateNavigation() {
    this.isStored = !!this.network.id && !this.wasChanged && this.canSave() && this.isSubnetStored();
  }

  /** Also returns true for a stored subnet that another network uses: the user can still change the reservations. */
  private canSave() {
    const { pristine, valid } = this.form.group;
    return valid || (pristine && this.isSubnetStored());
  }

  private isSubnetStored() {
    return !!this.service.originalNetwork.dhcpScope?.network.isSameNetwork(this.form.getSubnet());
  }
}
