import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { StatsDatasource } from '@common/applications/stats.datasource';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { AccessPointLightsEnum } from '@common/devices/access-point-lights-enum';
import { FirmwareDatasource } from '@common/devices/firmware.datasource';
import { LedDatasource } from '@common/devices/led.datasource';
import { PowerSummaryDatasource } from '@common/devices/power-summary.datasource';
import { SystemHealthDatasource } from '@common/health/system-health.datasource';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom, from, map, Observable } from 'rxjs';

import { TechSupportDatasource } from './tech-support.datasource';

describe('repositories of a site', () => {
  const { inject } = TestBed;
  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: TranslateService, useValue: { instant: (key: string) => key } },
      ],
    });
    inject(SelectedSiteService).setSelected({ id: '1' });
  });

  const sample = { timestamp: 5, powerSumInMilliwatt: 7, maximumPowerInMilliwatt: 9 };
  const firmware = { imageUpgradeState: 'idle', firmwareVersion: '3.4.0', firmwareBuild: '12' };
  const health = {
    activeAlertsCount: 1,
    devicesInProblemCount: 2,
    watchedClientsInProblemCount: 3,
    watchedClientsCount: 4,
    lastDeviceRebootInSeconds: 5,
    instantThroughputInBitsPerSecond: 6,
    siteCreationTime: 7,
  };
  const readHealth = () =>
    inject(SystemHealthDatasource)
      .getOnce()
      .pipe(
        map(record => record.getSystemHealth()),
        map(one => [
          one.activeAlertsCount,
          one.devicesInProblemCount,
          one.watchedClientsInProblemCount,
          one.watchedClientsCount,
          one.lastDeviceReboot.getDurationInSecond(),
          one.instantThroughput.getBitsPerSeconds(),
          one.siteCreationTime.getEpochTime(),
        ]),
      );
  const readGatheringTime = () =>
    inject(TechSupportDatasource)
      .getOnce()
      .pipe(map(record => record.getTechnicalSupport().lastTechSupportDataGatheringTime?.getEpochTime() ?? null));
  const readUsage = () =>
    inject(StatsDatasource)
      .getAllClientTrafficUsage()
      .pipe(map(record => record.getAsClientTrafficUsage().map(({ id }) => id)));

  it.each<[string, string, unknown, () => Observable<unknown>, object, unknown]>([
    [
      'GET',
      'firmware',
      null,
      () =>
        inject(FirmwareDatasource)
          .getOnce()
          .pipe(map(record => record.getFirmware())),
      firmware,
      firmware,
    ],
    [
      'POST',
      'firmware?action=imageUpgrade',
      {},
      () => from(inject(FirmwareDatasource).updateFirmware()),
      firmware,
      firmware,
    ],
    [
      'GET',
      'led',
      null,
      () =>
        inject(LedDatasource)
          .getOnce()
          .pipe(map(({ ledMode }) => ledMode)),
      { ledMode: 'led_quiet' },
      AccessPointLightsEnum.LED_QUIET,
    ],
    [
      'GET',
      'powerSummary',
      null,
      () =>
        inject(PowerSummaryDatasource)
          .getOnce()
          .pipe(map(record => record.getPowerSummary())),
      { elements: [sample] },
      [sample],
    ],
    ['GET', 'systemHealth', null, readHealth, health, [1, 2, 3, 4, 5, 6, 7]],
    ['GET', 'systemHealth', null, readHealth, {}, [0, 0, 0, 0, 0, 0, 0]],
    ['GET', 'techSupport', null, readGatheringTime, { lastTechSupportDataGatheringTime: 8 }, 8],
    ['GET', 'techSupport', null, readGatheringTime, { lastTechSupportDataGatheringTime: 0 }, null],
    [
      'POST',
      'techSupport?action=gatherTechSupportData',
      {},
      () => inject(TechSupportDatasource).gatherTechSupportData(),
      {},
      {},
    ],
    ['POST', 'techSupport?action=factoryReset', {}, () => inject(TechSupportDatasource).factoryReset(), {}, {}],
    [
      'GET',
      'stats/allNetworks/client/usage?appCategory=allAppCategories',
      null,
      readUsage,
      { elements: [{ clientId: 'c' }] },
      ['c'],
    ],
  ])('%s %s', async (method, path, body, act, reply, expected) => {
    const told = firstValueFrom(act());
    const asked = inject(HttpTestingController).expectOne(`/api/sites/1/${path}`);
    expect([asked.request.method, asked.request.body]).toEqual([method, body]);
    asked.flush(reply);
    expect(await told).toEqual(expected);
  });
});
