import { demoCloud } from '@common/wire/demo-cloud';

import type { BuildEnvironment } from './build-environment';

const { clientId, passwordResetRedirectUri, ...addresses } = demoCloud(location.port);

/** The settings of the demonstration: the simulated cloud serves both the page and its API. */
export const environment: BuildEnvironment = {
  production: true,
  whiteLabellingName: 'Vantrel',
  ...addresses,
  ssoClientId: clientId,
  ssoResetRedirectUrl: passwordResetRedirectUri,
  locale: 'en-us',
};
