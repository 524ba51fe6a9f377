import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { IonIcon } from '@ionic/angular/ion-icon';
import { KeyboardService } from '@mobile/shell/keyboard.service';

export enum PastilleColorStyleEnum {
  DARK_GRADIENT = 'dark-gradient',
  LIGHT_THEME = 'light-theme',
}

/** A large round badge with an icon, for example at the top of a wizard. It is hidden while the keyboard is open. */
@Component({
  selector: 'app-pastille',
  imports: [IonIcon],
  template: `
    @if (!keyboardShown()) {
      <div class="badge {{ colorStyle() }} {{ animation() }}">
        @if (icon()?.startsWith('qv-')) {
          <i aria-hidden="true" [class]="icon()"></i>
        } @else if (icon()) {
          <!-- A screen that passes the name of an Ionic icon has to register that icon. -->
          <ion-icon aria-hidden="true" [name]="icon()" />
        }
      </div>
    }
  `,
  styleUrl: './pastille.component.scss',
})
export class PastilleComponent {
  readonly icon = input<string>();
  readonly animation = input('');
  readonly colorStyle = input(PastilleColorStyleEnum.DARK_GRADIENT);

  protected readonly keyboardShown = toSignal(inject(KeyboardService).keyboardShown);
}
