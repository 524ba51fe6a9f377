import { deepClone } from '@common/core/records';
import { RadiusServer } from '@common/guest-portal/radius-server';
import { RadiusSettingsBase } from '@common/guest-portal/radius-settings-base';

/** The servers that tell who may enter through a port: the same for all ports of the site that ask them. */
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
