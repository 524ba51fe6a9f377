import type { SettingsParams } from '@common/backend/config.service';

/** What a build settles. `environment.phone.ts` takes the place of `environment.ts` in the phone build. */
export interface BuildEnvironment extends Omit<SettingsParams, 'ssoAdminToken'> {
  production: boolean;
  /** The brand. */
  whiteLabellingName: string;
  /** A JSON file with `administrativeToken`, laid beside the build: it may not stand in the source. */
  secretsUrl: string;
}
