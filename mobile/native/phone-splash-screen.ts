import { inject, Injectable } from '@angular/core';

import { Phone } from './phone';

const plugin = () => import('@capacitor/splash-screen');

/** The picture that the phone shows while the application starts. A browser has none. */
@Injectable({ providedIn: 'root' })
export class PhoneSplashScreen {
  private readonly phone = inject(Phone);

  /** Shows the splash screen until `hide()` is called. */
  async show() {
    if (this.phone.isReal) await (await plugin()).SplashScreen.show({ autoHide: false });
  }

  async hide() {
    if (this.phone.isReal) await (await plugin()).SplashScreen.hide();
  }
}
