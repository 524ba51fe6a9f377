import { DayEnum } from '@common/core/day-enum';
import { ScheduleTypeEnum } from '@common/schedules/schedule-type-enum';

import { PoeSchedule } from './poe-schedule';
import { PortAccessControlSettings } from './port-access-control-settings';

const sentBy = (settings: { prepareData(): object }) => JSON.parse(JSON.stringify(settings.prepareData())) as object;

describe('PoeSchedule', () => {
  const port = {
    portNumber: 0,
    isPoeScheduleAllowed: true,
    usePoeSchedule: true,
    directlyConnectedDeviceId: 'ap',
    directlyConnectedDeviceMacAddress: 'AA:BB',
    directlyConnectedDeviceModel: 'VA99',
    isUplink: false,
    isDestinationMirroringPort: false,
    memberOfTrunkNumber: 1,
  };
  const read = {
    kind: 'poeSchedule',
    activeSchedule: 'week',
    schedule: { activeDays: ['sunday'], activeTimeRange: { enabled: true, startTime: '22:00', endTime: '06:00' } },
    weekSchedule: {
      schedulePerWeekdayMap: { monday: { enabled: true, activeAllDay: false, startTime: '07:00', endTime: '12:00' } },
    },
    poeScheduleDeviceMappings: [{ deviceId: 'switch', poeSchedulePortMappings: [port] }],
  };

  it('sends both kinds of schedule and all ports, also from an edited copy', () => {
    const stored = new PoeSchedule({ ...read, isApiVersionIncompatible: true });
    const edited = stored.clone();
    expect([sentBy(edited), edited.isApiVersionIncompatible]).toEqual([read, true]);
    edited.poeScheduleDeviceMappings[0].getPoeSchedulePortMappings()[0].usePoeSchedule = false;
    edited.schedule.activeSchedule = ScheduleTypeEnum.SIMPLE;
    expect(sentBy(edited)).toEqual({
      ...read,
      activeSchedule: 'simple',
      poeScheduleDeviceMappings: [
        { deviceId: 'switch', poeSchedulePortMappings: [{ ...port, usePoeSchedule: false }] },
      ],
    });
    expect(sentBy(stored)).toEqual(read);
  });

  it.each([{}, { activeSchedule: 'none' }, { activeSchedule: 'lunar' }])(
    'supplies power all the time for %j',
    reply => {
      const schedule = new PoeSchedule(reply);
      expect([schedule.isSimpleScheduleEnabled, schedule.schedule.simpleSchedule.isEnabledAllWeek24Hours()]).toEqual([
        true,
        true,
      ]);
      expect(sentBy(schedule)).toMatchObject({
        activeSchedule: 'simple',
        schedule: { activeDays: DayEnum.members.map(({ id }) => id), activeTimeRange: { enabled: false } },
        poeScheduleDeviceMappings: [],
      });
    },
  );
});

describe('PortAccessControlSettings', () => {
  const server = {
    serverHost: '10.0.0.7',
    sharedSecret: 's3cret',
    timeout: 9,
    retryCount: 2,
    authPort: 1645,
    accountingPort: 1646,
  };
  const read = {
    radiusServerPrimary: server,
    isRadiusAccountingEnabled: true,
    isRadiusMessageAuthenticatorRequired: true,
    radiusNasIdentifier: 'hotel',
  };

  it('is equal until a server or an option changes', () => {
    const settings = new PortAccessControlSettings(read);
    const before = settings.clone();
    expect([settings.equals(before), settings.equals()]).toEqual([true, false]);
    settings.radiusServerSecondary!.accountingPort = 1;
    expect(settings.equals(before)).toBe(false);
    expect(sentBy(settings)).toEqual({
      kind: 'portAccessControlSettings',
      isRadiusAccountingEnabled: true,
      isSecondaryRadiusServerEnabled: false,
      radiusServerPrimary: server,
      radiusServerSecondary: null,
    });
  });
});
