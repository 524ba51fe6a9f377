/*
 * Drives ConditionDetailsService with hand-fed streams in place of real polling. Two Subjects act
 * as the periodic health and alert reads, so a test decides when each result arrives. The setup
 * selects GUESTS at time 1000, starts polling and delivers one alert; after that, a call of read()
 * is enough to trigger an update. The tests compare the service's public fields and the last
 * emitted condition, which is kept in shown.
 */
import { TestBed } from '@angular/core/testing';
import { AlertListRecord } from '@common/alerts/alert-list';
import { AlertDatasource } from '@common/alerts/alert.datasource';
import { DateTime } from '@common/core/date-time';
import { EntityHealthCondition, HealthConditionReply } from '@common/health/entity-health';
import { HealthEntityKindEnum } from '@common/health/health-entity-kind-enum';
import { HealthProblemItem } from '@common/health/health-problem-item';
import { SiteHealthDatasource, SiteHealthRecord } from '@common/health/site-health.datasource';
import { TranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';

import { ConditionDetailsService } from './condition-details.service';

const GUESTS: HealthConditionReply = {
  condition: 'networkLimitedAvailability',
  conditionSeverity: 'minor',
  id: 'guests',
  name: 'Guests',
  alertId: 'alert',
};
const OFFICE: HealthConditionReply = { ...GUESTS, conditionSeverity: 'major', id: 'office', name: 'Office' };

describe('ConditionDetailsService', () => {
  const health = new Subject<SiteHealthRecord>();
  const alerts = new Subject<AlertListRecord>();
  let service: ConditionDetailsService;
  let shown: HealthProblemItem | undefined;

  beforeEach(() => {
    // The translator answers with a one-element list, so a key that isn't empty yields exactly one
    // text. That is the 1 in the expected lengths.
    TestBed.configureTestingModule({
      providers: [
        ConditionDetailsService,
        { provide: SiteHealthDatasource, useValue: { getPeriodicallyNonNull: () => health } },
        { provide: AlertDatasource, useValue: { getPeriodicallyNonNull: () => alerts } },
        { provide: TranslateService, useValue: { instant: (key: string) => [key] } },
      ],
    });
    service = TestBed.inject(ConditionDetailsService);
    service.getSelectedCondition$().subscribe(condition => (shown = condition));
    service.setConditionAtSelectedTime(
      new HealthProblemItem({ category: HealthEntityKindEnum.LAN, entity: new EntityHealthCondition(GUESTS) }),
      new DateTime(1000),
    );
    service.startPolling();
    // Must come after startPolling(): a Subject doesn't replay, and combineLatest emits nothing
    // until both sources have delivered a value.
    alerts.next(new AlertListRecord({ elements: [{ id: 'alert', type: 'deviceDown' }] }));
  });

  const read = (past: HealthConditionReply[], now: HealthConditionReply[]) =>
    health.next(
      new SiteHealthRecord({
        samplePeriodSeconds: 600,
        currentHealth: { networks: { conditions: now } },
        historicalHealths: [{ sampleTime: 1000, health: { networks: { conditions: past } } }],
      }),
    );

  it('updates the condition from the sample in which it was selected', () => {
    expect(service.causes).toEqual([]);
    // GUESTS is only in the sample at 1000, not in the current health, so it is found only if the
    // service uses the selected time.
    read([GUESTS], []);
    expect([shown?.sourceName, shown?.sourceAlert?.id, service.isEntityRemoved, service.causes.length]).toEqual([
      'Guests',
      'alert',
      false,
      1,
    ]);
    // Selecting another condition empties the texts at once, without a further reading.
    service.setConditionAtSelectedTime(
      new HealthProblemItem({ category: HealthEntityKindEnum.LAN, entity: new EntityHealthCondition(OFFICE) }),
      new DateTime(1000),
    );
    expect([service.causes, service.solutions]).toEqual([[], []]);
  });

  it('keeps the last data of a condition that is over, until polling starts again', () => {
    read([GUESTS], []);
    // OFFICE is more severe and now comes first, but GUESTS stays selected
    read([GUESTS, OFFICE], []);
    expect([shown?.sourceName, service.isEntityRemoved]).toEqual(['Guests', false]);
    // The id 'guests' is missing now. The update stops before it emits, so the old name and the
    // one cause remain.
    read([OFFICE], []);
    expect([shown?.sourceName, service.isEntityRemoved, service.causes.length]).toEqual(['Guests', true, 1]);
    service.startPolling();
    expect(service.isEntityRemoved).toBe(false);
    service.stopPolling();
    read([OFFICE], []);
    expect(service.isEntityRemoved).toBe(false);
  });
});
