/*
 * Loads the customers of an organisation and saves changes to them. Replies are converted to
 * `Customer` objects, in which missing texts and counts get defaults, and `CustomerContainer`
 * holds them sorted by name together with the limits. On the way back, `prepareData` selects the
 * fields that the user can edit. Creating or updating yields a new `Customer` built from the reply
 * and doesn't alter the one passed in.
 */
import { Injectable } from '@angular/core';
import { withDefaults } from '@common/backend/replies';
import { YorbRestDatasource } from '@common/backend/scoped.datasource';
import { compareByName } from '@common/core/comparators';
import { readEach } from '@common/core/lists';
import { NamedEntity, NamedRecord } from '@common/core/named-entity';
import { readName } from '@common/core/texts';
import { DashboardOverview, HealthCountersBody, HealthOverviewBody } from '@common/sites/dashboard-overview';
import { HealthScore } from '@common/sites/health-score';
import { map } from 'rxjs';

/**
 * The fields are optional, so `Customer` has to supply a value wherever one is missing.
 */
interface CustomerReply extends NamedRecord {
  description?: string;
  contactEmail?: string;
  contactFullName?: string;
  contactPhoneNumber?: string;
  managedSiteCount?: number;
  sitesOverview?: HealthCountersBody;
  healthOverview?: HealthOverviewBody;
}

/** A phone number as the user has entered it. */
export class PhoneNumber {
  constructor(private readonly text = '') {}

  /** Accepts numbers such as "+(123) 456-7890". */
  get isValid() {
    // Needs three digits, three digits and then four to six, with at most one separator between
    // the groups. "514.555.123456" matches, but "51-555-1234" doesn't because its first group is
    // too short. An empty text is invalid too.
    return /^\+?\(?\d{3}\)?[-\s.]?\d{3}[-\s.]?\d{4,6}$/.test(this.text);
  }

  /**
   * `Customer.prepareData` relies on this when it converts the number with `String`.
   */
  toString() {
    return this.text;
  }
}

/** A customer whose sites the organisation manages. */
export class Customer extends NamedEntity {
  description: string;
  contactEmail: string;
  contactFullName: string;
  contactPhoneNumber: PhoneNumber;
  readonly managedSitesCount: number;
  readonly sitesOverview;
  readonly healthOverview;
  readonly healthScore: HealthScore;

  constructor(reply: CustomerReply = {}) {
    super(reply);
    this.description = reply.description ?? '';
    this.contactEmail = reply.contactEmail ?? '';
    this.contactFullName = readName(reply.contactFullName) ?? '';
    this.contactPhoneNumber = new PhoneNumber(reply.contactPhoneNumber);
    this.managedSitesCount = reply.managedSiteCount ?? 0;
    this.sitesOverview = DashboardOverview.getEntityHealthCounters(reply.sitesOverview);
    this.healthOverview = DashboardOverview.getHealthOverview(reply.healthOverview);
    this.healthScore = new HealthScore(reply.healthOverview?.currentScore);
  }

  /**
   * Leaves out the health values and the site count, which come from the server and are read-only
   * here.
   */
  prepareData() {
    const { name, description, contactEmail, contactFullName } = this;
    return { name, description, contactEmail, contactFullName, contactPhoneNumber: String(this.contactPhoneNumber) };
  }
}

export class CustomerLimits extends withDefaults({
  maxLengthOfCustomerNames: 32,
  maxLengthOfCustomerDescriptions: 256,
  maxLengthOfCustomerContactFullNames: 32,
  maxCustomers: 1000,
}) {}

export class CustomerContainer {
  readonly customers: Customer[];
  readonly metaData: CustomerLimits;

  constructor(body?: { elements?: CustomerReply[]; metaData?: Partial<CustomerLimits> }) {
    this.customers = readEach(body?.elements, reply => new Customer(reply)).sort(compareByName);
    this.metaData = new CustomerLimits(body?.metaData);
  }

  get canAddNewEntities() {
    // With the default limit of 1000, the 1000th customer can still be added, but not the 1001st.
    return this.customers.length < this.metaData.maxCustomers;
  }

  /**
   * Returns `undefined` for an unknown ID.
   */
  getEntity(id: string) {
    return this.customers.find(customer => customer.id === id);
  }
}

@Injectable({ providedIn: 'root' })
export class CustomersDatasource extends YorbRestDatasource<CustomerContainer> {
  protected readonly resourcePath = 'customers';
  protected readonly objectType = CustomerContainer;

  typedCreate(customer: Customer) {
    return this.create<CustomerReply>(customer).pipe(map(reply => new Customer(reply)));
  }

  typedUpdate(customer: Customer) {
    return this.update<CustomerReply>(customer).pipe(map(reply => new Customer(reply)));
  }
}
