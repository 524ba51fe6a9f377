import { HttpErrorResponse } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { YorbRestDatasource } from '@common/backend/scoped.datasource';
import { compareChain, compareComparableNullsLast, numericCompare } from '@common/core/comparators';
import { DateTime } from '@common/core/date-time';
import { EntityBase } from '@common/core/entity-base';
import { EnumBase } from '@common/core/enum-base';
import { readEach } from '@common/core/lists';
import { ifPresent } from '@common/core/records';
import { HealthIcons } from '@common/core/svg-icon-name';
import { map } from 'rxjs';

/** What has come of a request to manage somebody's sites. */
export class YorbTakeoverRequestStatusEnum extends EnumBase {
  static readonly members: YorbTakeoverRequestStatusEnum[] = [];
  static readonly FAILED = this.addMember({ apiId: 'failed', str: 'yorb-takeover-request-status.FAILED.str', svgIconMap: HealthIcons.POOR, sortRank: 0 });
  static readonly DENIED = this.addMember({ apiId: 'denied', str: 'yorb-takeover-request-status.DENIED.str', svgIconMap: HealthIcons.POOR, sortRank: 1 });
  static readonly IN_PROGRESS = this.addMember({ apiId: 'inProgress', str: 'yorb-takeover-request-status.IN_PROGRESS.str', svgIconMap: HealthIcons.FAIR, sortRank: 2 });
  static readonly ACCEPTED = this.addMember({ apiId: 'accepted', str: 'yorb-takeover-request-status.ACCEPTED.str', svgIconMap: HealthIcons.GOOD, sortRank: 3 });
  static readonly CANCELLED = this.addMember({ apiId: 'cancelled', str: 'yorb-takeover-request-status.CANCELLED.str', svgIconMap: HealthIcons.UNKNOWN, sortRank: 4 });

  static readonly usual = this.IN_PROGRESS;
}

interface TakeoverRequestReply {
  id?: string;
  siteAdminEmail?: string;
  requestStatus?: string;
  /** Seconds since the epoch. */
  createdTime?: number;
  updatedTime?: number;
}

/** Sent by the organisation to whoever administers sites. */
export class TakeoverRequest extends EntityBase {
  readonly siteAdminEmail: string;
  readonly requestStatus: YorbTakeoverRequestStatusEnum;
  readonly createdTime?: DateTime;
  readonly updatedTime?: DateTime;

  constructor(reply: TakeoverRequestReply = {}) {
    super();
    this.id = reply.id ?? '';
    this.siteAdminEmail = reply.siteAdminEmail ?? '';
    this.requestStatus = YorbTakeoverRequestStatusEnum.fromApiId(reply.requestStatus);
    this.createdTime = ifPresent(reply.createdTime, time => new DateTime(time));
    this.updatedTime = ifPresent(reply.updatedTime, time => new DateTime(time));
  }

  getName() {
    return this.siteAdminEmail;
  }
}

/** Those never updated first, then the newest. */
const compareTimes = (a?: DateTime, b?: DateTime) => compareComparableNullsLast(b, a);

export class TakeoverRequestList {
  readonly requests: TakeoverRequest[];

  constructor(body?: { elements?: TakeoverRequestReply[] }) {
    this.requests = readEach(body?.elements, reply => new TakeoverRequest(reply)).sort((a, b) =>
      compareChain([
        () => compareTimes(a.updatedTime, b.updatedTime),
        () => compareTimes(a.createdTime, b.createdTime),
        () => numericCompare(a.requestStatus.getSortRank(), b.requestStatus.getSortRank()),
      ]),
    );
  }

  getEntity(id: string) {
    return this.requests.find(request => request.id === id);
  }
}

const BAD_REQUEST = 400;

@Injectable({ providedIn: 'root' })
export class TakeoverRequestsDatasource extends YorbRestDatasource<TakeoverRequestList> {
  protected readonly resourcePath = 'takeoverRequests';
  protected readonly objectType = TakeoverRequestList;

  /** An address that can't be asked is for the caller to tell of. */
  typedCreateTakeoverRequest(siteAdminEmail: string) {
    const options = { processError: ({ status }: HttpErrorResponse) => status !== BAD_REQUEST };
    return this.create<TakeoverRequestReply>({ prepareData: () => ({ siteAdminEmail }) }, options).pipe(map(reply => new TakeoverRequest(reply)));
  }
}
