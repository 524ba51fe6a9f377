import { MobilePlatformEnum } from '@common/core/mobile-platform-enum';

/** What the service learns of a phone: to send it notifications, and to tell whether this version still works. */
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
