import { Component, computed, input, signal } from '@angular/core';
import { AppLocale } from '@common/core/app-locale';
import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { IonButton } from '@ionic/angular/ion-button';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { IonModal } from '@ionic/angular/ion-modal';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * Selects a time of day, in the time zone of the selected site. The value is a `Date` on 1 January 1970; only its time
 * counts.
 */
@Component({
  selector: 'app-time-picker',
  imports: [IonButton, IonDatetime, IonModal, TranslatePipe],
  template: `
    @if (readonly() || isControlDisabled()) {
      <span [id]="fid() + '-readonly'">{{ text }}</span>
    } @else {
      <button type="button" class="pick" aria-haspopup="dialog" [id]="fid()" (click)="isOpen.set(true)">
        {{ text || '-' }}
      </button>
    }
    <ion-modal class="wheel" [isOpen]="isOpen()" (didDismiss)="close()">
      <ng-template>
        <h2 class="for-screen-readers">{{ label() | translate }}</h2>
        <ion-datetime
          #wheel
          presentation="time"
          [preferWheel]="true"
          [locale]="locale"
          [hourCycle]="hourCycle"
          [minuteValues]="hideMinutes() ? '0' : undefined"
          [value]="time()"
        />
        <div class="buttons">
          <ion-button fill="outline" (click)="close()">{{ 'popup-confirm.button-cancel' | translate }}</ion-button>
          <ion-button (click)="confirm(wheel)">{{ 'popup-confirm.button-ok' | translate }}</ion-button>
        </div>
      </ng-template>
    </ion-modal>
  `,
})
export class TimePickerComponent extends ValueAccessorBase<Date> {
  readonly readonly = input(false);
  readonly fid = input('');
  /** Translation key of the dialog's accessible name. */
  readonly label = input('');
  readonly hideMinutes = input(false);
  readonly withZone = input(true);

  protected readonly isOpen = signal(false);
  protected readonly time = computed(() => DateTimeFormatter.getTimeDateIn24HourFormat(this.value));

  // getters, because the language of the account may be loaded later than the page, for example if a link opened the
  // page
  protected get locale() {
    return AppLocale.getLocaleName();
  }

  protected get hourCycle() {
    return AppLocale.getHourCycle();
  }

  protected get text() {
    return DateTimeFormatter.getTimeOfDay(this.value, this.withZone());
  }

  /**
   * Selects the time that the wheel shows. `wheel.confirm()` is needed if no time was selected before and the user
   * accepts the proposed time without turning the wheel: `wheel.value` would be empty.
   */
  protected async confirm(wheel: IonDatetime) {
    await wheel.confirm();
    this.choose(wheel.value);
  }

  protected choose(chosen?: string | string[] | null) {
    const [time] = /\d\d:\d\d/.exec(String(chosen)) ?? [];
    if (time) this.value = DateTimeFormatter.parseDateTimeString(time);
    this.close();
  }

  protected close() {
    this.isOpen.set(false);
    this.touch();
  }
}
