import { createHmac, randomBytes } from 'node:crypto';

const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ234567';
const STEP_SECONDS = 30;

/** Returns a new key for an authenticator app: 160 bits in base 32. */
export function newAuthenticatorKey(): string {
  return [...randomBytes(32)].map(byte => ALPHABET[byte % 32]).join('');
}

/** Returns the time-based one-time password (RFC 6238): six digits that change every 30 seconds. */
export function oneTimePassword(key: string, step = currentStep()): string {
  const message = Buffer.alloc(8);
  message.writeBigUInt64BE(BigInt(step));
  const digest = createHmac('sha1', decode(key)).update(message).digest();
  const offset = digest[digest.length - 1] & 15;
  return String((digest.readUInt32BE(offset) & 0x7fffffff) % 1_000_000).padStart(6, '0');
}

export const currentStep = () => Math.floor(Date.now() / 1000 / STEP_SECONDS);

/**
 * Checks one-time passwords, and accepts each password only once. The passwords of the previous and the next 30 seconds
 * are valid as well, because the clocks of the phone and the service can differ.
 */
export class OneTimePasswords {
  private readonly lastSteps = new Map<string, number>();

  accept(key: string, password: string): boolean {
    const now = currentStep();
    const step = [now - 1, now, now + 1].find(
      one => one > this.lastStep(key) && oneTimePassword(key, one) === password,
    );
    if (step !== undefined) this.lastSteps.set(key, step);
    return step !== undefined;
  }

  /** Returns the current password or, if that has already been used, the next one. */
  current(key: string): string {
    return oneTimePassword(key, Math.max(currentStep(), this.lastStep(key) + 1));
  }

  private lastStep(key: string): number {
    return this.lastSteps.get(key) ?? 0;
  }
}

function decode(key: string): Buffer {
  const bits = [...key].map(letter => ALPHABET.indexOf(letter).toString(2).padStart(5, '0')).join('');
  return Buffer.from((bits.match(/.{8}/g) ?? []).map(byte => parseInt(byte, 2)));
}
