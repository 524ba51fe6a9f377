import { ExternalPortalReply, ExternalPortalSettings } from './external-portal-settings';
import { GuestPortalTypeEnum } from './guest-portal-type-enum';
import { InternalPortalBody, InternalPortalSettings } from './internal-portal-settings';

export interface GuestPortalSettingsReply {
  guestPortalType?: string;
  internalAckPageSettings?: InternalPortalBody;
  externalPageSettings?: ExternalPortalReply;
}

/** What the guests of a site see before they reach the internet. Both kinds of portal are kept, so that a person can go back to the other. */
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
