import { DataSize } from '@common/core/data-size';
import { readEach } from '@common/core/lists';

import { ApplicationCategoryEnum } from './application-category-enum';
import { ApplicationCategoryUsage } from './application-category-usage';
import { ApplicationUsage, ApplicationUsageReply } from './application-usage';

export interface CategoryUsageReply {
  applicationCategory?: string;
  downstreamDataTransferredInBytes?: number;
  upstreamDataTransferredInBytes?: number;
  applicationUsage?: ApplicationUsageReply[];
}

/** Data usage of a network's clients, in total and by category. */
export class NetworkTransferredData {
  totalDownloadDataTransferred: DataSize;
  totalUploadDataTransferred: DataSize;
  totalDataTransferred: DataSize;
  applicationList: ApplicationCategoryUsage[];

  constructor(replies?: CategoryUsageReply[] | null) {
    const categories = (replies ?? []).map(reply => ({
      category: ApplicationCategoryEnum.fromApiId(reply.applicationCategory),
      down: reply.downstreamDataTransferredInBytes ?? 0,
      up: reply.upstreamDataTransferredInBytes ?? 0,
      applications: readEach(reply.applicationUsage, usage => new ApplicationUsage(usage)),
    }));
    const down = categories.reduce((sum, category) => sum + category.down, 0);
    const up = categories.reduce((sum, category) => sum + category.up, 0);
    this.totalDownloadDataTransferred = new DataSize(down);
    this.totalUploadDataTransferred = new DataSize(up);
    this.totalDataTransferred = new DataSize(down + up);
    this.applicationList = categories.map(
      one =>
        new ApplicationCategoryUsage(one.category, one.down, one.up, down + up, new Map(), false, one.applications),
    );
  }
}
