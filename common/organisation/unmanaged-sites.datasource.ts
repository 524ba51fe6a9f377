/*
 * Lists the sites that have no customer, and moves them to a customer or releases them. Both
 * actions exist for one site and for a batch, and share their action names. The single variants
 * put the site ID in the path and convert the reply to an `UnmanagedSite`; the batch variants send
 * the IDs in the body and pass the result on unconverted.
 */
import { Injectable } from '@angular/core';
import { listOf } from '@common/backend/replies';
import { YorbRestDatasource } from '@common/backend/scoped.datasource';
import { compareByName, compareChain, compareComparable } from '@common/core/comparators';
import { DateTime } from '@common/core/date-time';
import { readEach } from '@common/core/lists';
import { readName } from '@common/core/texts';
import { Site, SiteRecord } from '@common/sites/site';
import { map } from 'rxjs';

interface UnmanagedSiteReply extends SiteRecord {
  takeoverRequestId?: string;
  takeoverRequestEmail?: string;
  associatedCustomerUserAccountsCount?: number;
  /** In seconds since the epoch. */
  unmanagedSiteTime?: number;
  lastCustomerId?: string;
  lastCustomerName?: string;
}

/** A site of the organisation that belongs to none of its customers. */
export class UnmanagedSite extends Site {
  readonly takeoverRequestId: string;
  readonly takeoverRequestEmail: string;
  readonly associatedCustomerUserAccountsCount: number;
  readonly unmanagedSiteTime: DateTime;
  readonly lastCustomerId?: string;
  readonly lastCustomerName?: string;

  constructor(reply: UnmanagedSiteReply) {
    super(reply);
    this.takeoverRequestId = reply.takeoverRequestId ?? '';
    this.takeoverRequestEmail = reply.takeoverRequestEmail ?? '';
    this.associatedCustomerUserAccountsCount = reply.associatedCustomerUserAccountsCount ?? 0;
    // A missing time becomes the epoch, so the field is always set and such a site goes to the end
    // of the list, which starts with the newest.
    this.unmanagedSiteTime = new DateTime(reply.unmanagedSiteTime ?? 0);
    this.lastCustomerId = reply.lastCustomerId;
    // Without a customer name, the address of the takeover request is shown. It is read from the
    // reply because the field above replaces a missing address with an empty string, whereas this
    // one should stay undefined.
    this.lastCustomerName = readName(reply.lastCustomerName) ?? reply.takeoverRequestEmail;
  }
}

/** Newest first. */
export class UnmanagedSiteList extends listOf('sites', (body?: { elements?: UnmanagedSiteReply[] }) =>
  readEach(body?.elements, reply => new UnmanagedSite(reply)).sort((a, b) =>
    compareChain([() => compareComparable(b.unmanagedSiteTime, a.unmanagedSiteTime), () => compareByName(a, b)]),
  ),
) {}

const MOVE_ACTION = 'moveSiteToCustomer';
const RELEASE_ACTION = 'releaseSite';

@Injectable({ providedIn: 'root' })
export class UnmanagedSitesDatasource extends YorbRestDatasource<UnmanagedSiteList> {
  protected readonly resourcePath = 'unmanagedSites';
  protected readonly objectType = UnmanagedSiteList;

  moveSiteToCustomer(siteId: string, customerId: string) {
    // The site ID goes into the URL and the customer ID into the body.
    return this.executeAction<UnmanagedSiteReply>(
      { id: siteId, prepareData: () => ({ customerId }) },
      { action: MOVE_ACTION },
    ).pipe(map(toSite));
  }

  batchMoveSitesToCustomer(entityIds: string[], customerId: string) {
    // Parameters of the action are nested in `actionBody`, next to the IDs of the sites they apply
    // to.
    return this.batchExecute({ prepareData: () => ({ entityIds, actionBody: { customerId } }) }, MOVE_ACTION);
  }

  releaseSite(id: string) {
    // The ID is sent twice, in the path and in the body: `unmanagedSites/1?action=releaseSite`
    // with `{ id: '1' }`.
    return this.executeAction<UnmanagedSiteReply>({ id, prepareData: () => ({ id }) }, { action: RELEASE_ACTION }).pipe(
      map(toSite),
    );
  }

  batchReleaseSites(entityIds: string[]) {
    return this.batchExecute({ prepareData: () => ({ entityIds }) }, RELEASE_ACTION);
  }
}

/**
 * Can be declared below the class because the methods read it when they are called, after the
 * module has been evaluated.
 */
const toSite = (reply: UnmanagedSiteReply) => new UnmanagedSite(reply);
