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

/** Which marketing e-mails the user has agreed to receive. */
@Injectable({ providedIn: 'root' })
export class MarketingFlagsDatasource extends RestDatasource<MarketingFlagsContainer> {
  protected readonly resourcePath = 'users/marketingFlags';
  protected readonly objectType = MarketingFlagsContainer;
  protected override siteRelated = false;

  override update<R = MarketingFlags>(flags?: Sendable & MarketingFlags): Observable<R> {
    return super.update<Partial<MarketingFlags>>(flags).pipe(
      map(body => {
        // the cached flags are outdated now
        this.emptyCache();
        return new MarketingFlags(body) as R;
      }),
    );
  }
}
