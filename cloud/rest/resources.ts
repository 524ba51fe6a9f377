import { access } from './access';
import { administration } from './administration';
import { alerts } from './alerts';
import { allowLists } from './allow-lists';
import { application } from './application';
import { applications } from './applications';
import { clients } from './clients';
import { configAdvisor } from './config-advisor';
import { connectivityTests } from './connectivity-tests';
import { dashboard } from './dashboard';
import { deviceDetails } from './device-details';
import { domains } from './domains';
import { events } from './events';
import { foundDevices } from './found-devices';
import { inventory } from './inventory';
import { locations } from './locations';
import { maintenance } from './maintenance';
import { networks } from './networks';
import { newSites } from './new-sites';
import { organisation } from './organisation';
import { policies } from './policies';
import type { Rest } from './rest';
import { security } from './security';
import { siteDevices } from './site-devices';
import { siteSettings } from './site-settings';
import { sites } from './sites';
import { stacks } from './stacks';
import { topology } from './topology';
import { users } from './users';
import { wans } from './wans';

/** All resources of the REST interface. */
export const RESOURCES: ((rest: Rest) => void)[] = [
  access,
  administration,
  alerts,
  allowLists,
  application,
  applications,
  clients,
  configAdvisor,
  connectivityTests,
  dashboard,
  deviceDetails,
  domains,
  events,
  foundDevices,
  inventory,
  locations,
  maintenance,
  networks,
  newSites,
  organisation,
  policies,
  security,
  siteDevices,
  siteSettings,
  sites,
  stacks,
  topology,
  users,
  wans,
];
