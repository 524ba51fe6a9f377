import { EntityPermissions } from '@common/access/entity-permissions';
import { naturalCompare } from '@common/core/comparators';
import { readEach } from '@common/core/lists';
import { NamedEntity } from '@common/core/named-entity';
import { readName } from '@common/core/texts';
import { AccessControlPolicy } from '@common/policies/access-control-policy';
import type { Policy } from '@common/policies/policy';
import type { PolicyReply } from '@common/policies/policy-reply';
import { AlertCounters, AlertCountersRecord, HealthScore, HealthScoreRecord } from '@common/sites/health-score';

export interface DomainRecord {
  id?: string;
  domainName?: string;
  customerId?: string;
  yorbId?: string;
  mainSiteId?: string;
  mainSiteName?: string;
  connectedSiteIds?: string[];
  activeAlertsCounters?: AlertCountersRecord;
  currentHealthScore?: HealthScoreRecord;
  userPermissions?: string[];
  policies?: PolicyReply[];
}

/** A main site and the sites that are connected to it. */
export class Domain extends NamedEntity {
  readonly customerId: string;
  /** The managing organisation that owns the domain. */
  readonly yorbId: string;
  mainSiteId?: string;
  readonly mainSiteName: string;
  connectedSiteIds?: string[];
  readonly activeAlertsCounters: AlertCounters;
  readonly healthScore: HealthScore;
  readonly permissions: EntityPermissions;
  /** Policies that define which networks of the sites can reach each other. */
  policies: Policy[];

  constructor(record: DomainRecord = {}) {
    super({ id: record.id, name: record.domainName });
    this.customerId = record.customerId ?? '';
    this.yorbId = record.yorbId ?? '';
    this.mainSiteId = record.mainSiteId;
    this.mainSiteName = readName(record.mainSiteName) ?? '';
    this.connectedSiteIds = record.connectedSiteIds && [...record.connectedSiteIds];
    this.activeAlertsCounters = new AlertCounters(record.activeAlertsCounters);
    this.healthScore = new HealthScore(record.currentHealthScore);
    this.permissions = new EntityPermissions(record.userPermissions);
    this.policies = readEach(record.policies, policy => new AccessControlPolicy(policy));
  }

  /** Compares two domains by name. Domains without a name come last. */
  static compareByName(this: void, a: Domain, b: Domain) {
    return Number(!a.name) - Number(!b.name) || naturalCompare(a.name, b.name);
  }

  /** Returns the IDs of all sites, starting with the main site. */
  getSiteIds(): string[] {
    return [...(this.mainSiteId ? [this.mainSiteId] : []), ...(this.connectedSiteIds ?? [])];
  }

  getSiteCount() {
    return this.getSiteIds().length;
  }

  hasPermission(name: string) {
    return this.permissions.hasPermission(name);
  }

  prepareData() {
    return {
      id: this.id || undefined,
      domainName: this.name,
      mainSiteId: this.mainSiteId,
      connectedSiteIds: this.connectedSiteIds,
      policies: this.policies.map(policy => policy.prepareData()),
    };
  }
}
