import { inject, Injectable } from '@angular/core';

import { PushRegistration } from '@common/account/push-registration';
import { AppLocale } from '@common/core/app-locale';
import { PhoneApp } from '@mobile/native/phone-app';

import { PlatformService } from './platform.service';

@Injectable({ providedIn: 'root' })
export class MobileDeviceService {
  private readonly platformService = inject(PlatformService);
  private readonly phoneApp = inject(PhoneApp);

  /** Returns the data about this phone that the service needs for push notifications. */
  async createMobileDevice(pushToken?: string): Promise<PushRegistration> {
    const isPhone = this.platformService.isMobileOnDevice;
    const info = isPhone ? await this.phoneApp.getInfo().catch(() => undefined) : undefined;
    return new PushRegistration(
      this.platformService.getDeviceUUID(),
      pushToken,
      isPhone ? this.platformService.getMobilePlatformEnum() : undefined,
      this.platformService.getOsVersion(),
      info?.version ?? '',
      AppLocale.getLocaleName(),
    );
  }
}
