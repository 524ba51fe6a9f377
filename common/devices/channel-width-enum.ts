import { EnumBase, textKeys } from '@common/core/enum-base';
import { ApiChannelWidth } from '@common/wire/radios';

/**
 * The channel width of a radio. `str` is the width itself, such as "40 MHz". `label` is the text of the setting, such
 * as "20/40 MHz", because the setting also allows narrower channels.
 */
export class ChannelWidthEnum extends EnumBase {
  static readonly members: ChannelWidthEnum[] = [];
  static readonly WIDTH_20MHZ = this.addRanked({
    apiId: ApiChannelWidth.Type20Mhz,
    ...textKeys('channel-width-enum.WIDTH_20MHZ', 'str', 'label'),
  });
  static readonly WIDTH_40MHZ = this.addRanked({
    apiId: ApiChannelWidth.Type40Mhz,
    ...textKeys('channel-width-enum.WIDTH_40MHZ', 'str', 'label'),
  });
  static readonly WIDTH_80MHZ = this.addRanked({
    apiId: ApiChannelWidth.Type80Mhz,
    ...textKeys('channel-width-enum.WIDTH_80MHZ', 'str', 'label'),
  });
  static readonly WIDTH_160MHZ = this.addRanked({
    apiId: ApiChannelWidth.Type160Mhz,
    ...textKeys('channel-width-enum.WIDTH_160MHZ', 'str', 'label'),
  });
}
