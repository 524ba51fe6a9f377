import { Directive, ElementRef, inject } from '@angular/core';
import { moment } from '@common/core/dates';

/** The wheel of the control kit calls the phone's date today, and has no setting for it. At the site it can be another one. */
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
