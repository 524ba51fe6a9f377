import { inject, Injectable } from '@angular/core';
import { defer, distinctUntilChanged, fromEvent, map, merge, Observable, of, skip } from 'rxjs';

import { appVersion } from '@mobile/app/app-version';

import { Phone } from './phone';

export interface AppInfo {
  name: string;
  version: string;
}

const plugin = () => import('@capacitor/app');

@Injectable({ providedIn: 'root' })
export class PhoneApp {
  private readonly phone = inject(Phone);

  /** True each time the application comes to the foreground, false each time it leaves it. */
  readonly isActive: Observable<boolean> = this.phone.isReal
    ? this.phone
        .listen<{ isActive: boolean }>(async next => (await plugin()).App.addListener('appStateChange', next))
        .pipe(map(state => state.isActive))
    : merge(
        defer(() => of(undefined)),
        fromEvent(document, 'visibilitychange'),
        this.phone.demoEvents,
      ).pipe(
        map(() => !document.hidden && !this.phone.demo?.isPaused),
        distinctUntilChanged(),
        skip(1),
      );

  /**
   * None in a plain browser. On a phone this has to be asked before the root component is created: only once the plugin
   * is loaded does the native shell hand the back button to the control kit.
   */
  async getInfo(): Promise<AppInfo | undefined> {
    if (this.phone.isReal) return (await plugin()).App.getInfo();
    await this.phone.find();
    return this.phone.isPlayed ? { name: 'Vantrel', version: appVersion.version } : undefined;
  }

  /** Leaves the application; the played phone goes to the control page. */
  async exit() {
    if (this.phone.isReal) await (await plugin()).App.exitApp();
    else if (this.phone.isPlayed) location.assign('/demo');
  }
}
