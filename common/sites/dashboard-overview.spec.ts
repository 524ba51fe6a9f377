import { SiteHealthRecord } from '@common/health/site-health.datasource';

import { DashboardOverview } from './dashboard-overview';
import { SiteDashboardRecord } from './dashboard.datasource';
import { TrendEnum } from './trend-enum';

describe('DashboardOverview', () => {
  it('accepts an empty response', () => {
    const overview = new DashboardOverview();
    expect(overview.healthOverview).toMatchObject({
      current: { scorePct: undefined },
      historical: [],
      trend: TrendEnum.STABLE,
    });
    expect(overview.devicesOverview.getTotalCount()).toBe(0);
    expect(overview.wansOverview).toBeUndefined();
    expect(overview.applicationsOverview.applicationsDataUsage.totalDataTransferred.getValueInBytes()).toBe(0);
  });

  it('shows the available data if some parts are null', () => {
    const reply: object = {
      healthOverview: null,
      devicesOverview: { poorCount: 2, switches: null },
      wansOverview: { wansOverview: [{ id: 'a' }], historicalNetworksUsage: null },
      clientsOverview: null,
    };
    const { devicesOverview, wansOverview, clientsOverview } = new SiteDashboardRecord(reply).dashboard;
    expect([
      devicesOverview.poorCount,
      devicesOverview.switches.online,
      wansOverview?.wansOverview.length,
      clientsOverview.totalClients.total,
    ]).toEqual([2, 0, 1, 0]);

    const health: object = {
      currentHealth: { healthScore: { score: 70, scoreSeverity: 'fair' }, alerts: null, devices: { counters: null } },
      historicalHealths: [{ sampleTime: 1, health: null }],
    };
    expect(new SiteHealthRecord(health).health.health.current.score.scorePct).toBe(70);
  });

  it('sorts the history, and dates the current score one period after the last sample', () => {
    const { historical, current } = DashboardOverview.getHealthOverview({
      samplePeriodSeconds: 600,
      historicalScore: [{ sampleTime: 2000 }, { sampleTime: 1000 }],
    });
    expect(historical.map(({ sampleTime }) => sampleTime.getEpochTime())).toEqual([1000, 2000]);
    expect(current.sampleTime.getEpochTime()).toBe(2600);
  });

  it('corrects inconsistent client counters', () => {
    expect(
      DashboardOverview.getClientsCounters({
        goodCount: 3,
        fairCount: 1,
        poorCount: 1,
        total: 2,
        average: 0,
        maximum: 4,
      }),
    ).toMatchObject({ total: 5, average: 5, maximum: 5 });
  });

  it('leaves out unknown values', () => {
    expect(
      DashboardOverview.getPoliciesCounters([{ policyType: 'unheard-of' }, { policyType: 'traffic', totalCount: 2 }]),
    ).toMatchObject([{ totalCount: 2 }]);
    const alert = { type: 'deviceDown', severity: 'major' };
    const { activeAlerts } = DashboardOverview.getActiveAlerts({
      activeAlerts: [
        { ...alert, entityName: 'Device 10' },
        { ...alert, entityName: 'Device 2' },
        { ...alert, type: 'unheard-of' },
        { ...alert, type: undefined },
        { ...alert, severity: 'dire' },
      ],
    });
    expect(activeAlerts.map(({ entityName }) => entityName)).toEqual(['Device 2', 'Device 10']);
  });

  it('sorts the WANs by priority', () => {
    const wans = DashboardOverview.getWansOverview({
      wansOverview: [{ id: 'other' }, { id: 'second', priority: 2 }, { id: 'first', priority: 1 }],
    });
    expect(wans?.wansOverview.map(({ id }) => id)).toEqual(['first', 'second', 'other']);
  });
});
