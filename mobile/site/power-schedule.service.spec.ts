import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { DayEnum } from '@common/core/day-enum';
import { PoeSchedule } from '@common/ports/poe-schedule';
import { provideTranslateService } from '@ngx-translate/core';

import { PowerScheduleService } from './power-schedule.service';

describe('PowerScheduleService', () => {
  let http: HttpTestingController;
  let service: PowerScheduleService;
  const url = '/api/sites/s/poeSchedule';

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), provideTranslateService(), PowerScheduleService],
    });
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(SelectedSiteService).setSelected({ id: 's' });
    service = TestBed.inject(PowerScheduleService);
  });
  afterEach(() => http.verify());

  function read() {
    let schedule!: PoeSchedule;
    service.readPoeSchedule().subscribe(poeSchedule => (schedule = poeSchedule));
    http
      .match(url)
      .forEach(request => request.flush({ activeSchedule: 'simple', schedule: { activeDays: ['monday'] } }));
    return schedule;
  }

  /** Returns the request that saves the schedule, after answering the one that reloads it. */
  function expectUpdate(...activeDays: string[]) {
    http.expectOne({ method: 'GET', url }).flush({ activeSchedule: 'simple', schedule: { activeDays } });
    return http.expectOne({ method: 'PUT', url });
  }

  it('sends what has changed, again if that failed, and once it is saved no more', () => {
    service.savePoeSchedule();
    const schedule = read();
    expect(read()).toBe(schedule);
    const { simpleSchedule } = schedule.schedule;
    simpleSchedule.scheduledDays = [DayEnum.FRIDAY];
    expect(service.hasChangesDetected()).toBe(true);
    simpleSchedule.scheduledDays = [DayEnum.MONDAY];
    service.savePoeSchedule();

    simpleSchedule.scheduledDays = [DayEnum.FRIDAY];
    service.savePoeSchedule();
    expectUpdate('monday').flush(null, { status: 409, statusText: 'Refused' });
    expect(service.hasChangesDetected()).toBe(true);
    service.savePoeSchedule();
    const update = expectUpdate('monday');
    expect(update.request.body).toMatchObject({ schedule: { activeDays: ['friday'] } });
    update.flush({});
    service.savePoeSchedule();
    expect(service.hasChangesDetected()).toBe(false);
  });

  it('reads again only after what is on its way has arrived, for whichever page asks', () => {
    read().schedule.simpleSchedule.scheduledDays = [DayEnum.FRIDAY];
    service.savePoeSchedule();
    const next = TestBed.runInInjectionContext(() => new PowerScheduleService());
    const days: unknown[] = [];
    next.readPoeSchedule().subscribe(({ schedule }) => days.push(...schedule.simpleSchedule.scheduledDays));
    expectUpdate('monday').flush({});
    http.expectOne({ method: 'GET', url }).flush({ activeSchedule: 'simple', schedule: { activeDays: ['friday'] } });
    expect(days).toEqual([DayEnum.FRIDAY]);
  });

  it('keeps for the page of a port what the pages of the schedule leave behind, unless there is no day in it', () => {
    service.saveOnLeave = false;
    read();
    const edit = (...days: DayEnum[]) => {
      service.openDraft().subscribe(draft => (draft.schedule.simpleSchedule.scheduledDays = days));
      service.keepDraft();
      return service.getPoeSchedule()?.schedule.simpleSchedule.scheduledDays;
    };
    expect([edit(DayEnum.SUNDAY), edit()]).toEqual([[DayEnum.SUNDAY], [DayEnum.SUNDAY]]);
    service.savePoeSchedule();
    expectUpdate('monday').flush({});
  });

  it('sends what a page below that of the schedule has changed once, and to its own site', () => {
    service.openDraft().subscribe(draft => (draft.schedule.simpleSchedule.scheduledDays = [DayEnum.FRIDAY]));
    http.expectOne(url).flush({ activeSchedule: 'simple', schedule: { activeDays: ['monday'] } });
    TestBed.inject(SelectedSiteService).setSelected({ id: 'other' });
    service.keepDraft();
    const update = expectUpdate('monday');
    expect(update.request.body).toMatchObject({ schedule: { activeDays: ['friday'] } });
    update.flush({});
  });
});
