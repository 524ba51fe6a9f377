import { inject, Injectable, NgZone } from '@angular/core';
import { defer, Observable } from 'rxjs';

import { Phone } from './phone';

interface InAppBrowser {
  addEventListener(name: 'loadstart', listener: (event: { url: string }) => void): void;
  executeScript(script: { code: string }): void;
  close(): void;
}

declare const cordova: {
  InAppBrowser: { open(address: string, target: '_blank' | '_system', options?: string): InAppBrowser };
};

@Injectable({ providedIn: 'root' })
export class PhoneBrowser {
  private readonly phone = inject(Phone);
  private readonly zone = inject(NgZone);

  /** Opens a URL in a hidden browser and emits the URL of each page that loads there, until unsubscribed. */
  openHidden(address: string): Observable<string> {
    if (!this.phone.isReal) return defer(async () => (await fetch(address)).url);
    return new Observable(subscriber => {
      // `clearcache` deletes the cookies: the sign-on service could otherwise sign in the previous user again
      const browser = cordova.InAppBrowser.open(address, '_blank', 'location=no,hidden=yes,clearcache=yes');
      browser.addEventListener('loadstart', ({ url }) => this.zone.run(() => subscriber.next(url)));
      return () => {
        // on iOS, `close()` has no effect on a hidden browser: replace its page, which would otherwise keep running
        browser.executeScript({ code: "location.replace('about:blank')" });
        browser.close();
      };
    });
  }

  /** Opens an address outside the application. */
  open(address: string) {
    if (this.phone.isReal) cordova.InAppBrowser.open(address, '_system');
    else window.open(address, '_blank', 'noopener');
  }
}
