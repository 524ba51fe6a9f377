/*
 * Exercises account creation, password changes and two-step verification over HTTP against one
 * test cloud, which is started once and reset before each test. The helpers follow the user's
 * path: `post` obtains a session token and sends a request, `openLink` follows the link in a mail,
 * and `signIn` shows whether the change took effect. Mails are read from the cloud's outbox by
 * index, so each test counts on the reset before it.
 */
import { DEMONSTRATION_PASSWORD } from '../model/demonstration';
import { startTestCloud } from '../testing';

describe('account service', () => {
  let service: Awaited<ReturnType<typeof startTestCloud>>;
  beforeAll(async () => void (service = await startTestCloud()));
  beforeEach(() => service.cloud.reset());
  afterAll(() => service.stop());

  // Without an `otp`, the spread adds nothing, so the field is absent from the form.
  const signIn = (username: string, password: string, otp?: string) =>
    service.form('/kwz/api/v1/mfa/validate/full', { username, password, ...(otp && { otp }) });

  // Obtains a new session token for each request, so that no test depends on how often one token
  // can be used.
  async function post(path: string, body: object) {
    const { sessionToken } = (
      await service.sso('/kwz/api/v1/session_token', {
        headers: { Authorization: `Bearer ${service.cloud.settings.administrativeToken}` },
      })
    ).body;
    return service.sso(path, {
      method: 'POST',
      body: JSON.stringify(body),
      headers: { Authorization: `Bearer ${sessionToken}` },
    });
  }

  // The default password passes the strength check: 15 characters, with both cases, a digit and
  // hyphens. Tests vary only the address and the password.
  const newAccount = (userName: string, password = 'A-Good-Secret-1') => ({
    schemas: ['urn:ietf:params:scim:schemas:core:2.0:User'],
    userName,
    password,
    preferredLanguage: 'fr-ca',
    emails: [{ value: userName, type: 'work' }],
    addresses: [{ country: 'CA', type: 'work' }],
    marketing: { email: true },
  });

  // `service.sso` takes a path, so the origin is cut from the absolute link in the mail.
  const openLink = (index = 0) =>
    service.sso(service.cloud.outbox.mails[index].link!.replace(service.cloud.addresses().ssoFqdn, ''));

  it('creates an account that the link in the e-mail activates', async () => {
    const account = newAccount('first@new.example');
    expect((await post('/kwz/api/v1/scim', account)).status).toBe(200);
    // The account isn't active yet, so repeating the request succeeds and sends a second mail
    // instead of reporting a duplicate.
    expect((await post('/kwz/api/v1/scim', account)).status).toBe(200);
    expect(service.cloud.outbox.mails).toHaveLength(2);
    // This refusal comes after the password check, so it also shows that the password was stored.
    expect((await signIn(account.userName, account.password)).body.error_description).toContain('disabled');
    await openLink();
    expect((await signIn(account.userName, account.password)).status).toBe(200);
    // The language was sent as `fr-ca` and is stored as `fr`, the result of the fallback in
    // `languageOf`.
    expect(service.cloud.model.accounts.find(account.userName)).toMatchObject({
      countryCode: 'CA',
      preferredLanguage: 'fr',
      promotionalOffersEmailEnabled: true,
    });
  });

  it('refuses an address in use, a weak password and a missing session token', async () => {
    expect(await post('/kwz/api/v1/scim', newAccount('owner@demo.example'))).toMatchObject({
      status: 400,
      body: { response: { scimType: 'uniqueness' } },
    });
    expect(await post('/kwz/api/v1/scim', newAccount('second@new.example', 'simple'))).toMatchObject({
      status: 400,
      body: { code: 18 },
    });
    // The body is valid, so the 401 can only come from the absent session token.
    expect(
      (await service.sso('/kwz/api/v1/scim', { method: 'POST', body: JSON.stringify(newAccount('third@new.example')) }))
        .status,
    ).toBe(401);
    expect(
      (await service.sso('/kwz/api/v1/session_token', { headers: { Authorization: 'Bearer guessed' } })).status,
    ).toBe(401);
  });

  it('resets a forgotten password with a link that works once', async () => {
    const requestReset = (mail: string) =>
      post('/kwz/api/v1/reset_password', { mail, redirectUri: service.cloud.addresses().passwordResetRedirectUri });
    expect((await requestReset('nobody@demo.example')).body).toEqual({ code: 32 });
    await requestReset('owner@demo.example');
    const token = /token=([\w-]+)/.exec(service.cloud.outbox.mails[0].link!)![1];
    const choose = (password: string) => service.form('/new-password', { token, password });
    // A password that is too simple must not use up the token: the next line succeeds with the
    // same one, and only the attempt after that finds it expired.
    expect((await choose('simple')).body).toContain('too simple');
    expect((await choose('Another-Secret-1')).body).toContain('has changed');
    expect((await choose('Yet-Another-Secret-1')).body).toContain('expired');
    expect((await signIn('owner@demo.example', 'Another-Secret-1')).status).toBe(200);
  });

  // One row for each refusal, in the order of the checks: wrong old password (32), unchanged
  // password (6), weak password (18).
  it.each([
    ['wrong', 'Another-Secret-1', 32],
    [DEMONSTRATION_PASSWORD, DEMONSTRATION_PASSWORD, 6],
    [DEMONSTRATION_PASSWORD, 'simple', 18],
  ])('refuses to change the password from %s to %s', async (oldPassword, newPassword, code) => {
    const reply = await service.sso('/kwz/api/v1/change_password', {
      method: 'POST',
      body: JSON.stringify({ mail: 'owner@demo.example', oldPassword, newPassword }),
    });
    expect(reply).toMatchObject({ status: 400, body: { code } });
  });

  it('turns two-step verification on and off, and accepts a recovery code', async () => {
    const enrol = () =>
      service.form('/kwz/api/v1/mfa/enroll', { username: 'owner@demo.example', password: DEMONSTRATION_PASSWORD });
    const { key } = (await enrol()).body;
    const verify = (otp: string) =>
      service.form('/kwz/api/v1/mfa/enroll/verify', {
        username: 'owner@demo.example',
        otp,
        recoveryemail: 'spare@demo.example',
      });
    // A wrong one-time password leaves the pending key in place, so the next line can still
    // confirm it without enrolling again.
    expect((await verify('000000')).body).toEqual({ error: 'invalid_otp' });
    expect((await verify(service.cloud.credentials.oneTimePasswords.current(key))).status).toBe(200);
    expect((await enrol()).body).toEqual({ error: 'enrolled' });

    const lose = (recoveryemail: string) =>
      service.form('/kwz/api/v1/mfa/lost', { username: 'owner@demo.example', recoveryemail });
    // The reply is the same for a wrong recovery address, so the test looks at the outbox for the
    // difference.
    await lose('other@demo.example');
    expect(service.cloud.outbox.mails).toHaveLength(0);
    await lose('spare@demo.example');
    const otp = /\d{6}/.exec(service.cloud.outbox.mails[0].text)![0];
    expect((await signIn('owner@demo.example', DEMONSTRATION_PASSWORD, otp)).status).toBe(200);
    // The recovery code was deleted when it was accepted, so the same sign-in now fails.
    expect((await signIn('owner@demo.example', DEMONSTRATION_PASSWORD, otp)).status).toBe(400);

    await service.api('owner@demo.example', 'PUT', '/api/users', { isMfaEnabled: false });
    // Signing in without a one-time password succeeds only if the account no longer has an
    // authenticator key.
    expect((await signIn('owner@demo.example', DEMONSTRATION_PASSWORD)).status).toBe(200);
  });
});
