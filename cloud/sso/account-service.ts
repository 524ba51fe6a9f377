/*
 * Handles account creation, password changes and two-step verification for users who may not be
 * signed in. Creating an account or requesting a reset takes two steps: the administrative token
 * buys a session token, which then accompanies the request. Both send a mail whose link carries a
 * token for the account's address, and the `/confirm` and `/new-password` pages redeem it. The
 * other endpoints need no session token. A new authenticator key waits in `enrolments` and reaches
 * the account only after a one-time password has proved that the user's device holds it.
 */
import type { FastifyInstance } from 'fastify';
import Type from 'typebox';
import { ApiLanguage } from '@common/wire/application';
import { ApiCountryCode } from '@common/wire/countries';
import { memberOf } from '@common/wire/member-of';
import { validate, oneOf } from '../validation';
import type { Cloud } from '../cloud';
import type { Account } from '../model/accounts';
import { badRequest, unauthorized } from '../http-error';
import { isStrongPassword } from './credentials';
import { newAuthenticatorKey } from './one-time-password';
import { bearerOf } from './sign-on';
import { areEqual } from './tokens';

/**
 * Exactly one address is required, because the handlers read `addresses[0]` without checking the
 * length.
 */
const Addresses = Type.Array(Type.Object({ country: oneOf(ApiCountryCode), type: Type.Literal('work') }), {
  minItems: 1,
  maxItems: 1,
});
const Marketing = Type.Object({ email: Type.Boolean() });

/**
 * `userName` becomes the e-mail address of the account, under which it is looked up later.
 */
const NewAccount = Type.Object({
  schemas: Type.Array(Type.Literal('urn:ietf:params:scim:schemas:core:2.0:User'), { minItems: 1 }),
  userName: Type.String({ minLength: 3, maxLength: 100 }),
  password: Type.String(),
  preferredLanguage: Type.String(),
  emails: Type.Array(Type.Object({ value: Type.String(), type: Type.Literal('work') }), { minItems: 1 }),
  addresses: Addresses,
  marketing: Marketing,
});
const LostPassword = Type.Object({ mail: Type.String(), redirectUri: Type.String() });
/**
 * The optional fields are preferences that can be changed along with the password. A field that is
 * left out keeps its stored value.
 */
const ChangePassword = Type.Object({
  mail: Type.String(),
  oldPassword: Type.String(),
  newPassword: Type.String(),
  marketing: Type.Optional(Marketing),
  preferredLanguage: Type.Optional(Type.String()),
  addresses: Type.Optional(Addresses),
});
const Enrolment = Type.Object({ username: Type.String(), password: Type.String() });
const Verification = Type.Object({ username: Type.String(), otp: Type.String(), recoveryemail: Type.String() });
const LostAuthenticator = Type.Object({ username: Type.String(), recoveryemail: Type.String() });

/** Registers the endpoints for creating accounts, for changing passwords and for two-step verification. */
export function accountService(app: FastifyInstance, cloud: Cloud): void {
  app.get('/kwz/api/v1/session_token', request => {
    if (!areEqual(bearerOf(request) ?? '', cloud.settings.administrativeToken))
      throw unauthorized('Wrong administrative token');
    // The session token stands for the value `true` only: it isn't tied to an address or an
    // account.
    return { sessionToken: cloud.accountService.sessions.issue(true) };
  });

  app.post('/kwz/api/v1/scim', request => {
    // Comes before validation, so a request without a valid session token gets a 401 whatever its
    // body contains.
    requireSession(bearerOf(request));
    const body = validate(NewAccount, request.body);
    const existing = cloud.model.accounts.find(body.userName);
    // Only an activated account counts as a duplicate. For one that still awaits confirmation, the
    // request just sends another mail: the stored password and preferences stay, and the password
    // in the body is neither checked nor used.
    if (existing?.isActivated) throw badRequest('The address is in use', { response: { scimType: 'uniqueness' } });
    if (!existing && !isStrongPassword(body.password)) throw badRequest('The password is too simple', { code: 18 });
    const account =
      existing ??
      cloud.model.accounts.add({
        email: body.userName,
        password: body.password,
        isActivated: false,
        countryCode: body.addresses[0].country,
        preferredLanguage: languageOf(body.preferredLanguage),
        promotionalOffersEmailEnabled: body.marketing.email,
      });
    // The token stands for the stored address, with which `/confirm` finds the account again.
    const link = `${cloud.addresses().ssoFqdn}/confirm?token=${cloud.accountService.confirmations.issue(account.email)}`;
    cloud.outbox.send(
      account.email,
      'Confirm your e-mail address',
      'Welcome to Vantrel. Open this link to activate your account.',
      link,
    );
    return {};
  });

  app.post('/kwz/api/v1/reset_password', request => {
    requireSession(bearerOf(request));
    const { mail, redirectUri } = validate(LostPassword, request.body);
    // The URL must match exactly, but it is only checked: the link in the mail leads to this
    // service's own `/new-password` page.
    if (redirectUri !== cloud.addresses().passwordResetRedirectUri) throw badRequest('Unknown redirect URL');
    const account = cloud.model.accounts.find(mail);
    if (!account) throw badRequest('Unknown address', { code: 32 });
    const link = `${cloud.addresses().ssoFqdn}/new-password?token=${cloud.accountService.passwordResets.issue(account.email)}`;
    cloud.outbox.send(
      account.email,
      'Choose a new password',
      'Open this link to choose a new password. It works for an hour.',
      link,
    );
    return {};
  });

  // The old password authorises this request, in place of a session token. All checks precede the
  // first change, so a refused request leaves the password and preferences as they were.
  app.post('/kwz/api/v1/change_password', request => {
    const body = validate(ChangePassword, request.body);
    const account = withCurrentPassword(body.mail, body.oldPassword);
    // Comes before the strength check, so changing `simple` to `simple` returns 6, not 18.
    if (body.newPassword === body.oldPassword) throw badRequest('The new password is the current one', { code: 6 });
    if (!isStrongPassword(body.newPassword)) throw badRequest('The password is too simple', { code: 18 });
    cloud.model.accounts.setPassword(account, body.newPassword);
    // Tests for the object, not for its value, so `{ email: false }` does turn the offers off.
    if (body.marketing) account.promotionalOffersEmailEnabled = body.marketing.email;
    if (body.preferredLanguage) account.preferredLanguage = languageOf(body.preferredLanguage);
    if (body.addresses) account.countryCode = body.addresses[0].country;
    return {};
  });

  app.post('/kwz/api/v1/mfa/enroll', request => {
    const { username, password } = validate(Enrolment, request.body);
    // Wrong passwords count towards the lock here as they do when signing in.
    const account = cloud.credentials.withPassword(username, password);
    if (account.authenticatorKey) throw badRequest('Two-step verification is already on', { error: 'enrolled' });
    const key = newAuthenticatorKey();
    // Enrolling again before verification replaces the pending key, so an authenticator that was
    // given the earlier key can no longer confirm it.
    cloud.accountService.enrolments.set(account.email, key);
    return { key };
  });

  app.post('/kwz/api/v1/mfa/enroll/verify', request => {
    const { username, otp, recoveryemail } = validate(Verification, request.body);
    const account = cloud.model.accounts.find(username);
    // An unknown user, a user without a pending key and a wrong one-time password all end in the
    // same `invalid_otp` error.
    const key = account && cloud.accountService.enrolments.get(account.email);
    if (!key || !cloud.credentials.oneTimePasswords.accept(key, otp))
      throw badRequest('Wrong one-time password', { error: 'invalid_otp' });
    // From here on, signing in requires a one-time password. The one just accepted is already
    // marked as used for this key, so the first sign-in needs a later one.
    account.authenticatorKey = key;
    account.recoveryEmail = recoveryemail;
    cloud.accountService.enrolments.delete(account.email);
    return {};
  });

  // The mailed code replaces only the one-time password: the user still needs the account's
  // password to sign in.
  app.post('/kwz/api/v1/mfa/lost', request => {
    const { username, recoveryemail } = validate(LostAuthenticator, request.body);
    const account = cloud.model.accounts.find(username);
    // the same response for all addresses: it must not reveal which accounts exist
    if (account?.authenticatorKey && account.recoveryEmail?.toLowerCase() === recoveryemail.toLowerCase())
      cloud.outbox.send(
        recoveryemail,
        'Your one-time password',
        `Sign in with this one-time password: ${cloud.credentials.issueRecoveryCode(account)}`,
      );
    return {};
  });

  // Turns each refusal, including that of a locked account, into code 32, because this endpoint
  // reports its errors as numbers rather than with the `error_description` that signing in uses.
  function withCurrentPassword(email: string, password: string): Account {
    try {
      return cloud.credentials.withPassword(email, password);
    } catch {
      throw badRequest('Wrong address or password', { code: 32 });
    }
  }

  function requireSession(token: string | undefined): void {
    if (!cloud.accountService.sessions.redeem(token)) throw unauthorized('The session token is unknown or expired');
  }
}

/**
 * Tries the whole locale, then its first two letters, then falls back to English. If `fr-ca` isn't
 * a supported language, `fr-CA` becomes `fr`.
 */
const languageOf = (locale: string) =>
  memberOf(ApiLanguage, locale.toLowerCase()) ??
  memberOf(ApiLanguage, locale.slice(0, 2).toLowerCase()) ??
  ApiLanguage.En;
