import { inject, Injectable } from '@angular/core';

import { Phone } from './phone';

@Injectable({ providedIn: 'root' })
export class PhoneStatusBar {
  private readonly phone = inject(Phone);

  /** Clock and battery stand on the screen itself: light signs on a dark one, dark signs on a light one. */
  async suit(isScreenDark: boolean) {
    if (!this.phone.isReal) return;
    const { SystemBars, SystemBarsStyle } = await import('@capacitor/core');
    await SystemBars.setStyle({ style: isScreenDark ? SystemBarsStyle.Dark : SystemBarsStyle.Light });
  }
}
