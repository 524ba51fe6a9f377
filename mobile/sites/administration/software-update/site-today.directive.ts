import { Directive, ElementRef, inject } from '@angular/core';
import { moment } from '@common/core/dates';

/**
 * Highlights today's date in the time zone of the site. Ionic's date picker uses the time zone of the phone and has no
 * option to change it.
 */
@Directive({ selector: 'ion-datetime[appSiteToday]' })
export class SiteTodayDirective {
  constructor() {
    const today = moment();
    const todayParts = { year: today.year(), month: today.month() + 1, day: today.date() };
    Object.defineProperty(inject<ElementRef<object>>(ElementRef).nativeElement, 'todayParts', {
      get: () => todayParts,
      set: () => undefined,
    });
  }
}
