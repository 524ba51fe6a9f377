import { inject, Injectable } from '@angular/core';
import type { ConnectionStatus } from '@capacitor/network';
import { defer, distinctUntilChanged, fromEvent, map, merge, Observable, of, skip } from 'rxjs';

import { Phone } from './phone';

const plugin = () => import('@capacitor/network');

/**
 * Whether the phone has a network. Ignores `connected`, which is false if Android can't validate the network: this also
 * happens with a VPN or a firewall that lets the requests to the service through.
 */
const hasNetwork = ({ connectionType }: ConnectionStatus) => connectionType !== 'none';

@Injectable({ providedIn: 'root' })
export class PhoneNetwork {
  private readonly phone = inject(Phone);

  /** Emits whether the phone is connected, each time its connection changes (also from Wi-Fi to mobile data). */
  readonly isConnected: Observable<boolean> = this.phone.isReal
    ? this.phone
        .listen<ConnectionStatus>(async next => (await plugin()).Network.addListener('networkStatusChange', next))
        .pipe(
          // Android also sends this event when only the signal strength changes
          distinctUntilChanged((a, b) => a.connected === b.connected && a.connectionType === b.connectionType),
          map(hasNetwork),
        )
    : this.watchBrowserConnection();

  async hasConnection(): Promise<boolean> {
    return this.phone.isReal ? hasNetwork(await (await plugin()).Network.getStatus()) : this.isBrowserConnected();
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
