import { MobilePlatformEnum } from '@common/core/mobile-platform-enum';

/**
 * Data about the phone. The service needs it to send push notifications, and to check whether this version still works.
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
