import { inject, Injectable } from '@angular/core';

import { appVersion } from '@mobile/app/app-version';

import { Phone } from './phone';

export enum AppUpdateAvailability {
  UNKNOWN = 0,
  UPDATE_NOT_AVAILABLE = 1,
  UPDATE_AVAILABLE = 2,
  UPDATE_IN_PROGRESS = 3,
}

export enum AppUpdateResultCode {
  OK = 0,
  CANCELED = 1,
  FAILED = 2,
  NOT_AVAILABLE = 3,
  NOT_ALLOWED = 4,
  INFO_MISSING = 5,
}

/** What the application store reports about this application. */
export interface AppStoreInfo {
  currentVersionName: string;
  /** iPhones only. */
  availableVersionName?: string;
  /** Android only. */
  availableVersionCode?: string;
  /** ISO 8601, in UTC. */
  availableVersionReleaseDate?: string;
  updateAvailability: AppUpdateAvailability;
}

const plugin = () => import('@capawesome/capacitor-app-update');

/** The phone's application store. */
@Injectable({ providedIn: 'root' })
export class PhoneStore {
  private readonly phone = inject(Phone);

  /** Fails if the store is not available, as in a plain browser. */
  async getInfo(): Promise<AppStoreInfo> {
    if (this.phone.isReal) return (await plugin()).AppUpdate.getAppUpdateInfo();
    await this.phone.detect();
    const offered = this.phone.isSimulated && this.phone.demo?.storeVersion;
    if (!offered) throw new Error('no application store');
    return {
      currentVersionName: appVersion.version,
      availableVersionName: offered,
      updateAvailability:
        offered === appVersion.version
          ? AppUpdateAvailability.UPDATE_NOT_AVAILABLE
          : AppUpdateAvailability.UPDATE_AVAILABLE,
    };
  }

  async open() {
    if (this.phone.isReal) await (await plugin()).AppUpdate.openAppStore();
    else if (this.phone.isSimulated)
      (await import('./simulated-phone')).showSystemBanner(
        'Application store',
        'The phone would show the page of this application.',
      );
  }

  /** Starts the store's full-screen update. Android only. */
  async updateNow(): Promise<AppUpdateResultCode> {
    return this.phone.isReal
      ? (await (await plugin()).AppUpdate.performImmediateUpdate()).code
      : AppUpdateResultCode.NOT_AVAILABLE;
  }
}
