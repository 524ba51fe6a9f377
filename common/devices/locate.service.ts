import { inject, Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';
import { catchError, EMPTY, Subject, Subscription, switchMap, takeUntil, tap, throttleTime } from 'rxjs';

import { DeviceOrStack } from './combined-inventory';
import { CombinedInventoryDatasource } from './combined-inventory.datasource';
import { DeviceStack } from './device-stack';
import { InventoryDevice } from './inventory-device';
import { InventoryDatasource } from './inventory.datasource';

const THROTTLE_MS = 1_000;

/** Switches the locator LEDs of a device, or of the members of a stack. */
@Injectable({ providedIn: 'root' })
export class LocateService {
  private readonly inventoryDatasource = inject(InventoryDatasource);
  private readonly combinedInventoryDatasource = inject(CombinedInventoryDatasource);

  /** The devices whose LED can be switched. */
  devices: readonly InventoryDevice[] = [];
  private entity?: DeviceOrStack;
  /** The user's last choice by device ID (`true` for on), until the request has finished. */
  private readonly pendingChoices = new Map<string, boolean>();
  private readonly toggles = new Map<string, Subject<void>>();
  private requests = new Subscription();

  /** Whether any LED is on according to the service. */
  get isLocatorLedActive() {
    return this.devices.some(({ config }) => config.isLocatorLedActive);
  }

  private get isActionInProgress() {
    return this.pendingChoices.size > 0;
  }

  /**
   * Selects the device or stack. Does nothing while requests for the same device or stack are in progress, so that the
   * user's choices stay visible when the page opens again.
   */
  initDeviceEntity(entity: DeviceOrStack) {
    if (entity.id !== this.entity?.id) {
      this.requests.unsubscribe();
      this.requests = new Subscription();
      this.pendingChoices.clear();
      this.toggles.clear();
    } else if (this.isActionInProgress) return;
    this.entity = entity;
    this.devices =
      entity instanceof DeviceStack
        ? entity.deviceStackMembers.getOnlineMembers().map(({ device }) => device)
        : [entity];
    // keep the existing toggles, which count the requests per second
    for (const { id } of this.devices) if (!this.toggles.has(id)) this.toggles.set(id, this.createToggle(id));
  }

  getDeviceStack() {
    return this.entity instanceof DeviceStack ? this.entity : undefined;
  }

  isOn({ id, config }: InventoryDevice) {
    return this.pendingChoices.get(id) ?? config.isLocatorLedActive;
  }

  areAllOn() {
    return this.devices.every(device => this.isOn(device));
  }

  onLocateDevice(deviceId: string, isOn: boolean) {
    this.pendingChoices.set(deviceId, isOn);
    this.toggles.get(deviceId)?.next();
  }

  onLocateAllDevices(isOn: boolean) {
    for (const { id } of this.devices) this.onLocateDevice(id, isOn);
  }

  /**
   * Returns a subject that sends the user's last choice for a device to the service, at most once per second. A new tap
   * cancels a request that is still running.
   */
  private createToggle(deviceId: string) {
    const toggle = new Subject<void>();
    this.requests.add(
      toggle
        .pipe(
          throttleTime(THROTTLE_MS, undefined, { leading: true, trailing: true }),
          switchMap(() => this.send(deviceId).pipe(takeUntil(toggle))),
        )
        .subscribe(),
    );
    return toggle;
  }

  private send(deviceId: string) {
    const isOn = this.pendingChoices.get(deviceId) ?? false;
    return this.inventoryDatasource.setLocatorLED(deviceId, isOn).pipe(
      // updates the device in place, because the page can open again before the inventory is reloaded
      tap(device => RestDatasource.refreshData([...this.devices], [device])),
      // the user has already got an error message, and the switch returns to the actual state
      catchError(() => EMPTY),
      // a request that a new tap cancels doesn't complete: the new choice is still pending
      tap({ complete: () => this.finish(deviceId) }),
    );
  }

  private finish(deviceId: string) {
    this.pendingChoices.delete(deviceId);
    // reload once, not after each member of a stack
    if (!this.isActionInProgress) this.combinedInventoryDatasource.forceRefresh(false);
  }
}
