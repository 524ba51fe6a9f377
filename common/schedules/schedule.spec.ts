import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { bodyOf, copyToEdit } from '@common/backend/copy-to-edit';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { AppLocale } from '@common/core/app-locale';
import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { DayEnum } from '@common/core/day-enum';
import { defaultTimeZone } from '@common/core/default-time-zone';
import { WirelessNetwork } from '@common/networks/wireless-network';
import { EffectivePolicySchedule } from '@common/policies/effective-policy-schedule';
import { PoeSchedule } from '@common/ports/poe-schedule';
import { provideTranslateService } from '@ngx-translate/core';

import { ScheduleStateEnum } from './schedule-state-enum';
import { ScheduleSummaryService } from './schedule-summary.service';
import { ScheduleTimeRange, TimeRangeReply } from './schedule-time-range';
import { ScheduleTypeEnum } from './schedule-type-enum';
import { SchedulesDatasource } from './schedules.datasource';
import { SimpleSchedule } from './simple-schedule';
import { SiteSchedule } from './site-schedule';
import { WeekSchedule } from './week-schedule';

const time = (text: string) => DateTimeFormatter.parseDateTimeString(text);
const timeRangePeriod = 'activeBetweenStartTimeAndEndTime';

describe('ScheduleTimeRange', () => {
  it.each<[boolean, TimeRangeReply]>([
    [false, { timeRangePeriod, startTime: '08:30', endTime: '18:00' }],
    [false, { timeRangePeriod: 'activeAllDay' }],
    [false, { timeRangePeriod: 'inactiveAllDay' }],
    [false, { timeRangePeriod: 'from-sunrise', endTime: '18:00' }],
    [true, { enabled: true, activeAllDay: false, startTime: '22:00', endTime: '06:00' }],
    [true, { enabled: false, activeAllDay: false, startTime: '07:00', endTime: '12:00' }],
  ])('(legacy: %s) sends %j as it was read', (isLegacy, range) => {
    expect(new ScheduleTimeRange(range, isLegacy).prepareData()).toEqual(range);
  });

  it('preserves its hours when the time zone of the site changes', () => {
    const range = new ScheduleTimeRange({ timeRangePeriod, startTime: '08:30', endTime: '18:00' });
    range.endTime = time('19:00');
    defaultTimeZone.next('Asia/Tokyo');
    expect(range.prepareData()).toMatchObject({ startTime: '08:30', endTime: '19:00' });
    defaultTimeZone.next('');
  });

  it.each([
    ['22:00', '06:00', true],
    ['08:00', '08:00', true],
    ['08:00', '09:00', false],
    ['08:00', undefined, false],
  ])('from %s to %s ends on the next day: %s', (startTime, endTime, endsNextDay) => {
    expect(new ScheduleTimeRange({ timeRangePeriod, startTime, endTime }).scheduleEndsNextDay).toBe(endsNextDay);
  });
});

describe('SimpleSchedule', () => {
  it('selects the working days by default if the user has never selected any days', () => {
    const schedule = new SimpleSchedule({ activeDays: [] }, true);
    expect([
      schedule.activeDays,
      schedule.isEnabledAllWeekDaysOnly(),
      schedule.activeTimeRange.isActiveAllDay(),
    ]).toEqual([[], true, true]);
    expect(schedule.prepareData()).toEqual({
      activeDays: ['monday', 'tuesday', 'wednesday', 'thursday', 'friday'],
      activeTimeRange: { enabled: false },
    });
  });

  it('sends its days in order, and in the legacy format whether they are limited to certain hours', () => {
    const schedule = new SimpleSchedule(
      {
        activeDays: ['sunday', 'holiday', 'monday'],
        activeTimeRange: { enabled: true, startTime: '20:00', endTime: '02:00' },
      },
      true,
    );
    expect(schedule.prepareData()).toEqual({
      activeDays: ['monday', 'sunday'],
      activeTimeRange: { enabled: true, startTime: '20:00', endTime: '02:00' },
    });
    schedule.scheduledDays = [DayEnum.SUNDAY, DayEnum.SATURDAY];
    schedule.activeTimeRange.activeAllDay = true;
    expect(schedule.isEnabledAllWeekendDaysOnly()).toBe(true);
    expect(schedule.prepareData()).toEqual({ activeDays: ['saturday', 'sunday'], activeTimeRange: { enabled: false } });
  });

  it.each([
    [{ activeDays: DayEnum.members.map(({ id }) => String(id)) }, ScheduleStateEnum.ACTIVE],
    [{ activeDays: ['monday'] }, ScheduleStateEnum.INACTIVE],
    [{ activeDays: ['monday'], state: { active: true, nextStateChangeDay: 'monday' } }, ScheduleStateEnum.ACTIVE],
  ])('%j is %s', (reply, state) => {
    expect(new SimpleSchedule(reply).scheduleState).toBe(state);
  });
});

describe('WeekSchedule', () => {
  const night = { timeRangePeriod, startTime: '22:00', endTime: '06:00' };

  it('adds hours after midnight to the next day, also from Sunday to Monday', () => {
    const week = new WeekSchedule({
      schedulePerWeekdayMap: {
        sunday: night,
        monday: { timeRangePeriod: 'activeAllDay' },
        friday: night,
        saturday: { ...night, timeRangePeriod: 'inactiveAllDay' },
      },
    });
    const carried = () =>
      DayEnum.members.map(day =>
        DateTimeFormatter.getTimeDateIn24HourFormat(week.getTimeRangeForDay(day)?.carryEndTime),
      );
    expect(carried()).toEqual(['06:00', '', '', '', '', '06:00', '']);
    week.getTimeRangeForDay(DayEnum.SUNDAY)!.endTime = time('23:00');
    week.updateCarryingHours();
    expect(carried()[0]).toBe('');
    expect(Object.keys(week.prepareData().schedulePerWeekdayMap)).toEqual(['monday', 'friday', 'saturday', 'sunday']);
  });

  it.each([
    [undefined, false, ScheduleStateEnum.ACTIVE],
    [undefined, true, ScheduleStateEnum.INACTIVE],
    [true, true, ScheduleStateEnum.INACTIVE],
    [false, true, ScheduleStateEnum.ACTIVE],
    [false, false, ScheduleStateEnum.INACTIVE],
  ])('with the API state active: %s, inverted: %s, is %s', (active, isInverted, state) => {
    expect(
      new WeekSchedule({ state: active === undefined ? undefined : { active } }, false, isInverted).scheduleState,
    ).toBe(state);
  });
});

describe('SiteSchedule', () => {
  it('contains both types and sends the active one', () => {
    const defaultSchedule = {
      schedule: { activeDays: ['monday'] },
      weekSchedule: { schedulePerWeekdayMap: { sunday: { timeRangePeriod: 'activeAllDay' } } },
    };
    const schedule = new SiteSchedule({
      schedule: { id: 's', name: 'Night', activeSchedule: 'simple', schedule: { activeDays: ['friday'] } },
      metaData: { defaultSchedule },
    });
    expect(schedule.prepareData()).toEqual({
      id: 's',
      name: 'Night',
      activeSchedule: 'simple',
      schedule: { activeDays: ['friday'], activeTimeRange: { timeRangePeriod: 'activeAllDay' } },
    });
    schedule.activeSchedule = ScheduleTypeEnum.WEEK;
    expect(schedule.prepareData()).toMatchObject({
      activeSchedule: 'week',
      weekSchedule: defaultSchedule.weekSchedule,
    });
    expect(schedule.copy().activeSchedule).toBe(ScheduleTypeEnum.SIMPLE);
  });

  it('of an unknown type can be renamed and preserves the rest', () => {
    const read = {
      id: 's',
      name: 'Tide',
      activeSchedule: 'tidal',
      schedule: { activeDays: ['friday'] },
      tides: ['high'],
    };
    const schedule = new SiteSchedule({ schedule: { ...read, referencingPolicies: [{ id: 'p' }] } });
    schedule.name = 'Ebb';
    expect(schedule.prepareData()).toEqual({ ...read, name: 'Ebb' });
  });
});

describe('EffectivePolicySchedule', () => {
  it('converts a simple schedule to a weekly one, and inverts its state if the policy turns networks off', () => {
    const activeTimeRange = { timeRangePeriod, startTime: '08:00', endTime: '18:00' };
    const schedule = {
      activeSchedule: 'simple',
      schedule: { activeDays: ['monday'], activeTimeRange, state: { active: true } },
    };
    const { policy, weekSchedule } = new EffectivePolicySchedule({
      effectivePolicy: { policy: { id: 'p', action: 'deactivate' }, schedule },
    });
    expect([policy.id, weekSchedule.scheduleState, weekSchedule.getScheduledDays()]).toEqual([
      'p',
      ScheduleStateEnum.INACTIVE,
      [DayEnum.MONDAY],
    ]);
    expect(new EffectivePolicySchedule({ effectivePolicy: {} }).weekSchedule.getScheduledDays()).toEqual(
      DayEnum.members,
    );
  });
});

describe('SchedulesDatasource', () => {
  it('applies the limits of the service, also to saved schedules', () => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), SchedulesDatasource],
    });
    const http = TestBed.inject(HttpTestingController);
    TestBed.inject(SelectedSiteService).setSelected({ id: 's' });
    const datasource = TestBed.inject(SchedulesDatasource);
    const metaData = {
      maxLengthOfScheduleNames: 12,
      defaultSchedule: {
        activeSchedule: 'simple',
        schedule: {
          activeDays: ['monday'],
          activeTimeRange: { timeRangePeriod, startTime: '08:00', endTime: '18:00' },
        },
      },
    };
    const seen: unknown[] = [];
    datasource.getOnce().subscribe(schedules => {
      const schedule = schedules.getDefaultSchedule();
      schedule.name = 'Bar';
      seen.push(schedules.canAddNewEntities, schedules.getDefaultSchedule().name);
      datasource
        .typedCreate(schedule)
        .subscribe(({ id, maxLengthOfScheduleNames }) => seen.push(id, maxLengthOfScheduleNames));
      datasource.typedUpdate(schedules.getEntity('7')!).subscribe(({ name }) => seen.push(name));
    });
    http
      .expectOne('/api/sites/s/schedules')
      .flush({ metaData, elements: Array.from({ length: 16 }, (_, id) => ({ id: String(id) })) });
    const created = http.expectOne({ method: 'POST', url: '/api/sites/s/schedules' });
    expect(created.request.body).toEqual({ ...metaData.defaultSchedule, name: 'Bar' });
    created.flush({ id: 'new' });
    http.expectOne({ method: 'PUT', url: '/api/sites/s/schedules/7' }).flush({ name: 'Seven' });
    expect(seen).toEqual([false, '', 'new', 12, 'Seven']);
  });
});

describe('ScheduleSummaryService', () => {
  it.each([
    [
      ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'],
      { timeRangePeriod: 'activeAllDay' },
      'text-always-available',
      '',
      'text-always-available',
    ],
    [
      ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'],
      { timeRangePeriod, startTime: '09:00', endTime: '17:00' },
      'text-everyday',
      '9:00 AM - 5:00 PM',
      'text-everyday 9:00 AM - 5:00 PM',
    ],
    [
      ['monday', 'tuesday', 'wednesday', 'thursday', 'friday'],
      { timeRangePeriod, startTime: '09:00', endTime: '17:00' },
      'text-weekdays',
      '9:00 AM - 5:00 PM',
      'text-weekdays 9:00 AM - 5:00 PM',
    ],
    [
      ['saturday', 'sunday'],
      { timeRangePeriod, startTime: '22:00', endTime: '06:00' },
      'text-weekends',
      '10:00 PM - 6:00 AM text-next-day',
      'text-weekends 10:00 PM - 6:00 AM text-next-day',
    ],
    [
      ['monday', 'wednesday', 'friday'],
      { timeRangePeriod: 'activeAllDay' },
      'Mon Wed Fri ',
      '- text-all-day',
      'Mon. Wed. Fri...',
    ],
    [['monday', 'tuesday'], { timeRangePeriod: 'activeAllDay' }, 'Mon Tue ', '- text-all-day', 'Monday Tuesday'],
    [
      ['tuesday'],
      { timeRangePeriod, startTime: '08:00', endTime: '12:00' },
      'Tuesday',
      '8:00 AM - 12:00 PM',
      'Tuesday 8:00 AM - 12:00 PM',
    ],
  ])('describes %j, %j as "%s %s", in a link as "%s"', (activeDays, activeTimeRange, ...texts) => {
    AppLocale.setLocale('en-us');
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    const service = TestBed.inject(ScheduleSummaryService);
    service.initSchedule(
      new SiteSchedule({ schedule: { activeSchedule: 'simple', schedule: { activeDays, activeTimeRange } } }),
    );
    const plain = (text: string) => text.replaceAll('schedule-summary-component.', '').replaceAll('\u00a0', ' ');
    expect([service.getDaysText(), service.getTimeText(), service.getScheduleSummaryScheduleStr()].map(plain)).toEqual(
      texts,
    );
  });
});

describe.each([
  ['The schedule of a network', WirelessNetwork],
  ['The power schedule', PoeSchedule],
])('%s', (_, Owner) => {
  it('is sent with both kinds, and with changes only in the chosen one', () => {
    const activeDays = ['monday', 'tuesday'];
    const copy = copyToEdit<WirelessNetwork | PoeSchedule>(
      new Owner({ activeSchedule: 'simple', schedule: { activeDays } }),
    );
    const getSentDays = () => (bodyOf(copy) as { schedule: { activeDays: string[] } }).schedule.activeDays;
    copy.schedule.simpleSchedule.scheduledDays = [DayEnum.TUESDAY];
    copy.schedule.activeSchedule = ScheduleTypeEnum.WEEK;
    expect(getSentDays()).toEqual(activeDays);
    copy.schedule.activeSchedule = ScheduleTypeEnum.SIMPLE;
    expect(getSentDays()).toEqual(['tuesday']);
  });
});
