import { ApiLinkType } from '@common/wire/devices';

import { EnumBase, EnumRecord } from './enum-base';

interface LinkRecord extends EnumRecord {
  labelNetwork: string;
}

/** The connection type of a device or WAN link. */
export class LinkEnum extends EnumBase<LinkRecord> {
  static readonly members: LinkEnum[] = [];

  static readonly WIRED = this.addMember({
    apiId: ApiLinkType.Wired,
    str: 'link-enum.WIRED.str',
    labelNetwork: 'link-enum.WIRED.label-network',
    icon: 'qv-wire',
    svgIcon: 'technology_wired',
  });

  static readonly WIRELESS = this.addMember({
    apiId: ApiLinkType.Wireless,
    str: 'link-enum.WIRELESS.str',
    labelNetwork: 'link-enum.WIRELESS.label-network',
    icon: 'qv-wireless',
    svgIcon: 'technology_wifi',
  });

  static readonly CELLULAR = this.addMember({
    apiId: ApiLinkType.Cellular,
    str: 'link-enum.CELLULAR.str',
    labelNetwork: 'link-enum.CELLULAR.label-network',
    icon: 'qv-cellular',
    svgIcon: 'technology_cellular',
  });

  static readonly fallback = this.WIRED;

  override getLabel() {
    return 'link-enum.label';
  }

  override toString() {
    return this.getStr();
  }

  getLabelNetwork() {
    return this.memberItem.labelNetwork;
  }
}
