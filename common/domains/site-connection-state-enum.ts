import { EnumBase } from '@common/core/enum-base';
import { HealthIcons } from '@common/core/svg-icon-name';
import { ApiSiteConnectionState } from '@common/wire/sites';

/** How a connected site stands to the main site of its domain. */
export class SiteConnectionStateEnum extends EnumBase {
  static readonly members: SiteConnectionStateEnum[] = [];
  static readonly DISCONNECTED = this.addMember({
    apiId: ApiSiteConnectionState.Disconnected,
    str: 'site-pair-vpn-connection-state-enum.DISCONNECTED.str',
    icon: 'qv-web-no',
    sortRank: 0,
  });
  static readonly CONNECTING = this.addMember({ apiId: ApiSiteConnectionState.Connecting, str: 'site-pair-vpn-connection-state-enum.CONNECTING.str', transient: true, sortRank: 1 });
  static readonly CONNECTED = this.addMember({ apiId: ApiSiteConnectionState.Connected, str: 'site-pair-vpn-connection-state-enum.CONNECTED.str', icon: 'qv-cloud', sortRank: 2 });
  static readonly NONE = this.addMember({
    apiId: ApiSiteConnectionState.None,
    str: 'site-pair-vpn-connection-state-enum.NONE.str',
    icon: 'qv-shape-square',
    colorClass: 'health-severity-unknown',
    svgIconMap: HealthIcons.UNKNOWN,
    sortRank: 3,
  });

  static readonly usual = this.NONE;
}
