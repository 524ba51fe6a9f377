import { createHash, createHmac, randomBytes, timingSafeEqual } from 'node:crypto';
import type { Account } from '../model/accounts';

const randomToken = () => randomBytes(32).toString('base64url');

/** Tokens that each stand for something, for a while, and as often as they may be used. */
export class Tickets<T> {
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

  /** What the token stands for, if it still does; counts as one use. */
  take(token: string | undefined): T | undefined {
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

/** Signed statements of who is signed in, until when. */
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

  /** The e-mail of who holds a token that is ours and has not expired. */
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

/** The challenge that belongs to a verifier (PKCE, S256). */
export const challengeOf = (verifier: string) => createHash('sha256').update(verifier).digest('base64url');

export function areEqual(one: string, other: string): boolean {
  const [a, b] = [Buffer.from(one), Buffer.from(other)];
  return a.length === b.length && timingSafeEqual(a, b);
}

const encode = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');
