import { Component, input } from '@angular/core';
import type { FormattedText } from '@common/core/formatted-text';
import { FormattedTextComponent } from '@mobile/blocks/formatted-text.component';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { TranslatePipe } from '@ngx-translate/core';

/** Shown while a search has no results yet. */
@Component({
  selector: 'app-searching',
  imports: [FormattedTextComponent, LoadingSpinnerComponent, TranslatePipe],
  template: `
    <app-loading-spinner [message]="'add-devices.search.label-searching' | translate" />
    <p class="description-grayed"><app-formatted-text [text]="text()" /></p>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      padding: var(--qv-space-6) var(--qv-space-4);
      text-align: center;
    }
  `,
})
export class SearchingComponent {
  readonly text = input<string | FormattedText>();
}
