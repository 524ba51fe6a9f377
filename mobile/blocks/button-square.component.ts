import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';

@Component({
  selector: 'app-button-square',
  imports: [IonButton, TranslatePipe],
  // A title given as an attribute would show its key as a tooltip.
  host: { '[attr.title]': 'null' },
  template: `
    <ion-button
      expand="block"
      class="{{ type() }}-square-button {{ buttonClass() }}"
      [color]="type()"
      [fill]="type() === 'primary' ? 'solid' : iconClass() ? 'clear' : 'outline'"
      [disabled]="disabled()"
      [type]="buttonType()"
      (click)="buttonClick.emit($event)"
    >
      @if (iconClass()) {
        <i slot="start" aria-hidden="true" [class]="iconClass()"></i>
      }
      <span>{{ title() | translate }}</span>
    </ion-button>
  `,
  styles: `
    :host {
      display: block;
    }
    ion-button {
      margin: var(--qv-space-2) var(--qv-edge);
    }
    span {
      overflow-wrap: anywhere;
    }
    /* The rules for a language take a while to load, and only here do words need them. */
    span:lang(de) {
      hyphens: auto;
    }
  `,
})
export class ButtonSquareComponent {
  readonly title = input('');
  readonly buttonClass = input('');
  readonly type = input<'primary' | 'secondary'>('secondary');
  readonly disabled = input(false);
  readonly buttonType = input<'button' | 'submit' | 'reset'>('button');
  readonly iconClass = input<string>();

  readonly buttonClick = output<MouseEvent>();
}
