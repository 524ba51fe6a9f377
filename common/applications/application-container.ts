import { compareChain } from '@common/core/comparators';
import { DataSize } from '@common/core/data-size';
import { readEach } from '@common/core/lists';
import { EffectivePolicyReply, EffectivePolicySchedule } from '@common/policies/effective-policy-schedule';

import { ApplicationCategoryEnum } from './application-category-enum';
import { ApplicationCategoryUsage } from './application-category-usage';
import { ApplicationUsage, ApplicationUsageReply } from './application-usage';

interface NamedNetwork {
  id?: string;
  name?: string;
}

/** Data usage of one category on one network. */
export interface CategoryOnNetworkReply extends EffectivePolicyReply {
  applicationCategory?: string;
  downstreamDataTransferredDuringLast24HoursInBytes?: number;
  upstreamDataTransferredDuringLast24HoursInBytes?: number;
  isBlocked?: boolean;
  isBlockable?: boolean;
  wiredNetworkDescription?: NamedNetwork | null;
  wirelessNetworkDescription?: NamedNetwork | null;
  networkSsid?: string;
  applicationUsage?: ApplicationUsageReply[] | null;
}

export interface ApplicationContainerReply {
  pendingAvailability?: boolean;
  elements?: CategoryOnNetworkReply[];
}

const NUMBER_OF_TOP_APPLICATIONS = 5;

/** Bytes received and sent by the clients. */
export class DirectionalDataTotals {
  downloaded = 0;
  uploaded = 0;

  get transferred() {
    return this.downloaded + this.uploaded;
  }

  add(reply: CategoryOnNetworkReply) {
    this.downloaded += reply.downstreamDataTransferredDuringLast24HoursInBytes ?? 0;
    this.uploaded += reply.upstreamDataTransferredDuringLast24HoursInBytes ?? 0;
  }
}

/** Adds up the data usage of one category on all networks. Only used while a response is processed. */
class CategoryUsageTotals extends DirectionalDataTotals {
  readonly blockedStatusByNetwork = new Map<string, boolean>();
  isBlockable = true;
  topApplications: ApplicationUsage[] = [];

  override add(reply: CategoryOnNetworkReply) {
    super.add(reply);
    this.blockedStatusByNetwork.set(networkKeyOf(reply), !!reply.isBlocked);
    this.isBlockable = !!reply.isBlockable;
    for (const application of applicationsOf(reply)) {
      const existing = this.topApplications.find(
        ({ applicationName }) => applicationName === application.applicationName,
      );
      if (existing) existing.increaseTransferredData(application.dataTransferredInBytes);
      else this.topApplications.push(application);
    }
    this.topApplications
      .sort((a, b) => b.dataTransferredInBytes - a.dataTransferredInBytes)
      .splice(NUMBER_OF_TOP_APPLICATIONS);
  }
}

/**
 * Data usage of each application category in the last 24 hours, in total and for each network. Networks are identified
 * by their names.
 */
export class ApplicationContainer {
  private readonly pendingAvailability: boolean;
  private readonly totals = new DirectionalDataTotals();
  private readonly allNetworks: ApplicationCategoryUsage[];
  private readonly totalsByNetwork = new Map<string, DirectionalDataTotals>();
  private readonly usageByNetwork = new Map<string, ApplicationCategoryUsage[]>();
  private readonly effectivePolicies = new Map<ApplicationCategoryEnum, EffectivePolicySchedule[]>();

  constructor(reply?: ApplicationContainerReply | null) {
    this.pendingAvailability = !!reply?.pendingAvailability;
    const elements = reply?.elements ?? [];
    const totalsByCategory = new Map<ApplicationCategoryEnum, CategoryUsageTotals>();
    for (const element of elements) {
      this.addEffectivePolicy(element);
      this.totals.add(element);
      entryOf(totalsByCategory, categoryOf(element), () => new CategoryUsageTotals()).add(element);
      entryOf(this.totalsByNetwork, networkKeyOf(element), () => new DirectionalDataTotals()).add(element);
    }
    this.allNetworks = [...totalsByCategory].map(
      ([category, { downloaded, uploaded, blockedStatusByNetwork, isBlockable, topApplications }]) =>
        new ApplicationCategoryUsage(
          category,
          downloaded,
          uploaded,
          this.totals.transferred,
          blockedStatusByNetwork,
          isBlockable,
          topApplications,
        ),
    );
    for (const element of elements) {
      const key = networkKeyOf(element);
      const usage = new ApplicationCategoryUsage(
        categoryOf(element),
        element.downstreamDataTransferredDuringLast24HoursInBytes ?? 0,
        element.upstreamDataTransferredDuringLast24HoursInBytes ?? 0,
        this.totalsOn(key).transferred,
        totalsByCategory.get(categoryOf(element))!.blockedStatusByNetwork,
        !!element.isBlockable,
        applicationsOf(element),
      );
      entryOf(this.usageByNetwork, key, () => []).push(usage);
    }
  }

  /** Sorts the most used category first. Categories that are blocked on all networks come last. */
  static usageCompare(this: void, a: ApplicationCategoryUsage, b: ApplicationCategoryUsage): number {
    return compareChain([
      () => Number(a.isAllBlocked()) - Number(b.isAllBlocked()),
      () => b.getDataTransferred().getValueInBytes() - a.getDataTransferred().getValueInBytes(),
      () => ApplicationContainer.alphabeticalCompare(a, b),
    ]);
  }

  static alphabeticalCompare(this: void, a: ApplicationCategoryUsage, b: ApplicationCategoryUsage): number {
    return a.getApplicationCategory().compareTo(b.getApplicationCategory());
  }

  /** Whether the service has no data for the site yet. */
  isPendingAvailability() {
    return this.pendingAvailability;
  }

  getNetworkSsidList() {
    return [...this.usageByNetwork.keys()];
  }

  getApplicationUsageSortedListAllNetworks() {
    return this.allNetworks.sort(ApplicationContainer.usageCompare);
  }

  getApplicationUsageSortedListWithoutWired() {
    return this.getApplicationUsageSortedListAllNetworks().filter(usage => !usage.isWiredCategory());
  }

  getTotalDataTransferredAllNetworks() {
    return new DataSize(this.totals.transferred);
  }

  getTotalDataDownloadedAllNetworks() {
    return new DataSize(this.totals.downloaded);
  }

  getTotalDataUploadedAllNetworks() {
    return new DataSize(this.totals.uploaded);
  }

  /**
   * Returns the categories on one network, the most used first. Categories that are blocked on the network come last.
   */
  getApplicationUsageSortedList(networkKey: string): ApplicationCategoryUsage[] {
    const isBlocked = (usage: ApplicationCategoryUsage) => Number(usage.isBlocked(networkKey));
    return (
      this.usageByNetwork
        .get(networkKey)
        ?.sort((a, b) => isBlocked(a) - isBlocked(b) || ApplicationContainer.usageCompare(a, b)) ?? []
    );
  }

  getTotalDataTransferred(networkKey: string) {
    return new DataSize(this.totalsOn(networkKey).transferred);
  }

  getTotalDataDownloaded(networkKey: string) {
    return new DataSize(this.totalsOn(networkKey).downloaded);
  }

  getTotalDataUploaded(networkKey: string) {
    return new DataSize(this.totalsOn(networkKey).uploaded);
  }

  getApplication(category: ApplicationCategoryEnum) {
    return this.allNetworks.find(usage => usage.getApplicationCategory() === category);
  }

  getApplicationByNetwork(category: ApplicationCategoryEnum, networkKey: string) {
    return this.usageByNetwork.get(networkKey)?.find(usage => usage.getApplicationCategory() === category);
  }

  getEffectivePoliciesByApplicationCategory(category: ApplicationCategoryEnum): EffectivePolicySchedule[] {
    return this.effectivePolicies.get(category) ?? [];
  }

  private totalsOn(networkKey: string) {
    return this.totalsByNetwork.get(networkKey) ?? new DirectionalDataTotals();
  }

  private addEffectivePolicy(element: CategoryOnNetworkReply) {
    const effective = EffectivePolicySchedule.from(element);
    if (!effective) return;
    const existing = entryOf(this.effectivePolicies, categoryOf(element), () => []);
    if (!existing.some(({ policy }) => policy.id === effective.policy.id)) existing.push(effective);
  }
}

const categoryOf = ({ applicationCategory }: CategoryOnNetworkReply) =>
  (applicationCategory && ApplicationCategoryEnum.fromApiId(applicationCategory)) || ApplicationCategoryEnum.UNKNOWN;

const networkKeyOf = ({ wiredNetworkDescription, wirelessNetworkDescription, networkSsid }: CategoryOnNetworkReply) =>
  (wiredNetworkDescription ?? wirelessNetworkDescription)?.name ?? networkSsid ?? '';

const applicationsOf = ({ applicationUsage }: CategoryOnNetworkReply) =>
  readEach(applicationUsage, usage => new ApplicationUsage(usage));

function entryOf<K, V>(map: Map<K, V>, key: K, create: () => V): V {
  let entry = map.get(key);
  if (entry === undefined) map.set(key, (entry = create()));
  return entry;
}
