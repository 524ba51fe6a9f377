/**
 * The screens in the areas of a site. Each has two addresses, one behind the bar of tabs and one above it. An area's own
 * name stands here too, for its tab.
 */
const PERMISSIONS = ['enable-location', 'enable-bluetooth'];
const SETUP = ['', 'site-identification', 'add-device', 'search-devices', 'review-devices', 'summary', ...PERMISSIONS];
const EXTENSION = [
  '',
  'add-new-devices',
  'extend-network-assistance',
  'extend-assistant-air',
  'extend-assistant-ap-placement',
  'extend-assistant-wired',
  'search-devices',
  'review-devices',
  ...PERMISSIONS,
];
const REPLACEMENT = ['', 'replace-add-new-device', 'replace-device-configuration', 'replace-device-configured', 'replace-device-error', ...PERMISSIONS];
const below = (root: string, paths: readonly string[]) => paths.map(path => (path ? `${root}/${path}` : root));

const AREA_SCREENS = [
  'inventory',
  'inventory/device-list',
  'inventory/device-details/:id',
  'inventory/device-stack-details/:id',
  ...below('inventory/extend-network', EXTENSION),
  ...below('inventory/replace-device/:id', REPLACEMENT),
  ...below('inventory/replace-gateway/:id', REPLACEMENT),
  ...below('inventory/replace-stack-device', REPLACEMENT),
  'clients',
  'clients/client-list',
  'clients/block-client-list',
  'clients/client-watchlist',
  'clients/client-overview/:id',
  'clients/client-overview/:id/client-stats/:id',
  'policies/schedules',
  'policies/schedules/schedule-list',
  'policies/schedules/schedule-create',
  'policies/schedules/schedule-details/:id',
  ...['network/network-wired-overview', 'network/network-wired-overview/:id'].flatMap(editor => [editor, `${editor}/wired-network-security`, `${editor}/wired-network-options`]),
];

/**
 * The addresses that have a screen. An address enters with its screen: menus, tabs, rows and links ask `hasScreen`
 * before they offer a way there.
 */
export const SCREENS = [
  'welcome',
  'login',
  'one-time-password',
  'recovery-email',
  'one-time-password-email',
  'create-account',
  'check-confirmation-email',
  'registration-failed',
  'forget-password',
  'sign-out',
  'error',
  'cvn-service-unavailable',
  'incompatible-software',
  'debug-and-support',
  'about',
  'account-management',
  'account-management/profile/:id',
  'account-management/create-password',
  'account-management/security',
  'account-management/security/validate-password',
  'account-management/security/recovery-email-address',
  'account-management/security/authenticator-key',
  'account-management/security/one-time-password',
  'account-management/security/change-recovery-email-address',
  'account-management/security/disable-mfa',
  'account-management/notification-settings',
  'account-management/communication-preferences',
  'account-management/delete-account',
  'help/help-welcome',
  'help/help-login',
  'help/help-create-account',
  'help/help-registration-failed',
  'help/help-getting-ready',
  'help/help-create-network',
  'help/help-location',
  'help/help-app-permissions',
  'help/help-bluetooth',
  'help/help-add-devices-manual',
  'help/help-add-devices-camera',
  'help/help-add-devices-auto-discovery',
  'help/help-topology',
  'help/help-troubleshooting',
  'help/help-lights',
  'help/help-power-options',
  'help/help-and-support',
  'site-list',
  ...below('create-site', SETUP),
  ...below('clone-site', ['site-list', ...SETUP]),
  'site/:id',
  'site/:id/home',
  'site/:id/alerts-list',
  'site/:id/alert-details/:id',
  ...AREA_SCREENS.flatMap(path => [`site/:id/${path}`, `site/:id/tabs/${path}`]),
].map(path => path.split('/'));

export enum NavigationOrigin {
  SITE = 'site',
  SITE_LIST = 'site-list',
  DOMAIN_LIST = 'domain-list',
  CREATE_DOMAIN = 'create-domain',
  ALERTS_LIST = 'alerts-list',
}

/** The address of a screen inside a site: `sitePath(siteId, 'inventory', 'device-details', deviceId)`. */
export const sitePath = (siteId: string | undefined, ...names: string[]) => `/${[NavigationOrigin.SITE, siteId ?? '', ...names].map(encodeURIComponent).join('/')}`;

export function hasScreen(address: string): boolean {
  const names = address.split(/[?#]/)[0].split('/').filter(Boolean);
  return SCREENS.some(screen => screen.length === names.length && screen.every((name, at) => name.startsWith(':') || name === names[at]));
}
