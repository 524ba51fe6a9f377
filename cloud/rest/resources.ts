import { access } from './access';
import { alerts } from './alerts';
import { application } from './application';
import type { Rest } from './rest';
import { sites } from './sites';
import { users } from './users';

/** Every group of resources that the cloud service offers. */
export const RESOURCES: ((rest: Rest) => void)[] = [
  access,
  alerts,
  application,
  sites,
  users,
];
