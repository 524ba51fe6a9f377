import { DateTime } from './date-time';
import { moment } from './dates';

/** A period that ends now, such as the time since the last restart of a device. */
export class Duration {
  constructor(private readonly seconds: number) {}

  getDurationInSecond() {
    return this.seconds;
  }

  /** Returns "5 minutes ago", or "5 minutes" without the suffix. */
  getFormattedStrEx(withoutSuffix = false) {
    return moment.duration(-this.seconds, 'seconds').humanize(!withoutSuffix);
  }

  toString() {
    return this.getFormattedStrEx();
  }

  getStartTime() {
    return new DateTime(DateTime.nowUtc().getEpochTime() - this.seconds);
  }

  compareTo(other?: Duration) {
    return other ? this.seconds - other.seconds : -1;
  }
}
