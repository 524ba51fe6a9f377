import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource, UpdateOptions } from '@common/backend/rest.datasource';
import { DateTime } from '@common/core/date-time';
import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { ifPresent } from '@common/core/records';
import { map } from 'rxjs';

import { MaintenanceInfo, MaintenanceRecord } from './maintenance-info';

export class MaintenanceContainer extends replyOf(
  'maintenance',
  (reply?: MaintenanceRecord) => new MaintenanceInfo(reply),
) {}

/** The software of the site's devices, and the schedule for its updates. */
@Injectable({ providedIn: 'root' })
export class MaintenanceDatasource extends RestDatasource<MaintenanceContainer> {
  protected readonly resourcePath = 'maintenance';
  protected readonly objectType = MaintenanceContainer;
  // has no `toModel`, because the model replaces a delay that can't be selected

  typedUpdate(maintenance: MaintenanceInfo, options?: UpdateOptions) {
    return this.update<MaintenanceRecord>(maintenance, options).pipe(map(toInfo));
  }

  updateSoftwareNow() {
    return this.executeAction<MaintenanceRecord>(undefined, {
      action: 'updateSoftwareNow',
      isDone: ({ maintenance }) => maintenance.isSoftwareUpdateInProgress,
    }).pipe(map(toInfo));
  }

  /** Sets the date of the next installation. The service expects the date in the time zone of the site. */
  scheduleSoftwareUpdate(date: DateTime) {
    const localDateTime = toLocalDateTime(date);
    const isDone = ({ maintenance }: MaintenanceContainer) =>
      ifPresent(maintenance.updateScheduleDateTime, toLocalDateTime) === localDateTime;
    return this.executeAction<MaintenanceRecord>(
      { prepareData: () => ({ localDateTime }) },
      { subPath: 'schedule', isDone },
    ).pipe(map(toInfo));
  }
}

const toLocalDateTime = (date: DateTime) => DateTimeFormatter.getLocalDateTimeFormat(new Date(date.getEpochTimeMs()));

const toInfo = (reply: MaintenanceRecord) => new MaintenanceInfo(reply);
