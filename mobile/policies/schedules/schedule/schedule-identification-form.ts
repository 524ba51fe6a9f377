import { DayEnum } from '@common/core/day-enum';
import { ScheduleForm } from '@common/schedules/schedule-form';
import { WeeklyScheduleFormatter } from '@common/schedules/weekly-schedule-formatter';

/** Extends the form of a schedule with the formatted hours of each day, and with the day whose page is open. */
export class ScheduleIdentificationForm extends ScheduleForm {
  readonly scheduleVariableDayDescriptions = new Map<DayEnum, { description: string }>();
  private currentScheduleVariableDay?: DayEnum;

  setCurrentScheduleVariableDay(day: DayEnum) {
    this.currentScheduleVariableDay = day;
  }

  getCurrentScheduleVariableDay() {
    return this.currentScheduleVariableDay;
  }

  getCurrentScheduleVariableDayForm() {
    return this.currentScheduleVariableDay && this.scheduleVariableDayForms.get(this.currentScheduleVariableDay);
  }

  protected override onScheduleVariableDaysChange() {
    super.onScheduleVariableDaysChange();
    for (const day of this.scheduleVariableDayForms.keys()) {
      const range = this.getEditedTimeRange(day);
      if (range)
        this.scheduleVariableDayDescriptions.set(day, {
          description: WeeklyScheduleFormatter.getFormattedTimeRange(this.translateService, range),
        });
    }
  }
}
