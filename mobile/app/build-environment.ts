import type { SettingsParams } from '@common/backend/config.service';

/** The settings of a build. The phone build replaces `environment.ts` with `environment.phone.ts`. */
export interface BuildEnvironment extends Omit<SettingsParams, 'ssoAdminToken'> {
  production: boolean;
  /** The name of the brand. */
  whiteLabellingName: string;
  /**
   * The URL of a JSON file that contains `administrativeToken`. The file is deployed next to the build, because the
   * token must not be in the source code.
   */
  secretsUrl: string;
}
