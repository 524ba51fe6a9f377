import { ConfigRecordBase } from '@common/core/config-record-base';
import { NasIpSettings } from '@common/networks/nas-settings';

import { RadiusServer, RadiusServerBody } from './radius-server';

export interface RadiusSettingsReply {
  radiusServerPrimary?: RadiusServerBody | null;
  isRadiusMessageAuthenticatorRequired?: boolean;
  isRadiusAccountingEnabled?: boolean;
  isSecondaryRadiusServerEnabled?: boolean;
  radiusServerSecondary?: RadiusServerBody | null;
  radiusNasIdentifier?: string;
  radiusNasIpSettings?: ConstructorParameters<typeof NasIpSettings>[0];
}

/** The RADIUS settings that wireless networks, the guest portal and switch ports have in common. */
export abstract class RadiusSettingsBase extends ConfigRecordBase {
  radiusServerPrimary?: RadiusServer;
  isRadiusMessageAuthenticatorRequired: boolean;
  isRadiusAccountingEnabled: boolean;
  isSecondaryRadiusServerEnabled: boolean;
  radiusServerSecondary?: RadiusServer;
  radiusNasIdentifier: string;
  radiusNasIpSettings: NasIpSettings;

  constructor(reply?: RadiusSettingsReply | null) {
    super();
    this.radiusServerPrimary = new RadiusServer(reply?.radiusServerPrimary);
    this.isRadiusMessageAuthenticatorRequired = !!reply?.isRadiusMessageAuthenticatorRequired;
    this.isRadiusAccountingEnabled = reply?.isRadiusAccountingEnabled ?? false;
    this.isSecondaryRadiusServerEnabled = reply?.isSecondaryRadiusServerEnabled ?? false;
    this.radiusServerSecondary = new RadiusServer(reply?.radiusServerSecondary);
    this.radiusNasIdentifier = reply?.radiusNasIdentifier ?? '';
    this.radiusNasIpSettings = new NasIpSettings(reply?.radiusNasIpSettings);
  }

  protected prepareRadiusServers() {
    return {
      isRadiusAccountingEnabled: this.isRadiusAccountingEnabled,
      radiusServerPrimary: this.radiusServerPrimary?.prepareData(),
      isSecondaryRadiusServerEnabled: this.isSecondaryRadiusServerEnabled,
      radiusServerSecondary: this.radiusServerSecondary?.prepareData(),
    };
  }

  /** Returns the name and source address that the site's devices use in RADIUS requests. */
  protected prepareNas() {
    return {
      radiusNasIdentifier: this.radiusNasIdentifier,
      radiusNasIpSettings: this.radiusNasIpSettings.prepareData(),
    };
  }
}
