import type { HeaderOptions } from '@mobile/blocks/header.component';

export const SECURITY_ADDRESS = '/account-management/security';

/** The screens below the security screen share its title and lead back to it. */
export const SECURITY_HEADER: HeaderOptions = {
  headerTitleKey: 'account-security.title',
  backButtonDefaultHref: SECURITY_ADDRESS,
};
