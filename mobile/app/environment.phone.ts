import type { BuildEnvironment } from './build-environment';

/** The settings of the phone build, which connects to the real service. */
export const environment: BuildEnvironment = {
  production: true,
  whiteLabellingName: 'Vantrel',
  restApiUrl: 'https://portal.vantrel.example',
  healthApiUrl: 'https://health.vantrel.example/status',
  ssoFqdn: 'https://sso.vantrel.example',
  ssoRedirectUrl: 'https://portal.vantrel.example',
  ssoClientId: 'vantrel-mobile',
  ssoResetRedirectUrl: 'vantrel://account/callback',
  secretsUrl: 'assets/secrets.json',
  locale: 'en-us',
};
