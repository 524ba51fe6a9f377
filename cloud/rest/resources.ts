import { access } from './access';
import { administration } from './administration';
import { alerts } from './alerts';
import { application } from './application';
import { dashboard } from './dashboard';
import { domains } from './domains';
import { inventory } from './inventory';
import { locations } from './locations';
import { maintenance } from './maintenance';
import { organisation } from './organisation';
import type { Rest } from './rest';
import { sites } from './sites';
import { stacks } from './stacks';
import { topology } from './topology';
import { users } from './users';

/** Every group of resources that the cloud service offers. */
export const RESOURCES: ((rest: Rest) => void)[] = [
  access,
  administration,
  alerts,
  application,
  dashboard,
  domains,
  inventory,
  locations,
  maintenance,
  organisation,
  sites,
  stacks,
  topology,
  users,
];
