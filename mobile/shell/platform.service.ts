import { inject, Injectable } from '@angular/core';
import { Platform } from '@ionic/angular/platform';

import { MobilePlatformEnum } from '@common/core/mobile-platform-enum';
import { Phone } from '@mobile/native/phone';
import { PhoneApp } from '@mobile/native/phone-app';
import { PhoneDevice } from '@mobile/native/phone-device';
import { Subscription } from 'rxjs';

const HIGHEST_PRIORITY = 1000;

/** Information about the phone and its system, loaded once before the first page. */
@Injectable({ providedIn: 'root' })
export class PlatformService {
  private readonly platform = inject(Platform);
  private readonly phone = inject(Phone);
  private readonly phoneApp = inject(PhoneApp);
  private readonly phoneDevice = inject(PhoneDevice);
  private loading?: Promise<void>;

  private mobilePlatformEnum?: MobilePlatformEnum;
  private osVersion?: string;
  private deviceUUID?: string;
  private devicePlatform: 'web' | 'mobile' = 'web';
  private isAndroidSPlus = false;
  private appName?: string;

  /** Loads the information at the first call. Later calls wait for the same result. */
  init(): Promise<void> {
    return (this.loading ??= this.loadInformation());
  }

  get isIos() {
    return this.mobilePlatformEnum === MobilePlatformEnum.IOS;
  }

  get isAndroid() {
    return this.mobilePlatformEnum === MobilePlatformEnum.ANDROID;
  }

  get isMobileOnBrowser() {
    return this.devicePlatform === 'web';
  }

  get isMobileOnDevice() {
    return this.devicePlatform === 'mobile';
  }

  /**
   * Whether the phone has Android 12 or later, where the user permits either the precise or only the approximate
   * location.
   */
  get isPreciseLocationDevice() {
    return this.isAndroidSPlus;
  }

  /** Whether the application shows its own splash screen. From Android 12 on, the system shows one instead. */
  usesCustomSplashScreen() {
    return !this.isAndroidSPlus;
  }

  getPlatform() {
    return this.platform;
  }

  /** Disables the phone's back button until the caller ends the returned subscription. */
  disableBackButton(): Subscription {
    return this.platform.backButton.subscribeWithPriority(HIGHEST_PRIORITY, () => undefined);
  }

  getOsVersion() {
    return this.osVersion;
  }

  getDeviceUUID() {
    return this.deviceUUID;
  }

  getMobilePlatformEnum() {
    return this.mobilePlatformEnum;
  }

  getDevicePlatform() {
    return this.devicePlatform;
  }

  getAppName() {
    return this.appName;
  }

  getMode() {
    return this.isIos ? 'ios' : 'md';
  }

  private async loadInformation() {
    await this.phone.detect();
    this.mobilePlatformEnum = this.platform.is('ios') ? MobilePlatformEnum.IOS : MobilePlatformEnum.ANDROID;
    if (!this.platform.is('hybrid')) return;
    const facts = await this.phoneDevice.getFacts();
    this.osVersion = facts?.osVersion;
    this.deviceUUID = facts?.uuid;
    this.devicePlatform = 'mobile';
    this.isAndroidSPlus = this.isAndroid && Number(this.osVersion) >= 12;
    this.appName = (await this.phoneApp.getInfo().catch(() => undefined))?.name;
  }
}
