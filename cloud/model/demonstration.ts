import { randomBytes } from 'node:crypto';
import { ApiSiteCapability, ApiSiteRole } from '@common/wire/access';
import { ApiCountryCode } from '@common/wire/countries';
import { ApiAlertSeverity, ApiYorbAlertType } from '@common/wire/health';
import {
  ApiDay,
  ApiEntitiesSelection,
  ApiPolicyAction,
  ApiPolicyDestinationRuleType,
  ApiPolicySourceRuleType,
  ApiPolicyType,
} from '@common/wire/policies';
import { newAuthenticatorKey } from '../sso/one-time-password';
import type { NewAccount } from './accounts';
import { nowInSeconds } from './alerts';
import { ALL_CAPABILITIES, updateCapabilities } from './capabilities';
import type { Maintenance } from './maintenance';
import { Model } from './model';
import { conventionCentre } from './network/convention-centre';
import { harbourHotel } from './network/harbour-hotel';
import { Network } from './network/network';
import { kesslerDental, marketStreet, northsideWorks, smallSite, warehouse } from './network/small-sites';
import type { Site, SiteMember } from './sites';

export const DEMONSTRATION_PASSWORD = 'Demo-Vantrel-2027';

/** The accounts that `npm start` and the control page list. */
export const DEMONSTRATION_ACCOUNTS: {
  email: string;
  about: string;
  isLocked?: true;
  account?: Partial<NewAccount>;
}[] = [
  { email: 'owner@demo.example', about: 'several sites, all rights' },
  { email: 'viewer@demo.example', about: 'several sites, read-only' },
  {
    email: 'mfa@demo.example',
    about: 'two-step verification; the control page shows its code',
    account: { recoveryEmail: 'mfa.recovery@demo.example' },
  },
  { email: 'new@demo.example', about: 'no site yet; the control page lists new devices' },
  { email: 'solo@demo.example', about: 'a single site, which opens directly' },
  { email: 'locked@demo.example', about: 'locked after too many failed attempts', isLocked: true },
  { email: 'pending@demo.example', about: 'not activated yet', account: { isActivated: false } },
  {
    email: 'provider@demo.example',
    about: 'manages several customers (not supported on phones)',
    account: { yorbId: 'northwind-it' },
  },
];

const [OWNER, VIEWER, MFA, , SOLO] = DEMONSTRATION_ACCOUNTS.map(({ email }) => email);

const hoursAgo = (hours: number) => nowInSeconds() - Math.round(hours * 3600);

function site(id: string, name: string, more: Partial<Site> & Pick<Site, 'countryCode' | 'timezone'>): Site {
  const members: SiteMember[] = [
    { email: OWNER, role: ApiSiteRole.Administrator },
    { email: VIEWER, role: ApiSiteRole.Viewer },
    { email: MFA, role: ApiSiteRole.Operator },
  ];
  return {
    id,
    name,
    members,
    capabilities: ALL_CAPABILITIES,
    isMaintenanceMode: false,
    deviceWebUiToken: randomBytes(6).toString('hex'),
    maintenance: {
      currentVersion: '3.4.0',
      previousVersion: '3.3.2',
      lastUpdateTime: hoursAgo(300),
      releasedTime: hoursAgo(400),
      day: ApiDay.Sunday,
      startTime: '03:00',
      updateDelayInDays: 7,
    },
    isOnline: true,
    alerts: [],
    network: new Network(),
    ...more,
  };
}

/** Returns a domain policy between two networks, in the form that the application sends. */
function officePolicy(...[main, connected]: string[]) {
  const only = (id: string) => ({ selection: ApiEntitiesSelection.Specific, specificEntityIds: [id] });
  const rule = {
    action: ApiPolicyAction.Allow,
    policyType: ApiPolicyType.NetworkRouting,
    sourceRuleType: ApiPolicySourceRuleType.Network,
    destinationRuleTypes: [ApiPolicyDestinationRuleType.WiredNetwork],
  };
  return {
    id: 'offices',
    name: 'Offices reach each other',
    isEnabled: true,
    ...rule,
    networksSelection: only(main),
    destinationWiredNetworksSelection: only(connected),
    wiredNetworkIds: [main],
    destinationWiredNetworkIds: [connected],
  };
}

const pendingUpdate = (): Maintenance => ({
  currentVersion: '3.3.2',
  previousVersion: '3.2.8',
  newVersion: '3.4.0',
  lastUpdateTime: hoursAgo(1500),
  releasedTime: hoursAgo(30),
  day: ApiDay.Sunday,
  startTime: '03:00',
  updateDelayInDays: 7,
});

/** The functions that build the networks, by site ID. */
const NETWORKS: Record<string, (site: Site) => unknown> = {
  'harbour-hotel': harbourHotel,
  'kessler-dental': kesslerDental,
  'northside-works': northsideWorks,
  'market-street': marketStreet,
  'summer-camp': smallSite(
    { network: 'Camp', wifi: 'Summer Camp', point: 'Dining hall', switch: 'Office switch' },
    '10.71',
  ),
  'warehouse-12': warehouse,
  'town-library': smallSite(
    { network: 'Library', wifi: 'Town Library', point: 'Reading room', switch: 'Desk switch' },
    '10.72',
  ),
  'studio-solo': smallSite({ network: 'Studio', wifi: 'Studio Solo', point: 'Studio', switch: 'Switch' }, '10.73'),
  'convention-centre': conventionCentre,
};

function buildNetwork(site: Site): void {
  NETWORKS[site.id](site);
  updateCapabilities(site);
}

/** Builds the demonstration data. `isLarge` adds a site of the maximum size. */
export function createDemonstration(isLarge: boolean): Model {
  const model = new Model();
  const { accounts, sites, domains, takeovers } = model;
  for (const { email, account } of DEMONSTRATION_ACCOUNTS)
    accounts.add({ email, password: DEMONSTRATION_PASSWORD, ...account });
  accounts.find(MFA)!.authenticatorKey = newAuthenticatorKey();

  sites.add(
    site('harbour-hotel', 'Harbour Hotel', {
      countryCode: ApiCountryCode.GB,
      timezone: 'Europe/London',
      configuredLocation: { address: '12 Quay Street, Bristol, United Kingdom', latitude: 51.4495, longitude: -2.5983 },
      maintenance: pendingUpdate(),
    }),
  );
  sites.add(
    site('kessler-dental', 'Praxis Kessler', {
      countryCode: ApiCountryCode.DE,
      timezone: 'Europe/Berlin',
      // this site lacks the capability `Policies`: the user blocks applications in the settings of each network instead
      capabilities: ALL_CAPABILITIES.filter(capability => capability !== ApiSiteCapability.Policies),
      configuredLocation: { address: 'Lindenallee 8, 50667 Köln, Deutschland', latitude: 50.9384, longitude: 6.9599 },
    }),
  );
  sites.add(
    site('northside-works', 'Northside Works', {
      countryCode: ApiCountryCode.CA,
      timezone: 'America/Toronto',
      detectedLocation: { address: 'Toronto, Ontario, Canada', latitude: 43.6532, longitude: -79.3832 },
    }),
  );
  sites.add(
    site('market-street', 'Market Street Shop', {
      countryCode: ApiCountryCode.US,
      timezone: 'America/Los_Angeles',
      maintenance: { ...pendingUpdate(), startedTime: nowInSeconds() },
    }),
  );
  sites.add(
    site('summer-camp', 'Summer Camp', {
      countryCode: ApiCountryCode.FR,
      timezone: 'Europe/Paris',
      detectedLocation: { address: 'Annecy, France', latitude: 45.8992, longitude: 6.1294 },
      isOnline: false,
    }),
  );
  sites.add(
    site('warehouse-12', 'Warehouse 12', {
      countryCode: ApiCountryCode.US,
      timezone: 'America/Chicago',
      isMaintenanceMode: true,
      isWirelessOnly: true,
    }),
  );
  sites.add(
    site('town-library', 'Town Library', {
      countryCode: ApiCountryCode.US,
      timezone: 'America/New_York',
      members: [
        { email: 'it@library.example', role: ApiSiteRole.Administrator },
        { email: OWNER, role: ApiSiteRole.Viewer },
        { email: VIEWER, role: ApiSiteRole.Viewer },
      ],
    }),
  );
  sites.add(
    site('studio-solo', 'Studio Solo', {
      countryCode: ApiCountryCode.IT,
      timezone: 'Europe/Rome',
      configuredLocation: { address: 'Via dei Mille 5, 10123 Torino, Italia', latitude: 45.0625, longitude: 7.6785 },
      members: [{ email: SOLO, role: ApiSiteRole.Administrator }],
    }),
  );

  if (isLarge)
    sites.add(
      site('convention-centre', 'Convention Centre', { countryCode: ApiCountryCode.US, timezone: 'America/Denver' }),
    );
  sites.all.forEach(buildNetwork);

  for (const [email, id] of [
    [OWNER, 'takeover-request'],
    [SOLO, 'takeover-request-solo'],
  ])
    takeovers.set(email, {
      organisation: 'Northwind IT',
      requestedBy: 'provider@demo.example',
      alert: {
        id,
        type: ApiYorbAlertType.YorbTakeoverRequest,
        severity: ApiAlertSeverity.Info,
        raisedTime: hoursAgo(20),
      },
    });
  domains.add({
    id: 'harbour-group',
    name: 'Harbour Group',
    mainSiteId: 'harbour-hotel',
    connections: [
      { siteId: 'kessler-dental', since: hoursAgo(400) },
      { siteId: 'summer-camp', since: hoursAgo(400) },
    ],
    policies: [
      officePolicy(...['harbour-hotel', 'kessler-dental'].map(id => model.sites.find(id)!.network.management.id)),
    ],
  });
  return model;
}
