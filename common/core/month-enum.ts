import { moment } from './dates';
import { EnumBase } from './enum-base';

function month(id: string, index: number) {
  return { id, str: moment.months(index), abbreviation: moment.monthsShort(index) };
}

/** The names are texts, not translation keys, in the language that was active when this file was loaded. */
export class MonthEnum extends EnumBase {
  static readonly members: MonthEnum[] = [];
  static readonly JANUARY = this.addMember(month('january', 0));
  static readonly FEBRUARY = this.addMember(month('february', 1));
  static readonly MARCH = this.addMember(month('march', 2));
  static readonly APRIL = this.addMember(month('april', 3));
  static readonly MAY = this.addMember(month('may', 4));
  static readonly JUNE = this.addMember(month('june', 5));
  static readonly JULY = this.addMember(month('july', 6));
  static readonly AUGUST = this.addMember(month('august', 7));
  static readonly SEPTEMBER = this.addMember(month('september', 8));
  static readonly OCTOBER = this.addMember(month('october', 9));
  static readonly NOVEMBER = this.addMember(month('november', 10));
  static readonly DECEMBER = this.addMember(month('december', 11));
}
