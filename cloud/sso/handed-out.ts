import { Tickets } from './tokens';

interface Grant {
  email: string;
  redirectUri: string;
  challenge: string;
}

/** What has been handed out while people sign in and stay signed in. */
export class SignOnState {
  /** Proofs of a credential check, for the one authorisation that follows it. */
  readonly sessions = new Tickets<string>(60, 1);
  readonly codes = new Tickets<Grant>(60, 1);
  /** Refresh tokens, with the code that each came from. */
  readonly refreshTokens = new Tickets<{ email: string; code: string }>();
}

/** What the account operations have handed out. */
export class AccountServiceState {
  /** Lets one account be made, or one forgotten password be reported. */
  readonly sessions = new Tickets<true>(300, 2);
  readonly confirmations = new Tickets<string>(86_400);
  readonly passwordResets = new Tickets<string>(3600);
  /** Keys that an authenticator has been given, until a one-time password proves that it holds them. */
  readonly enrolments = new Map<string, string>();
}
