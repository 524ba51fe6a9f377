import { EnumBase, EnumRecord, textKeys } from '@common/core/enum-base';

interface GuestPortalUserAccessModeRecord extends EnumRecord {
  isAuthenticationRequired: boolean;
}

/** How guests get access through an external portal. */
export class GuestPortalUserAccessModeEnum extends EnumBase<GuestPortalUserAccessModeRecord> {
  static readonly members: GuestPortalUserAccessModeEnum[] = [];

  static readonly USER_AUTHENTICATION = this.addMember({
    id: 'user-authentication',
    ...textKeys('guest-portal-user-access-mode-enum.USER_AUTHENTICATION', 'str', 'description'),
    isAuthenticationRequired: true,
  });

  static readonly GUEST_PORTAL_ACKNOWLEDGEMENT = this.addMember({
    id: 'guest-portal-acknowledgement',
    ...textKeys('guest-portal-user-access-mode-enum.GUEST_PORTAL_ACKNOWLEDGEMENT', 'str', 'description'),
    isAuthenticationRequired: false,
  });

  static fromIsAuthenticationRequiredValue(isAuthenticationRequired: boolean) {
    return isAuthenticationRequired ? this.USER_AUTHENTICATION : this.GUEST_PORTAL_ACKNOWLEDGEMENT;
  }

  isAuthenticationRequired() {
    return this.memberItem.isAuthenticationRequired;
  }
}
