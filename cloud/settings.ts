import { randomUUID } from 'node:crypto';
import type { AdvisorMood } from './model/network/advisor';

export interface CloudSettings {
  /** 0 takes a free one. */
  port: number;
  /** Folder of the built application. */
  application: string;
  /** Builds a network at the limits of what a site may hold. */
  isLarge: boolean;
  /** Lets pages reload themselves after a build. */
  hasLiveReload: boolean;
  accessTokenSeconds: number;
  signInAttempts: number;
  lockSeconds: number;
  administrativeToken: string;
  /** False: the application is told that it is too old. */
  isApplicationSupported: boolean;
  /** False: no site lets the application in before it has been updated. */
  isSiteCompatible: boolean;
  /** Leaves out of a site's records all that the application could do without. */
  isSparse: boolean;
  advisorMood: AdvisorMood;
  /** How long the configuration advisor thinks. */
  advisorSeconds: number;
}

export const DEFAULT_SETTINGS: CloudSettings = {
  port: 8100,
  application: 'dist/app',
  isLarge: false,
  hasLiveReload: false,
  accessTokenSeconds: 600,
  signInAttempts: 5,
  lockSeconds: 900,
  administrativeToken: randomUUID(),
  isApplicationSupported: true,
  isSiteCompatible: true,
  isSparse: false,
  advisorMood: 'usual',
  advisorSeconds: 3,
};
