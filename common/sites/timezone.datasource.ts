import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource, UpdateOptions } from '@common/backend/rest.datasource';
import { Timezone } from '@common/core/timezone';
import { map } from 'rxjs';

type TimezoneReply = ConstructorParameters<typeof Timezone>[0];

export class TimezoneRecord extends replyOf('timezone', (body?: TimezoneReply) => new Timezone(body)) {
  getTimezone() {
    return this.timezone;
  }
}

/** The time zone of the site. */
@Injectable({ providedIn: 'root' })
export class TimezoneDatasource extends RestDatasource<TimezoneRecord> {
  protected readonly resourcePath = 'timezone';
  protected readonly objectType = TimezoneRecord;

  updateTyped({ timezoneIana }: Timezone, options?: UpdateOptions) {
    return this.update<TimezoneReply>({ prepareData: () => ({ timezoneIana }) }, options).pipe(
      map(reply => new Timezone(reply)),
    );
  }
}
