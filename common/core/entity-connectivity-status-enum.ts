import { ApiConnectivityStatus } from '@common/wire/health';

import { EnumBase } from './enum-base';

export class EntityConnectivityStatusEnum extends EnumBase {
  static readonly members: EntityConnectivityStatusEnum[] = [];

  static readonly UP = this.addMember({
    apiId: ApiConnectivityStatus.Up,
    str: 'entity-connectivity-status-enum.UP.str',
    svgIconMap: {
      xsmall: 'device_status_small_online',
      small: 'device_status_small_online',
      medium: 'device_status_medium_online',
      large: 'device_status_large_online',
    },
    colorClass: 'good',
    sortRank: 1,
  });

  static readonly DOWN = this.addMember({
    apiId: ApiConnectivityStatus.Down,
    str: 'entity-connectivity-status-enum.DOWN.str',
    svgIconMap: {
      xsmall: 'device_status_small_offline',
      small: 'device_status_small_offline',
      medium: 'device_status_medium_offline',
      large: 'device_status_large_offline',
    },
    colorClass: 'poor',
    sortRank: 0,
  });

  static readonly fallback = this.UP;
}
