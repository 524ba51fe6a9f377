/**
 * The URLs of the simulated cloud, and the data with which the application is registered there. The application's
 * default environment uses these values.
 */
export interface CloudAddresses {
  restApiUrl: string;
  healthApiUrl: string;
  ssoFqdn: string;
  ssoRedirectUrl: string;
  /** The ID under which the application is registered with the sign-on service. */
  clientId: string;
  passwordResetRedirectUri: string;
  /**
   * The URL of a JSON file with `CloudSecrets`, which is loaded on first use. It contains the secrets that must not be
   * part of the source code.
   */
  secretsUrl: string;
}

export interface CloudSecrets {
  /** Required by the sign-on service for creating accounts and resetting passwords. */
  administrativeToken: string;
}

/**
 * Returns the URLs of the simulated cloud. The host name of its sign-on service must start with "sso": the application
 * sends requests to such hosts without an access token.
 */
export function demoCloud(port: number | string): CloudAddresses {
  const origin = `http://localhost:${port}`;
  return {
    restApiUrl: origin,
    healthApiUrl: `${origin}/health`,
    ssoFqdn: `http://sso.localhost:${port}`,
    ssoRedirectUrl: `${origin}/signed-in`,
    clientId: 'vantrel-mobile',
    passwordResetRedirectUri: 'vantrel://account/callback',
    secretsUrl: `${origin}/assets/secrets.json`,
  };
}
