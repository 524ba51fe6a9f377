import { inject, Injectable } from '@angular/core';
import { PermissionsService } from '@common/access/permissions.service';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import type { AllowList, AllowListClient } from '@common/networks/allow-list';
import type { AllowListDatasource, AllowListResponse } from '@common/networks/allow-list.datasource';
import { AllowListStateEnum } from '@common/networks/allow-list-state-enum';
import { ApiSitePermission } from '@common/wire/access';
import { catchError, concatMap, defer, EMPTY, Observable, Subject, tap } from 'rxjs';

/**
 * Provides the allow list that `app-allowed-clients-allow-list` shows. The screens of networks and ports provide their
 * own subclass.
 */
@Injectable()
export abstract class AllowedClientsAllowListBaseService {
  private readonly permissionsService = inject(PermissionsService);
  private readonly logger = inject(Logger);
  private readonly removals = new Subject<Observable<AllowListResponse>>();

  protected readonly addPermission: ApiSitePermission =
    ApiSitePermission.ExtendWirelessNetworkAllowListExecuteAddToAllowList;
  protected readonly removePermission: ApiSitePermission =
    ApiSitePermission.ExtendWirelessNetworkAllowListExecuteRemoveFromAllowList;

  /**
   * The allow list of the network or port. Subclasses store it where the other screens of the network or port can read
   * it.
   */
  abstract get allowList(): AllowList | undefined;
  abstract set allowList(allowList: AllowList | undefined);
  /** Prefix of all translation keys, with a dot at the end. */
  abstract readonly baseStringKey: string;
  protected abstract readonly allowListDatasource: AllowListDatasource;

  constructor() {
    this.removals.pipe(concatMap(removal => this.remove(removal))).subscribe();
  }

  /** Opens the page on which the user searches for clients to add. */
  abstract goToExtendAllowList(): void;

  get canAddNewClients() {
    return (
      this.permissionsService.has(this.addPermission) &&
      this.allowList?.allowListState !== AllowListStateEnum.MAX_ALLOWED_CLIENTS_REACHED
    );
  }

  get hasSlidableItems() {
    return this.permissionsService.has(this.removePermission);
  }

  getNoEntries() {
    return `${this.baseStringKey}text-allow-list-empty`;
  }

  getAddTitle() {
    return `${this.baseStringKey}add-clients.title`;
  }

  getRemoveFromAllowListObservable({ id }: AllowListClient): Observable<AllowListResponse> {
    return this.allowListDatasource.removeFromAllowList(this.allowList?.id ?? '', [id]);
  }

  /**
   * Removes a client. Waits for the response before it sends the next removal. Each response contains the whole list:
   * if responses to parallel requests arrived in the wrong order, a removed client would reappear.
   */
  onRemoveAllowedClient(client: AllowListClient) {
    const removal = this.getRemoveFromAllowListObservable(client);
    this.removals.next(
      defer(() => (this.allowList?.allowedClients.some(({ id }) => id === client.id) ? removal : EMPTY)),
    );
  }

  private remove(removal: Observable<AllowListResponse>) {
    return removal.pipe(
      tap(response => (this.allowList = response.getAllowList())),
      catchError((error: unknown) => {
        // the user has already seen an error message
        this.logger.error(`Failed to remove a client from an allow list: ${describeError(error)}`);
        return EMPTY;
      }),
    );
  }
}
