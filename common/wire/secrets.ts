/**
 * The keys of secrets. The service accepts secrets but never returns them. If a request omits a secret, the service
 * keeps the stored value.
 */
export const SECRETS: readonly string[] = ['sharedSecret', 'pppoePassword'];
