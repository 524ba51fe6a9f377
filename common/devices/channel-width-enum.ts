import { EnumBase, textKeys } from '@common/core/enum-base';
import { ApiChannelWidth } from '@common/wire/radios';

/** `str` names a width in running text, `label` as a choice, which covers the narrower ones. */
export class ChannelWidthEnum extends EnumBase {
  static readonly members: ChannelWidthEnum[] = [];
  static readonly WIDTH_20MHZ = this.addMember({ apiId: ApiChannelWidth.Type20Mhz, sortRank: 0, ...textKeys('channel-width-enum.WIDTH_20MHZ', 'str', 'label') });
  static readonly WIDTH_40MHZ = this.addMember({ apiId: ApiChannelWidth.Type40Mhz, sortRank: 1, ...textKeys('channel-width-enum.WIDTH_40MHZ', 'str', 'label') });
  static readonly WIDTH_80MHZ = this.addMember({ apiId: ApiChannelWidth.Type80Mhz, sortRank: 2, ...textKeys('channel-width-enum.WIDTH_80MHZ', 'str', 'label') });
  static readonly WIDTH_160MHZ = this.addMember({ apiId: ApiChannelWidth.Type160Mhz, sortRank: 3, ...textKeys('channel-width-enum.WIDTH_160MHZ', 'str', 'label') });
}
