const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789';
/**
 * The largest multiple of the alphabet's length that fits in a byte. Only random bytes below it are used: the others
 * would make some characters more likely.
 */
const UNBIASED_LIMIT = 256 - (256 % ALPHABET.length);

export function randomText(length: number): string {
  let text = '';
  while (text.length < length) {
    for (const byte of crypto.getRandomValues(new Uint8Array(length)))
      if (byte < UNBIASED_LIMIT) text += ALPHABET[byte % ALPHABET.length];
  }
  return text.slice(0, length);
}

/** The base64url form, without padding, of the SHA-256 digest of the verifier. */
export async function codeChallengeOf(verifier: string): Promise<string> {
  const digest = await sha256(new TextEncoder().encode(verifier));
  return btoa(String.fromCharCode(...digest))
    .replaceAll('+', '-')
    .replaceAll('/', '_')
    .replace(/=+$/, '');
}

async function sha256(bytes: Uint8Array<ArrayBuffer>): Promise<Uint8Array> {
  // `crypto.subtle` is only available in secure contexts
  if (crypto.subtle) return new Uint8Array(await crypto.subtle.digest('SHA-256', bytes));
  return (await import('@noble/hashes/sha2.js')).sha256(bytes);
}
