import { inject, Injectable, Injector } from '@angular/core';
import { ActivatedRouteSnapshot } from '@angular/router';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { DeviceStack } from '@common/devices/device-stack';
import { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { catchError, map, Observable, of, switchMap } from 'rxjs';

import { InventoryService } from '../inventory.service';
import { EntitySelectedGuard } from './entity-selected.guards';

/** Selects the device or stack of the URL before its page opens. */
@Injectable({ providedIn: 'root' })
export class DeviceEntitySelectedGuard extends EntitySelectedGuard {
  protected readonly listPath = 'tabs/inventory/device-list';
  private readonly inventoryDatasource = inject(InventoryDatasource);
  private readonly logger = inject(Logger);

  protected select({ paramMap }: ActivatedRouteSnapshot, site: Injector): Observable<boolean> {
    const id = paramMap.get('id') ?? '';
    const inventoryService = site.get(InventoryService);
    return inventoryService.initialize().pipe(
      switchMap(isKnown => {
        if (!isKnown) return of(false);
        const stack = inventoryService.getDeviceStackContainer()?.findStack(id);
        if (stack) return of(selectStack(inventoryService, stack));
        return this.findDevice(inventoryService, id).pipe(
          map(device => !!device && (inventoryService.setSelectedDevice(device), true)),
        );
      }),
    );
  }

  /** Finds a device even if it isn't in the list: a filter may hide the device, or the device may be new. */
  private findDevice(inventoryService: InventoryService, id: string): Observable<InventoryDevice | undefined> {
    const device = inventoryService.findDeviceById(id) ?? inventoryService.getDeviceContainer()?.getEntity(id);
    if (device) return of(device);
    return this.inventoryDatasource.getOnceByDeviceId(id).pipe(
      catchError((error: unknown) => {
        this.logger.error(describeError(error));
        return of(undefined);
      }),
    );
  }
}

/**
 * Selects the stack. Keeps the selected device if it is a member of the stack, otherwise selects the stack's conductor.
 */
function selectStack(inventoryService: InventoryService, stack: DeviceStack): true {
  const currentId = inventoryService.getCurrentDevice()?.id;
  if (!stack.memberList.some(({ deviceId }) => deviceId === currentId)) {
    inventoryService.setSelectedDevice(
      inventoryService.findDeviceById(stack.activeConductor.id) ?? stack.activeConductor,
    );
  }
  inventoryService.setSelectedDeviceStack(stack);
  return true;
}
