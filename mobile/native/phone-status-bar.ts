import { inject, Injectable } from '@angular/core';

import { Phone } from './phone';

@Injectable({ providedIn: 'root' })
export class PhoneStatusBar {
  private readonly phone = inject(Phone);

  /** The phone draws its clock and battery over the page: makes them light on a dark page and dark on a light one. */
  async matchTheme(isScreenDark: boolean) {
    if (!this.phone.isReal) return;
    const { SystemBars, SystemBarsStyle } = await import('@capacitor/core');
    await SystemBars.setStyle({ style: isScreenDark ? SystemBarsStyle.Dark : SystemBarsStyle.Light });
  }
}
