import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { DayEnum } from '@common/core/day-enum';
import { PoeSchedule } from '@common/ports/poe-schedule';

import { PowerScheduleService } from './power-schedule.service';

describe('PowerScheduleService', () => {
  let http: HttpTestingController;
  let service: PowerScheduleService;
  const url = '/api/sites/s/poeSchedule';

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting(), PowerScheduleService] });
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(SelectedSiteService).setSelected({ id: 's' });
    service = TestBed.inject(PowerScheduleService);
  });
  afterEach(() => http.verify());

  function read() {
    let schedule!: PoeSchedule;
    service.readPoeSchedule().subscribe(poeSchedule => (schedule = poeSchedule));
    http.match(url).forEach(request => request.flush({ activeSchedule: 'simple', schedule: { activeDays: ['monday'] } }));
    return schedule;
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
    http.expectOne({ method: 'PUT', url }).flush(null, { status: 503, statusText: 'Busy' });
    expect(service.hasChangesDetected()).toBe(true);
    service.savePoeSchedule();
    const { request } = http.expectOne({ method: 'PUT', url });
    expect((request.body as object)).toMatchObject({ schedule: { activeDays: ['friday'] } });
  });

  it('holds what another screen will save, until it is cleared', () => {
    const edited = read().clone();
    service.saveOnLeave = false;
    service.setPoeSchedule(edited);
    expect(read()).toBe(edited);
    edited.schedule.simpleSchedule.scheduledDays = [DayEnum.FRIDAY];
    service.savePoeSchedule();
    http.expectOne({ method: 'PUT', url }).flush({});
    expect(service.hasChangesDetected()).toBe(false);
    service.clear();
    expect([service.saveOnLeave, read()]).toEqual([true, expect.not.objectContaining({ schedule: edited.schedule })]);
  });
});
