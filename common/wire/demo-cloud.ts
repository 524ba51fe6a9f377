/** Where the simulated cloud answers and what it has registered for the application: the default environment. */
export interface CloudAddresses {
  restApiUrl: string;
  healthApiUrl: string;
  ssoFqdn: string;
  ssoRedirectUrl: string;
  /** Client that the sign-on service knows the application by. */
  clientId: string;
  passwordResetRedirectUri: string;
  /**
   * A JSON file `CloudSecrets`, read when first needed: what has to reach the application by its configuration and may
   * not stand in its source.
   */
  secretsUrl: string;
}

export interface CloudSecrets {
  /** Lets the sign-on service accept a new account or a forgotten password. */
  administrativeToken: string;
}

/** The host of the sign-on service has to begin with "sso": that tells its requests from the secured ones. */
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
