/** Forms that the bodies of several resources share. */
import Type, { type TSchema } from 'typebox';
import { ApiDay, ApiScheduleKind } from '@common/wire/policies';
import { ApiChannelWidth, ApiTxPowerConfigLevel } from '@common/wire/radios';
import { BrokenRequest, wordOf } from '../checked';

export const OrNull = <S extends TSchema>(schema: S) => Type.Union([schema, Type.Null()]);
export const Flag = Type.Optional(Type.Boolean());
export const Ipv4 = Type.String({ pattern: '^(\\d{1,3}\\.){3}\\d{1,3}$' });
/** A form sends the fields that it doesn't use as they are: empty. */
export const Ipv4OrEmpty = Type.Union([Ipv4, Type.Literal('')]);
/** Empty: the name that the service gives. */
export const Name = Type.String({ maxLength: 64 });
export const Time = Type.String({ pattern: '^([01]\\d|2[0-3]):[0-5]\\d$' });

/** Any word: `checkScheduleKind` decides, as it needs the stored one. */
export const ScheduleKind = Type.Unsafe<ApiScheduleKind>(Type.String());

/** Accepts a kind that this version doesn't know only if it comes back as it is stored. */
export function checkScheduleKind(kind: ApiScheduleKind | undefined, stored?: ApiScheduleKind): void {
  if (kind && kind !== stored && !Object.values(ApiScheduleKind).includes(kind))
    throw new BrokenRequest(400, 'Broken request: /activeSchedule is no kind of schedule');
}

export const Schedules = {
  activeSchedule: ScheduleKind,
  schedule: Type.Object({
    activeDays: Type.Array(wordOf(ApiDay)),
    activeTimeRange: Type.Object({
      enabled: Type.Boolean(),
      startTime: Type.Optional(Time),
      endTime: Type.Optional(Time),
    }),
  }),
  weekSchedule: Type.Object({
    schedulePerWeekdayMap: Type.Record(
      Type.Enum(ApiDay),
      Type.Object({
        enabled: Type.Boolean(),
        activeAllDay: Type.Boolean(),
        startTime: Type.Optional(Time),
        endTime: Type.Optional(Time),
      }),
    ),
  }),
};

export const RadiusServer = Type.Object({
  serverHost: Type.String({ minLength: 1, maxLength: 127 }),
  sharedSecret: Type.Optional(Type.String({ minLength: 1, maxLength: 64 })),
  timeout: Type.Integer({ minimum: 1, maximum: 30 }),
  retryCount: Type.Integer({ minimum: 1, maximum: 5 }),
  authPort: Type.Integer({ minimum: 1, maximum: 65535 }),
  accountingPort: Type.Integer({ minimum: 1, maximum: 65535 }),
});
export const NasIpSettings = Type.Object({ useNasIpAddress: Type.Boolean(), nasIpAddress: OrNull(Ipv4) });

export const RadioChannelSettings = Type.Object({
  channelWidth: Type.Optional(wordOf(ApiChannelWidth)),
  channels: Type.Array(Type.Integer()),
  minTxPower: Type.Optional(wordOf(ApiTxPowerConfigLevel)),
  maxTxPower: Type.Optional(wordOf(ApiTxPowerConfigLevel)),
});
