import { Injectable } from '@angular/core';
import { HttpConstants } from '@common/backend/http-constants';
import { pollPeriodically } from '@common/backend/poll-periodically';
import { ActionOptions, LostResponseCheck, RestDatasource, Sendable } from '@common/backend/rest.datasource';
import { ApiInventoryAction, SWITCH_TO_LOCALLY_MANAGED } from '@common/wire/devices';
import { first, map, Observable, switchMap, timeout } from 'rxjs';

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

  /** Polls until all devices with these MAC addresses are up at the same time. After `limitMs`, a last read decides. */
  pollDevicesByMac(macAddresses: readonly string[], limitMs = WAIT_LIMIT_MS): Observable<Inventory> {
    const isUp = (inventory: Inventory, address: string) =>
      inventory
        .getSortedEntities()
        .some(({ macAddress, statusInfo }) => macAddress.isSame(address) && !statusInfo.isOperationalStateDown);
    const areUp = (inventory: Inventory) => macAddresses.every(address => isUp(inventory, address));
    const responses = pollPeriodically(() => this.getOnce(), WAIT_PERIOD_MS);
    // requests from the background may get no response, so the last read waits until the user returns
    const lastRead = RestDatasource.appIsPaused.pipe(
      first(isPaused => !isPaused),
      switchMap(() => responses.pipe(first(), timeout(HttpConstants.REQUEST_TIMEOUT_MS))),
      first(areUp),
    );
    return responses.pipe(first(areUp), timeout({ first: limitMs, with: () => lastRead }));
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
