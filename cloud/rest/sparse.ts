/** Fields that identify a record: every version of the service sends them. */
const ID_FIELDS = /^(id|name|model|type|kind|ssid|macAddress|portNumber|trunkNumber)$|(Id|Ids|Name|Type)$/;

/** Responses that stay complete: without permissions and capabilities the application can't open any screen. */
const COMPLETE_PATHS = /\/sites\/[^/]+(\/(capabilities|permissions)?)?$/;

/**
 * Simulates another version of the service, which sends few fields and unknown enum values. IDs, names and types
 * remain.
 */
export const sparse = (path: string, response: unknown) =>
  /\/sites\//.test(path) && !COMPLETE_PATHS.test(path) ? strip(response) : response;

function strip(value: unknown, key = ''): unknown {
  if (ID_FIELDS.test(key)) return value;
  if (Array.isArray(value)) return value.map(one => strip(one)).filter(one => one !== undefined);
  if (value && typeof value === 'object')
    return Object.fromEntries(Object.entries(value).map(([name, one]) => [name, strip(one, name)]));
  // the remaining strings are probably enum values: replace them; remove addresses, times, versions, numbers and flags
  return typeof value === 'string' && !/[:/]|^\d+\.\d+\./.test(value) ? 'unknown-value' : undefined;
}
