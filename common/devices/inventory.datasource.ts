import { Injectable } from '@angular/core';
import { pollPeriodically } from '@common/backend/poll-periodically';
import { ActionOptions, LostResponseCheck, RestDatasource, Sendable } from '@common/backend/rest.datasource';
import { ApiInventoryAction, SWITCH_TO_LOCALLY_MANAGED } from '@common/wire/devices';
import { first, map, NEVER, Observable, switchMap, timeout } from 'rxjs';

import { Inventory } from './inventory';
import { DeviceReply, InventoryDevice } from './inventory-device';

const WAIT_PERIOD_MS = 5_000;
const WAIT_LIMIT_MS = 45_000;

/** The devices of the site, and actions on them. */
@Injectable({ providedIn: 'root' })
export class InventoryDatasource extends RestDatasource<Inventory> {
  protected readonly resourcePath = 'inventory';
  protected readonly objectType = Inventory;
  protected override readonly isLarge = true;
  protected override readonly toModel = (reply: DeviceReply) => new InventoryDevice(reply);
  protected override readonly atomicKeys = [
    // responses omit `trunkNumber` if the port belongs to no link aggregation. Such a key must be merged as a unit with
    // a key that is always present (see `AtomicKeys`)
    ['portNumber', 'trunkNumber'],
    ['managementIpAddress'],
    ['portMirroringConfig'],
    ['configuration'],
    ['accessControlEnabled', 'portControlType', 'macAuthenticationEnabled'],
    ['networkMapping', 'customMappingUntaggedWiredNetworkId', 'customMappingTaggedWiredNetworkIds'],
  ];

  getOnceByDeviceId(deviceId: string): Observable<InventoryDevice | undefined> {
    return this.getOnce().pipe(map(inventory => inventory.getEntity(deviceId)));
  }

  typedUpdate(device: InventoryDevice) {
    return this.update<DeviceReply>(device).pipe(map(this.toModel));
  }

  /**
   * Deletes the device. If the response is lost, a device with the status "deleting" counts as deleted, because it can
   * stay in the list for a while.
   */
  override delete<R = unknown>(device: Sendable, options?: ActionOptions): Observable<R> {
    return super.delete(device, {
      ...options,
      isDone: inventory =>
        inventory.getSortedEntities().every(({ id, statusInfo }) => id !== device.id || statusInfo.isDeleting),
    });
  }

  reboot(deviceId: string, check?: LostResponseCheck<Inventory>['check']) {
    return this.sendAction(deviceId, ApiInventoryAction.Reboot, undefined, { isIdempotent: false, check });
  }

  /** Switches the locator LED on or off. The device itself switches the LED off after 30 minutes. */
  setLocatorLED(deviceId: string, isOn: boolean) {
    return this.sendAction(
      deviceId,
      isOn ? ApiInventoryAction.ActivateLocatorLED : ApiInventoryAction.DeactivateLocatorLED,
    );
  }

  powerCyclePort(deviceId: string, portNumber: number) {
    return this.sendAction(deviceId, ApiInventoryAction.PowerCyclePort, { portNumber }, { isIdempotent: false });
  }

  resetTrunkPort(deviceId: string, trunkNumber: number) {
    const isDone = (inventory: Inventory) =>
      !inventory.getEntity(deviceId)?.config.trunkPorts.isTrunkPortUsed(trunkNumber);
    return this.sendAction(deviceId, ApiInventoryAction.ResetTrunkPort, { trunkNumber }, { isDone });
  }

  confirmUplinkConnectionType(deviceId: string) {
    return this.sendAction(deviceId, ApiInventoryAction.SetUplinkConnectionType);
  }

  setGateway({ id }: InventoryDevice) {
    return this.sendAction(id, ApiInventoryAction.SetGateway);
  }

  setAsRouter({ id }: InventoryDevice) {
    return this.sendAction(id, ApiInventoryAction.SetAsRouter);
  }

  unsetAsRouter({ id }: InventoryDevice) {
    return this.sendAction(id, ApiInventoryAction.UnsetAsRouter);
  }

  /** Removes the device from the site. The device keeps its configuration. */
  switchToLocallyManagedObservable({ id }: InventoryDevice) {
    return this.delete({ id }, { action: SWITCH_TO_LOCALLY_MANAGED });
  }

  /**
   * Calls `switchToLocallyManagedObservable` for callers that don't wait for the result. The user still gets a message
   * if the request fails.
   */
  switchToLocallyManaged(device: InventoryDevice) {
    this.switchToLocallyManagedObservable(device).subscribe({ error: () => undefined });
  }

  /** Polls until all devices with these MAC addresses are up at the same time. Fails after `limitMs`. */
  pollDevicesByMac(macAddresses: readonly string[], limitMs = WAIT_LIMIT_MS): Observable<Inventory> {
    const isUp = (inventory: Inventory, address: string) =>
      inventory
        .getSortedEntities()
        .some(({ macAddress, statusInfo }) => macAddress.isSame(address) && !statusInfo.isOperationalStateDown);
    const untilUp = pollPeriodically(() => this.getOnce(), WAIT_PERIOD_MS).pipe(
      first(inventory => macAddresses.every(address => isUp(inventory, address))),
      timeout({ first: limitMs }),
    );
    // a suspended application receives no responses, so polling and the time limit begin again when the user returns
    return RestDatasource.appIsPaused.pipe(
      switchMap(isPaused => (isPaused ? NEVER : untilUp)),
      first(),
    );
  }

  pollDeviceByMac(macAddress: string, limitMs?: number) {
    return this.pollDevicesByMac([macAddress], limitMs);
  }

  private sendAction(
    id: string,
    action: ApiInventoryAction,
    body: object = { id },
    options?: ActionOptions & LostResponseCheck<Inventory>,
  ) {
    return this.executeAction<DeviceReply>({ id, prepareData: () => body }, { ...options, action }).pipe(
      map(this.toModel),
    );
  }
}
