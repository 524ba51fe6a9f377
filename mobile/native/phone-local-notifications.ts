import { inject, Injectable } from '@angular/core';
import { map, Observable, Subject } from 'rxjs';

import { Phone } from './phone';

export interface LocalNotification<T = unknown> {
  id: number;
  title: string;
  body: string;
  at: Date;
  /** Comes back when the person taps the notification. */
  extra?: T;
}

const plugin = () => import('@capacitor/local-notifications');

/** Notifications that the phone shows on behalf of the application. */
@Injectable({ providedIn: 'root' })
export class PhoneLocalNotifications {
  private readonly phone = inject(Phone);
  private readonly playedTaps = new Subject<unknown>();

  /** What was given along with the notification that the person tapped. */
  readonly tapped: Observable<unknown> = this.phone.isReal
    ? this.phone
        .listen<{ notification: { extra?: unknown } }>(async next =>
          (await plugin()).LocalNotifications.addListener('localNotificationActionPerformed', next),
        )
        .pipe(map(action => action.notification.extra))
    : this.playedTaps;

  async schedule({ at, ...notification }: LocalNotification) {
    if (this.phone.isReal) {
      // for an exact one Android would first lead the person to its settings
      await (
        await plugin()
      ).LocalNotifications.schedule({
        notifications: [{ ...notification, schedule: { at }, isExactNotification: false }],
      });
    } else if (this.phone.isPlayed) {
      const { showAboveApplication } = await import('./played-phone');
      setTimeout(
        () =>
          showAboveApplication(notification.title, notification.body, () => this.playedTaps.next(notification.extra)),
        at.getTime() - Date.now(),
      );
    }
  }
}
