import { Component, ElementRef, inject, input, OnInit, output, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';

import { whenPageVisible } from './after-frame';

const SECOND_TAP_MS = 500;

@Component({
  selector: 'app-button-square',
  imports: [IonButton, TranslatePipe],
  // Removes the `title` attribute, because the browser would show the translation key as a tooltip.
  host: { '[attr.title]': 'null', '[inert]': 'ignoresDoubleTap() && isNew()' },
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
    /* Only for German: loading the hyphenation rules takes time, and only German words need them. */
    span:lang(de) {
      hyphens: auto;
    }
  `,
})
export class ButtonSquareComponent implements OnInit {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly title = input('');
  readonly buttonClass = input('');
  readonly type = input<'primary' | 'secondary'>('secondary');
  readonly disabled = input(false);
  readonly buttonType = input<'button' | 'submit' | 'reset'>('button');
  readonly iconClass = input<string>();
  /**
   * Ignores taps for a moment after the button appears. Otherwise, the second tap of a double tap on the previous
   * button would trigger this button. Use it for buttons that complete an action or accept a proposal.
   */
  readonly ignoresDoubleTap = input(false);

  readonly buttonClick = output<MouseEvent>();

  protected readonly isNew = signal(true);

  ngOnInit() {
    if (this.ignoresDoubleTap())
      whenPageVisible(this.element, () => setTimeout(() => this.isNew.set(false), SECOND_TAP_MS));
  }
}
