import { EnumBase } from '@common/core/enum-base';
import { HealthIcons } from '@common/core/svg-icon-name';
import { ApiSiteConnectionState } from '@common/wire/sites';

/** State of the connection between a site and the main site of its domain. */
export class SiteConnectionStateEnum extends EnumBase {
  static readonly members: SiteConnectionStateEnum[] = [];
  static readonly DISCONNECTED = this.addRanked({
    apiId: ApiSiteConnectionState.Disconnected,
    str: 'site-pair-vpn-connection-state-enum.DISCONNECTED.str',
    icon: 'qv-web-no',
  });
  static readonly CONNECTING = this.addRanked({
    apiId: ApiSiteConnectionState.Connecting,
    str: 'site-pair-vpn-connection-state-enum.CONNECTING.str',
    transient: true,
  });
  static readonly CONNECTED = this.addRanked({
    apiId: ApiSiteConnectionState.Connected,
    str: 'site-pair-vpn-connection-state-enum.CONNECTED.str',
    icon: 'qv-cloud',
  });
  static readonly NONE = this.addRanked({
    apiId: ApiSiteConnectionState.None,
    str: 'site-pair-vpn-connection-state-enum.NONE.str',
    icon: 'qv-shape-square',
    colorClass: 'health-severity-unknown',
    svgIconMap: HealthIcons.UNKNOWN,
  });

  static readonly fallback = this.NONE;
}
