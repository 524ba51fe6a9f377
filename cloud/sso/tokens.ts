import { createHash, createHmac, randomBytes, timingSafeEqual } from 'node:crypto';
import type { Account } from '../model/accounts';

const randomToken = () => randomBytes(32).toString('base64url');

/** Random tokens that expire, each with a value and a maximum number of uses. */
export class TokenStore<T> {
  private readonly tickets = new Map<string, { value: T; until: number; uses: number }>();

  constructor(
    private readonly seconds = Infinity,
    private readonly uses = Infinity,
  ) {}

  issue(value: T): string {
    const token = randomToken();
    this.tickets.set(token, { value, until: Date.now() + this.seconds * 1000, uses: this.uses });
    return token;
  }

  /** Returns the value of the token if it is still valid. Each call counts as one use of the token. */
  redeem(token: string | undefined): T | undefined {
    const ticket = this.tickets.get(token ?? '');
    if (!ticket) return undefined;
    ticket.uses--;
    if (ticket.uses <= 0) this.tickets.delete(token!);
    return ticket.until > Date.now() ? ticket.value : undefined;
  }

  revoke(matches: (value: T, token: string) => boolean): void {
    for (const [token, { value }] of this.tickets) if (matches(value, token)) this.tickets.delete(token);
  }
}

/** Issues and verifies signed access tokens (JWT). */
export class AccessTokens {
  private readonly key = randomBytes(32);

  issue(account: Account, seconds: number): string {
    const now = Math.floor(Date.now() / 1000);
    const claims = {
      iat: now,
      exp: now + seconds,
      sub: account.id,
      email: account.email,
      isMfaEnabled: !!account.authenticatorKey,
      ...(account.recoveryEmail ? { recoveryMail: account.recoveryEmail } : {}),
    };
    const content = `${encode({ alg: 'HS256', typ: 'JWT' })}.${encode(claims)}`;
    return `${content}.${this.sign(content)}`;
  }

  /** Returns the user's e-mail address if the token is valid and hasn't expired. */
  verify(token: string): string | undefined {
    const [header, claims, signature, ...rest] = token.split('.');
    if (!signature || rest.length || !areEqual(signature, this.sign(`${header}.${claims}`))) return undefined;
    const { exp, email } = JSON.parse(Buffer.from(claims, 'base64url').toString());
    return exp * 1000 > Date.now() ? email : undefined;
  }

  private sign(content: string): string {
    return createHmac('sha256', this.key).update(content).digest('base64url');
  }
}

/** Returns the challenge of a code verifier (PKCE, S256). */
export const challengeOf = (verifier: string) => createHash('sha256').update(verifier).digest('base64url');

export function areEqual(one: string, other: string): boolean {
  const [a, b] = [Buffer.from(one), Buffer.from(other)];
  return a.length === b.length && timingSafeEqual(a, b);
}

const encode = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');
