/** Addresses that come from outside may lead only to the application's own screens. */
export function isOwnAddress(address: string | null | undefined): address is string {
  return !!address && /^\/(?![/\\])/.test(address);
}
