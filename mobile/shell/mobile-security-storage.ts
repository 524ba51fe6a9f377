import { inject, Injectable } from '@angular/core';
import { firstValueFrom, from, Observable } from 'rxjs';

import { SecurityStorage } from '@common/backend/security-storage';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { Phone } from '@mobile/native/phone';
import { PhoneSecureStorage } from '@mobile/native/phone-secure-storage';
import { PhoneStorage } from '@mobile/native/phone-storage';

import { PlatformService } from './platform.service';

const IS_INSTALLED = 'is-installed';

/**
 * On a phone, stores the refresh token in the secure storage, and the access token only in memory. In a browser, the
 * base class stores both tokens in `localStorage`.
 */
@Injectable({ providedIn: 'root' })
export class MobileSecurityStorage extends SecurityStorage {
  private readonly phone = inject(Phone);
  private readonly secureStorage = inject(PhoneSecureStorage);
  private readonly storage = inject(PhoneStorage);
  private readonly platformService = inject(PlatformService);
  private readonly logger = inject(Logger);
  private lastStep: Promise<unknown> = Promise.resolve();

  override readRefreshToken(key: string): Observable<string> {
    return from(this.enqueue(() => this.read(key)));
  }

  override writeRefreshToken(key: string, token: string): Observable<void> {
    return from(this.enqueue(() => this.write(key, token)));
  }

  override readAccessToken(key: string): string {
    if (!this.phone.isReal) return super.readAccessToken(key);
    super.writeAccessToken(key, ''); // delete the token that an earlier version of the application has stored
    return '';
  }

  override writeAccessToken(key: string, token: string) {
    super.writeAccessToken(key, this.platformService.isMobileOnDevice ? '' : token);
  }

  private async read(key: string): Promise<string> {
    const webViewToken = await firstValueFrom(super.readRefreshToken(key));
    if (this.platformService.isMobileOnBrowser) return webViewToken;
    if (this.platformService.isIos) await this.deleteTokenAfterInstallation(key);
    if (!webViewToken) return (await this.secureStorage.get(key)) ?? '';
    // an earlier version stored the token in the WebView: move it to the secure storage; after an error, the next start
    // tries again
    await this.write(key, webViewToken).catch((error: unknown) =>
      this.logger.error(`Could not move the refresh token: ${describeError(error)}`),
    );
    return webViewToken;
  }

  /**
   * Deletes the token of a previous installation. When an application is deleted, iOS deletes its data but not its
   * keychain. So if `IS_INSTALLED` is missing, the application has just been installed.
   */
  private async deleteTokenAfterInstallation(key: string) {
    if (await this.storage.get<boolean>(IS_INSTALLED)) return;
    await this.secureStorage.remove(key);
    await this.storage.set(IS_INSTALLED, true);
  }

  private async write(key: string, token: string): Promise<void> {
    if (this.platformService.isMobileOnDevice)
      await (token ? this.secureStorage.set(key, token) : this.secureStorage.remove(key));
    await firstValueFrom(super.writeRefreshToken(key, this.platformService.isMobileOnDevice ? '' : token));
  }

  /** Runs the step as soon as the previous steps have ended and the platform is known. */
  private enqueue<T>(step: () => Promise<T>): Promise<T> {
    const result = this.lastStep.then(() => this.platformService.init()).then(step);
    this.lastStep = result.catch(() => undefined);
    return result;
  }
}
