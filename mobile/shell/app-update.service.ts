import { inject, Injectable, Injector } from '@angular/core';
import { firstValueFrom, from, Subscription, timeout } from 'rxjs';

import type { Alert } from '@common/alerts/alert';
import { EnvironmentConfigService } from '@common/backend/config.service';
import { AppLocale } from '@common/core/app-locale';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { PhoneBrowser } from '@mobile/native/phone-browser';
import { PhoneStorage } from '@mobile/native/phone-storage';
import { AppStoreInfo, AppUpdateAvailability, AppUpdateResultCode, PhoneStore } from '@mobile/native/phone-store';

import { PlatformService } from './platform.service';

/** The available update. Stored on the phone, so that the user is notified of each version only once. */
interface AppUpdateData {
  /** The release date, or the time when the version was found, in seconds since 1970. */
  raisedTime: number;
  availableVersion?: string;
  /** True until the user has been notified of this version. */
  isNotificationDue?: boolean;
}

const APP_UPDATE_DATA = 'appUpdateData';
const STORE_TIMEOUT_MS = 2_000;

/** Checks the application store for a newer version, raises an alert about it and opens the update. */
@Injectable({ providedIn: 'root' })
export class AppUpdateService {
  private readonly injector = inject(Injector);
  private readonly platformService = inject(PlatformService);
  private readonly phoneStore = inject(PhoneStore);
  private readonly phoneBrowser = inject(PhoneBrowser);
  private readonly storage = inject(PhoneStorage);
  private readonly brand = inject(EnvironmentConfigService).whiteLabelling;
  private readonly logger = inject(Logger);

  private isUpdateAvailable = false;
  private isAppStoreAccessible = false;
  private appStoreResult?: AppStoreInfo;
  private appUpdateStorageData?: AppUpdateData;
  private releaseDateUnixTime?: number;
  private appUpdateAlert?: Alert;
  private capabilitiesSubscription?: Promise<Subscription>;

  /** Checks for an update. Called before the first screen and at each resume. Never throws. */
  async init() {
    await this.platformService.init();
    if (this.platformService.isMobileOnBrowser) return;
    await this.checkStore();
    this.appUpdateStorageData ??= await this.storage
      .get<AppUpdateData>(APP_UPDATE_DATA)
      .catch(() => this.logStorageFailure('read', 'from'));
    if (this.isUpdateAvailable) await this.announceUpdate();
    else if (this.isAppStoreAccessible && this.appUpdateStorageData) {
      this.appUpdateStorageData = undefined;
      await this.storage.remove(APP_UPDATE_DATA).catch(() => this.logStorageFailure('remove', 'from'));
    }
  }

  /** Fallback if the app store can't be reached: announces an update when the selected site needs a newer version. */
  checkSiteAppUpdate() {
    if (this.isUpdateAvailable || this.isAppStoreAccessible) return;
    this.capabilitiesSubscription ??= this.watchCapabilities();
  }

  isAppUpdateAvailable() {
    return this.isUpdateAvailable;
  }

  isNotificationNeeded() {
    return this.isUpdateAvailable && !!this.appUpdateStorageData?.isNotificationDue;
  }

  /** Records that the user has been notified of the new version. */
  async setNotified() {
    if (this.appUpdateStorageData) await this.store({ ...this.appUpdateStorageData, isNotificationDue: undefined });
  }

  getAvailableVersion() {
    return this.appStoreResult?.availableVersionName ?? this.appStoreResult?.availableVersionCode;
  }

  getAvailableVersionReleaseDate() {
    return this.releaseDateUnixTime;
  }

  getAppUpdateAlert() {
    return this.appUpdateAlert;
  }

  getAppStoreNameKey() {
    return this.platformService.isIos ? 'application-stores.app-store' : 'application-stores.google-play-store';
  }

  getAppStoreImage() {
    const { languageIdentifier } = AppLocale.getPreferredLanguage();
    return `./assets/img/${this.platformService.isIos ? 'app' : 'play'}-store-badges/${languageIdentifier}.svg`;
  }

  getAppStoreLink() {
    return this.platformService.isIos ? this.brand.getAppStoreIosUrl() : this.brand.getAppStoreAndroidUrl();
  }

  /**
   * Installs the update without opening the app store. Only possible on Android. Resolves to whether the update
   * succeeded.
   */
  async performImmediateUpdateAttempt(): Promise<boolean> {
    if (!this.platformService.isMobileOnDevice || !this.isAppStoreAccessible || this.platformService.isIos) {
      this.logger.debug('In-App update not available');
      return false;
    }
    const code = await this.phoneStore.updateNow().catch(() => AppUpdateResultCode.FAILED);
    if (code !== AppUpdateResultCode.OK) this.logger.debug(`In-App update failed. Returned code = ${code}`);
    return code === AppUpdateResultCode.OK;
  }

  async goToAppStore() {
    if (!this.platformService.isMobileOnDevice) return;
    // on iOS, the store can only be opened by its URL
    if (this.isAppStoreAccessible && !this.platformService.isIos) await this.phoneStore.open();
    else this.phoneBrowser.open(this.getAppStoreLink());
  }

  private async checkStore() {
    try {
      // short time-out, because the first page waits for this request: an unreachable store may take a minute to fail
      this.appStoreResult = await firstValueFrom(from(this.phoneStore.getInfo()).pipe(timeout(STORE_TIMEOUT_MS)));
      this.isAppStoreAccessible = true;
      this.isUpdateAvailable = this.appStoreResult.updateAvailability === AppUpdateAvailability.UPDATE_AVAILABLE;
      this.logger.debug(`[AppUpdateService:init()] isUpdateAvailable: ${this.isUpdateAvailable}`);
    } catch (error) {
      this.logger.debug(`App store not accessible due to: ${describeError(error)}`);
    }
  }

  private async announceUpdate() {
    // if the store can't be reached, keep the stored version: otherwise, the user would be notified of it again
    const availableVersion = this.getAvailableVersion() ?? this.appUpdateStorageData?.availableVersion;
    if (!this.appUpdateStorageData || this.appUpdateStorageData.availableVersion !== availableVersion) {
      const raisedTime = toEpochSeconds(this.appStoreResult?.availableVersionReleaseDate);
      // send a notification only if the app store has reported the update; if only a site needs a newer version, the
      // alert below is enough
      await this.store({ raisedTime, availableVersion, isNotificationDue: this.isAppStoreAccessible });
    }
    this.releaseDateUnixTime = this.appUpdateStorageData!.raisedTime;
    await this.raiseAlert(this.releaseDateUnixTime).catch((error: unknown) =>
      this.logger.error(`Could not raise the update alert: ${describeError(error)}`),
    );
  }

  private async store(data: AppUpdateData) {
    this.appUpdateStorageData = data;
    await this.storage.set(APP_UPDATE_DATA, data).catch(() => this.logStorageFailure('write', 'to'));
  }

  /** Adds the update to the list of alerts. Loads the alert models only now, because the start doesn't need them. */
  private async raiseAlert(raisedTime: number) {
    const [{ Alert }, { AlertList }] = await Promise.all([
      import('@common/alerts/alert'),
      import('@common/alerts/alert-list'),
    ]);
    // without a `type`, because the service doesn't define one for this alert
    this.appUpdateAlert = new Alert({ id: 'newAppAvailable', severity: 'info', raisedTime });
    AlertList.setPersistentAlert(this.appUpdateAlert);
  }

  private async watchCapabilities() {
    const { CapabilitiesService } = await import('@common/access/capabilities.service');
    const capabilitiesService = this.injector.get(CapabilitiesService);
    return capabilitiesService.isCapabilitiesInitializedObservable().subscribe(() => {
      this.isUpdateAvailable = capabilitiesService.isSitePartiallyCompatible;
      if (this.isUpdateAvailable) void this.announceUpdate();
    });
  }

  private logStorageFailure(verb: string, preposition: string): undefined {
    this.logger.debug(`Failed to ${verb} ${APP_UPDATE_DATA} ${preposition} local storage`);
  }
}

/**
 * Converts a time from the app store to seconds since 1970. A time without a time zone is in UTC. If the store reports
 * no time, returns the current time.
 */
function toEpochSeconds(time?: string) {
  const milliseconds = time ? Date.parse(/T[\d:.]+$/.test(time) ? `${time}Z` : time) : NaN;
  return Math.floor((Number.isNaN(milliseconds) ? Date.now() : milliseconds) / 1000);
}
