import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource, Sendable } from '@common/backend/rest.datasource';
import { map, Observable } from 'rxjs';

export class MarketingFlags {
  promotionalOffersEmailEnabled: boolean;

  constructor(record?: Partial<MarketingFlags>) {
    this.promotionalOffersEmailEnabled = record?.promotionalOffersEmailEnabled ?? false;
  }
}

export class MarketingFlagsContainer extends replyOf(
  'marketingFlags',
  (body?: Partial<MarketingFlags>) => new MarketingFlags(body),
) {}

/** What a person agreed to be told by e-mail. */
@Injectable({ providedIn: 'root' })
export class MarketingFlagsDatasource extends RestDatasource<MarketingFlagsContainer> {
  protected readonly resourcePath = 'users/marketingFlags';
  protected readonly objectType = MarketingFlagsContainer;
  protected override siteRelated = false;

  override update<R = MarketingFlags>(flags?: Sendable & MarketingFlags): Observable<R> {
    return super.update<Partial<MarketingFlags>>(flags).pipe(
      map(body => {
        // what was read before no longer holds
        this.emptyCache();
        return new MarketingFlags(body) as R;
      }),
    );
  }
}
