import { Component, input } from '@angular/core';
import { DataSize } from '@common/core/data-size';
import { TranslatePipe } from '@ngx-translate/core';

/** The amounts of downloaded and uploaded data. */
@Component({
  selector: 'app-summary-traffic-counter',
  imports: [TranslatePipe],
  template: `
    <div class="values">
      <div>
        <span class="figure"
          ><i aria-hidden="true" class="qv-download"></i>{{ totalDataDownloaded().getFormattedStr() }}</span
        >
        <span class="description-grayed">{{ 'network-overview.downloaded' | translate }}</span>
      </div>
      <div>
        <span class="figure"
          ><i aria-hidden="true" class="qv-upload"></i>{{ totalDataUploaded().getFormattedStr() }}</span
        >
        <span class="description-grayed">{{ 'network-overview.uploaded' | translate }}</span>
      </div>
    </div>
  `,
})
export class SummaryTrafficCounterComponent {
  readonly totalDataDownloaded = input(new DataSize());
  readonly totalDataUploaded = input(new DataSize());
}
