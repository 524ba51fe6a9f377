import { inject, Injectable, NgZone } from '@angular/core';
import { Observable, share } from 'rxjs';

import type { DemoPhone, DemoPhoneEvent } from '@common/wire/demo-phone';

interface ListenerHandle {
  remove(): Promise<void>;
}

/**
 * Detects where the application runs: on a real phone with its plugins, in a browser that simulates a phone, or in a
 * plain browser. The user operates the simulated phone on the control page (`/demo`). The other services in this folder
 * depend on this one.
 */
@Injectable({ providedIn: 'root' })
export class Phone {
  private readonly zone = inject(NgZone);
  private detection?: Promise<void>;

  /**
   * Whether the application runs on a real phone. This is known from the start, because the native shell adds its
   * bridge to the window before the first script runs.
   */
  readonly isReal =
    (window as { Capacitor?: { isNativePlatform?(): boolean } }).Capacitor?.isNativePlatform?.() ?? false;

  /**
   * State of the simulated phone, which the user changes on the control page of the simulated cloud (`/demo`). Undefined
   * on a real phone, and if the server has no control page.
   */
  demo?: DemoPhone;

  get isSimulated() {
    return !!this.demo && this.demo.platform !== 'web';
  }

  /**
   * Emits the events that the user triggers on the control page, such as the back button. Emits nothing if there is no
   * control page.
   */
  readonly demoEvents = new Observable<DemoPhoneEvent>(subscriber => {
    if (!this.demo) return undefined;
    const source = this.zone.runOutsideAngular(() => new EventSource('/demo/phone'));
    source.onmessage = ({ data }: MessageEvent<string>) =>
      this.zone.run(() => {
        const event = JSON.parse(data) as DemoPhoneEvent;
        this.applyDemoEvent(event);
        subscriber.next(event);
      });
    return () => source.close();
  }).pipe(share());

  /** Detects where the application runs. Has to run before the first screen is drawn. */
  detect() {
    return (this.detection ??= this.isReal ? Promise.resolve() : this.readDemoPhone());
  }

  /**
   * Turns the events of a plugin into an observable. Plugins call their listeners outside Angular's zone; the
   * subscribers run inside it.
   */
  listen<T>(add: (next: (value: T) => void) => Promise<ListenerHandle>): Observable<T> {
    return new Observable<T>(subscriber => {
      const handle = add(value => this.zone.run(() => subscriber.next(value)));
      handle.catch((error: unknown) => subscriber.error(error));
      return () => void handle.then(listener => listener.remove()).catch(() => undefined);
    });
  }

  /** Changes the simulated phone, as the control page does. */
  async changeDemo(change: Partial<DemoPhone>) {
    this.demo = (await (
      await fetch('/demo/phone', { method: 'POST', body: JSON.stringify(change) })
    ).json()) as DemoPhone;
  }

  /** Reads the state of the simulated phone. The server of the simulated cloud has written it into `index.html`. */
  private async readDemoPhone() {
    const state = document.getElementById('demo-phone')?.textContent;
    if (state) this.demo = JSON.parse(state) as DemoPhone;
    if (this.isSimulated)
      (await import('./simulated-phone')).applyPhonePlatform(this.demo!.platform as 'android' | 'ios');
  }

  /**
   * Applies an event of the control page: updates the state of the simulated phone, and dispatches the event that the
   * native shell would send to Ionic.
   */
  private applyDemoEvent(event: DemoPhoneEvent) {
    if (event.kind === 'backButton') document.dispatchEvent(new Event('backbutton'));
    if (event.kind !== 'state') return;
    const before = this.demo;
    this.demo = event.phone;
    if (before?.platform !== event.phone.platform) location.reload();
    else if (before.isPaused !== event.phone.isPaused)
      document.dispatchEvent(new Event(event.phone.isPaused ? 'pause' : 'resume'));
  }
}
