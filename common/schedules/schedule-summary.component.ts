import { Component, inject, input } from '@angular/core';

import type { Schedule } from './schedule';
import { ScheduleSummaryService } from './schedule-summary.service';

/** A short text that says when a schedule is active. */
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
  /** Each component needs its own instance, because the service stores the texts of a single schedule. */
  private readonly scheduleSummaryService = inject(ScheduleSummaryService, { self: true });

  readonly schedule = input<Pick<Schedule, 'activeSchedule' | 'simpleSchedule'>>();

  /** Updates the texts on every change detection, because editors modify the schedule in place. */
  protected describe() {
    const schedule = this.schedule();
    if (schedule) this.scheduleSummaryService.initSchedule(schedule);
    return schedule && this.scheduleSummaryService;
  }
}
