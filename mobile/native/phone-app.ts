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

  /** Emits true when the application comes to the foreground, and false when it goes to the background. */
  readonly isActive: Observable<boolean> = this.phone.isReal
    ? this.phone
        .listen<{ isActive: boolean }>(async next => (await plugin()).App.addListener('appStateChange', next))
        .pipe(map(state => state.isActive))
    : this.watchBrowserPage();

  /**
   * Returns the name and the version of the application, or undefined in a plain browser. On a phone, this also loads
   * the plugin that reports the phone's back button to Ionic, so call it before the root component is created.
   */
  async getInfo(): Promise<AppInfo | undefined> {
    if (this.phone.isReal) return (await plugin()).App.getInfo();
    await this.phone.detect();
    return this.phone.isSimulated ? { name: 'Vantrel', version: appVersion.version } : undefined;
  }

  /** Closes the application. In a browser that simulates a phone, opens `/demo` instead. */
  async exit() {
    if (this.phone.isReal) await (await plugin()).App.exitApp();
    else if (this.phone.isSimulated) location.assign('/demo');
  }

  private watchBrowserPage(): Observable<boolean> {
    const start = defer(() => of(undefined));
    return merge(start, fromEvent(document, 'visibilitychange'), this.phone.demoEvents).pipe(
      map(() => !document.hidden && !this.phone.demo?.isPaused),
      distinctUntilChanged(),
      skip(1),
    );
  }
}
