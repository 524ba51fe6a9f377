import { version } from '../../package.json';

/** The version that people and the application store know this build by. */
export const appVersion = { version: `${version}.0`, buildVersion: '32' };
