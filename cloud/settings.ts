import { randomUUID } from 'node:crypto';
import type { AdvisorMode } from './model/network/advisor';

export interface CloudSettings {
  /** 0 selects a free port. */
  port: number;
  /** Folder of the built application. */
  application: string;
  /** Adds a site of the maximum size. */
  isLarge: boolean;
  /** Reloads open pages after each build. */
  hasLiveReload: boolean;
  accessTokenSeconds: number;
  /** After this number of wrong passwords, the account is locked for `lockSeconds`. */
  signInAttempts: number;
  lockSeconds: number;
  administrativeToken: string;
  /** False: the user must update the application before using it. */
  isApplicationSupported: boolean;
  /** False: the user must update the application before opening a site. */
  isSiteCompatible: boolean;
  /** Simulates another version of the service, whose records lack most fields and contain unknown enum values. */
  isSparse: boolean;
  advisorMode: AdvisorMode;
  /** How long the configuration advisor takes to respond. */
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
  advisorMode: 'normal',
  advisorSeconds: 3,
};
