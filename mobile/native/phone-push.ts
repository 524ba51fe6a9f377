import { inject, Injectable } from '@angular/core';
import { filter, map, NEVER, Observable, Subject } from 'rxjs';

import type { DemoPhoneEvent, DemoPush } from '@common/wire/demo-phone';

import { Phone } from './phone';

/** What the cloud service sends along with a notification. */
export type PushData = DemoPush['data'];

export interface Push {
  title?: string;
  body?: string;
  data: PushData;
}

const plugin = () => import('@capacitor/push-notifications');

@Injectable({ providedIn: 'root' })
export class PhonePush {
  private readonly phone = inject(Phone);
  private readonly playedRegistrations = new Subject<string>();

  /** The phone's own token at each registration. */
  readonly registered: Observable<string> = this.phone.isReal
    ? this.phone
        .listen<{ value: string }>(async next => (await plugin()).PushNotifications.addListener('registration', next))
        .pipe(map(token => token.value))
    : this.playedRegistrations;

  readonly registrationFailed: Observable<string> = this.phone.isReal
    ? this.phone
        .listen<{ error: string }>(async next =>
          (await plugin()).PushNotifications.addListener('registrationError', next),
        )
        .pipe(map(failure => failure.error))
    : NEVER;

  /** Arrived while the application is open. */
  readonly received: Observable<Push> = this.phone.isReal
    ? this.phone.listen<Push>(async next =>
        (await plugin()).PushNotifications.addListener('pushNotificationReceived', next),
      )
    : this.playedPushes(false);

  /** Tapped outside the application. */
  readonly tapped: Observable<Push> = this.phone.isReal
    ? this.phone
        .listen<{ notification: Push }>(async next =>
          (await plugin()).PushNotifications.addListener('pushNotificationActionPerformed', next),
        )
        .pipe(map(action => action.notification))
    : this.playedPushes(true);

  /** Asks the person; "granted" when pushes may come. */
  async requestPermission(): Promise<string> {
    return this.phone.isReal
      ? (await (await plugin()).PushNotifications.requestPermissions()).receive
      : this.phone.isPlayed
        ? 'granted'
        : 'denied';
  }

  async register() {
    if (this.phone.isReal) await (await plugin()).PushNotifications.register();
    else if (this.phone.isPlayed) this.playedRegistrations.next(this.phone.demo!.pushToken);
  }

  /** Nothing arrives any more until the next registration, and what has arrived goes. */
  async unregister() {
    if (!this.phone.isReal) return;
    const { PushNotifications } = await plugin();
    await PushNotifications.unregister();
    // an iPhone refuses until it has registered once in this run
    await PushNotifications.removeAllDeliveredNotifications().catch(() => undefined);
  }

  /** The token of the messaging service through which the cloud service sends; on Android the phone's own is that one. */
  async getMessagingToken(): Promise<string> {
    if (!this.phone.isReal) return this.phone.demo?.pushToken ?? '';
    const { FCM } = await import('@capacitor-community/fcm');
    return (await FCM.getToken()).token;
  }

  private playedPushes(isTapped: boolean): Observable<Push> {
    return this.phone.demoEvents.pipe(
      filter(
        (event): event is Extract<DemoPhoneEvent, { kind: 'push' }> =>
          event.kind === 'push' && event.push.isTapped === isTapped,
      ),
      map(event => event.push),
    );
  }
}
