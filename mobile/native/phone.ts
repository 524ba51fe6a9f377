import { inject, Injectable, NgZone } from '@angular/core';
import { Observable, share } from 'rxjs';

import type { DemoPhone, DemoPhoneEvent } from '@common/wire/demo-phone';

interface ListenerHandle {
  remove(): Promise<void>;
}

/**
 * What the application runs on, for the abilities beside this file: a real phone with its plugins, a browser that plays
 * the phone of the demonstration's control page, or a plain browser.
 */
@Injectable({ providedIn: 'root' })
export class Phone {
  private readonly zone = inject(NgZone);
  private finding?: Promise<void>;

  /** The native shell puts its bridge on the window before the first script runs. */
  readonly isReal =
    (window as { Capacitor?: { isNativePlatform?(): boolean } }).Capacitor?.isNativePlatform?.() ?? false;

  /** State of the phone on the control page; none on a real phone and where there is no such page. */
  demo?: DemoPhone;

  get isPlayed() {
    return !!this.demo && this.demo.platform !== 'web';
  }

  /** What is done on the control page; silent without one. */
  readonly demoEvents = new Observable<DemoPhoneEvent>(subscriber => {
    if (!this.demo) return undefined;
    const source = this.zone.runOutsideAngular(() => new EventSource('/demo/phone'));
    source.onmessage = ({ data }: MessageEvent<string>) =>
      this.zone.run(() => {
        const event = JSON.parse(data) as DemoPhoneEvent;
        this.play(event);
        subscriber.next(event);
      });
    return () => source.close();
  }).pipe(share());

  /** Settles what the application runs on, before the first screen is drawn. */
  find() {
    return (this.finding ??= this.isReal ? Promise.resolve() : this.readDemoPhone());
  }

  /** Events of a plugin as a stream. They arrive outside the framework's zone and enter it here, for all listeners. */
  listen<T>(add: (next: (value: T) => void) => Promise<ListenerHandle>): Observable<T> {
    return new Observable<T>(subscriber => {
      const handle = add(value => this.zone.run(() => subscriber.next(value)));
      handle.catch((error: unknown) => subscriber.error(error));
      return () => void handle.then(listener => listener.remove()).catch(() => undefined);
    });
  }

  /** As if the person had done it on the control page. */
  async changeDemo(change: Partial<DemoPhone>) {
    this.demo = (await (
      await fetch('/demo/phone', { method: 'POST', body: JSON.stringify(change) })
    ).json()) as DemoPhone;
  }

  /** A page that comes from the simulated cloud carries the state of its phone. */
  private async readDemoPhone() {
    const state = document.getElementById('demo-phone')?.textContent;
    if (state) this.demo = JSON.parse(state) as DemoPhone;
    if (this.isPlayed) (await import('./played-phone')).playPhone(this.demo!.platform as 'android' | 'ios');
  }

  /** What the native shell would tell the control kit. */
  private play(event: DemoPhoneEvent) {
    if (event.kind === 'backButton') document.dispatchEvent(new Event('backbutton'));
    if (event.kind !== 'state') return;
    const before = this.demo;
    this.demo = event.phone;
    if (before?.platform !== event.phone.platform) location.reload();
    else if (before.isPaused !== event.phone.isPaused)
      document.dispatchEvent(new Event(event.phone.isPaused ? 'pause' : 'resume'));
  }
}
