/** Schemas that several resources share. */
import Type, { type TSchema } from 'typebox';
import { ApiDay, ApiScheduleKind } from '@common/wire/policies';
import { ApiChannelWidth, ApiTxPowerConfigLevel } from '@common/wire/radios';
import { InvalidRequest, oneOf } from '../validation';

export const OrNull = <S extends TSchema>(schema: S) => Type.Union([schema, Type.Null()]);
export const Flag = Type.Optional(Type.Boolean());
export const Ipv4 = Type.String({ pattern: '^(\\d{1,3}\\.){3}\\d{1,3}$' });
/** Forms send unused fields as empty strings. */
export const Ipv4OrEmpty = Type.Union([Ipv4, Type.Literal('')]);
/** The name of a device, port or stack. If it is empty, the default name is displayed. */
export const Name = Type.String({ maxLength: 64 });
export const Time = Type.String({ pattern: '^([01]\\d|2[0-3]):[0-5]\\d$' });

/**
 * Accepts any string, because an unknown value is valid if it is already stored. The endpoints check the value with
 * `checkScheduleKind`.
 */
export const ScheduleKind = Type.Unsafe<ApiScheduleKind>(Type.String());

/** Throws if the schedule kind is unknown, unless it equals the stored value. */
export function checkScheduleKind(kind: ApiScheduleKind | undefined, stored?: ApiScheduleKind): void {
  if (kind && kind !== stored && !Object.values(ApiScheduleKind).includes(kind))
    throw new InvalidRequest(400, 'Invalid request: /activeSchedule has an unknown value');
}

export const Schedules = {
  activeSchedule: ScheduleKind,
  schedule: Type.Object({
    activeDays: Type.Array(oneOf(ApiDay)),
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
  channelWidth: Type.Optional(oneOf(ApiChannelWidth)),
  channels: Type.Array(Type.Integer()),
  minTxPower: Type.Optional(oneOf(ApiTxPowerConfigLevel)),
  maxTxPower: Type.Optional(oneOf(ApiTxPowerConfigLevel)),
});
