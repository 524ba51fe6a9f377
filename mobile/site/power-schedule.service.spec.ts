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

  /** Responds to the request that reloads the schedule, and returns the request that saves it. */
  function expectUpdate(...activeDays: string[]) {
    http.expectOne({ method: 'GET', url }).flush({ activeSchedule: 'simple', schedule: { activeDays } });
    return http.expectOne({ method: 'PUT', url });
  }

  it('sends changes, repeats them after a failure and never sends them again after a success', () => {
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

  it('loads the schedule only after a pending save has finished, on every page', () => {
    read().schedule.simpleSchedule.scheduledDays = [DayEnum.FRIDAY];
    service.savePoeSchedule();
    const next = TestBed.runInInjectionContext(() => new PowerScheduleService());
    const days: unknown[] = [];
    next.readPoeSchedule().subscribe(({ schedule }) => days.push(...schedule.simpleSchedule.scheduledDays));
    expectUpdate('monday').flush({});
    http.expectOne({ method: 'GET', url }).flush({ activeSchedule: 'simple', schedule: { activeDays: ['friday'] } });
    expect(days).toEqual([DayEnum.FRIDAY]);
  });

  it('continues with unsaved changes, unless another user has changed the schedule since', () => {
    const open = (activeDay: string) => {
      const editor = TestBed.runInInjectionContext(() => new PowerScheduleService());
      editor.openDraft().subscribe();
      http.expectOne(url).flush({ activeSchedule: 'simple', schedule: { activeDays: [activeDay] } });
      return editor;
    };
    const daysOf = ({ draft }: PowerScheduleService) => draft!.schedule.simpleSchedule.scheduledDays;
    const editor = open('monday');
    editor.draft!.schedule.simpleSchedule.scheduledDays = [DayEnum.FRIDAY];
    editor.keepDraft();
    expectUpdate('monday').flush(null, { status: 409, statusText: 'Refused' });
    expect([daysOf(open('monday')), daysOf(open('sunday'))]).toEqual([[DayEnum.FRIDAY], [DayEnum.SUNDAY]]);
  });

  it('keeps the edited schedule for the page of a port, unless it has no day', () => {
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

  it('sends the changes of a sub-page once, and to the site where they were made', () => {
    service.openDraft().subscribe(draft => (draft.schedule.simpleSchedule.scheduledDays = [DayEnum.FRIDAY]));
    http.expectOne(url).flush({ activeSchedule: 'simple', schedule: { activeDays: ['monday'] } });
    TestBed.inject(SelectedSiteService).setSelected({ id: 'other' });
    service.keepDraft();
    const update = expectUpdate('monday');
    expect(update.request.body).toMatchObject({ schedule: { activeDays: ['friday'] } });
    update.flush({});
  });
});
