import { inject, Injectable } from '@angular/core';
import { filter, map, NEVER, Observable, Subject } from 'rxjs';

import type { DemoPhoneEvent, DemoPush } from '@common/wire/demo-phone';

import { Phone } from './phone';

/** Data that the cloud service attaches to a notification. */
export type PushData = DemoPush['data'];

export interface Push {
  title?: string;
  body?: string;
  data: PushData;
}

const plugin = () => import('@capacitor/push-notifications');

type DemoPushEvent = Extract<DemoPhoneEvent, { kind: 'push' }>;

@Injectable({ providedIn: 'root' })
export class PhonePush {
  private readonly phone = inject(Phone);
  private readonly simulatedRegistrations = new Subject<string>();

  /** Emits the phone's push token at each registration. */
  readonly registered: Observable<string> = this.phone.isReal
    ? this.phone
        .listen<{ value: string }>(async next => (await plugin()).PushNotifications.addListener('registration', next))
        .pipe(map(token => token.value))
    : this.simulatedRegistrations;

  readonly registrationFailed: Observable<string> = this.phone.isReal
    ? this.phone
        .listen<{ error: string }>(async next =>
          (await plugin()).PushNotifications.addListener('registrationError', next),
        )
        .pipe(map(failure => failure.error))
    : NEVER;

  /** Notifications that arrive while the application is open. */
  readonly received: Observable<Push> = this.phone.isReal
    ? this.phone.listen<Push>(async next =>
        (await plugin()).PushNotifications.addListener('pushNotificationReceived', next),
      )
    : this.simulatePushes(false);

  /** Notifications that the user taps outside the application. */
  readonly tapped: Observable<Push> = this.phone.isReal
    ? this.phone
        .listen<{ notification: Push }>(async next =>
          (await plugin()).PushNotifications.addListener('pushNotificationActionPerformed', next),
        )
        .pipe(map(action => action.notification))
    : this.simulatePushes(true);

  /** Asks the user. Returns "granted" if notifications are allowed. */
  async requestPermission(): Promise<string> {
    if (this.phone.isReal) return (await (await plugin()).PushNotifications.requestPermissions()).receive;
    return this.phone.isSimulated ? 'granted' : 'denied';
  }

  async register() {
    if (this.phone.isReal) await (await plugin()).PushNotifications.register();
    else if (this.phone.isSimulated) this.simulatedRegistrations.next(this.phone.demo!.pushToken);
  }

  /** Stops notifications until the next registration, and removes those that have arrived. */
  async unregister() {
    if (!this.phone.isReal) return;
    const { PushNotifications } = await plugin();
    await PushNotifications.unregister();
    // iOS rejects this call if the application hasn't registered since its start
    await PushNotifications.removeAllDeliveredNotifications().catch(() => undefined);
  }

  /**
   * Returns the phone's Firebase token, which the cloud service needs to send notifications to this phone. On Android,
   * it is the same as the push token.
   */
  async getMessagingToken(): Promise<string> {
    if (!this.phone.isReal) return this.phone.demo?.pushToken ?? '';
    const { FCM } = await import('@capacitor-community/fcm');
    return (await FCM.getToken()).token;
  }

  private simulatePushes(isTapped: boolean): Observable<Push> {
    const isMatch = (event: DemoPhoneEvent): event is DemoPushEvent =>
      event.kind === 'push' && event.push.isTapped === isTapped;
    return this.phone.demoEvents.pipe(
      filter(isMatch),
      map(event => event.push),
    );
  }
}
