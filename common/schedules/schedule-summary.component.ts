import { Component, inject, input } from '@angular/core';

import type { Schedule } from './schedule';
import { ScheduleSummaryService } from './schedule-summary.service';

/** When a schedule is active, in a few words. */
@Component({
  selector: 'lib-schedule-summary',
  providers: [ScheduleSummaryService],
  template: `
    @if (describe(); as summary) {
      <span>{{ summary.getDaysText() }}</span>&ngsp;<span class="time">{{ summary.getTimeText() }}</span>
    }
  `,
  styles: `
    :host {
      display: inline-block;
      text-align: start;
    }
    .time {
      white-space: nowrap;
    }
  `,
})
export class ScheduleSummaryComponent {
  /** Its own: several summaries stand side by side. */
  private readonly scheduleSummaryService = inject(ScheduleSummaryService, { self: true });

  readonly schedule = input<Pick<Schedule, 'activeSchedule' | 'simpleSchedule'>>();

  /** Each time anew, as editors change the schedule in place. */
  protected describe() {
    const schedule = this.schedule();
    if (schedule) this.scheduleSummaryService.initSchedule(schedule);
    return schedule && this.scheduleSummaryService;
  }
}
