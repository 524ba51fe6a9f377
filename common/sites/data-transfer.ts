import { ApplicationCategoryEnum } from '@common/applications/application-category-enum';
import { DataSize } from '@common/core/data-size';
import { DateTime } from '@common/core/date-time';

export interface TransferRecord {
  upstreamDataTransferredInBytes?: number;
  downstreamDataTransferredInBytes?: number;
}

export interface CategoryUsageRecord extends TransferRecord {
  applicationCategory?: string;
}

export interface ApplicationsUsageRecord extends TransferRecord {
  transferredDataByCategory?: CategoryUsageRecord[];
}

export interface NetworkUsageRecord {
  sampleTime?: number;
  wiredDownstreamDataTransferredInBytes?: number;
  wiredUpstreamDataTransferredInBytes?: number;
  wirelessDownstreamDataTransferredInBytes?: number;
  wirelessUpstreamDataTransferredInBytes?: number;
}

/** Amount of data sent and received. */
export class DataTransferSummary {
  readonly upstreamDataTransferred: DataSize;
  readonly downstreamDataTransferred: DataSize;
  readonly totalDataTransferred: DataSize;

  constructor({
    upstreamDataTransferredInBytes: up = 0,
    downstreamDataTransferredInBytes: down = 0,
  }: TransferRecord = {}) {
    this.upstreamDataTransferred = new DataSize(up);
    this.downstreamDataTransferred = new DataSize(down);
    this.totalDataTransferred = new DataSize(up + down);
  }

  /** Compares by the total amount of data, the largest first. */
  static compareDescending(this: void, a: DataTransferSummary, b: DataTransferSummary) {
    return b.compareTo(a);
  }

  compareTo(other?: DataTransferSummary) {
    return other ? this.totalDataTransferred.getValueInBytes() - other.totalDataTransferred.getValueInBytes() : -1;
  }
}

export class ApplicationCategoryUsage extends DataTransferSummary {
  readonly applicationCategory: ApplicationCategoryEnum;

  constructor(record: CategoryUsageRecord) {
    super(record);
    const category = record.applicationCategory
      ? ApplicationCategoryEnum.fromApiId(record.applicationCategory)
      : undefined;
    this.applicationCategory = category ?? ApplicationCategoryEnum.UNKNOWN;
  }
}

export class ApplicationsDataUsage extends DataTransferSummary {
  readonly dataUsageByCategory: ApplicationCategoryUsage[];

  constructor(record: ApplicationsUsageRecord = {}) {
    super(record);
    this.dataUsageByCategory = (record.transferredDataByCategory ?? [])
      .map(usage => new ApplicationCategoryUsage(usage))
      .sort(DataTransferSummary.compareDescending);
  }
}

export class NetworkUsageSample {
  readonly sampleTime: DateTime;
  readonly wiredDataUsage: DataTransferSummary;
  readonly wirelessDataUsage: DataTransferSummary;

  constructor(record: NetworkUsageRecord) {
    this.sampleTime = new DateTime(record.sampleTime);
    this.wiredDataUsage = new DataTransferSummary({
      upstreamDataTransferredInBytes: record.wiredUpstreamDataTransferredInBytes,
      downstreamDataTransferredInBytes: record.wiredDownstreamDataTransferredInBytes,
    });
    this.wirelessDataUsage = new DataTransferSummary({
      upstreamDataTransferredInBytes: record.wirelessUpstreamDataTransferredInBytes,
      downstreamDataTransferredInBytes: record.wirelessDownstreamDataTransferredInBytes,
    });
  }
}
