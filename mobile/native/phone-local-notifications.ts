import { inject, Injectable } from '@angular/core';
import { map, Observable, Subject } from 'rxjs';

import { Phone } from './phone';

export interface LocalNotification<T = unknown> {
  id: number;
  title: string;
  body: string;
  at: Date;
  /** Emitted by `tapped` when the user taps the notification. */
  extra?: T;
}

const plugin = () => import('@capacitor/local-notifications');

/** Notifications that the application schedules on the phone itself. */
@Injectable({ providedIn: 'root' })
export class PhoneLocalNotifications {
  private readonly phone = inject(Phone);
  private readonly simulatedTaps = new Subject<unknown>();

  /** Emits the `extra` of each notification that the user taps. */
  readonly tapped: Observable<unknown> = this.phone.isReal
    ? this.phone
        .listen<{ notification: { extra?: unknown } }>(async next =>
          (await plugin()).LocalNotifications.addListener('localNotificationActionPerformed', next),
        )
        .pipe(map(action => action.notification.extra))
    : this.simulatedTaps;

  async schedule({ at, ...notification }: LocalNotification) {
    if (this.phone.isReal) {
      // don't ask for delivery at the exact time: Android would first send the user to its settings to allow that
      await (
        await plugin()
      ).LocalNotifications.schedule({
        notifications: [{ ...notification, schedule: { at }, isExactNotification: false }],
      });
    } else if (this.phone.isSimulated) {
      const { showSystemBanner } = await import('./simulated-phone');
      setTimeout(
        () =>
          showSystemBanner(notification.title, notification.body, () => this.simulatedTaps.next(notification.extra)),
        at.getTime() - Date.now(),
      );
    }
  }
}
