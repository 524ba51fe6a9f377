import { inject, Injectable } from '@angular/core';

import { Phone } from './phone';

@Injectable({ providedIn: 'root' })
export class PhoneStatusBar {
  private readonly phone = inject(Phone);

  /** Light signs, for the dark bars at the top of the screens. */
  async useDarkStyle() {
    if (!this.phone.isReal) return;
    const { SystemBars, SystemBarsStyle } = await import('@capacitor/core');
    await SystemBars.setStyle({ style: SystemBarsStyle.Dark });
  }
}
