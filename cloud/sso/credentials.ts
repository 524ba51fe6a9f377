/*
 * Decides whether a user's credentials are good enough, and keeps the failures, locks and recovery
 * codes in memory. `signIn` builds on `withPassword`, which can also be called alone when the
 * password is sufficient proof. Wrong passwords and wrong one-time passwords add to the same
 * count, and reaching the limit locks the address for a time.
 */
import { randomInt } from 'node:crypto';
import type { Account, Accounts } from '../model/accounts';
import { badRequest } from '../http-error';
import type { CloudSettings } from '../settings';
import { OneTimePasswords } from './one-time-password';

const SPECIAL = /[+=^$*.[\]{}()?\-"!@#%&/\\,><':;|_~`]/;

/**
 * Only printable ASCII without spaces is allowed, so an accented letter or a space makes a
 * password unacceptable however long it is. `simple` fails for its length, and `A-Good-Secret-1`
 * passes.
 */
export function isStrongPassword(password: string): boolean {
  return (
    password.length >= 10 &&
    password.length <= 127 &&
    /^[\x21-\x7e]*$/.test(password) &&
    [/[a-z]/, /[A-Z]/, /\d/, SPECIAL].every(kind => kind.test(password))
  );
}

/** Checks passwords and one-time passwords. Locks an account for a while after too many failed attempts. */
export class Credentials {
  /**
   * Shared with enrolment, so a password used to confirm a key can't be used again to sign in.
   */
  readonly oneTimePasswords = new OneTimePasswords();
  /**
   * Keys are lower-case addresses, so changing the case doesn't start a new count. Addresses
   * without an account get entries too.
   */
  private readonly failures = new Map<string, { count: number; lockedUntil: number }>();
  private readonly recoveryCodes = new Map<string, { code: string; until: number }>();

  constructor(
    private readonly accounts: Accounts,
    private readonly settings: CloudSettings,
  ) {}

  isLocked(email: string): boolean {
    // A lock ends by itself once its time has passed. No entry counts as never locked.
    return (this.failures.get(email.toLowerCase())?.lockedUntil ?? 0) > Date.now();
  }

  lock(email: string, seconds: number): void {
    // The count restarts at 0, so the user has the full number of attempts after the lock.
    this.failures.set(email.toLowerCase(), { count: 0, lockedUntil: Date.now() + seconds * 1000 });
  }

  /** Checks all credentials. The application relies on the words "locked", "disabled" and "OTP" in errors. */
  signIn(email: string, password: string, otp?: string): Account {
    const account = this.withPassword(email, password);
    if (!account.isActivated) throw refusal('The account is disabled until its e-mail address is confirmed');
    if (account.authenticatorKey) {
      // Not counted as a failure, so the application can try without an OTP first and then ask for
      // it.
      if (!otp) throw refusal('An OTP is required');
      if (!this.acceptsOneTimePassword(account, otp)) {
        this.countFailure(email);
        throw refusal('The OTP is invalid');
      }
    }
    this.failures.delete(account.email);
    return account;
  }

  withPassword(email: string, password: string): Account {
    if (this.isLocked(email)) throw refusal('The account is locked after too many attempts');
    const account = this.accounts.find(email);
    if (account && this.accounts.hasPassword(account, password)) return account;
    // An unknown address is counted and answered exactly like a wrong password.
    this.countFailure(email);
    throw refusal('Wrong user name or password');
  }

  /** Returns a one-time password for a user who lost the authenticator. The caller sends it to the recovery address. */
  issueRecoveryCode(account: Account): string {
    // Padding keeps six digits: 42 becomes `000042`.
    const code = String(randomInt(1_000_000)).padStart(6, '0');
    // Valid for ten minutes. A new code replaces the previous one.
    this.recoveryCodes.set(account.email, { code, until: Date.now() + 600_000 });
    return code;
  }

  private acceptsOneTimePassword(account: Account, otp: string): boolean {
    const recovery = this.recoveryCodes.get(account.email);
    // `delete` returns true for an existing entry, so this both accepts the code and uses it up.
    // Otherwise the authenticator's password is tried.
    if (recovery?.code === otp && recovery.until > Date.now()) return this.recoveryCodes.delete(account.email);
    return this.oneTimePasswords.accept(account.authenticatorKey!, otp);
  }

  private countFailure(email: string): void {
    const { signInAttempts, lockSeconds } = this.settings;
    // With a limit of 5, failures one to four store their count and the fifth locks.
    const count = (this.failures.get(email.toLowerCase())?.count ?? 0) + 1;
    if (count >= signInAttempts) this.lock(email, lockSeconds);
    else this.failures.set(email.toLowerCase(), { count, lockedUntil: 0 });
  }
}

const refusal = (description: string) =>
  badRequest(description, { error: 'invalid_credentials', error_description: description });
