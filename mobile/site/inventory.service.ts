import { DestroyRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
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

const MIN_POLLING_MS = 1_000;
const TOPOLOGY_DELAY_MS = 500;

/** The identifiers of the tabs at the top of the inventory. */
export enum InventoryTab {
  Topology = '0',
  Devices = '1',
}

/**
 * The devices of the open site, shared by its screens. Lives as long as the site's screen.
 *
 * Polls while the inventory area is open (`enterInventory`, `leaveInventory`). Pages can stop polling while the user
 * edits a device, and start it again afterwards. Once the user has left the area, `startPolling` has no effect.
 */
@Injectable()
export class InventoryService {
  readonly combinedInventoryDatasource = inject(CombinedInventoryDatasource);
  private readonly siteTopologyDatasource = inject(SiteTopologyDatasource);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly translateService = inject(TranslateService);
  private readonly popoverController = inject(PopoverController);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly siteId = this.selectedSiteService.getSelectedId();

  readonly textKeyNoDevice = 'devices-list.text-empty-list';
  readonly textKeySiteGettingReady = 'devices-list.text-site-getting-ready';

  /** All devices, or only those that match the filter. */
  deviceList: InventoryDevice[] = [];
  /** All stacks, and the devices that aren't in a stack. Not filtered. */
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
  /** The IDs of the devices that are restarting. */
  private readonly restarting = new Set<string>();
  private isAreaOpen = false;
  private polling?: Subscription;
  private pollingStartTime = 0;
  private topNavigationTabs: NavigationTab[] = [];

  constructor() {
    this.destroyRef.onDestroy(() => this.leaveInventory());
    this.translateService.onLangChange.pipe(takeUntilDestroyed()).subscribe(() => {
      this.setTopNavigationTabs();
      // reload the devices, because the names of their ports and roles are translated when they are loaded
      if (this.polling) this.combinedInventoryDatasource.forceRefresh(false);
    });
  }

  get siteGraphTopology() {
    return this.topology?.siteGraphTopology ?? undefined;
  }

  enterInventory() {
    this.isAreaOpen = true;
    this.setTopNavigationTabs();
    this.polling ??= this.pollInventory();
  }

  /**
   * Reloads the devices when a page opens. Does nothing if polling has just begun, because its first request already
   * loads them.
   */
  refresh() {
    if (Date.now() - this.pollingStartTime > MIN_POLLING_MS) this.combinedInventoryDatasource.forceRefresh(false);
  }

  leaveInventory() {
    this.isAreaOpen = false;
    this.stopPolling();
  }

  /**
   * Starts polling again with a new request. Deletes the cached data, because it may be older than the user's changes.
   */
  startPolling() {
    this.stopPolling();
    if (!this.isAreaOpen) return;
    this.combinedInventoryDatasource.forceRefresh();
    this.polling = this.pollInventory();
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

  /** Emits once: `true` when the devices are loaded, `false` if that fails. Loads them if polling is stopped. */
  initialize(): Observable<boolean> {
    return defer(() => {
      if (this.dataInitialized.value) return of(true);
      const reading = this.polling ? undefined : this.pollInventory();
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

  /** Also selects the stack to which the device belongs. */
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

  /**
   * Emits every selection from now on, and the updated device after each poll. Doesn't emit the current selection
   * first.
   */
  getSelectedDevice(): Observable<InventoryDevice | undefined> {
    return this.selectedDevice.asObservable();
  }

  /** Emits the current stack, then every selection and update. */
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

  /**
   * Polls the devices of this site. While the user opens another site, this service may still receive the devices of
   * that site: ignores them.
   */
  private pollInventory() {
    this.pollingStartTime = Date.now();
    // the site may have got its first device since the last response
    if (!this.deviceList.length) this.inventoryReady = false;
    return this.combinedInventoryDatasource
      .getPeriodicallyNonNull()
      .pipe(
        filter(() => this.selectedSiteService.getSelectedId() === this.siteId),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(inventory => this.applyResponse(inventory));
  }

  private applyResponse(inventory: CombinedInventory) {
    const previousDevices = this.deviceContainer;
    this.deviceContainer = inventory.getDeviceContainer();
    this.deviceStackContainer = inventory.getDeviceStackContainer();
    const devices = inventory.getSortedDeviceEntities();
    const deviceList = this.deviceFilter?.applyFilter(devices) ?? devices;
    // a page may still use a device object from the previous response: update these objects too, unless the number of
    // devices has changed
    if (this.deviceList.length === deviceList.length) RestDatasource.refreshData(this.deviceList, deviceList, [], true);
    this.deviceList = deviceList;
    this.entityList = keepBusyPositions(this.entityList, inventory.getSortedEntities());

    this.announceRestarted(devices);

    // search all devices, because the selected one may no longer match the filter
    const current = devices.find(({ id }) => id === this.currentDevice?.id);
    const stackId = this.currentDeviceStack?.id;
    if (current) this.setSelectedDevice(current);
    // keep the stack selected, even if the selected device has been removed from it
    if (stackId && !(current && this.currentDeviceStack)) this.reselectStack(stackId);

    if (!deviceList.length) this.topology = undefined;
    // devices and stacks arrive in separate responses: reload the topology only after a response with devices
    else if (inventory.getDeviceContainer() !== previousDevices) this.readTopology();
    this.inventoryReady = true;
    this.dataInitialized.next(true);
  }

  /** Tells users of screen readers which devices have restarted. */
  private announceRestarted(devices: InventoryDevice[]) {
    // `delete` returns whether the device was restarting
    const online = devices.filter(({ id, statusInfo }) => statusInfo.isActive && this.restarting.delete(id));
    for (const { id, statusInfo } of devices) if (statusInfo.isRestarting) this.restarting.add(id);
    const device = online.map(({ name }) => name).join(', ');
    if (device)
      this.notificationDisplayService.announce({
        messageKey: 'alert-type-enum.DEVICE_DOWN.strCleared',
        templateReplaceMapping: { device },
      });
  }

  /**
   * Selects the stack again. If no device is selected, also selects the conductor (the main device of the stack),
   * because actions on a stack need one of its devices.
   */
  private reselectStack(stackId: string) {
    this.selectedDeviceByStackId(stackId);
    const conductor = this.currentDeviceStack?.activeConductor;
    if (this.currentDevice || !conductor) return;
    this.currentDevice = this.findDeviceById(conductor.id) ?? conductor;
    this.selectedDevice.next(this.currentDevice);
  }

  private readTopology() {
    const applyTopology = (topology?: SiteGraphTopologyRecord) => {
      this.topology = topology;
      this.dataInitialized.next(true);
    };
    this.topologyReading?.unsubscribe();
    // delay the first request: the topology is large, and the first pages need other data
    this.topologyReading = (this.topology ? of(0) : timer(TOPOLOGY_DELAY_MS))
      .pipe(
        switchMap(() => this.siteTopologyDatasource.getOnce()),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({ next: applyTopology, error: () => applyTopology() });
  }
}

/**
 * Keeps devices that restart or update at their position in the list, so that rows don't move under the user's thumb.
 */
function keepBusyPositions(shown: readonly DeviceOrStack[], sorted: readonly DeviceOrStack[]) {
  const busy = new Map(
    sorted.filter(({ statusInfo }) => statusInfo.isTransientState).map(entity => [entity.id, entity]),
  );
  const kept = shown.flatMap(({ id }, place) => (busy.has(id) ? [{ place, entity: busy.get(id)! }] : []));
  const entities = sorted.filter(entity => !kept.some(one => one.entity === entity));
  for (const { place, entity } of kept) entities.splice(place, 0, entity);
  return entities;
}
