/*
 * Keeps one selected health condition up to date while polling runs. A caller selects a condition
 * together with a sample time. Each update then picks the sample for that time, looks up the
 * condition there by category and id, and emits a newly built item with its alert, after setting
 * the matching causes and solutions. Selecting and polling are independent of each other: readings
 * that arrive while nothing is selected are ignored.
 */
import { inject, Injectable, OnDestroy } from '@angular/core';
import { AlertList } from '@common/alerts/alert-list';
import { AlertDatasource } from '@common/alerts/alert.datasource';
import { DateTime } from '@common/core/date-time';
import { EntityHealthCondition } from '@common/health/entity-health';
import { HealthEntityKindEnum } from '@common/health/health-entity-kind-enum';
import { HealthHistory, SiteHealthSample } from '@common/health/health-history';
import { HealthProblemItem } from '@common/health/health-problem-item';
import { SiteHealthDatasource } from '@common/health/site-health.datasource';
import { TranslateService } from '@ngx-translate/core';
import { BehaviorSubject, combineLatest, Observable, Subscription } from 'rxjs';

/**
 * The health condition that the user has selected. The list of conditions and the details page share this service,
 * which updates the condition by polling.
 */
@Injectable()
export class ConditionDetailsService implements OnDestroy {
  private readonly siteHealthDatasource = inject(SiteHealthDatasource);
  private readonly alertDatasource = inject(AlertDatasource);
  private readonly translateService = inject(TranslateService);

  /**
   * A BehaviorSubject, because update() reads its current value, and a page that subscribes late
   * gets the selected condition immediately.
   */
  private readonly selectedCondition = new BehaviorSubject<HealthProblemItem | undefined>(undefined);
  private polling?: Subscription;

  selectedSampleTime?: DateTime;
  siteHealth?: SiteHealthSample;
  causes: string[] = [];
  solutions: string[] = [];
  /** True if the condition no longer exists. The page keeps showing its last known data. */
  isEntityRemoved = false;

  ngOnDestroy() {
    this.stopPolling();
  }

  startPolling() {
    // Without this, a second call would overwrite the only reference to the running subscription,
    // which could then no longer be ended.
    this.stopPolling();
    // Only a new start clears the flag. update() just sets it, even if the condition turns up
    // again later.
    this.isEntityRemoved = false;
    this.polling = combineLatest([
      this.siteHealthDatasource.getPeriodicallyNonNull(),
      this.alertDatasource.getPeriodicallyNonNull(),
    ]).subscribe(([{ health }, alerts]) => this.update(health, alerts));
  }

  stopPolling() {
    this.polling?.unsubscribe();
    this.polling = undefined;
  }

  getSelectedCondition$(): Observable<HealthProblemItem | undefined> {
    return this.selectedCondition.asObservable();
  }

  setConditionAtSelectedTime(condition: HealthProblemItem | undefined, sampleTime: DateTime) {
    // The fields change before the emission, so a subscriber that reads them in response doesn't
    // get the texts of the previous condition.
    this.selectedSampleTime = sampleTime;
    this.causes = [];
    this.solutions = [];
    this.selectedCondition.next(condition);
  }

  clearCondition() {
    // The time 0 has no effect on polling, as update() returns before using it when no condition
    // is selected.
    this.setConditionAtSelectedTime(undefined, new DateTime(0));
  }

  private update(history: HealthHistory, alerts: AlertList) {
    const selected = this.selectedCondition.value;
    if (!selected) return;
    this.siteHealth = history.findSample(this.selectedSampleTime?.getEpochTimeMs()) ?? history.health.current;
    const entity = conditionsOf(selected.category, this.siteHealth).find(
      condition => condition.getId() === selected.id,
    );
    // Returning here leaves the item, causes and solutions as they were. siteHealth has already
    // moved on to the new sample.
    if (!entity) {
      this.isEntityRemoved = true;
      return;
    }
    const sourceAlert = alerts.getSortedAlertList().find(({ id }) => id === entity.alertId);
    const item = new HealthProblemItem({ category: selected.category, entity, sourceAlert });
    this.causes = this.getTexts(item.causesKey);
    this.solutions = this.getTexts(item.solutionsKey);
    this.selectedCondition.next(item);
  }

  private getTexts(key: string): string[] {
    // A translation can be one text or a list of texts. Wrapping and flattening turns both 'a' and
    // ['a'] into ['a'].
    return key ? [this.translateService.instant(key)].flat() : [];
  }
}

function conditionsOf(category: HealthEntityKindEnum, sample: SiteHealthSample): EntityHealthCondition[] {
  switch (category) {
    case HealthEntityKindEnum.CLIENT:
      return sample.clients.conditions;
    case HealthEntityKindEnum.LAN:
    case HealthEntityKindEnum.NETWORK:
      return sample.networks.conditions;
    case HealthEntityKindEnum.WAN:
      return sample.wans.conditions;
    case HealthEntityKindEnum.DEVICE:
      return sample.devices.conditions;
    // Any other category has no conditions here, so update() treats its condition as removed.
    default:
      return [];
  }
}
