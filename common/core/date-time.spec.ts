import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';

import texts from '../../assets/i18n/core/en.json';
import { AppLocale } from './app-locale';
import { DateTime } from './date-time';
import { DateTimeFormatter } from './date-time-formatter';
import { moment } from './dates';
import { defaultTimeZone } from './default-time-zone';
import { Duration } from './duration';
import { PluralService } from './plural.service';
import { ServerClock } from './server-clock';

const NOW = Date.UTC(2024, 5, 30, 12, 0, 0);
const DAY = 86_400;

describe('dates and times', () => {
  beforeEach(() => {
    vi.useFakeTimers({ now: NOW, toFake: ['Date'] });
    AppLocale.setLocale('en-us');
    defaultTimeZone.next('Europe/Paris');
  });

  afterEach(() => {
    vi.useRealTimers();
    AppLocale.setLocale('en-us');
    defaultTimeZone.next(undefined);
  });

  const now = new DateTime(NOW / 1000);

  it.each([
    ['en-us', 'Europe/Paris', '06/30/2024, 2:00 PM (CEST)', 'Today at 2:00 PM (CEST)'],
    ['en-gb', 'Europe/London', '2024-06-30, 13:00 (BST)', 'Today at 13:00 (BST)'],
    ['fr', 'Asia/Dubai', '2024-06-30, 16:00 (GMT+04:00)', 'Aujourd’hui à 16:00 (GMT+04:00)'],
  ])('shows an instant in %s and the zone %s', (locale, zone, text, calendar) => {
    AppLocale.setLocale(locale);
    defaultTimeZone.next(zone);
    expect(now.getFormattedDateTimeStr()).toBe(text);
    expect(now.getFormattedStrEx()).toBe(calendar);
  });

  it('names near days in words, writes the date of others, and takes nothing that has happened for later than now', () => {
    const at = (days: number) => new DateTime(now.getEpochTime() + days * DAY).getFormattedStrEx();
    expect([at(1), at(-1), at(-3), at(-30)]).toEqual([
      'Today at 2:00 PM (CEST)',
      'Yesterday at 2:00 PM (CEST)',
      'Last Thursday at 2:00 PM (CEST)',
      'May 31, 2024 2:00 PM (CEST)',
    ]);
    AppLocale.setLocale('es');
    expect(at(-1)).toBe('ayer a las 14:00 (CEST)');
  });

  it.each([-1, 1])('compares with the time of the server on a phone whose clock is off by %s day', days => {
    vi.setSystemTime(NOW + days * DAY * 1000);
    ServerClock.set(NOW / 1000);
    expect([
      now.getFormattedStrEx(),
      new DateTime(now.getEpochTime() + DAY).getFormattedStrWithinText('@'),
      moment(NOW + DAY * 1000).calendar(),
      moment(NOW - DAY * 1000).fromNow(),
      DateTime.nowUtc().getEpochTime(),
    ]).toEqual([
      'Today at 2:00 PM (CEST)',
      'tomorrow at 2:00 PM (CEST)',
      'Tomorrow at 2:00 PM',
      'a day ago',
      now.getEpochTime(),
    ]);
    ServerClock.set(Date.now() / 1000);
  });

  it.each([
    ['zh-cn', ['本周五14:00 (CEST)', '5 分钟前', '2024年6月30日下午2点00分 (CEST)']],
    ['zh-hk', ['本週五14:00 (CEST)', '5 分鐘前', '2024年6月30日下午2點00分 (CEST)']],
  ])('writes the characters of %s', (locale, texts) => {
    AppLocale.setLocale(locale);
    const lastFriday = new DateTime(now.getEpochTime() - 2 * DAY);
    expect([
      lastFriday.getFormattedStrEx(),
      `${new Duration(300)}`,
      DateTimeFormatter.getCurrentLocalDateTime({}),
    ]).toEqual(texts);
  });

  it.each([
    ['en-us', ['tomorrow at 2:00 PM (CEST)', 'Wednesday at 2:00 PM (CEST)', 'July 30, 2024 @ 2:00 PM']],
    ['de', ['morgen um 14:00 Uhr (CEST)', 'Mittwoch um 14:00 Uhr (CEST)', '30. Juli 2024 @ 14:00']],
    ['fr', ['demain à 14:00 (CEST)', 'mercredi à 14:00 (CEST)', '30 juillet 2024 @ 14:00']],
  ])('reads on within a sentence in %s', (locale, texts) => {
    AppLocale.setLocale(locale);
    expect(
      [1, 3, 30].map(days => new DateTime(now.getEpochTime() + days * DAY).getFormattedStrWithinText('@')),
    ).toEqual(texts);
  });

  it('takes what is no time for the epoch, and what lies beyond all dates for one of the last', () => {
    expect(new DateTime(1e18).getFormattedStrEx()).not.toMatch(/invalid/i);
    expect([-5, NaN, undefined, null].map(time => new DateTime(time).getEpochTime())).toEqual([0, 0, 0, 0]);
  });

  it('sorts the newest first and what is absent last', () => {
    const earlier = new DateTime(1);
    expect([earlier, now].sort(DateTime.newestToOldestComparator)).toEqual([now, earlier]);
    expect(DateTime.newestToOldestComparator(undefined, now)).toBeGreaterThan(0);
    expect(DateTime.newestToOldestComparator(now, undefined)).toBeLessThan(0);
  });

  it.each([
    [29, 'a few seconds ago'],
    [30, '30 seconds ago'],
    [5 * 60, '5 minutes ago'],
  ])('tells a duration of %d s as %s', (seconds, text) => {
    expect(`${new Duration(seconds)}`).toBe(text);
  });

  it('reads a wall-clock time in the zone that is shown', () => {
    const date = DateTimeFormatter.parseDateTimeString('09:00', '2024/06/30');
    expect(date?.toISOString()).toBe('2024-06-30T07:00:00.000Z');
    expect(DateTimeFormatter.getTimeDateIn24HourFormat(date)).toBe('09:00');
    expect(DateTimeFormatter.getTimeRangeWithTimezone(date!, date!)).toBe('9:00 AM - 9:00 AM (CEST)');
    expect(DateTimeFormatter.getTimeOfDay(DateTimeFormatter.parseDateTimeString('09:00'), true)).toBe('9:00 AM (CEST)');
    expect([DateTimeFormatter.parseDateTimeString(''), DateTimeFormatter.parseDateTimeString('soon')]).toEqual([
      undefined,
      undefined,
    ]);
  });

  it("shows the current time in a site's zone", () => {
    expect(DateTimeFormatter.getCurrentLocalDateTime({ timezoneIana: 'America/New_York' })).toBe(
      'June 30, 2024 8:00 AM (EDT)',
    );
    expect(DateTimeFormatter.getCurrentLocalDateTime()).toBe('');
  });

  it('leaves room for the word between date and time', () => {
    expect(moment(now.getEpochTimeMs()).format(AppLocale.getLocaleLongDateTimeFormat())).toBe(
      'June 30, 2024 {{at}} 2:00 PM',
    );
  });

  it.each([
    [0, 3, '1 second'],
    [DAY + 3600 + 60 + 1, 3, '1 day 1 hour 1 minute'],
    [366 * DAY, 3, '12 months'],
    [2 * DAY + 5, undefined, '2 days 5 seconds'],
  ])('tells %d s in %s parts as %s', (seconds, parts, text) => {
    TestBed.configureTestingModule({ providers: [provideTranslateService({ lang: 'en' })] });
    TestBed.inject(TranslateService).setTranslation('en', texts);
    expect(DateTimeFormatter.getHumanReadableDuration(seconds, TestBed.inject(PluralService), parts)).toBe(text);
  });
});
