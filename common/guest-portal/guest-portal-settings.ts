import { ExternalPortalReply, ExternalPortalSettings } from './external-portal-settings';
import { GuestPortalTypeEnum } from './guest-portal-type-enum';
import { InternalPortalBody, InternalPortalSettings } from './internal-portal-settings';

export interface GuestPortalSettingsReply {
  guestPortalType?: string;
  internalAckPageSettings?: InternalPortalBody;
  externalPageSettings?: ExternalPortalReply;
}

/**
 * The settings of the page that guests of a site see before they can use the internet. Contains the settings of both
 * types of portal, so that the user can switch between them.
 */
export class GuestPortalSettings {
  guestPortalType?: GuestPortalTypeEnum;
  internalAckPageSettings: InternalPortalSettings;
  externalPageSettings: ExternalPortalSettings;

  constructor(reply?: GuestPortalSettingsReply | null) {
    this.guestPortalType = GuestPortalTypeEnum.read(reply?.guestPortalType);
    this.internalAckPageSettings = new InternalPortalSettings(reply?.internalAckPageSettings);
    this.externalPageSettings = new ExternalPortalSettings(reply?.externalPageSettings);
  }

  prepareData() {
    return {
      kind: 'guestPortalSettings',
      guestPortalType: this.guestPortalType?.getApiId(),
      ...(this.guestPortalType === GuestPortalTypeEnum.INTERNAL_ACKNOWLEDGED && {
        internalAckPageSettings: this.internalAckPageSettings.prepareData(),
      }),
      ...(this.guestPortalType === GuestPortalTypeEnum.EXTERNAL && {
        externalPageSettings: this.externalPageSettings.prepareData(),
      }),
    };
  }
}
