import { access } from './access';
import { administration } from './administration';
import { alerts } from './alerts';
import { application } from './application';
import { domains } from './domains';
import { locations } from './locations';
import { maintenance } from './maintenance';
import { organisation } from './organisation';
import type { Rest } from './rest';
import { sites } from './sites';
import { users } from './users';

/** Every group of resources that the cloud service offers. */
export const RESOURCES: ((rest: Rest) => void)[] = [
  access,
  administration,
  alerts,
  application,
  domains,
  locations,
  maintenance,
  organisation,
  sites,
  users,
];
