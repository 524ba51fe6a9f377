/** IDs, names and types, which every version of the service sends. The function `sparse` keeps them. */
const ID_FIELDS = /^(id|name|model|type|kind|ssid|macAddress|portNumber|trunkNumber)$|(Id|Ids|Name|Type)$/;

/**
 * Paths whose responses `sparse` doesn't change: without permissions and capabilities, the application can't open any
 * screen.
 */
const COMPLETE_PATHS = /\/sites\/[^/]+(\/(capabilities|permissions)?)?$/;

/**
 * Simulates another version of the service: removes most fields from the response and replaces enum values by an
 * unknown value. Keeps IDs, names and types.
 */
export const sparse = (path: string, response: unknown) =>
  /\/sites\//.test(path) && !COMPLETE_PATHS.test(path) ? strip(response) : response;

function strip(value: unknown, key = ''): unknown {
  if (ID_FIELDS.test(key)) return value;
  if (Array.isArray(value)) return value.map(one => strip(one)).filter(one => one !== undefined);
  if (value && typeof value === 'object')
    return Object.fromEntries(Object.entries(value).map(([name, one]) => [name, strip(one, name)]));
  // Replace enum values, and remove everything else. A string is probably an enum value if it isn't an address, a time
  // or a version.
  return typeof value === 'string' && !/[:/]|^\d+\.\d+\./.test(value) ? 'unknown-value' : undefined;
}
