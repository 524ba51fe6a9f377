import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';

import { MaintenanceInfo } from './maintenance-info';

@Injectable({ providedIn: 'root' })
export class MaintenanceFormatter {
  private readonly translateService = inject(TranslateService);

  /** Formats the planned installation date for use within a sentence. */
  getPlannedInstallationDateCalendarFormatted({ plannedInstallationDate }: MaintenanceInfo) {
    return plannedInstallationDate.getFormattedStrWithinText(
      this.translateService.instant('global-formatting.date-time-preposition-at'),
    );
  }
}
