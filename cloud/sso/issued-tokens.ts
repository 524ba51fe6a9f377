import { TokenStore } from './tokens';

interface Grant {
  email: string;
  redirectUri: string;
  challenge: string;
}

/** Tokens that the sign-on service has issued. */
export class SignOnState {
  /**
   * Session tokens. Each proves that the user's credentials were correct, and can be exchanged for one authorisation
   * code.
   */
  readonly sessions = new TokenStore<string>(60, 1);
  readonly codes = new TokenStore<Grant>(60, 1);
  /** Refresh tokens, with the authorisation code that each was issued for. */
  readonly refreshTokens = new TokenStore<{ email: string; code: string }>();
}

/** Tokens that the account service has issued. */
export class AccountServiceState {
  /** Session tokens for creating an account or requesting a password reset. */
  readonly sessions = new TokenStore<true>(300, 2);
  readonly confirmations = new TokenStore<string>(86_400);
  readonly passwordResets = new TokenStore<string>(3600);
  /** New authenticator keys by e-mail address, until the user confirms them with a one-time password. */
  readonly enrolments = new Map<string, string>();
}
