import { TestBed } from '@angular/core/testing';
import { AppLocale } from '@common/core/app-locale';
import { defaultTimeZone } from '@common/core/default-time-zone';
import { provideIonicAngular } from '@ionic/angular/provide';
import { provideTranslateService } from '@ngx-translate/core';

import { TimePickerComponent } from './time-picker.component';

describe('TimePickerComponent', () => {
  afterEach(() => defaultTimeZone.next(undefined));

  it.each(['UTC', 'America/Toronto', 'Asia/Tokyo'])('shows the selected time unchanged at a site in %s', timezone => {
    AppLocale.setLocale('en-us');
    defaultTimeZone.next(timezone);
    TestBed.configureTestingModule({ providers: [provideIonicAngular(), provideTranslateService()] });
    const fixture = TestBed.createComponent(TimePickerComponent);
    fixture.componentRef.setInput('fid', 'start');
    const picker = fixture.componentInstance;
    let saved: Date | undefined;
    picker.registerOnChange(value => (saved = value));

    picker['choose']('2027-03-01T07:00:00');
    fixture.detectChanges();

    expect(fixture.nativeElement.querySelector('#start').textContent.trim()).toMatch(/^7:00 AM/);
    if (timezone === 'UTC') expect(saved).toEqual(new Date('1970-01-01T07:00:00Z'));
  });
});
