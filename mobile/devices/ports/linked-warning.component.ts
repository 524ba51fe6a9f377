import { Component, input, output } from '@angular/core';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';
import { TranslatePipe } from '@ngx-translate/core';

/** A warning with a link in the middle of its text. */
@Component({
  selector: 'app-linked-warning',
  imports: [TranslatePipe, WarningRowComponent],
  template: `
    <app-warning-row [padding]="padding()">
      @let end = after() | translate;
      <p class="description-grayed">
        {{ before() | translate }}
        <button type="button" class="description-link" [id]="linkId()" (click)="follow.emit()">
          {{ link() | translate }}</button>{{ end.startsWith('.') || end.startsWith('。') ? end : ' ' + end }}
      </p>
    </app-warning-row>
  `,
  styles: `
    p {
      margin: 0;
    }
    button {
      position: relative;
      text-align: start;
      overflow-wrap: anywhere;
    }
    /* Enlarges the touch target without changing the layout. */
    button::before {
      position: absolute;
      inset: calc((1.25rem - var(--qv-touch)) / 2) 0;
      content: '';
    }
  `,
})
export class LinkedWarningComponent {
  readonly before = input.required<string>();
  readonly link = input.required<string>();
  readonly after = input.required<string>();
  readonly linkId = input('');
  readonly padding = input('ion-padding');

  readonly follow = output();
}
