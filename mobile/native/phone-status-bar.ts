import { inject, Injectable } from '@angular/core';

import { Phone } from './phone';

@Injectable({ providedIn: 'root' })
export class PhoneStatusBar {
  private readonly phone = inject(Phone);

  /**
   * Sets the colour of the clock and the other symbols that the phone draws over the top of the page: light on a dark
   * page, dark on a light one.
   */
  async matchTheme(isScreenDark: boolean) {
    if (!this.phone.isReal) return;
    const { SystemBars, SystemBarsStyle } = await import('@capacitor/core');
    await SystemBars.setStyle({ style: isScreenDark ? SystemBarsStyle.Dark : SystemBarsStyle.Light });
  }
}
