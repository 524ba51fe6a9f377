/** Fields by which a record is told from others; the service never leaves them out. */
const TELLING = /^(id|name|model|type|kind|ssid|macAddress|portNumber|trunkNumber)$|(Id|Ids|Name|Type)$/;

/** What a person may do and what the site supports still comes whole, or there would be nothing to open. */
const WHOLE = /\/sites\/[^/]+(\/(capabilities|permissions)?)?$/;

/** For the worst that an older or newer service could send: identifiers, names and types, and elsewhere words that nobody knows. */
export const sparse = (path: string, reply: unknown) =>
  /\/sites\//.test(path) && !WHOLE.test(path) ? strip(reply) : reply;

function strip(value: unknown, key = ''): unknown {
  if (TELLING.test(key)) return value;
  if (Array.isArray(value)) return value.map(one => strip(one)).filter(one => one !== undefined);
  if (value && typeof value === 'object')
    return Object.fromEntries(Object.entries(value).map(([name, one]) => [name, strip(one, name)]));
  // Addresses, times and versions are left out; words become one that nobody knows.
  return typeof value === 'string' && !/[:/]|^\d+\.\d+\./.test(value) ? 'unheard-of' : undefined;
}
