/**
 * Removes `null` from all lists of objects in a response. In other lists `null` is a value, such as a gap in a chart.
 */
export function dropNullEntries(reply: unknown) {
  if (typeof reply !== 'object' || reply === null) return;
  if (Array.isArray(reply) && reply.includes(null)) {
    const entries = (reply as unknown[]).filter(entry => entry !== null);
    if (entries.some(entry => typeof entry === 'object')) reply.splice(0, reply.length, ...entries);
  }
  for (const part of Object.values(reply)) dropNullEntries(part);
}
