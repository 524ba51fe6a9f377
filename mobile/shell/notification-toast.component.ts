import { Component, ElementRef, inject, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, interval } from 'rxjs';

import { NotificationServiceData } from './notification-service-data';

/** Long enough to be read out, and to be reached by a screen reader. */
const VISIBLE_MS = 10_000;

/**
 * A push that came while the application was open, at the top of the screen. It isn't an overlay of Ionic, as these take the focus
 * from the field in which the user types.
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
      /* below the toolbar, and below what an Android phone shows of the same notification */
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

    /* The user may be about to tap what lies below. */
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
  /** Emits true if the user has tapped the notification. */
  readonly closed = output<boolean>();

  constructor() {
    interval(VISIBLE_MS)
      .pipe(
        // a user who has moved the focus to it is about to open it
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
