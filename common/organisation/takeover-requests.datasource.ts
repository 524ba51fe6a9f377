/*
 * Sends takeover requests to site administrators and lists those already sent. Replies become
 * `TakeoverRequest` objects with an enum status and optional times. `TakeoverRequestList` sorts
 * them with `compareRequests`, which depends on missing times staying undefined. A new request
 * needs nothing but the administrator's e-mail address, and the reply to it is converted in the
 * same way as a list element.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { listOf } from '@common/backend/replies';
import { YorbRestDatasource } from '@common/backend/scoped.datasource';
import { compareChain, compareComparableNullsLast, numericCompare } from '@common/core/comparators';
import { DateTime } from '@common/core/date-time';
import { EntityBase } from '@common/core/entity-base';
import { EnumBase } from '@common/core/enum-base';
import { readEach } from '@common/core/lists';
import { ifPresent } from '@common/core/records';
import { HealthIcons } from '@common/core/svg-icon-name';
import { map } from 'rxjs';

/** Status of a request to manage a user's sites. */
export class YorbTakeoverRequestStatusEnum extends EnumBase {
  /**
   * Static fields are initialised from top to bottom, so this list has to stay above the
   * `addRanked` calls.
   */
  static readonly members: YorbTakeoverRequestStatusEnum[] = [];
  static readonly FAILED = this.addRanked({
    apiId: 'failed',
    str: 'yorb-takeover-request-status.FAILED.str',
    svgIconMap: HealthIcons.POOR,
  });
  static readonly DENIED = this.addRanked({
    apiId: 'denied',
    str: 'yorb-takeover-request-status.DENIED.str',
    svgIconMap: HealthIcons.POOR,
  });
  static readonly IN_PROGRESS = this.addRanked({
    apiId: 'inProgress',
    str: 'yorb-takeover-request-status.IN_PROGRESS.str',
    svgIconMap: HealthIcons.FAIR,
  });
  static readonly ACCEPTED = this.addRanked({
    apiId: 'accepted',
    str: 'yorb-takeover-request-status.ACCEPTED.str',
    svgIconMap: HealthIcons.GOOD,
  });
  static readonly CANCELLED = this.addRanked({
    apiId: 'cancelled',
    str: 'yorb-takeover-request-status.CANCELLED.str',
    svgIconMap: HealthIcons.UNKNOWN,
  });

  /**
   * Has to follow `IN_PROGRESS`, which would still be undefined further up. `TakeoverRequest` adds
   * no default of its own to the result of `fromApiId`.
   */
  static readonly fallback = this.IN_PROGRESS;
}

interface TakeoverRequestReply {
  id?: string;
  siteAdminEmail?: string;
  requestStatus?: string;
  /** In seconds since the epoch. */
  createdTime?: number;
  updatedTime?: number;
}

/**
 * A request to a site administrator: the managing organisation asks for permission to manage the administrator's sites.
 */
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
    // A missing time stays undefined instead of turning into the epoch, because the epoch would
    // sort as the oldest time and not come first.
    this.createdTime = ifPresent(reply.createdTime, time => new DateTime(time));
    this.updatedTime = ifPresent(reply.updatedTime, time => new DateTime(time));
  }

  /**
   * A request has no name of its own, so the address identifies it.
   */
  getName() {
    return this.siteAdminEmail;
  }
}

/** Missing times come first, then the newest. */
const compareTimes = (a?: DateTime, b?: DateTime) => compareComparableNullsLast(b, a);

/**
 * A later criterion decides only if the earlier ones are equal. Two requests that were never
 * updated tie on the first, so the one created last comes first. The rank of the status settles
 * what is left.
 */
const compareRequests = (a: TakeoverRequest, b: TakeoverRequest) =>
  compareChain([
    () => compareTimes(a.updatedTime, b.updatedTime),
    () => compareTimes(a.createdTime, b.createdTime),
    () => numericCompare(a.requestStatus.getSortRank(), b.requestStatus.getSortRank()),
  ]);

export class TakeoverRequestList extends listOf('requests', (body?: { elements?: TakeoverRequestReply[] }) =>
  readEach(body?.elements, reply => new TakeoverRequest(reply)).sort(compareRequests),
) {}

const BAD_REQUEST = 400;

@Injectable({ providedIn: 'root' })
export class TakeoverRequestsDatasource extends YorbRestDatasource<TakeoverRequestList> {
  protected readonly resourcePath = 'takeoverRequests';
  protected readonly objectType = TakeoverRequestList;

  /**
   * Sends a request to an administrator. The caller has to handle status 400, which means that the e-mail address can't
   * receive a request.
   */
  typedCreateTakeoverRequest(siteAdminEmail: string) {
    // Yields `false` for status 400 and `true` for others such as 500, so a rejected address is
    // left to the caller.
    const options = { processError: ({ status }: HttpErrorResponse) => status !== BAD_REQUEST };
    // `create` gets a small object with `prepareData` instead of a `TakeoverRequest`, so the body
    // contains the address and no ID or status.
    return this.create<TakeoverRequestReply>({ prepareData: () => ({ siteAdminEmail }) }, options).pipe(
      map(reply => new TakeoverRequest(reply)),
    );
  }
}
