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
    expect(request.body).toMatchObject({ schedule: { activeDays: ['friday'] } });
  });

  it('reads again only after what is on its way has arrived', () => {
    const schedule = read();
    const save = (day: DayEnum) => {
      schedule.schedule.simpleSchedule.scheduledDays = [day];
      service.savePoeSchedule(schedule);
    };
    save(DayEnum.FRIDAY);
    save(DayEnum.SUNDAY);
    service.clear();
    const days: string[] = [];
    service.readPoeSchedule().subscribe(fresh => days.push(...fresh.schedule.simpleSchedule.scheduledDays.map(({ id }) => String(id))));
    for (const day of ['friday', 'sunday']) {
      const update = http.expectOne(url);
      expect([update.request.method, update.request.body]).toEqual(['PUT', expect.objectContaining({ schedule: expect.objectContaining({ activeDays: [day] }) })]);
      update.flush({});
    }
    http.expectOne({ method: 'GET', url }).flush({ activeSchedule: 'simple', schedule: { activeDays: ['sunday'] } });
    expect([days, service.hasChangesDetected()]).toEqual([['sunday'], false]);
  });

  it('takes back what is still on its way, and sends nothing twice', () => {
    const schedule = read();
    for (const day of [DayEnum.FRIDAY, DayEnum.FRIDAY, DayEnum.MONDAY]) {
      schedule.schedule.simpleSchedule.scheduledDays = [day];
      service.savePoeSchedule();
    }
    const sent = ['friday', 'monday'].map(() => {
      const update = http.expectOne({ method: 'PUT', url });
      update.flush({});
      return (update.request.body as { schedule: { activeDays: string[] } }).schedule.activeDays[0];
    });
    expect([sent, service.hasChangesDetected()]).toEqual([['friday', 'monday'], false]);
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
