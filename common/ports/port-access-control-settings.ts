import { deepClone } from '@common/core/records';
import { RadiusServer } from '@common/guest-portal/radius-server';
import { RadiusSettingsBase } from '@common/guest-portal/radius-settings-base';

/** The RADIUS servers that authenticate clients at ports, shared by all ports of the site. */
export class PortAccessControlSettings extends RadiusSettingsBase {
  equals(other?: PortAccessControlSettings) {
    return (
      !!other &&
      this.isRadiusAccountingEnabled === other.isRadiusAccountingEnabled &&
      this.isSecondaryRadiusServerEnabled === other.isSecondaryRadiusServerEnabled &&
      isSameServer(this.radiusServerPrimary, other.radiusServerPrimary) &&
      isSameServer(this.radiusServerSecondary, other.radiusServerSecondary)
    );
  }

  clone() {
    return deepClone(this);
  }

  prepareData() {
    return { kind: 'portAccessControlSettings', ...this.prepareRadiusServers() };
  }
}

function isSameServer(one?: RadiusServer, other?: RadiusServer) {
  return one ? one.equals(other) : !other;
}
