import { MobilePlatformEnum } from '@common/core/mobile-platform-enum';

/**
 * Data about the phone and the application. The service needs it to send push notifications, and to check whether it
 * still supports this version of the application.
 */
export class PushRegistration {
  constructor(
    readonly deviceUuid: string | undefined,
    readonly fcmRegistrationToken: string | undefined,
    readonly devicePlatform: MobilePlatformEnum | undefined,
    readonly devicePlatformVersion: string | undefined,
    readonly appVersion: string,
    readonly locale: string,
  ) {}

  prepareData() {
    return { kind: 'mobileDevice', ...this, devicePlatform: this.devicePlatform?.getApiId() };
  }
}
