import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import { DateTime } from '@common/core/date-time';

export class TechnicalSupportRecord extends replyOf(
  'technicalSupport',
  ({ lastTechSupportDataGatheringTime: time }: { lastTechSupportDataGatheringTime?: number } = {}) => ({
    lastTechSupportDataGatheringTime: time ? new DateTime(time) : null,
  }),
) {
  getTechnicalSupport() {
    return this.technicalSupport;
  }
}

/** What the site's devices do for whoever helps from afar. */
@Injectable({ providedIn: 'root' })
export class TechSupportDatasource extends RestDatasource<TechnicalSupportRecord> {
  protected readonly resourcePath = 'techSupport';
  protected readonly objectType = TechnicalSupportRecord;

  gatherTechSupportData() {
    return this.executeAction(undefined, { action: 'gatherTechSupportData' });
  }

  /** Sent once: a second one would undo what was set up after the first. */
  factoryReset() {
    return this.executeAction(undefined, { action: 'factoryReset', isDoneOnce: true });
  }
}
