import { Component, ElementRef, inject, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, interval } from 'rxjs';

import { NotificationServiceData } from './notification-service-data';

/**
 * The notification closes after this time. It is long enough for screen readers to read the notification, and for their
 * users to reach it.
 */
const VISIBLE_MS = 10_000;

/**
 * Shows a push notification at the top of the screen while the application is open. It isn't an Ionic overlay, because
 * an overlay would take the focus from the field in which the user is typing.
 */
@Component({
  selector: 'app-notification-toast',
  imports: [TranslatePipe],
  host: { role: 'status', '(document:click)': 'onClickOutside($event)' },
  template: `
    <button type="button" class="plain-row" (click)="onClick()">
      <img src="./assets/img/icon.png" alt="" width="32" height="32" />
      <div>
        <div class="title">{{ notification?.title ?? '' | translate }}</div>
        @if (notification?.text; as text) {
          <div class="label description-grayed">{{ text | translate }}</div>
        }
      </div>
    </button>
  `,
  styles: `
    :host {
      position: fixed;
      /* above the overlays of Ionic */
      z-index: 60000;
      /* below the toolbar, and below Android's own banner for the same notification */
      top: calc(var(--ion-safe-area-top, 0px) + 72px);
      inset-inline: 0;
      width: min(100vw - 16px, 28rem);
      margin-inline: auto;
      overflow: hidden;
      border-radius: var(--qv-radius-m);
      background: var(--qv-raised);
      box-shadow: var(--qv-shadow-high);
      animation: let-taps-through 0.6s;
    }

    /* Lets taps through at first: the user may be about to tap something behind the notification. */
    @keyframes let-taps-through {
      from,
      to {
        pointer-events: none;
      }
    }

    .title {
      font-weight: var(--qv-bold);
    }
  `,
})
export class NotificationToastComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly notification = inject(NotificationServiceData).notification;
  /** Emits when the notification closes: true if the user has tapped it. */
  readonly closed = output<boolean>();

  constructor() {
    interval(VISIBLE_MS)
      .pipe(
        // keep the notification open while it has the focus: the user may be about to open it
        filter(() => !this.element.contains(document.activeElement)),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.closed.emit(false));
  }

  onClick() {
    this.closed.emit(true);
  }

  protected onClickOutside({ target }: Event) {
    if (!this.element.contains(target as Node)) this.closed.emit(false);
  }
}
