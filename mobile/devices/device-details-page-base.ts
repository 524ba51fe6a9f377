import { Directive, inject, Injector, OnInit, runInInjectionContext, viewChildren } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { Alert } from '@common/alerts/alert';
import { AlertFilterDef } from '@common/alerts/alert-entity-filter';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { CustomValidators } from '@common/core/custom-validators';
import { describeError } from '@common/core/describe-error';
import { EMPTY_VALUE } from '@common/core/empty-value';
import { Logger } from '@common/core/logger';
import { ReplacePipe } from '@common/core/replace.pipe';
import { AccessPointLightsEnum } from '@common/devices/access-point-lights-enum';
import { DeviceOrStack } from '@common/devices/combined-inventory';
import type { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import { UplinkSummary } from '@common/devices/uplink-summary';
import { ManagementNetwork, ManagementNetworkDatasource } from '@common/networks/management-network.datasource';
import { WiredNetwork } from '@common/networks/wired-network';
import { EthernetPortVisual } from '@common/ports/faceplate/ethernet-port-visual';
import { ApiSitePermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { NavigationOrigin, sitePath } from '@mobile/app/paths';
import { DeviceMoreActionEnum } from '@mobile/blocks/device-more-action-enum';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { SegmentOption } from '@mobile/blocks/fields/input-segment-select.component';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { LinkItem } from '@mobile/blocks/link-item-block.component';
import { MoreMenuItem } from '@mobile/blocks/more-menu-pop-over.component';
import { DeletedElsewhere } from '@mobile/shell/deleted-elsewhere';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { SaveNameOnLeave } from '@mobile/shell/save-name-on-leave';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { InventoryService } from '@mobile/site/inventory.service';
import { NavigationService } from '@mobile/site/navigation.service';
import { NetworkService } from '@mobile/site/network.service';
import { TranslateService } from '@ngx-translate/core';
import { catchError, EMPTY, finalize, merge, Observable, Subscription, switchMap, tap, timer } from 'rxjs';

/** Navigation state for the screen of a stack: the ID of the member whose ports are expanded. */
export interface StackNavigationState {
  showPortsForDeviceId: string;
}

const FOCUS_DELAY_MS = 1_000;

/**
 * The copies with the user's changes that are being saved. A change made during a save goes into the same copy, also if
 * the page has been closed and opened again, so that the second request also contains the first change.
 */
const copies = new WeakMap<SaveNameOnLeave, DeviceOrStack>();

/**
 * Base class of the screens of a device and of a stack. Saves their names, and provides the menu of further actions,
 * the network tools and the settings for displaying the ports.
 *
 * A name is saved when the user leaves its field or the screen. The devices aren't polled while the user types, so that
 * a response can't overwrite the text.
 */
@Directive()
export abstract class DeviceDetailsPageBase implements OnInit {
  protected readonly navController = inject(NavController);
  protected readonly inventoryService = inject(InventoryService);
  protected readonly inventoryNavigationService = inject(InventoryNavigationService);
  protected readonly inventoryFormatterService = inject(InventoryFormatterService);
  protected readonly capabilitiesService = inject(CapabilitiesService);
  protected readonly selectedSiteService = inject(SelectedSiteService);
  protected readonly translateService = inject(TranslateService);
  protected readonly logger = inject(Logger);
  protected readonly route = inject(ActivatedRoute);
  private readonly permissionsService = inject(PermissionsService);
  protected readonly navigationService = inject(NavigationService);
  private readonly networkService = inject(NetworkService);
  private readonly managementNetworkDatasource = inject(ManagementNetworkDatasource);
  private readonly injector = inject(Injector);
  private readonly replacePipe = new ReplacePipe();

  protected readonly inputFields = viewChildren(InputFieldComponent);
  protected readonly screen = injectScreenVisibility();
  private readonly selectDeviceName = !!injectNavigationState<{ selectDeviceName: boolean }>().selectDeviceName;

  abstract formGroup?: FormGroup;
  /** The names that the user can edit on this page, by the key of their form control. */
  protected readonly names = new Map<string, SaveNameOnLeave>();
  deviceEntity?: DeviceOrStack;
  uplinkDeviceName = '';
  moreMenuItems: MoreMenuItem[] = [];
  toolLinkItems: LinkItem[] = [];
  portVisual = EthernetPortVisual.STATUS;
  portVisualSelectOptions?: SegmentOption<EthernetPortVisual>[];
  managementNetwork?: ManagementNetwork;
  wiredNetworkList?: WiredNetwork[];
  protected headerOptions: HeaderOptions = {
    backButtonDefaultHref: this.getPath('tabs', 'inventory', 'device-list'),
    hasAlertsButton: true,
  };
  /** The subscriptions of the visible screen. Undefined while the screen is hidden. */
  protected subscription?: Subscription;
  private isFilled = false;
  private readonly deletedElsewhere = new DeletedElsewhere();
  protected isTyping = false;

  ngOnInit() {
    this.screen.whileVisible(() => {
      this.start();
      return () => this.leave();
    });
  }

  /** Subscribes to the device or the stack, and shows each update. The first update creates the form controls. */
  protected abstract initContent(): void;

  /** Saves all valid changes. Completes when the requests have finished. */
  protected abstract deviceUpdate(): Observable<unknown>;

  protected abstract addMenuItems(items: MoreMenuItem[]): void;

  protected abstract currentDeviceTitle(): string;

  onFocused(isFocused: boolean) {
    // without a subscription, the screen is hidden, and `leave` has already saved the name
    if (!this.subscription) return;
    this.isTyping = isFocused;
    if (isFocused) this.inventoryService.stopPolling();
    else this.subscribeDeviceUpdate();
  }

  onChangeLightMode() {
    this.inventoryService.stopPolling();
    this.subscribeDeviceUpdate();
  }

  /** Called by the "Done" key of the keyboard. Removes the focus from the field, which saves the name. */
  onSubmit() {
    for (const field of this.inputFields()) void field.setBlur();
  }

  onPortVisualSelectChange(portVisual: EthernetPortVisual) {
    this.portVisual = portVisual;
  }

  getErrorStr(control: string) {
    return this.names.get(control)?.error ?? '';
  }

  connectivityLabel() {
    const title = this.translate('device-details.connectivity.title');
    return this.deviceEntity?.statusInfo.isUp ? title : `${title} ${this.translate('device-details.label-last-known')}`;
  }

  hasMoreActions() {
    return this.moreMenuItems.length > 0;
  }

  onMoreActions(event: Event) {
    void this.inventoryService.onMoreActions(this.moreMenuItems, event);
  }

  /**
   * Opens the screen of the device. For a member of a stack, opens the screen of the stack, with the ports of that
   * member.
   */
  gotoDeviceDetails(deviceId: string) {
    const device = this.inventoryService.findDeviceById(deviceId);
    if (!device) return;
    const path = this.inventoryNavigationService.getDeviceEntityDetailsPathFromDevice(device);
    if (device.config.deviceStackId) this.inventoryService.selectedDeviceById(deviceId);
    const state: StackNavigationState | undefined = device.config.deviceStackId
      ? { showPortsForDeviceId: deviceId }
      : undefined;
    void this.navController.navigateForward(path, { state });
  }

  showAlertDetails({ id }: Alert, entity: DeviceOrStack) {
    if (!entity.hasMultipleMostSevereAlert) return this.navigationService.navigateToAlertDetails(id);
    const filterEntity = this.replacePipe.transform(this.translate('portal-view.text-filter-for'), {
      entityName: entity.name,
    });
    const alertFilter: AlertFilterDef = { entityId: entity.id, filterEntity };
    void this.navController.navigateForward(this.getPath(NavigationOrigin.ALERTS_LIST), { state: { alertFilter } });
  }

  /**
   * Called for each update of the device or the stack. Returns whether it is the first since the screen became visible.
   */
  protected setDeviceEntity(entity: DeviceOrStack) {
    const isFirst = !this.isFilled;
    this.isFilled = true;
    this.deviceEntity = entity;
    this.uplinkDeviceName = entity.uplink ? this.getFormattedUplinkDeviceName(entity.uplink) : '';
    this.headerOptions = { ...this.headerOptions, headerTitleKey: this.currentDeviceTitle() };
    this.setActions();
    return isFirst;
  }

  /** Loads optional data that only some sections of the page need. */
  protected initSubscription() {
    this.readOnce(
      this.managementNetworkDatasource.getOnce(),
      ({ managementNetwork }) => (this.managementNetwork = managementNetwork),
    );
    this.readOnce(this.networkService.getWiredNetworkListOnce(), networks => (this.wiredNetworkList = networks));
  }

  /** Sends the request after the page has been drawn, because processing the response would delay drawing. */
  protected readOnce<T>(source: Observable<T>, handle: (reply: T) => void) {
    this.subscription?.add(
      timer(0)
        .pipe(switchMap(() => source))
        .subscribe({ next: handle, error: (error: unknown) => this.logger.error(describeError(error)) }),
    );
  }

  protected initPortVisualSelection(hasLinkAggregation: boolean) {
    const visuals = {
      STATUS: EthernetPortVisual.STATUS,
      NETWORK: EthernetPortVisual.NETWORK,
      ...(hasLinkAggregation && { LINK_AGG: EthernetPortVisual.LINK_AGG }),
    };
    this.portVisualSelectOptions = Object.entries(visuals).map(([name, value]) => ({
      value,
      label: `EthernetPortVisual.${name}.str`,
    }));
  }

  protected focusNameField() {
    if (this.selectDeviceName)
      this.subscription?.add(timer(FOCUS_DELAY_MS).subscribe(() => void this.inputFields()[0]?.setFocus()));
  }

  /** Creates the form control for the name of a device or a stack. The name must differ from those of `others`. */
  protected addName(
    control: string,
    { id, name }: DeviceOrStack,
    maxBytes: number,
    others: () => DeviceOrStack[],
  ): FormControl<string> {
    const isTaken = CustomValidators.getCheckForDuplicateValueValidator(
      others,
      other => other.id === id,
      other => other.name,
    );
    const nameSaver = runInInjectionContext(this.injector, () =>
      SaveNameOnLeave.forPage({
        owner: id,
        validators: [CustomValidators.maxSize(maxBytes), isTaken],
        failureKey: 'device-details.not-saved',
      }),
    );
    nameSaver.stored = name;
    this.names.set(control, nameSaver);
    return nameSaver.control;
  }

  protected refreshName(control: string, { name }: DeviceOrStack) {
    if (!this.isTyping) this.names.get(control)!.stored = name;
  }

  /** Returns the copy that is being saved, or else `entity`. */
  protected latest<E extends DeviceOrStack>(entity: E, nameControl: string): E {
    const nameSaver = this.names.get(nameControl)!;
    return nameSaver.isSaving ? (copies.get(nameSaver) as E) : entity;
  }

  /** Updates the selected device with the response, unless the user has opened another device in the meantime. */
  protected updateSelectedDevice(saved: InventoryDevice) {
    if (this.inventoryService.getCurrentDevice()?.id === saved.id) this.inventoryService.setSelectedDevice(saved);
  }

  /**
   * Saves the settings if they differ from those in the pending request or, without such a request, in `entity`. Without
   * a name, only saves the LED mode.
   */
  protected saveSettings<E extends DeviceOrStack, R>(
    entity: E,
    nameControl: string,
    settings: { name?: string; ledMode?: AccessPointLightsEnum },
    send: (copy: E) => Observable<R>,
  ): Observable<R> {
    const nameSaver = this.names.get(nameControl)!;
    // the response may be older than the last save of a closed page
    entity.config.name = nameSaver.serverName!;
    const latest = this.latest(entity, nameControl);
    // nothing has changed: `save` only clears the error of an earlier name that could not be saved
    if (Object.entries(settings).every(([name, value]) => Reflect.get(latest.config, name) === value))
      return nameSaver.save(() => EMPTY);
    const isRenamed = 'name' in settings && latest.config.name !== settings.name;
    const copy = latest === entity ? copyToEdit(entity) : latest;
    copies.set(nameSaver, copy);
    Object.assign(copy.config, settings);
    return send(copy).pipe(
      nameSaver.trackSave(copy.config.name),
      tap(() => {
        // updates the settings now instead of with the next poll: the next save compares the user's input with `entity`
        Object.assign(entity.config, settings);
        if (isRenamed && nameSaver.control.value === settings.name)
          this.inputFields()
            .find(field => field.usesControl(nameSaver.control))
            ?.showSaved();
      }),
    );
  }

  protected isPermitted(permission: ApiSitePermission) {
    return this.permissionsService.has(permission);
  }

  protected translate(key: string): string {
    return this.translateService.instant(key);
  }

  // The menu of further actions

  protected addMenuItemLocate(items: MoreMenuItem[]) {
    if (this.isPermitted(ApiSitePermission.InventoryExecuteLocate) && this.capabilitiesService.isLocatorLedSupported) {
      this.addMenuItem(
        items,
        DeviceMoreActionEnum.LOCATE,
        'device-details.actions.locate.name',
        'device-action/locate',
      );
    }
  }

  protected addMenuItemRestart(items: MoreMenuItem[]) {
    this.addMenuItem(
      items,
      DeviceMoreActionEnum.RESTART,
      'device-details.actions.restart.name',
      'device-action/restart',
    );
  }

  protected addMenuItemSwitchRouting(items: MoreMenuItem[]) {
    if (this.canConfigureSwitchStaticRouting()) {
      this.addMenuItem(
        items,
        DeviceMoreActionEnum.CONFIGURE_SWITCH_ROUTING,
        'device-details.actions.routing.name',
        'switch-routing',
      );
    }
  }

  protected addMenuItemJumboFrame(items: MoreMenuItem[]) {
    if (this.deviceEntity?.capabilities.has.jumboFrame) {
      this.addMenuItem(
        items,
        DeviceMoreActionEnum.JUMBO_FRAME,
        'device-details.actions.jumbo-frame.name',
        'jumbo-frame',
      );
    }
  }

  protected addMenuItemLocalManagement(items: MoreMenuItem[]) {
    if (this.isPermitted(ApiSitePermission.InventoryDeleteAll) && this.deviceEntity?.capabilities.has.localManagement) {
      this.addMenuItem(
        items,
        DeviceMoreActionEnum.SWITCH_TO_LOCAL_MANAGEMENT,
        'device-details.actions.switch-to-local-management.name',
        'device-action/switch-to-local-management',
      );
    }
  }

  protected addMenuItemReplaceDevice(items: MoreMenuItem[]) {
    const { deviceEntity } = this;
    if (!deviceEntity || !this.isPermitted(ApiSitePermission.ReplaceDeviceExecuteAll)) return;
    const flow = deviceEntity.hasGatewayRole ? 'replace-gateway' : 'replace-device';
    this.addMenuItem(
      items,
      DeviceMoreActionEnum.REPLACE_DEVICE,
      'device-details.actions.replace-hardware.name',
      '../..',
      flow,
      deviceEntity.id,
    );
  }

  protected addMenuItemRemoveDevice(items: MoreMenuItem[]) {
    if (this.isPermitted(ApiSitePermission.InventoryDeleteAll) && !this.deviceEntity?.hasGatewayRole) {
      this.addMenuItem(
        items,
        DeviceMoreActionEnum.REMOVE,
        'device-details.actions.remove.name',
        'device-action/remove',
      );
    }
  }

  protected addMenuItem(items: MoreMenuItem[], id: DeviceMoreActionEnum, label: string, ...route: string[]) {
    items.push({ id, label: this.translate(label), route, routeOptions: { relativeTo: this.route } });
  }

  protected setActions() {
    this.setMoreActions();
    this.setToolLinkItems();
  }

  private setMoreActions() {
    const { isDeleting, isRestarting } = this.deviceEntity?.statusInfo ?? {};
    this.moreMenuItems = [];
    if (this.deviceEntity && !isDeleting && !isRestarting) this.addMenuItems(this.moreMenuItems);
  }

  private canConfigureSwitchStaticRouting() {
    return (
      this.isPermitted(ApiSitePermission.InventoryUpdateAll) &&
      !!this.deviceEntity?.capabilities.canConfigureStaticRouting
    );
  }

  // The network tools

  private setToolLinkItems() {
    const { id, statusInfo } = this.deviceEntity ?? {};
    this.toolLinkItems = [];
    if (!statusInfo?.isUp) return;
    if (this.canConfigurePortMirroring())
      this.addToolLinkItem('port-mirroring', 'qv-mirroring', 'device-details.actions.port-mirroring.name');
    if (this.canShowConnectivityTest()) {
      const routerLink = [this.getPath('connectivity-test')];
      const link = {
        testId: 'device-details-connectivity-test-link',
        icon: 'qv-list-todo',
        label: 'connectivity-test.action-name',
      };
      this.toolLinkItems.push({ ...link, anchorProps: { routerLink, queryParams: { deviceEntityId: id } } });
    }
    if (this.canShowTestCable())
      this.addToolLinkItem('cable-test', 'qv-wire', 'device-details.network-tools.label-cable-test');
  }

  private addToolLinkItem(path: string, icon: string, label: string) {
    this.addLinkItem(this.toolLinkItems, { testId: `device-details-${path}-link`, icon, label }, path);
  }

  protected addLinkItem(items: LinkItem[], link: Omit<LinkItem, 'anchorProps'>, path: string) {
    items.push({ ...link, anchorProps: { routerLink: [path], relativeTo: this.route } });
  }

  private canConfigurePortMirroring() {
    return (
      this.isPermitted(ApiSitePermission.InventoryUpdateAll) && !!this.deviceEntity?.capabilities.canShowPortMirroring
    );
  }

  private canShowConnectivityTest() {
    const isPermitted =
      this.isPermitted(ApiSitePermission.ConnectivityTestExecuteAll) &&
      this.isPermitted(ApiSitePermission.ConnectivityTestDeleteAll);
    return isPermitted && !!this.deviceEntity?.capabilities.canShowNetworkDiagnostics();
  }

  private canShowTestCable() {
    return (
      this.isPermitted(ApiSitePermission.CableTestExecuteAll) && !!this.deviceEntity?.capabilities.canShowCableTest
    );
  }

  private getFormattedUplinkDeviceName(uplink: UplinkSummary) {
    return this.inventoryFormatterService.getMemberStackRoleName(uplink.id) || uplink.name || EMPTY_VALUE;
  }

  private start() {
    this.subscription = new Subscription();
    this.isFilled = false;
    this.initContent();
    this.subscription.add(this.inventoryService.getDataInitializedObservable().subscribe(() => this.checkDeletion()));
    // update the actions when the permissions and capabilities arrive: after a deep link, the page may open earlier
    const { permissionsService, capabilitiesService } = this;
    this.subscription.add(
      merge(
        permissionsService.getPermissionsObservable(),
        capabilitiesService.isCapabilitiesInitializedObservable(),
      ).subscribe(() => this.setActions()),
    );
  }

  private checkDeletion() {
    const { deviceEntity, inventoryService } = this;
    if (!deviceEntity) return;
    const { id, name } = deviceEntity;
    const container = inventoryService.getDeviceContainer();
    this.deletedElsewhere.check({
      isListed: !!(container?.getEntity(id) ?? inventoryService.getDeviceStackContainer()?.findStack(id)),
      name,
      // there are no unsaved changes: while the user types, the devices aren't polled and this method isn't called
      hasChanges: false,
      backTo: this.headerOptions.backButtonDefaultHref!,
    });
  }

  /** Saves the changes when the screen is hidden. */
  private leave() {
    this.onFocused(false);
    this.subscription?.unsubscribe();
    // tells `onFocused` not to save again if a field loses the focus later: that could undo changes of other users
    this.subscription = undefined;
  }

  private subscribeDeviceUpdate() {
    const finish = () => {
      // doesn't resume polling if the user is typing again: a response could overwrite the text
      if (!this.isTyping) this.inventoryService.startPolling();
    };
    // ignores errors: they have already been reported
    this.deviceUpdate()
      .pipe(
        catchError(() => EMPTY),
        finalize(finish),
      )
      .subscribe();
  }

  protected getPath(...names: string[]) {
    return sitePath(this.selectedSiteService.getSelectedId(), ...names);
  }
}
