/** Whether a URL is a path within the application. Check URLs from outside with it before navigating to them. */
export function isInternalPath(address: string | null | undefined): address is string {
  return !!address && /^\/(?![/\\])/.test(address);
}
