export { NavigationOrigin, sitePath } from './site-path';

const DEVICE_ACTIONS = ['device-action/restart', 'device-action/locate', 'device-action/switch-to-local-management', 'jumbo-frame', 'switch-routing', 'switch-routing/switch-routing-network/:id'];
const STACK_HELP = ['add-stack-device-how-to', 'add-stack-device-help-finding-device'];
const CREATE_STACK = ['create-stack-search', 'create-stack-select-role', 'create-stack-add', 'create-stack-added', ...STACK_HELP].map(step => `create-stack/${step}`);
const ADD_STACK_DEVICE = ['add-stack-device-search', 'add-stack-device-add', ...STACK_HELP].map(step => `add-stack-device/${step}`);
/** On which the parts of a policy's rule are edited, beside each page that shows the rule. */
const RULE_PAGES = [
  'applications',
  'source-ip-addresses',
  'source-ip-subnets',
  'destination-domains',
  'destination-ips',
  'destination-ip-subnets',
  'specific-clients',
  'specific-clients-add',
  'protocol-port-ranges',
];

/** The pages of a network's editor. That of a new network has no identifier in its address. */
const NETWORK_EDITORS = [
  [
    'network/network-wired-overview',
    'wired-network-security',
    'wired-network-access-control',
    'wired-network-ip-assignment',
    'wired-network-ip-assignment/wired-network-add-ip-reservation',
    'wired-network-ip-assignment/wired-network-edit-ip-reservation/:id',
    'wired-network-options',
    'network-assignment',
    'network-shared-services',
  ],
  [
    'network/network-wireless-overview',
    'network-ip-assignment',
    'network-schedule',
    'network-schedule/network-schedule-variable-day/:id',
    'network-effective-schedule',
    'network-wireless-options',
    'network-wireless-assignment',
    'bandwidth-usage',
    'authentication-servers',
    'nas-ip',
    'wireless-network-access-control',
    'wireless-network-access-control/network-allowed-client-list',
    'wireless-network-access-control/network-allowed-client-list/network-extend-allow-list',
    'wireless-network-access-control/network-allowed-client-list/network-extend-allow-list-search',
    'network-shared-services',
  ],
];
/** A new network has none of these. */
const OF_STORED_NETWORKS = ['network-shared-services', 'network-effective-schedule'];
const POWER_SCHEDULE_SCREENS = ['power-schedule', 'power-schedule/power-schedule-variable-day/:day', 'power-schedule/power-schedule-port-assignment'];
const CLIENTS_SCREENS = ['', '/port-allow-list', ...['', '/port-extend-allow-list-setup', '/port-extend-allow-list-search'].map(path => `/port-allow-list/port-allowed-clients-and-devices${path}`)];
const PORT_SCREENS = [
  ...['', '/details', '/details/authentication-servers', '/details/nas-ip', '/details/port-power-management', ...POWER_SCHEDULE_SCREENS.map(path => `/details/port-power-management/${path}`)].map(path => `ethernet-port/:port${path}`),
  ...['', '/details'].map(path => `trunk-port/:trunk${path}`),
  ...['ethernet-port/:port', 'trunk-port/:trunk'].flatMap(port => CLIENTS_SCREENS.map(path => `${port}/port-clients-and-devices${path}`)),
];
/** Of a switch and of a stack. */
const SWITCH_SCREENS = ['port-mirroring', 'cable-test', 'cable-test/cable-test-setup', 'cable-test/cable-test-scan'];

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
  'inventory/topology',
  'inventory/radio-management',
  'inventory/loop-protection',
  'inventory/loop-protection/bridge-priority',
  'inventory/device-details/:id',
  'inventory/device-stack-details/:id',
  ...[...DEVICE_ACTIONS, 'device-action/remove', 'lan-parameters', 'radio-details', 'radio-assignment', 'create-stack', ...CREATE_STACK].map(path => `inventory/device-details/:id/${path}`),
  ...[...DEVICE_ACTIONS, 'stack-action/remove', 'device-stack-management', 'device-stack-management/device-action/remove', 'add-stack-device', ...ADD_STACK_DEVICE].map(
    path => `inventory/device-stack-details/:id/${path}`,
  ),
  ...below('inventory/extend-network', EXTENSION),
  ...below('inventory/replace-device/:id', REPLACEMENT),
  ...below('inventory/replace-gateway/:id', REPLACEMENT),
  ...below('inventory/replace-stack-device', REPLACEMENT),
  'applications',
  'applications/application-details/:id',
  'applications/client-traffic-usage',
  'applications/application-visibility-and-control',
  'security',
  'security/threat-list',
  'security/threat-overview/:id',
  'security/threat-exceptions-list',
  'security/threat-exception-overview/:id',
  'security/threat-management',
  'security/firewall',
  'system-health',
  'system-health/health-overview',
  'system-health/condition-details/:id',
  'system-health/health-event-list',
  'system-health/health-event-details/:id',
  'network',
  'network/network-list',
  'network/shared-services',
  ...NETWORK_EDITORS.flatMap(([editor, ...pages]) => [
    ...[editor, ...pages.filter(page => !OF_STORED_NETWORKS.includes(page)).map(page => `${editor}/${page}`)],
    ...[`${editor}/:id`, ...pages.map(page => `${editor}/:id/${page}`)],
  ]),
  ...['network/wan', 'network/wan/list', 'network/wan/create', 'network/wan/create/ip-assignment', 'network/wan/create/network-assignment'],
  ...['network/wan/:id', 'network/wan/:id/overview', 'network/wan/:id/ip-assignment', 'network/wan/:id/network-assignment'],
  'network/wan-redundancy',
  ...['network/network-wireless-overview', 'network/network-wireless-overview/:id', 'network/network-wired-overview', 'network/network-wired-overview/:id'].flatMap(guestPortalBelow),
  ...PORT_SCREENS.map(path => `inventory/device-details/:id/${path}`),
  ...['device-details/:id', 'device-stack-details/:id'].flatMap(device => SWITCH_SCREENS.map(path => `inventory/${device}/${path}`)),
  ...POWER_SCHEDULE_SCREENS.map(path => `inventory/${path}`),
  'clients',
  'clients/client-list',
  'clients/block-client-list',
  'clients/client-watchlist',
  'clients/client-overview/:id',
  'clients/client-overview/:id/client-stats/:id',
  'policies',
  'policies/policy-list',
  ...['policies/policy-create', 'policies/policy-details/:id', 'policies/policy-create-conversation/policy/:id'].flatMap(form => [form, ...RULE_PAGES.map(page => `${form}/${page}`)]),
  ...['policy-type', 'policy-rule', 'policy-applicability'].map(step => `policies/policy-create/${step}`),
  ...['policies/policy-details/:id/details', 'policies/policy-create-conversation/policy/:id/details'],
  'policies/policy-create-conversation',
  'policies/policy-create-conversation/conversation',
  'policies/schedules',
  'policies/schedules/schedule-list',
  'policies/schedules/schedule-create',
  'policies/schedules/schedule-details/:id',
  ...['policies/schedules/schedule-create', 'policies/schedules/schedule-details/:id'].flatMap(editor => [`${editor}/schedule-identification`, `${editor}/schedule-variable-day`]),
];

/** Each editor of a network leads to the one guest portal. */
function guestPortalBelow(editor: string) {
  const parts = ['', '/captive-portal-edit-welcome-message', '/captive-portal-edit-terms', '/captive-portal-edit-accept-button', '/captive-portal-edit-background'];
  const legacy = `${editor}/captive-portal-editor-legacy`;
  return [...parts.flatMap(part => [`${editor}/captive-portal-editor${part}`, legacy + part]), `${legacy}/captive-portal-edit-nas-ip`];
}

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
  'domain-list',
  'domain-list/overview',
  'domain-list/:id',
  'domain-list/:id/home',
  'domain-list/:id/administration',
  'domain-list/:id/domain-delete',
  'domain-list/:id/main-site',
  'domain-list/:id/site-connections',
  'domain-list/:id/site-connections/overview',
  'domain-list/:id/site-connections/:id',
  'domain-list/:id/site-connections/add-site-connection',
  'domain-list/:id/site-connections/add-site-connection/domain-connected-site',
  'domain-list/:id/site-connections/add-site-connection/domain-network-assignment',
  'domain-list/:id/policies',
  'domain-list/:id/policies/policy-list',
  'domain-list/:id/policies/policy-details/:id',
  'domain-list/:id/policies/policy-details/:id/details',
  'domain-list/:id/alerts-list',
  'domain-list/:id/alert-details/:id',
  'create-domain',
  'create-domain/domain-identification',
  'create-domain/domain-connect-sites',
  'create-domain/domain-network-assignment',
  'administration/alerts/:id',
  'administration/msp-takeover',
  'administration/msp-takeover/msp-takeover-acknowledgement',
  'administration/msp-takeover/msp-takeover-add',
  'yorb-unsupported-user',
  'site/:id',
  'site/:id/home',
  'site/:id/connectivity-test',
  'site/:id/connectivity-test/state',
  'site/:id/administration',
  'site/:id/administration/administration-add-account',
  'site/:id/administration/administration-change-role/:id',
  'site/:id/administration/administration-remove-access/:id',
  'site/:id/administration/administration-transfer-access/:id',
  'site/:id/administration/delete-site',
  'site/:id/administration/location',
  'site/:id/administration/site-support',
  'site/:id/administration/software-update',
  'site/:id/alerts-list',
  'site/:id/alert-details/:id',
  ...AREA_SCREENS.flatMap(path => [`site/:id/${path}`, `site/:id/tabs/${path}`]),
].map(path => path.split('/'));

export function hasScreen(address: string): boolean {
  const names = address.split(/[?#]/)[0].split('/').filter(Boolean);
  return SCREENS.some(screen => screen.length === names.length && screen.every((name, at) => name.startsWith(':') || name === names[at]));
}
