import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { RestDatasource } from '@common/backend/rest.datasource';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { ListFilter } from '@common/core/list-filter';
import { CombinedInventory, DeviceOrStack } from '@common/devices/combined-inventory';
import { CombinedInventoryDatasource } from '@common/devices/combined-inventory.datasource';
import { DeviceStack } from '@common/devices/device-stack';
import { DeviceStackList } from '@common/devices/device-stack-list';
import { Inventory } from '@common/devices/inventory';
import { InventoryDevice } from '@common/devices/inventory-device';
import { SiteGraphTopologyRecord, SiteTopologyDatasource } from '@common/topology/site-topology.datasource';
import { sitePath } from '@mobile/app/paths';
import { MoreMenuItem, showMoreMenu } from '@mobile/blocks/more-menu-pop-over.component';
import { NavigationTab } from '@mobile/blocks/navigation-tabs.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { TranslateService } from '@ngx-translate/core';
import {
  BehaviorSubject,
  defer,
  distinctUntilChanged,
  filter,
  finalize,
  first,
  map,
  Observable,
  of,
  race,
  Subject,
  Subscription,
  switchMap,
  timer,
} from 'rxjs';

const JUST_BEGUN_MS = 1_000;
const AFTER_FIRST_PAGE_MS = 500;

/** The identifiers of the tabs at the top of the inventory. */
export enum InventoryTab {
  Topology = '0',
  Devices = '1',
}

/**
 * What the screens of the open site know about its devices. It lives as long as the site's screen.
 *
 * The inventory is read while its area is open (`enterInventory`, `leaveInventory`). Within that time a screen stops the
 * reading while a person edits a device and starts it afterwards; after the area has been left, nothing starts it any more.
 */
@Injectable()
export class InventoryService {
  readonly combinedInventoryDatasource = inject(CombinedInventoryDatasource);
  private readonly siteTopologyDatasource = inject(SiteTopologyDatasource);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly translateService = inject(TranslateService);
  private readonly popoverController = inject(PopoverController);
  private readonly destroyRef = inject(DestroyRef);
  private readonly siteId = this.selectedSiteService.getSelectedId();

  readonly textKeyNoDevice = 'devices-list.text-empty-list';
  readonly textKeySiteGettingReady = 'devices-list.text-site-getting-ready';

  /** All devices, or those that pass the filter. */
  deviceList: InventoryDevice[] = [];
  /** The devices outside of stacks and the stacks, whatever the filter. */
  entityList: DeviceOrStack[] = [];
  deviceFilter?: ListFilter<InventoryDevice>;
  inventoryReady = false;

  private topology?: SiteGraphTopologyRecord;
  private topologyReading?: Subscription;
  private deviceContainer?: Inventory;
  private deviceStackContainer?: DeviceStackList;
  private currentDevice?: InventoryDevice;
  private currentDeviceStack?: DeviceStack;
  private readonly selectedDevice = new Subject<InventoryDevice | undefined>();
  private readonly selectedDeviceStack = new BehaviorSubject<DeviceStack | undefined>(undefined);
  private readonly dataInitialized = new BehaviorSubject(false);
  private isAreaOpen = false;
  private polling?: Subscription;
  private followedSince = 0;
  private topNavigationTabs: NavigationTab[] = [];

  constructor() {
    this.destroyRef.onDestroy(() => this.leaveInventory());
    this.translateService.onLangChange.pipe(takeUntilDestroyed()).subscribe(() => {
      this.setTopNavigationTabs();
      // names of ports and roles are made with the devices
      if (this.polling) this.combinedInventoryDatasource.forceRefresh(false);
    });
  }

  get siteGraphTopology() {
    return this.topology?.siteGraphTopology ?? undefined;
  }

  enterInventory() {
    this.isAreaOpen = true;
    this.setTopNavigationTabs();
    this.polling ??= this.followInventory();
  }

  /** For a page that is opened. What its guard has just asked for would only begin again. */
  refresh() {
    if (Date.now() - this.followedSince > JUST_BEGUN_MS) this.combinedInventoryDatasource.forceRefresh(false);
  }

  leaveInventory() {
    this.isAreaOpen = false;
    this.stopPolling();
  }

  /** Reads anew at once: what others have read in the meantime is from before the person's changes. */
  startPolling() {
    this.stopPolling();
    if (!this.isAreaOpen) return;
    this.combinedInventoryDatasource.forceRefresh();
    this.polling = this.followInventory();
  }

  stopPolling() {
    this.polling?.unsubscribe();
    this.polling = undefined;
  }

  continuePolling() {
    if (!this.polling) this.startPolling();
  }

  forceRefresh() {
    this.dataInitialized.next(false);
    this.combinedInventoryDatasource.forceRefresh();
  }

  /** Emits once: whether the devices are known. They are read for that where nobody else does. */
  initialize(): Observable<boolean> {
    return defer(() => {
      if (this.dataInitialized.value) return of(true);
      const reading = this.polling ? undefined : this.followInventory();
      const failed = this.combinedInventoryDatasource.getReadFailedObservable().pipe(map(() => false));
      return race(this.getDataInitializedObservable(), failed).pipe(
        first(),
        finalize(() => reading?.unsubscribe()),
      );
    });
  }

  getDataInitializedObservable(): Observable<true> {
    return this.dataInitialized.pipe(filter((isInitialized): isInitialized is true => isInitialized));
  }

  setFiltering(deviceFilter: ListFilter<InventoryDevice>) {
    this.deviceFilter = deviceFilter;
    this.combinedInventoryDatasource.forceRefresh();
  }

  resetFiltering() {
    if (!this.deviceFilter) return;
    this.deviceFilter = undefined;
    this.combinedInventoryDatasource.forceRefresh();
  }

  findDeviceById(deviceId?: string) {
    return this.deviceList.find(({ id }) => id === deviceId);
  }

  getDeviceContainer() {
    return this.deviceContainer;
  }

  getDeviceStackContainer() {
    return this.deviceStackContainer;
  }

  /** The stack of the device becomes the current one with it. */
  setSelectedDevice(device?: InventoryDevice) {
    this.currentDevice = device;
    this.selectedDevice.next(device);
    if (device)
      this.setSelectedDeviceStack(
        device.config.deviceStackId ? this.deviceStackContainer?.findStack(device.config.deviceStackId) : undefined,
      );
  }

  setSelectedDeviceStack(stack?: DeviceStack) {
    this.currentDeviceStack = stack;
    this.selectedDeviceStack.next(stack);
  }

  selectedDeviceById(deviceId: string) {
    const device = this.findDeviceById(deviceId);
    if (device) this.setSelectedDevice(device);
  }

  selectedDeviceByStackId(stackId: string) {
    const stack = this.deviceStackContainer?.findStack(stackId);
    if (!stack) return;
    if (stack.id !== this.currentDeviceStack?.id) this.setSelectedDevice(undefined);
    this.setSelectedDeviceStack(stack);
  }

  getCurrentDevice() {
    return this.currentDevice;
  }

  getCurrentDeviceStack() {
    return this.currentDeviceStack;
  }

  getCurrentDeviceEntitySummary(): DeviceOrStack | undefined {
    return this.currentDeviceStack ?? this.currentDevice;
  }

  /** Each device from now on: while the inventory is read, the current one anew after each reading. */
  getSelectedDevice(): Observable<InventoryDevice | undefined> {
    return this.selectedDevice.asObservable();
  }

  /** The current stack, then the same as for devices. */
  getSelectedDeviceStack(): Observable<DeviceStack> {
    return this.selectedDeviceStack.pipe(
      filter((stack): stack is DeviceStack => !!stack),
      distinctUntilChanged(),
    );
  }

  setTopNavigationTabs() {
    const path = sitePath(this.siteId, 'tabs', 'inventory');
    const tabs = [
      { id: InventoryTab.Devices, text: 'devices-list.more-actions.devices', route: `${path}/device-list` },
      { id: InventoryTab.Topology, text: 'devices-list.more-actions.topology', route: `${path}/topology` },
    ];
    this.topNavigationTabs = tabs.map(tab => ({ ...tab, text: this.translate(tab.text) }));
    return this.topNavigationTabs;
  }

  getTopNavigationTabs() {
    return this.topNavigationTabs;
  }

  getDeviceListMoreOptionItems(): MoreMenuItem[] {
    const { isRadioManagementSupported, isRstpSupported, isPoeScheduleSupported } = this.capabilitiesService;
    const supported = [
      isRadioManagementSupported && 'radio-management',
      isRstpSupported && 'loop-protection',
      isPoeScheduleSupported && 'power-schedule',
    ].filter(id => id !== false);
    return supported.map(id => ({
      id,
      label: this.translate(`devices-list.more-actions.${id}`),
      route: sitePath(this.siteId, 'inventory', id),
    }));
  }

  onMoreActions(items: MoreMenuItem[], event: Event) {
    void showMoreMenu(this.popoverController, items, event);
  }

  private translate(key: string): string {
    return this.translateService.instant(key);
  }

  /** On the way into another site, that one is selected while this one is still shown. */
  private followInventory() {
    this.followedSince = Date.now();
    return this.combinedInventoryDatasource
      .getPeriodicallyNonNull()
      .pipe(
        filter(() => this.selectedSiteService.getSelectedId() === this.siteId),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(inventory => this.takeIn(inventory));
  }

  private takeIn(inventory: CombinedInventory) {
    const formerDevices = this.deviceContainer;
    this.deviceContainer = inventory.getDeviceContainer();
    this.deviceStackContainer = inventory.getDeviceStackContainer();
    const devices = inventory.getSortedDeviceEntities();
    const deviceList = this.deviceFilter?.applyFilter(devices) ?? devices;
    // a screen may still hold a device of the former list
    if (this.deviceList.length === deviceList.length) RestDatasource.refreshData(this.deviceList, deviceList, [], true);
    this.deviceList = deviceList;
    this.entityList = keepPlaces(this.entityList, inventory.getSortedEntities());

    // the filter may hide it by now: a device that is looked at until it is up to date
    const current = devices.find(({ id }) => id === this.currentDevice?.id);
    const stackId = this.currentDeviceStack?.id;
    if (current) this.setSelectedDevice(current);
    // a member that is gone, or stands alone now, leaves the stack that is looked at
    if (stackId && !(current && this.currentDeviceStack)) this.returnToStack(stackId);

    if (!deviceList.length) this.topology = undefined;
    // once a round, though the stacks may come after the devices
    else if (inventory.getDeviceContainer() !== formerDevices) this.readTopology();
    this.inventoryReady = true;
    this.dataInitialized.next(true);
  }

  /** By way of its conductor: whatever is done with a stack starts from one of its members. */
  private returnToStack(stackId: string) {
    this.selectedDeviceByStackId(stackId);
    const conductor = this.currentDeviceStack?.activeConductor;
    if (this.currentDevice || !conductor) return;
    this.currentDevice = this.findDeviceById(conductor.id) ?? conductor;
    this.selectedDevice.next(this.currentDevice);
  }

  private readTopology() {
    const take = (topology?: SiteGraphTopologyRecord) => {
      this.topology = topology;
      this.dataInitialized.next(true);
    };
    this.topologyReading?.unsubscribe();
    // long, and the pages that are opened first show nothing of it
    this.topologyReading = (this.topology ? of(0) : timer(AFTER_FIRST_PAGE_MS))
      .pipe(
        switchMap(() => this.siteTopologyDatasource.getOnce()),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({ next: take, error: () => take() });
  }
}

/** What restarts or updates is back in a moment: it stays where it is shown, so that no row moves away from under a thumb. */
function keepPlaces(shown: readonly DeviceOrStack[], sorted: readonly DeviceOrStack[]) {
  const busy = new Map(
    sorted.filter(({ statusInfo }) => statusInfo.isTransientState).map(entity => [entity.id, entity]),
  );
  const kept = shown.flatMap(({ id }, place) => (busy.has(id) ? [{ place, entity: busy.get(id)! }] : []));
  const entities = sorted.filter(entity => !kept.some(one => one.entity === entity));
  for (const { place, entity } of kept) entities.splice(place, 0, entity);
  return entities;
}
