import { Injectable } from '@angular/core';
import { ReadOptions, RestDatasource } from '@common/backend/rest.datasource';
import { DataSize } from '@common/core/data-size';
import { readEach } from '@common/core/lists';
import { readName } from '@common/core/texts';
import { Observable } from 'rxjs';

import { ApplicationCategoryEnum } from './application-category-enum';

export interface ClientTrafficUsageReply {
  clientId?: string;
  clientName?: string;
  clientCurrentlyActive?: boolean;
  dataTransferredDuringLast24HoursInBytes?: number;
  applicationCategory?: string;
}

/** Data usage of one client for one application category. */
export class ClientTrafficUsage {
  readonly clientId: string;
  readonly clientName: string;
  readonly clientCurrentlyActive: boolean;
  readonly dataTransferredDuringLast24HoursInBytes: DataSize;
  readonly applicationCategory: ApplicationCategoryEnum;

  constructor(reply: ClientTrafficUsageReply) {
    this.clientId = reply.clientId ?? '';
    this.clientName = readName(reply.clientName) ?? '';
    this.clientCurrentlyActive = reply.clientCurrentlyActive ?? false;
    this.dataTransferredDuringLast24HoursInBytes = new DataSize(reply.dataTransferredDuringLast24HoursInBytes);
    this.applicationCategory =
      (reply.applicationCategory && ApplicationCategoryEnum.fromApiId(reply.applicationCategory)) ||
      ApplicationCategoryEnum.UNKNOWN;
  }

  get id() {
    return this.clientId;
  }

  compareTo(other?: ClientTrafficUsage) {
    return other
      ? this.dataTransferredDuringLast24HoursInBytes.getValueInBytes() -
          other.dataTransferredDuringLast24HoursInBytes.getValueInBytes()
      : -1;
  }
}

export class StatsRecord {
  constructor(private readonly stats?: { elements?: ClientTrafficUsageReply[] } | null) {}

  getStats() {
    return this.stats;
  }

  getAsClientTrafficUsage(): ClientTrafficUsage[] {
    return readEach(this.stats?.elements, usage => new ClientTrafficUsage(usage));
  }
}

/** Data usage by client. Despite its name, the parameter `networkId` is the name of a network, or `ALL_NETWORKS`. */
@Injectable({ providedIn: 'root' })
export class StatsDatasource extends RestDatasource<StatsRecord> {
  static readonly ALL_NETWORKS = 'allNetworks';
  static readonly ALL_APP_CATEGORIES = 'allAppCategories';

  protected readonly resourcePath = 'stats';
  protected readonly objectType = StatsRecord;

  getClientTrafficUsage(
    networkId: string,
    category: ApplicationCategoryEnum,
    periodic = false,
  ): Observable<StatsRecord | undefined> {
    return periodic
      ? this.getClientTrafficUsagePeriodically(networkId, category)
      : this.getOnce(usageIn(networkId, String(category.getId())));
  }

  getClientTrafficUsagePeriodically(
    networkId: string,
    category: ApplicationCategoryEnum,
  ): Observable<StatsRecord | undefined> {
    return this.getPeriodically(usageIn(networkId, String(category.getId())));
  }

  getAllClientTrafficUsage(): Observable<StatsRecord> {
    return this.getOnce(usageIn(StatsDatasource.ALL_NETWORKS, StatsDatasource.ALL_APP_CATEGORIES));
  }

  getAllClientTrafficUsagePeriodicallyNonNull(): Observable<StatsRecord> {
    return this.getPeriodicallyNonNull(usageIn(StatsDatasource.ALL_NETWORKS, StatsDatasource.ALL_APP_CATEGORIES));
  }
}

export const usageIn = (networkId: string, appCategory: string): ReadOptions => ({
  subPath: [networkId, 'client', 'usage'],
  params: { appCategory },
});
