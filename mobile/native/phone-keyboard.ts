import { inject, Injectable } from '@angular/core';
import { map, merge, NEVER, Observable } from 'rxjs';

import { Phone } from './phone';

const plugin = () => import('@capacitor/keyboard');

@Injectable({ providedIn: 'root' })
export class PhoneKeyboard {
  private readonly phone = inject(Phone);

  /** Emits true just before the keyboard opens, and false just before it closes. Never emits in a browser. */
  readonly isShown: Observable<boolean> = this.phone.isReal
    ? merge(
        this.phone
          .listen(async next => (await plugin()).Keyboard.addListener('keyboardWillShow', next))
          .pipe(map(() => true)),
        this.phone
          .listen<void>(async next => (await plugin()).Keyboard.addListener('keyboardWillHide', next))
          .pipe(map(() => false)),
      )
    : NEVER;

  async show() {
    if (this.phone.isReal) await (await plugin()).Keyboard.show();
  }

  async hide() {
    if (this.phone.isReal) await (await plugin()).Keyboard.hide();
  }

  /** Lets Ionic, not the web view, make room for the keyboard. iOS only. */
  async letIonicResize() {
    if (!this.phone.isReal) return;
    const { Keyboard, KeyboardResize } = await plugin();
    await Keyboard.setResizeMode({ mode: KeyboardResize.Ionic });
  }
}
