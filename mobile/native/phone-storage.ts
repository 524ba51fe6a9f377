import { inject, Injectable } from '@angular/core';

import { Phone } from './phone';

const PREFIX = 'vantrel.';
const plugin = () => import('@capacitor/preferences');

/** Stores the application's data on this phone, by key. Secrets belong in `PhoneSecureStorage`. */
@Injectable({ providedIn: 'root' })
export class PhoneStorage {
  private readonly phone = inject(Phone);

  /** Returns undefined if the key is unknown or its value can't be parsed. */
  async get<T>(key: string): Promise<T | undefined> {
    const text = this.phone.isReal
      ? (await (await plugin()).Preferences.get({ key })).value
      : localStorage.getItem(PREFIX + key);
    try {
      return text === null ? undefined : ((JSON.parse(text) as T | null) ?? undefined);
    } catch {
      return undefined;
    }
  }

  async set(key: string, content: unknown) {
    const value = JSON.stringify(content);
    if (this.phone.isReal) await (await plugin()).Preferences.set({ key, value });
    else localStorage.setItem(PREFIX + key, value);
  }

  async remove(key: string) {
    if (this.phone.isReal) await (await plugin()).Preferences.remove({ key });
    else localStorage.removeItem(PREFIX + key);
  }
}
