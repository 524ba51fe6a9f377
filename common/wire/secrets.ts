/** Keys that the service accepts but never returns. If a request omits one, the stored value is kept. */
export const SECRETS: readonly string[] = ['sharedSecret', 'pppoePassword'];
