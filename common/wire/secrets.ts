/**
 * The keys of secrets. The service accepts them but never returns them. If a request omits one, the stored value is
 * kept.
 */
export const SECRETS: readonly string[] = ['sharedSecret', 'pppoePassword'];
