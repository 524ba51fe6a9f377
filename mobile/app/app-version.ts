import { version } from '../../package.json';

/** The version that users and the app stores see. */
export const appVersion = { version: `${version}.0`, buildVersion: '32' };
