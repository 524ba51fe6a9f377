import { AppLocale } from '@common/core/app-locale';
import { DataSize } from '@common/core/data-size';

import { ApplicationCategoryEnum } from './application-category-enum';
import { ApplicationStatusEnum } from './application-status-enum';
import { ApplicationUsage } from './application-usage';

/** Data usage of one application category, and the networks on which it is blocked. */
export class ApplicationCategoryUsage {
  applicationStatus = ApplicationStatusEnum.UNDEFINED;

  constructor(
    private readonly applicationCategory: ApplicationCategoryEnum = ApplicationCategoryEnum.UNKNOWN,
    private readonly downstreamDataTransferredInBytes: number,
    private readonly upstreamDataTransferredInBytes: number,
    /** The data usage of all categories, to calculate the share of this category. */
    private readonly totalDataTransferredInBytes: number,
    private readonly blockedStatusByNetworkMap: Map<string, boolean>,
    private readonly blockable: boolean,
    private readonly topApplicationUsage: ApplicationUsage[],
  ) {
    this.setApplicationStatus();
  }

  get id() {
    return this.getId();
  }

  getId() {
    return String(this.applicationCategory.getId() ?? '');
  }

  getApplicationCategory() {
    return this.applicationCategory;
  }

  getName() {
    return this.applicationCategory.getStr();
  }

  getIcon() {
    return this.applicationCategory.getIcon();
  }

  getColor() {
    return this.applicationCategory.getColor() ?? '';
  }

  getDescription() {
    return this.applicationCategory.getDescription();
  }

  getDataTransferred() {
    return new DataSize(this.dataTransferredInBytes);
  }

  getDownstreamDataTransferredInBytes() {
    return new DataSize(this.downstreamDataTransferredInBytes);
  }

  getUpstreamDataTransferredInBytes() {
    return new DataSize(this.upstreamDataTransferredInBytes);
  }

  getUsagePercent() {
    return this.totalDataTransferredInBytes > 0
      ? (this.dataTransferredInBytes / this.totalDataTransferredInBytes) * 100
      : 0;
  }

  getFormattedUsagePercent(decimals: number) {
    return `${AppLocale.formatNumber(Number(this.getUsagePercent().toFixed(decimals)))} %`;
  }

  getNetworkSsidList() {
    return [...this.blockedStatusByNetworkMap.keys()];
  }

  getBlockedNetworkSsidList() {
    return this.getNetworkSsidList().filter(name => this.isBlocked(name));
  }

  getBlockedNetworkSsidListStr() {
    return this.getBlockedNetworkSsidList().join(', ');
  }

  isBlocked(networkName: string) {
    return this.blockedStatusByNetworkMap.get(networkName) ?? false;
  }

  setBlocked(networkName: string, isBlocked: boolean) {
    this.blockedStatusByNetworkMap.set(networkName, isBlocked);
    this.setApplicationStatus();
  }

  isBlockable() {
    return this.blockable;
  }

  isAllBlocked() {
    return this.applicationStatus === ApplicationStatusEnum.ALL_BLOCKED;
  }

  getStatus() {
    return this.applicationStatus;
  }

  /** Sets `applicationStatus` to the status on the given network, or on all networks if there is no argument. */
  setApplicationStatus(networkName?: string) {
    const networks = networkName === undefined ? this.getNetworkSsidList() : [networkName];
    const blocked = networks.filter(name => this.isBlocked(name)).length;
    if (!networks.length) this.applicationStatus = ApplicationStatusEnum.UNDEFINED;
    else if (blocked === networks.length) this.applicationStatus = ApplicationStatusEnum.ALL_BLOCKED;
    else this.applicationStatus = blocked ? ApplicationStatusEnum.SOME_BLOCKED : ApplicationStatusEnum.ALLOWED;
  }

  getTopApplications() {
    return this.topApplicationUsage;
  }

  isWiredCategory() {
    return this.applicationCategory === ApplicationCategoryEnum.WIRED;
  }

  private get dataTransferredInBytes() {
    return this.downstreamDataTransferredInBytes + this.upstreamDataTransferredInBytes;
  }
}
