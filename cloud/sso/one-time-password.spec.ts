/*
 * Checks the password calculation against published vectors and the single use of each password.
 */
import { newAuthenticatorKey, oneTimePassword, OneTimePasswords } from './one-time-password';

describe('one-time passwords', () => {
  // test vectors of RFC 6238 for SHA-1, shortened to six digits
  it.each([
    [59, '287082'],
    [1111111109, '081804'],
    [1234567890, '005924'],
    [20000000000, '353130'],
  ])('returns at second %i the password %s', (second, password) => {
    // The function takes a 30-second step, not a second: second 59 is in step 1.
    expect(oneTimePassword('GEZDGNBVGY3TQOJQGEZDGNBVGY3TQOJQ', Math.floor(second / 30))).toBe(password);
  });

  it('accepts each password once', () => {
    const [passwords, key] = [new OneTimePasswords(), newAuthenticatorKey()];
    const first = passwords.current(key);
    expect(passwords.accept(key, first)).toBe(true);
    expect(passwords.accept(key, first)).toBe(false);
    // After `first` is used, `current` returns the next step's password, which is accepted ahead
    // of time.
    expect(passwords.accept(key, passwords.current(key))).toBe(true);
    expect(passwords.accept(newAuthenticatorKey(), first)).toBe(false);
  });
});
