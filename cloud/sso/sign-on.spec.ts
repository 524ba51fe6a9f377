/*
 * Plays the part of the application in the whole sign-on exchange against a running test cloud.
 * `check` trades credentials for a session token, `authorize` trades that for a code in a
 * redirect, and `redeem` trades the code for an access token and a refresh token. `newCode` joins
 * the first two steps for tests that start from a code. The cloud is reset before each test,
 * because the tests revoke tokens, change settings and lock accounts.
 */
import { DEMONSTRATION_PASSWORD } from '../model/demonstration';
import { startTestCloud } from '../testing';
import { challengeOf } from './tokens';

/**
 * The authorisation request carries only the challenge derived from this value. The value itself
 * is sent when the code is redeemed.
 */
const VERIFIER = 'v'.repeat(75);
/**
 * The service must return this unchanged in the redirect, which `newCode` checks.
 */
const STATE = 's'.repeat(32);

describe('sign-on', () => {
  let service: Awaited<ReturnType<typeof startTestCloud>>;
  beforeAll(async () => void (service = await startTestCloud()));
  beforeEach(() => service.cloud.reset());
  afterAll(() => service.stop());

  // On success, the `access_token` in the reply is the session token for `authorize`, not a token
  // for the API.
  const check = (username: string, password = DEMONSTRATION_PASSWORD, otp?: string) =>
    service.form('/kwz/api/v1/mfa/validate/full', { username, password, ...(otp && { otp }) });

  // `changes` is spread last, so a test can replace any one parameter of an otherwise valid
  // request.
  const authorize = (sessionToken: string, changes: Record<string, string> = {}) => {
    const { clientId, ssoRedirectUrl } = service.cloud.addresses();
    const query = {
      client_id: clientId,
      redirect_uri: ssoRedirectUrl,
      response_type: 'code',
      scope: 'profile openid',
      state: STATE,
      code_challenge_method: 'S256',
      code_challenge: challengeOf(VERIFIER),
      sessionToken,
      ...changes,
    };
    return service.sso(`/as/authorization.oauth2?${new URLSearchParams(query)}`);
  };

  const newCode = async () => {
    const { location } = await authorize((await check('owner@demo.example')).body.access_token);
    // The pattern is anchored at both ends, so an additional parameter in the redirect would fail
    // the test.
    expect(location).toMatch(new RegExp(`^${service.url}/signed-in\\?code=[\\w-]+&state=${STATE}$`));
    return /code=([\w-]+)/.exec(location!)![1];
  };

  const token = (fields: Record<string, string>) =>
    service.form('/as/token.oauth2', { client_id: service.cloud.addresses().clientId, ...fields });
  // Sends the same redirect URL as `authorize`. Passing another `verifier` simulates someone who
  // has the code but didn't start the sign-on.
  const redeem = (code: string, verifier = VERIFIER) =>
    token({
      grant_type: 'authorization_code',
      redirect_uri: service.cloud.addresses().ssoRedirectUrl,
      code,
      code_verifier: verifier,
    });

  it('issues tokens for credentials, refreshes them, and revokes them', async () => {
    const { body } = await redeem(await newCode());
    const read = (accessToken: string) =>
      service.send(`${service.url}/api/users`, { headers: { Authorization: `Bearer ${accessToken}` } });
    expect((await read(body.access_token)).body.email).toBe('owner@demo.example');
    // One added character is enough to invalidate the token.
    expect((await read(`${body.access_token}x`)).status).toBe(401);

    const refresh = () => token({ grant_type: 'refresh_token', refresh_token: body.refresh_token });
    const renewed = await refresh();
    // Refreshing returns no new refresh token, so the application must keep using the first one.
    expect(Object.keys(renewed.body)).toEqual(['access_token']);
    expect((await read(renewed.body.access_token)).status).toBe(200);

    await service.form('/as/revoke_token.oauth2', { client_id: 'vantrel-mobile', token: body.refresh_token });
    expect(await refresh()).toMatchObject({ status: 400, body: { error: 'invalid_grant' } });
  });

  it('accepts each session token and code once, and revokes the tokens of a code that is used twice', async () => {
    const session = (await check('owner@demo.example')).body.access_token;
    expect((await authorize(session)).location).toContain('?code=');
    // The first authorisation used up the session token, so this one yields no code.
    expect((await authorize(session)).location).not.toContain('code=');

    const code = await newCode();
    const { body } = await redeem(code);
    // The second use fails and also withdraws what the first one obtained: the refresh token from
    // the first reply no longer works on the next line.
    expect((await redeem(code)).status).toBe(400);
    expect((await token({ grant_type: 'refresh_token', refresh_token: body.refresh_token })).status).toBe(400);
  });

  it('refuses a wrong code verifier, and redirects only to the registered URL', async () => {
    expect(await redeem(await newCode(), 'w'.repeat(75))).toMatchObject({
      status: 400,
      body: { error: 'invalid_grant' },
    });
    const session = (await check('owner@demo.example')).body.access_token;
    // The refusal must be a plain error. A null `location` shows that the browser isn't sent to
    // the unregistered URL, not even with an error.
    expect(await authorize(session, { redirect_uri: 'https://elsewhere.example' })).toMatchObject({
      status: 400,
      location: null,
    });
  });

  it('refuses an expired access token', async () => {
    // Set before the tokens are issued. The wait of 1100 ms then just exceeds the lifetime of one
    // second.
    service.cloud.settings.accessTokenSeconds = 1;
    const { body } = await redeem(await newCode());
    await new Promise(resolve => setTimeout(resolve, 1100));
    expect(
      (await service.send(`${service.url}/api/users`, { headers: { Authorization: `Bearer ${body.access_token}` } }))
        .status,
    ).toBe(401);
  });

  it('returns the reason why it refuses credentials', async () => {
    const description = async (...args: Parameters<typeof check>) => (await check(...args)).body.error_description;
    expect(await description('owner@demo.example', 'wrong')).not.toMatch(/locked|disabled|OTP/);
    // Both replies must be identical, so that they don't tell whether an address has an account.
    expect(await description('nobody@demo.example')).toBe(await description('owner@demo.example', 'wrong'));
    expect(await description('pending@demo.example')).toContain('disabled');
    // The password is correct here, but the lock is checked first.
    expect(await description('locked@demo.example')).toContain('locked');
    // The first reply asks for an OTP and the second calls it invalid. Both must contain the word,
    // since the application looks for it.
    expect(await description('mfa@demo.example')).toMatch(/.OTP/);
    expect(await description('mfa@demo.example', DEMONSTRATION_PASSWORD, '000000')).toMatch(/.OTP/);
    // Read from the service's own object, so it takes account of passwords that were already used
    // for this key.
    const code = service.cloud.credentials.oneTimePasswords.current(
      service.cloud.model.accounts.find('mfa@demo.example')!.authenticatorKey!,
    );
    expect((await check('mfa@demo.example', DEMONSTRATION_PASSWORD, code)).status).toBe(200);

    // The last of these failures reaches the limit and locks the account, so the correct password
    // afterwards is refused as well.
    for (let attempt = 0; attempt < service.cloud.settings.signInAttempts; attempt++)
      await check('viewer@demo.example', 'wrong');
    expect(await description('viewer@demo.example')).toContain('locked');
  });
});
