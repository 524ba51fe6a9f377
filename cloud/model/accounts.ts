import { randomBytes, randomUUID, scryptSync, timingSafeEqual } from 'node:crypto';
import { ApiLanguage, ApiThemingMode } from '@common/wire/application';
import { ApiCountryCode } from '@common/wire/countries';

/** Settings that the user can change with `PUT users`. */
export interface Preferences {
  countryCode: ApiCountryCode;
  preferredLanguage: ApiLanguage;
  themingMode: ApiThemingMode;
  notificationSettings: Record<string, boolean>;
}

export interface Account extends Preferences {
  readonly id: string;
  readonly email: string;
  /** False until the user confirms the e-mail address. */
  isActivated: boolean;
  /** Secret of the authenticator app; undefined without two-step verification. */
  authenticatorKey?: string;
  recoveryEmail?: string;
  promotionalOffersEmailEnabled: boolean;
  /** ID of the organisation that the user works for. Organisations manage the sites of their customers. */
  yorbId?: string;
  yorbSingleCustomerId?: string;
  seenTours: Set<string>;
}

export type NewAccount = Partial<Omit<Account, 'id' | 'email'>> & { email: string; password: string };

const NOTIFICATION_SETTINGS = {
  notificationsOnRiseEnabled: true,
  notificationsOnClearEnabled: false,
  ...Object.fromEntries(
    ['connectionProblem', 'deviceProblem', 'deviceOverload', 'watchlist', 'newSoftware'].flatMap(kind => [
      [`${kind}MobileNotificationsEnabled`, true],
      [`${kind}EmailNotificationsEnabled`, kind === 'connectionProblem'],
    ]),
  ),
};

/** The accounts, shared by the sign-on service and the REST interface. */
export class Accounts {
  private readonly accounts = new Map<string, Account>();
  private readonly passwords = new Map<string, { salt: Buffer; hash: Buffer }>();

  find(email: string): Account | undefined {
    return this.accounts.get(email.toLowerCase());
  }

  add({ email, password, ...rest }: NewAccount): Account {
    const account: Account = {
      id: randomUUID(),
      email: email.toLowerCase(),
      isActivated: true,
      countryCode: ApiCountryCode.US,
      preferredLanguage: ApiLanguage.En,
      themingMode: ApiThemingMode.Default,
      notificationSettings: { ...NOTIFICATION_SETTINGS },
      promotionalOffersEmailEnabled: false,
      seenTours: new Set(),
      ...rest,
    };
    this.accounts.set(account.email, account);
    this.setPassword(account, password);
    return account;
  }

  remove(account: Account): void {
    this.accounts.delete(account.email);
    this.passwords.delete(account.email);
  }

  setPassword(account: Account, password: string): void {
    const salt = randomBytes(16);
    this.passwords.set(account.email, { salt, hash: digest(password, salt) });
  }

  hasPassword(account: Account, password: string): boolean {
    const stored = this.passwords.get(account.email);
    return !!stored && timingSafeEqual(stored.hash, digest(password, stored.salt));
  }
}

// a low cost factor is enough: these accounts protect nothing, and the end-to-end tests sign in often
const digest = (password: string, salt: Buffer) => scryptSync(password, salt, 32, { N: 1024 });
