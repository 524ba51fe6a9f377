/** Keys of what the service takes and never tells. A write that leaves one out keeps what is stored. */
export const SECRETS: readonly string[] = ['sharedSecret', 'pppoePassword'];
