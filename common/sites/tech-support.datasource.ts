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

/** Actions on the site's devices for technical support. */
@Injectable({ providedIn: 'root' })
export class TechSupportDatasource extends RestDatasource<TechnicalSupportRecord> {
  protected readonly resourcePath = 'techSupport';
  protected readonly objectType = TechnicalSupportRecord;

  gatherTechSupportData() {
    return this.executeAction(undefined, { action: 'gatherTechSupportData' });
  }

  /**
   * Resets the devices. The request is never retried, because a second reset would undo the setup that the user has
   * started after the first.
   */
  factoryReset() {
    return this.executeAction(undefined, { action: 'factoryReset', isIdempotent: false });
  }
}
