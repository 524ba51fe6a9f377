import { inject, Injectable } from '@angular/core';
import { ReadOptions } from '@common/backend/rest.datasource';
import { debounceReplies } from '@common/backend/debounce-replies';
import { isTruthy } from '@common/core/lists';
import { combineLatest, filter, forkJoin, map, merge, Observable, tap } from 'rxjs';

import { CombinedInventory, DeviceOrStack } from './combined-inventory';
import { DeviceStack } from './device-stack';
import { DeviceStackDatasource } from './device-stack.datasource';
import { DeviceStackList } from './device-stack-list';
import { Inventory } from './inventory';
import { InventoryDatasource } from './inventory.datasource';

/** Reads devices and stacks as one list. */
@Injectable({ providedIn: 'root' })
export class CombinedInventoryDatasource {
  private readonly inventoryDatasource = inject(InventoryDatasource);
  private readonly deviceStackDatasource = inject(DeviceStackDatasource);

  getOnce(options?: ReadOptions): Observable<CombinedInventory> {
    return forkJoin([this.inventoryDatasource.getOnce(options), this.deviceStackDatasource.getOnce(options)]).pipe(
      map(join),
    );
  }

  getOnceRecent(): Observable<CombinedInventory> {
    return forkJoin([this.inventoryDatasource.getOnceRecent(), this.deviceStackDatasource.getOnceRecent()]).pipe(
      map(join),
    );
  }

  /**
   * Emits `undefined` until both the devices and the stacks are loaded, so that the devices of one site are never
   * combined with the stacks of another site.
   */
  getPeriodically(): Observable<CombinedInventory | undefined> {
    return combineResponses(this.inventoryDatasource.getPeriodically(), this.deviceStackDatasource.getPeriodically());
  }

  getPeriodicallyNonNull(): Observable<CombinedInventory> {
    return this.getPeriodically().pipe(filter(isTruthy));
  }

  getLastKnownDataObservable(options?: ReadOptions): Observable<CombinedInventory | undefined> {
    return combineResponses(
      this.inventoryDatasource.getLastKnownDataObservable(options),
      this.deviceStackDatasource.getLastKnownDataObservable(options),
    );
  }

  /** Emits if the devices or the stacks can't be read and there is no cached response. */
  getReadFailedObservable(): Observable<unknown> {
    return merge(
      this.inventoryDatasource.getReadFailedObservable(),
      this.deviceStackDatasource.getReadFailedObservable(),
    );
  }

  forceRefresh(resetCache?: boolean) {
    this.inventoryDatasource.forceRefresh(resetCache);
    this.deviceStackDatasource.forceRefresh(resetCache);
  }

  forceRefreshObservable(): Observable<CombinedInventory> {
    return forkJoin([
      this.inventoryDatasource.forceRefreshObservable(),
      this.deviceStackDatasource.forceRefreshObservable(),
    ]).pipe(map(join));
  }

  update(entity: DeviceOrStack): Observable<unknown> {
    return entity instanceof DeviceStack
      ? this.deviceStackDatasource.update(entity)
      : this.inventoryDatasource.update(entity);
  }

  suspendPeriodical() {
    this.inventoryDatasource.suspendPeriodical();
    this.deviceStackDatasource.suspendPeriodical();
  }

  resumePeriodical() {
    this.inventoryDatasource.resumePeriodical();
    this.deviceStackDatasource.resumePeriodical();
  }
}

const join = ([inventory, stacks]: [Inventory, DeviceStackList]) => new CombinedInventory(inventory, stacks);

function combineResponses(
  inventory: Observable<Inventory | undefined>,
  stacks: Observable<DeviceStackList | undefined>,
) {
  let wasComplete = false;
  return combineLatest([inventory, stacks]).pipe(
    // don't delay the first complete list: the page can't show anything before it arrives
    debounceReplies(([devices, list]) => !wasComplete && !!devices && !!list),
    tap(([devices, list]) => (wasComplete = !!devices && !!list)),
    map(([devices, list]) => (devices && list ? new CombinedInventory(devices, list) : undefined)),
  );
}
