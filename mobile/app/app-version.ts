/** The version that people and the application store know this build by. */
export const appVersion = { version: '3.2.1.0', buildVersion: '32' };
