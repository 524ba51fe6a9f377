import type { FastifyInstance, FastifyRequest } from 'fastify';
import Type from 'typebox';
import type { Cloud } from '../cloud';
import { validate } from '../validation';
import { badRequest } from '../http-error';
import { challengeOf } from './tokens';

const Credentials = Type.Object({
  username: Type.String(),
  password: Type.String(),
  otp: Type.Optional(Type.String()),
});

const Authorization = Type.Object({
  client_id: Type.String(),
  redirect_uri: Type.String(),
  response_type: Type.Literal('code'),
  scope: Type.Literal('profile openid'),
  state: Type.String({ pattern: '^[A-Za-z0-9]{32}$' }),
  code_challenge_method: Type.Literal('S256'),
  code_challenge: Type.String({ pattern: '^[\\w-]{43}$' }),
  sessionToken: Type.String(),
});

const TokenRequest = Type.Union([
  Type.Object({
    grant_type: Type.Literal('authorization_code'),
    client_id: Type.String(),
    redirect_uri: Type.String(),
    code: Type.String(),
    code_verifier: Type.String({ pattern: '^[\\w.~-]{43,128}$' }),
  }),
  Type.Object({ grant_type: Type.Literal('refresh_token'), client_id: Type.String(), refresh_token: Type.String() }),
]);

const Revocation = Type.Object({ client_id: Type.String(), token: Type.String() });

/**
 * Registers the endpoints of the authorisation code flow with PKCE. The application exchanges the user's credentials
 * for a session token, the session token for a code, and the code for an access and a refresh token.
 */
export function signOn(app: FastifyInstance, cloud: Cloud): void {
  const { addresses } = cloud;

  app.post('/kwz/api/v1/mfa/validate/full', request => {
    const { username, password, otp } = validate(Credentials, request.body);
    return { access_token: cloud.signOn.sessions.issue(cloud.credentials.signIn(username, password, otp).email) };
  });

  app.get('/as/authorization.oauth2', (request, reply) => {
    const query = validate(Authorization, request.query);
    // don't redirect to an unregistered address: the link could lead users to a malicious site
    if (query.client_id !== addresses().clientId || query.redirect_uri !== addresses().ssoRedirectUrl)
      throw badRequest('Unknown client or redirect URL');
    const email = cloud.signOn.sessions.redeem(query.sessionToken);
    if (!email) return reply.redirect(`${query.redirect_uri}?error=access_denied&state=${query.state}`);
    const code = cloud.signOn.codes.issue({ email, redirectUri: query.redirect_uri, challenge: query.code_challenge });
    return reply.redirect(`${query.redirect_uri}?code=${code}&state=${query.state}`);
  });

  app.post('/as/token.oauth2', request => {
    const body = validate(TokenRequest, request.body);
    if (body.client_id !== addresses().clientId) throw invalidGrant('Unknown client');
    return body.grant_type === 'refresh_token'
      ? refresh(body.refresh_token)
      : redeem(body.code, body.redirect_uri, body.code_verifier);
  });

  app.post('/as/revoke_token.oauth2', request => {
    const { token } = validate(Revocation, request.body);
    cloud.signOn.refreshTokens.revoke((_, one) => one === token);
    return {};
  });

  function redeem(code: string, redirectUri: string, verifier: string): object {
    const grant = cloud.signOn.codes.redeem(code);
    if (!grant) {
      // a code that is used twice may have been stolen: revoke the tokens that were issued for it
      cloud.signOn.refreshTokens.revoke(token => token.code === code);
      throw invalidGrant('The code is unknown, used or expired');
    }
    if (grant.redirectUri !== redirectUri || grant.challenge !== challengeOf(verifier))
      throw invalidGrant('The code was issued for another client');
    return {
      access_token: accessTokenFor(grant.email),
      refresh_token: cloud.signOn.refreshTokens.issue({ email: grant.email, code }),
    };
  }

  function refresh(token: string): object {
    const stored = cloud.signOn.refreshTokens.redeem(token);
    if (!stored) throw invalidGrant('The refresh token is unknown or revoked');
    return { access_token: accessTokenFor(stored.email) };
  }

  function accessTokenFor(email: string): string {
    const account = cloud.model.accounts.find(email);
    if (!account) throw invalidGrant('The account was deleted');
    return cloud.accessTokens.issue(account, cloud.settings.accessTokenSeconds);
  }
}

const invalidGrant = (description: string) =>
  badRequest(description, { error: 'invalid_grant', error_description: description });

export const bearerOf = (request: FastifyRequest) => /^Bearer (.+)$/.exec(request.headers.authorization ?? '')?.[1];
