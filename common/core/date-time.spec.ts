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
  ])('formats a point in time in the locale %s and the time zone %s', (locale, zone, text, calendar) => {
    AppLocale.setLocale(locale);
    defaultTimeZone.next(zone);
    expect(now.getFormattedDateTimeStr()).toBe(text);
    expect(now.getFormattedStrEx()).toBe(calendar);
  });

  it('uses words for days close to today, dates for others, and shows past events never as "Tomorrow"', () => {
    const at = (days: number) => new DateTime(now.getEpochTime() + days * DAY).getFormattedStrEx();
    expect([at(1), at(-1), at(-3), at(-30)]).toEqual([
      'Today at 2:00 PM (CEST)',
      'Yesterday at 2:00 PM (CEST)',
      'Last Thursday at 2:00 PM (CEST)',
      'May 31, 2024 2:00 PM (CEST)',
    ]);
    AppLocale.setLocale('es');
    expect(at(-1)).toBe('ayer a las 14:00 (CEST)');
    AppLocale.setLocale('ko');
    expect(at(-2)).toBe('지난 금요일 오후 2:00 (CEST)');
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
  ])('uses the Chinese characters of %s', (locale, texts) => {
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
  ])('formats times for use within a sentence in %s', (locale, texts) => {
    AppLocale.setLocale(locale);
    expect(
      [1, 3, 30].map(days => new DateTime(now.getEpochTime() + days * DAY).getFormattedStrWithinText('@')),
    ).toEqual(texts);
  });

  it('replaces an invalid time with the epoch, and limits a time that is too large', () => {
    expect(new DateTime(1e18).getFormattedStrEx()).not.toMatch(/invalid/i);
    expect([-5, NaN, undefined, null].map(time => new DateTime(time).getEpochTime())).toEqual([0, 0, 0, 0]);
  });

  it('sorts the newest time first and missing ones last', () => {
    const earlier = new DateTime(1);
    expect([earlier, now].sort(DateTime.newestToOldestComparator)).toEqual([now, earlier]);
    expect(DateTime.newestToOldestComparator(undefined, now)).toBeGreaterThan(0);
    expect(DateTime.newestToOldestComparator(now, undefined)).toBeLessThan(0);
  });

  it.each([
    [29, 'a few seconds ago'],
    [30, '30 seconds ago'],
    [5 * 60, '5 minutes ago'],
  ])('formats a duration of %d s as %s', (seconds, text) => {
    expect(`${new Duration(seconds)}`).toBe(text);
  });

  it('parses a wall-clock time in the displayed time zone', () => {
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

  it("formats the current time in a site's time zone", () => {
    expect(DateTimeFormatter.getCurrentLocalDateTime({ timezoneIana: 'America/New_York' })).toBe(
      'June 30, 2024 8:00 AM (EDT)',
    );
    expect(DateTimeFormatter.getCurrentLocalDateTime()).toBe('');
  });

  it('inserts a placeholder between date and time', () => {
    expect(moment(now.getEpochTimeMs()).format(AppLocale.getLocaleLongDateTimeFormat())).toBe(
      'June 30, 2024 {{at}} 2:00 PM',
    );
  });

  it.each([
    [0, 3, '1 second'],
    [DAY + 3600 + 60 + 1, 3, '1 day 1 hour 1 minute'],
    [366 * DAY, 3, '12 months'],
    [2 * DAY + 5, undefined, '2 days 5 seconds'],
  ])('formats %d s with at most %s parts as %s', (seconds, parts, text) => {
    TestBed.configureTestingModule({ providers: [provideTranslateService({ lang: 'en' })] });
    TestBed.inject(TranslateService).setTranslation('en', texts);
    expect(DateTimeFormatter.getHumanReadableDuration(seconds, TestBed.inject(PluralService), parts)).toBe(text);
  });
});
