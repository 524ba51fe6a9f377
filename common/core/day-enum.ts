import { ApiDay } from '@common/wire/policies';

import { moment } from './dates';
import { EnumBase } from './enum-base';

/**
 * The days of the week. Their names are texts in the current language, not translation keys.
 *
 * Don't change the order: `WeekSchedule.updateCarryingHours` assumes that Sunday is the last member. `sortRank` must
 * follow the same order, because some lists of days are sorted by rank and others aren't sorted. The rank also selects
 * the name of the day in Moment.js.
 */
export class DayEnum extends EnumBase {
  static readonly members: DayEnum[] = [];
  static readonly MONDAY = this.addMember({ apiId: ApiDay.Monday, sortRank: 1, strPlural: 'day-enum.monday.plural' });
  static readonly TUESDAY = this.addMember({
    apiId: ApiDay.Tuesday,
    sortRank: 2,
    strPlural: 'day-enum.tuesday.plural',
  });
  static readonly WEDNESDAY = this.addMember({
    apiId: ApiDay.Wednesday,
    sortRank: 3,
    strPlural: 'day-enum.wednesday.plural',
  });
  static readonly THURSDAY = this.addMember({
    apiId: ApiDay.Thursday,
    sortRank: 4,
    strPlural: 'day-enum.thursday.plural',
  });
  static readonly FRIDAY = this.addMember({ apiId: ApiDay.Friday, sortRank: 5, strPlural: 'day-enum.friday.plural' });
  static readonly SATURDAY = this.addMember({
    apiId: ApiDay.Saturday,
    sortRank: 6,
    strPlural: 'day-enum.saturday.plural',
  });
  static readonly SUNDAY = this.addMember({ apiId: ApiDay.Sunday, sortRank: 7, strPlural: 'day-enum.sunday.plural' });

  /**
   * Returns the name with a capital letter. Within a sentence, use `getStrWithinText`: in some languages, the name is
   * in lower case there.
   */
  override getStr() {
    return this.getStrWithinText().replace(/^./u, start => start.toLocaleUpperCase());
  }

  getStrWithinText() {
    return moment.weekdays(this.getSortRank() % 7);
  }

  override getAbbreviation() {
    return moment.weekdaysShort(this.getSortRank() % 7);
  }

  override toString() {
    return this.getStr();
  }

  getPlural() {
    return this.getStrPlural();
  }
}
