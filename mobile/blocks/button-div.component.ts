import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';

/** Makes any content a button. */
@Component({
  selector: 'app-button-div',
  imports: [IonButton],
  template: '<ion-button expand="block" fill="clear" [disabled]="disabled()" [type]="buttonType()"><div class="content"><ng-content /></div></ion-button>',
  styles: `
    :host {
      display: block;
    }
    ion-button {
      --color: inherit;
      --padding-start: var(--qv-edge);
      --padding-end: var(--qv-edge);
      height: auto;
      margin: 0;
      font-weight: inherit;
    }
    .content {
      width: 100%;
      padding-block: var(--qv-space-3);
      text-align: start;
      white-space: normal;
    }
  `,
})
export class ButtonDivComponent {
  readonly disabled = input(false);
  readonly buttonType = input<'button' | 'submit' | 'reset'>('button');
}
