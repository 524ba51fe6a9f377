import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import {
  ActionOptions,
  QueryParams,
  ReadOptions,
  RestDatasource,
  UpdateOptions,
  WriteOptions,
} from '@common/backend/rest.datasource';
import type { EthernetPortStatus } from '@common/ports/ethernet-port-status';
import type { TrunkPort } from '@common/ports/trunk-port';
import { ApiAllowListAction } from '@common/wire/networks';
import { filter, map, Observable } from 'rxjs';

import { AllowList, AllowListReply } from './allow-list';

export class AllowListResponse extends replyOf(
  'allowList',
  (body?: AllowListReply | null) => new AllowList(body ?? {}),
) {
  getAllowList() {
    return this.allowList;
  }
}

/** The clients that may use a wireless network. To load a list, pass its ID as `subPath`. */
@Injectable({ providedIn: 'root' })
export class AllowListDatasource extends RestDatasource<AllowListResponse> {
  protected readonly resourcePath: string = 'extendWirelessNetworkAllowList';
  protected readonly objectType = AllowListResponse;

  override update<R = AllowList>(allowList: AllowList, options?: UpdateOptions): Observable<R> {
    return super.update<AllowListReply>(allowList, options).pipe(map(reply => new AllowList(reply) as R));
  }

  /**
   * Switches the extend mode on or off. In extend mode, the network or port accepts every client, so that new clients
   * can be found. Pass an allow list that was just read: the request also contains whether the list is in use, and an
   * outdated value would undo the change of another user.
   */
  setExtendMode(
    allowList: AllowList,
    isExtendAllowListEnabled: boolean,
    options?: WriteOptions,
  ): Observable<AllowList> {
    const prepareData = () => ({ ...allowList.prepareData(), isExtendAllowListEnabled });
    return super
      .update<AllowListReply>({ id: allowList.id, prepareData }, { ...options, kind: 'automatic' })
      .pipe(map(reply => new AllowList(reply)));
  }

  addToAllowList(allowListId: string, macAddresses: string[], options?: ActionOptions) {
    return this.executeAllowListAction(allowListId, macAddresses, {
      ...options,
      action: ApiAllowListAction.AddToAllowList,
    });
  }

  removeFromAllowList(allowListId: string, macAddresses: string[], options?: ActionOptions) {
    return this.executeAllowListAction(allowListId, macAddresses, {
      ...options,
      action: ApiAllowListAction.RemoveFromAllowList,
    });
  }

  executeAllowListAction(
    allowListId: string,
    macAddresses: string[],
    options: ActionOptions,
  ): Observable<AllowListResponse> {
    const isAdded = options.action === ApiAllowListAction.AddToAllowList;
    const isDone = ({ allowList }: AllowListResponse) =>
      macAddresses.every(macAddress => allowList.allowedClients.some(({ id }) => id === macAddress) === isAdded);
    const check = (readOptions: ReadOptions) =>
      this.getOnce({ ...readOptions, subPath: allowListId, params: options.params }).pipe(filter(isDone));
    return this.executeAction<AllowListReply | AllowListResponse>(
      { id: allowListId, prepareData: () => ({ macAddresses }) },
      { ...options, check },
    ).pipe(map(reply => (reply instanceof AllowListResponse ? reply : new AllowListResponse(reply))));
  }
}

/**
 * The clients that may use a switch port. Pass the result of `getParams` with every request, because it identifies the
 * port.
 */
@Injectable({ providedIn: 'root' })
export class ExtendWiredPortAllowListDatasource extends AllowListDatasource {
  protected override readonly resourcePath = 'extendWiredPortAllowList';

  static getParams(port: EthernetPortStatus | TrunkPort): QueryParams {
    return port.type === 'ethernet' ? { portNumber: port.portNumber ?? 0 } : { trunkNumber: port.trunkNumber ?? 0 };
  }
}
