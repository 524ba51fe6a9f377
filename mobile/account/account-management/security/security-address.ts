import type { HeaderOptions } from '@mobile/blocks/header.component';

export const SECURITY_ADDRESS = '/account-management/security';

/** The header of all screens below the security screen. */
export const SECURITY_HEADER: HeaderOptions = {
  headerTitleKey: 'account-security.title',
  backButtonDefaultHref: SECURITY_ADDRESS,
};
