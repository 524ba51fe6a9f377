import { Component, ElementRef, inject, viewChild } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { Alert } from '@common/alerts/alert';
import { AlertDatasource } from '@common/alerts/alert.datasource';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { AlertSeverityEnum } from '@common/core/alert-severity-enum';
import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { Timezone } from '@common/core/timezone';
import { HealthEntityKindEnum } from '@common/health/health-entity-kind-enum';
import { EntityHealthStatus, HealthHistory, SiteHealthSample } from '@common/health/health-history';
import { HealthProblemItem } from '@common/health/health-problem-item';
import { SiteHealthDatasource } from '@common/health/site-health.datasource';
import { Site } from '@common/sites/site';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { HealthGraphData, HealthGraphOptionsBuilder } from '@mobile/blocks/health-graph/health-graph-options-builder';
import { HealthGraphComponent } from '@mobile/blocks/health-graph/health-graph.component';
import { NavigationTabsComponent } from '@mobile/blocks/navigation-tabs.component';
import { StatusBreakdownComponent, StatusBreakdownItem } from '@mobile/blocks/status-breakdown.component';
import { allOf } from '@mobile/shell/screen-visibility';
import { ConditionDetailsService } from '@mobile/site/condition-details.service';
import { TranslateService } from '@ngx-translate/core';
import { combineLatest, startWith } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { SystemHealthPageBase, SystemHealthTab } from '../system-health-page-base';
import { DashboardTileComponent, DashboardTileOptions } from './dashboard-tile.component';

const BOX_MARGIN = 8;

/**
 * The health of a site over the last 24 hours. The page lists the problems at the time that the user selects in the
 * chart.
 */
@Component({
  selector: 'app-health-overview-page',
  imports: [
    PAGE_PARTS,
    DashboardTileComponent,
    EmptyStateComponent,
    HealthGraphComponent,
    NavigationTabsComponent,
    StatusBreakdownComponent,
  ],
  templateUrl: './health-overview.page.html',
  styleUrl: './health-overview.page.scss',
})
export class HealthOverviewPage extends SystemHealthPageBase {
  private readonly siteHealthDatasource = inject(SiteHealthDatasource);
  private readonly alertDatasource = inject(AlertDatasource);
  private readonly access = inject(CapabilitiesService);
  private readonly conditionDetailsService = inject(ConditionDetailsService);
  private readonly translator = inject(TranslateService);
  protected readonly site = inject<SelectedSiteService<Site>>(SelectedSiteService).getSelected();

  protected readonly selectedTabId = SystemHealthTab.OVERVIEW;
  protected readonly graphConfig = HealthGraphOptionsBuilder.getLargeViewConfig(
    new Timezone({ timezoneIana: this.site?.timezoneIana }),
    this.translator,
  );
  protected graphData?: HealthGraphData;
  protected selectedPeriod?: SiteHealthSample;
  protected formattedTimeRange = '';
  protected alertStatusBreakdown: StatusBreakdownItem[] = [];
  protected tileOptions: DashboardTileOptions[] = [];
  protected readonly loadState = allOf(
    this.screen.watch(this.siteHealthDatasource),
    this.screen.watch(this.alertDatasource),
  );
  protected hasNoHealth = false;
  private readonly strip = viewChild<ElementRef<HTMLElement>>('strip');
  private readonly box = viewChild<ElementRef<HTMLElement>>('box');
  private history?: HealthHistory;
  private alerts: readonly Alert[] = [];
  private hasUserSelectedSample = false;
  private isScrolled = false;

  constructor() {
    super();
    this.screen.whileVisible(() =>
      combineLatest([
        this.access.isCapabilitiesInitializedObservable().pipe(startWith(undefined)),
        this.siteHealthDatasource.getPeriodicallyNonNull(),
        this.alertDatasource.getPeriodicallyNonNull(),
      ]).subscribe(([, { health }, alerts]) => {
        this.history = health;
        this.alerts = alerts.getSortedAlertList();
        this.hasNoHealth = health.health.current.score.scoreSeverity === HealthSeverityEnum.NONE;
        this.show(this.hasUserSelectedSample ? this.selectedTimestamp : undefined);
      }),
    );
  }

  protected get selectedTimestamp() {
    return this.selectedPeriod?.sampleTime.getEpochTimeMs() ?? 0;
  }

  /**
   * Called when the chart emits a selected time. Ignores the times that the page itself has set, because the chart
   * emits them, too.
   */
  protected onTimeSelected(time?: number) {
    if (time && time !== this.selectedTimestamp) this.show(time);
  }

  /**
   * Moves the box with the details below the selected time in the chart. If this time is near the edge of the visible
   * part, the box is moved inwards, so that it isn't cut off, and the time in it is aligned to that edge.
   */
  protected moveBox({ x }: { x: number }) {
    setTimeout(() => {
      const [strip, box] = [this.strip()?.nativeElement, this.box()?.nativeElement];
      if (!strip || !box) return;
      this.scrollOnce(strip, x);
      const { clientWidth, scrollLeft, scrollWidth } = strip;
      // allow a small margin, because a tap at the edge may select a time just outside the visible part
      const isTimeVisible = x >= scrollLeft - BOX_MARGIN && x <= scrollLeft + clientWidth + BOX_MARGIN;
      const [start, end] = isTimeVisible ? [scrollLeft, scrollLeft + clientWidth] : [0, scrollWidth];
      const centred = x - box.offsetWidth / 2 + 12;
      const position = Math.max(start + BOX_MARGIN, Math.min(centred, end - box.offsetWidth - BOX_MARGIN));
      box.style.marginInlineStart = `${position}px`;
      box.style.textAlign = position === centred ? 'center' : position > centred ? 'start' : 'end';
    });
  }

  protected onConditionSelected(condition: HealthProblemItem) {
    if (!this.selectedPeriod) return;
    this.conditionDetailsService.setConditionAtSelectedTime(condition, this.selectedPeriod.sampleTime);
    void this.navController.navigateForward(
      `${this.sitePath}/system-health/condition-details/${encodeURIComponent(condition.id)}`,
    );
  }

  private show(time?: number) {
    const { history } = this;
    if (!history) return;
    const { current, samplesPeriodMs } = history.health;
    const sample = history.findSample(time) ?? current;
    this.selectedPeriod = sample;
    this.hasUserSelectedSample = sample !== current;
    const start = sample.sampleTime.getEpochTimeMs();
    const end =
      sample === current
        ? (this.translator.instant('system-health.label-now') as string)
        : new Date(start + samplesPeriodMs);
    this.formattedTimeRange = DateTimeFormatter.getTimeRangeWithTimezone(new Date(start), end);
    this.graphConfig.setNowTimestamp(current.sampleTime.getEpochTimeMs());
    this.graphData = this.graphConfig.getDataFromHealthType(history, start);
    const { majorAlertsCount, minorAlertsCount, infoAlertsCount } = sample.alerts.counters;
    this.alertStatusBreakdown = toStatusBreakdown([
      [majorAlertsCount, AlertSeverityEnum.MAJOR],
      [minorAlertsCount, AlertSeverityEnum.MINOR],
      [infoAlertsCount, AlertSeverityEnum.INFO],
    ]);
    this.tileOptions = this.getTiles(sample);
  }

  private getTiles({ clients, networks, wans, devices }: SiteHealthSample): DashboardTileOptions[] {
    const tile = (
      name: string,
      iconClass: string,
      status: EntityHealthStatus,
      kind: HealthEntityKindEnum,
      empty = name,
    ): DashboardTileOptions => ({
      testId: `dashboard-${name}`,
      title: `system-health.dashboard-tile.${name}.title`,
      iconClass,
      statusBreakdown: getEntityStatusBreakdown(status),
      conditionDetails: status.conditions.map(
        entity =>
          new HealthProblemItem({
            category: kind,
            entity,
            sourceAlert: this.alerts.find(({ id }) => id === entity.alertId),
          }),
      ),
      noActivityText: `system-health.dashboard-tile.${empty}.no-activity-message`,
    });
    const connections = this.access.isAdvancedGatewayConfigurationSupported
      ? [
          tile('lan', 'qv-network', networks, HealthEntityKindEnum.LAN, 'networks'),
          tile('wan', 'qv-wan', wans, HealthEntityKindEnum.WAN, 'networks'),
        ]
      : [tile('networks', 'qv-network', networks, HealthEntityKindEnum.NETWORK)];
    return [
      tile('clients', 'qv-client', clients, HealthEntityKindEnum.CLIENT),
      ...connections,
      tile('devices', 'qv-device-ap-switch', devices, HealthEntityKindEnum.DEVICE),
    ];
  }

  /**
   * Scrolls to the current time when the page opens. The current time is at the end of the chart, or nearer to the
   * start if the site is new.
   */
  private scrollOnce(strip: HTMLElement, now: number) {
    if (this.isScrolled || !strip.clientWidth) return;
    this.isScrolled = true;
    strip.scrollLeft = now - strip.clientWidth * 0.9;
  }
}

function getEntityStatusBreakdown({
  counters: { poorCount, fairCount, goodCount, noneCount },
}: EntityHealthStatus): StatusBreakdownItem[] {
  return toStatusBreakdown([
    [poorCount, HealthSeverityEnum.POOR],
    [fairCount, HealthSeverityEnum.FAIR],
    [goodCount, HealthSeverityEnum.GOOD],
    [noneCount, HealthSeverityEnum.NONE],
  ]);
}

function toStatusBreakdown(counts: [number, AlertSeverityEnum | HealthSeverityEnum][]): StatusBreakdownItem[] {
  return counts
    .filter(([count]) => count)
    .map(([count, severity]) => ({
      count,
      iconClass: severity.getIconClassWithColor(),
      description: severity.getStr(),
      severityValue: severity.getSortRank(),
    }));
}
