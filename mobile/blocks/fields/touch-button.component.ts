import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';

import { ReadonlyControlDirective } from './readonly-control.directive';

/** One of a row of small buttons of which any can be checked. The screen keeps what is checked. */
@Component({
  selector: 'app-touch-button',
  imports: [IonButton, ReadonlyControlDirective],
  template: `
    <ion-button
      fill="outline"
      shape="round"
      size="small"
      [id]="fid()"
      [class.checked]="checked()"
      [attr.aria-pressed]="!!checked()"
      [appReadonlyControl]="readonly()"
      [disabled]="disabled() || readonly()"
      (click)="buttonClick.emit()"
      >{{ value() }}</ion-button
    >
  `,
  styles: `
    :host {
      display: inline-block;
    }
    ion-button {
      --border-radius: var(--qv-radius-round);
      --border-width: 1px;
      --border-color: var(--qv-border);
      --color: var(--qv-text);
      --padding-start: var(--qv-space-1);
      --padding-end: var(--qv-space-1);
      min-width: var(--qv-touch);
      font-size: var(--qv-text-small);
    }
    .checked {
      --border-width: 3px;
      --border-color: var(--qv-accent);
      --color: var(--qv-accent);
    }
  `,
})
export class TouchButtonComponent {
  readonly value = input('');
  readonly fid = input('');
  readonly checked = input<boolean>();
  readonly readonly = input(false);
  readonly disabled = input(false);

  readonly buttonClick = output();
}
