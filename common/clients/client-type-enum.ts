import { EnumBase, textKeys } from '@common/core/enum-base';
import { ApiClientType } from '@common/wire/clients';

export class ClientTypeEnum extends EnumBase {
  static readonly members: ClientTypeEnum[] = [];
  static readonly WIRELESS = this.addRanked({
    apiId: ApiClientType.Wireless,
    ...textKeys('client-type-enum.WIRELESS', 'str', 'longName'),
    icon: 'qv-wireless',
    svgIcon: 'technology_wifi',
  });
  static readonly WIRED = this.addRanked({
    apiId: ApiClientType.Wired,
    ...textKeys('client-type-enum.WIRED', 'str', 'longName'),
    icon: 'qv-wire',
    svgIcon: 'technology_wired',
  });
}
