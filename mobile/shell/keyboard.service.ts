import { inject, Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';

import { PhoneKeyboard } from '@mobile/native/phone-keyboard';

import { PlatformService } from './platform.service';

@Injectable({ providedIn: 'root' })
export class KeyboardService {
  private readonly phoneKeyboard = inject(PhoneKeyboard);

  readonly keyboardShown = new BehaviorSubject(false);

  constructor() {
    if (inject(PlatformService).isMobileOnDevice)
      this.phoneKeyboard.isShown.subscribe(isShown => this.keyboardShown.next(isShown));
  }

  show(): Promise<void> {
    return this.phoneKeyboard.show();
  }

  async hide() {
    if (this.keyboardShown.value) await this.phoneKeyboard.hide();
  }
}
