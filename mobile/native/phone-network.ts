import { inject, Injectable } from '@angular/core';
import { defer, distinctUntilChanged, fromEvent, map, merge, Observable, of, skip } from 'rxjs';

import { Phone } from './phone';

const plugin = () => import('@capacitor/network');

@Injectable({ providedIn: 'root' })
export class PhoneNetwork {
  private readonly phone = inject(Phone);

  /** Emits whether the phone is connected, each time its connection changes (also from one network to another). */
  readonly isConnected: Observable<boolean> = this.phone.isReal
    ? this.phone
        .listen<{ connected: boolean }>(async next => (await plugin()).Network.addListener('networkStatusChange', next))
        .pipe(map(status => status.connected))
    : this.watchBrowserConnection();

  async hasConnection(): Promise<boolean> {
    return this.phone.isReal ? (await (await plugin()).Network.getStatus()).connected : this.isBrowserConnected();
  }

  private watchBrowserConnection(): Observable<boolean> {
    const start = defer(() => of(undefined));
    return merge(start, fromEvent(window, 'online'), fromEvent(window, 'offline'), this.phone.demoEvents).pipe(
      map(() => this.isBrowserConnected()),
      distinctUntilChanged(),
      skip(1),
    );
  }

  private isBrowserConnected() {
    return navigator.onLine && (this.phone.demo?.isOnline ?? true);
  }
}
