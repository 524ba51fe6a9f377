import { demoCloud } from '@common/wire/demo-cloud';

import type { BuildEnvironment } from './build-environment';

const { clientId, passwordResetRedirectUri, ...addresses } = demoCloud(location.port);

/** The demonstration: the page comes from the simulated cloud that it talks to. */
export const environment: BuildEnvironment = {
  production: true,
  whiteLabellingName: 'Vantrel',
  ...addresses,
  ssoClientId: clientId,
  ssoResetRedirectUrl: passwordResetRedirectUri,
  locale: 'en-us',
};
