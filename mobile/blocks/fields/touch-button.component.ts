import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';

import { ReadonlyControlDirective } from './readonly-control.directive';

/**
 * A button for a short value that the user can select, such as a weekday. The CSS class `touches` arranges several of
 * these buttons in a grid. The page stores the selection.
 */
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
      --padding-start: 2px;
      --padding-end: 2px;
      width: 100%;
      min-width: var(--qv-touch);
      min-height: var(--qv-touch);
      margin: 0;
      font-size: var(--qv-text-small);
      font-weight: 400;
    }
    .checked {
      --border-width: 3px;
      --border-color: var(--qv-accent);
      --background: var(--qv-accent-wash);
      --color: var(--qv-accent);
      font-weight: var(--qv-bold);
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
