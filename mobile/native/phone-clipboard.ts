import { inject, Injectable } from '@angular/core';

import { Phone } from './phone';

@Injectable({ providedIn: 'root' })
export class PhoneClipboard {
  private readonly phone = inject(Phone);

  async write(text: string) {
    if (this.phone.isReal) await (await import('@capacitor/clipboard')).Clipboard.write({ string: text });
    else await navigator.clipboard.writeText(text);
  }
}
