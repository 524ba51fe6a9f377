/*
 * Checks the enums of the wire format as a whole instead of one by one. All exports of the listed
 * modules are merged, those with the prefix `Api` are kept, and each enum becomes a test case of
 * its own. The last test covers the lookup with `memberOf`. A new module is only checked once it
 * is imported and added to the list.
 */
import * as access from './access';
import * as application from './application';
import * as clients from './clients';
import * as countries from './countries';
import * as devices from './devices';
import * as events from './events';
import * as health from './health';
import { memberOf } from './member-of';
import * as networks from './networks';
import * as policies from './policies';
import * as ports from './ports';
import * as radios from './radios';
import * as security from './security';
import * as sites from './sites';

/**
 * The filter drops exports that aren't enums, such as the string `SWITCH_TO_LOCALLY_MANAGED`.
 * Types don't exist at run time and need no filter. If two modules exported the same name, the
 * later one would replace the earlier one here.
 */
const words = Object.entries({
  ...access,
  ...application,
  ...clients,
  ...countries,
  ...devices,
  ...events,
  ...health,
  ...networks,
  ...policies,
  ...ports,
  ...radios,
  ...security,
  ...sites,
}).filter(([name]) => name.startsWith('Api')) as [string, Record<string, string>][];

/**
 * Returns the name that an enum member with this value must have, such as `Client8021XFailure` for
 * "client8021xFailure".
 */
const nameOf = (value: string) =>
  (value.match(/[a-z]+|\d+/gi) ?? [])
    .map(run => run[0].toUpperCase() + run.slice(1))
    .join('')
    .replace(/^(?=\d)/, 'Type');

it.each(words)('%s derives the names of its members from their values, which are unique', (_, members) => {
  const values = Object.values(members);
  // Both lists are in the order of declaration, so each name is compared with its own value.
  expect(Object.keys(members)).toEqual(values.map(nameOf));
  // A set drops duplicates, so its size is smaller if two members share a value.
  expect(new Set(values).size).toBe(values.length);
});

it.each([
  ['ios', application.ApiClientPlatform.Ios],
  ['Ios', undefined],
  ['', undefined],
  [undefined, undefined],
])('finds the member of %j only by its exact value', (value, expected) => {
  expect(memberOf(application.ApiClientPlatform, value)).toBe(expected);
});
