import { Component, inject, ViewEncapsulation } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

import { NotificationServiceData } from './notification-service-data';
import { PopoverController } from './popover-controller';

/** A push that came while the application was open, shown at the top of the screen. */
@Component({
  selector: 'app-notification-toast',
  imports: [TranslatePipe],
  // the popover around it lies outside the component
  encapsulation: ViewEncapsulation.None,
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
    ion-popover.notification-toast {
      --width: min(100vw - 16px, 28rem);
      --backdrop-opacity: 0;

      /* below the toolbar, and below what an Android phone shows of the same notification */
      &::part(content) {
        inset: calc(var(--ion-safe-area-top, 0px) + 72px) auto auto max(8px, 50vw - 14rem) !important;
      }
    }

    app-notification-toast .title {
      font-weight: var(--qv-bold);
    }
  `,
})
export class NotificationToastComponent {
  private readonly popoverController = inject(PopoverController);

  readonly notification = inject(NotificationServiceData).notification;

  onClick() {
    void this.popoverController.dismiss(true).catch(() => false);
  }
}
