import { inject, Injectable } from '@angular/core';

import { Phone } from './phone';

/** Keeps the screen on while the user waits for a result. */
@Injectable({ providedIn: 'root' })
export class PhoneScreen {
  private readonly phone = inject(Phone);
  private lock?: Promise<WakeLockSentinel | undefined>;

  async keepAwake() {
    if (this.phone.isReal) return (await import('@capacitor-community/keep-awake')).KeepAwake.keepAwake();
    // a browser may refuse, to save the battery
    this.lock ??= navigator.wakeLock?.request('screen').catch(() => undefined);
    await this.lock;
  }

  async allowSleep() {
    if (this.phone.isReal) return (await import('@capacitor-community/keep-awake')).KeepAwake.allowSleep();
    const { lock } = this;
    // clear `lock` before the release is complete: if `keepAwake()` is called meanwhile, it needs a new lock
    this.lock = undefined;
    await (await lock)?.release();
  }
}
