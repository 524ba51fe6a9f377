import { inject, Injectable } from '@angular/core';

import { Phone } from './phone';

const PREFIX = 'simulated-phone.secure.';
const plugin = () => import('@aparajita/capacitor-secure-storage');

/** The phone's keychain. In a browser, `localStorage` replaces it, for the demonstration only. */
@Injectable({ providedIn: 'root' })
export class PhoneSecureStorage {
  private readonly phone = inject(Phone);

  async get(key: string): Promise<string | undefined> {
    return (
      (this.phone.isReal ? await (await plugin()).SecureStorage.getItem(key) : localStorage.getItem(PREFIX + key)) ??
      undefined
    );
  }

  async set(key: string, value: string) {
    if (!this.phone.isReal) return localStorage.setItem(PREFIX + key, value);
    const { KeychainAccess, SecureStorage } = await plugin();
    // by default, an encrypted backup of an iPhone includes the value, and restores it on another phone
    await SecureStorage.setDefaultKeychainAccess(KeychainAccess.whenUnlockedThisDeviceOnly);
    await SecureStorage.setItem(key, value);
  }

  async remove(key: string) {
    if (this.phone.isReal) await (await plugin()).SecureStorage.removeItem(key);
    else localStorage.removeItem(PREFIX + key);
  }
}
