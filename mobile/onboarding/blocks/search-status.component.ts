import { Component, input } from '@angular/core';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { TranslatePipe } from '@ngx-translate/core';

/** A footer that shows a running search and its problems, while the user reviews the results. */
@Component({
  selector: 'app-search-status',
  imports: [LoadingSpinnerComponent, TranslatePipe],
  template: `
    @if (isSearching()) {
      <div class="searching description-grayed">
        <app-loading-spinner size="xsmall" [showMessage]="false" />{{
          'add-devices.search.search-description' | translate
        }}
      </div>
    }
    @if (message()) {
      <div class="message" role="alert" [class.error]="isError()">
        <i aria-hidden="true" class="qv-info-circled"></i>{{ message() }}
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .searching,
    .message {
      display: flex;
      align-items: center;
      gap: var(--qv-space-3);
      padding: var(--qv-space-2) var(--qv-edge);
    }
    i {
      margin-inline-start: 2px;
      font-size: 1.25rem;
    }
    .error {
      color: var(--qv-poor-text);
      font-weight: var(--qv-bold);
    }
    .error i {
      transform: rotate(180deg);
    }
  `,
})
export class SearchStatusComponent {
  readonly isSearching = input(false);
  /** The translated text. */
  readonly message = input<string>();
  readonly isError = input(true);
}
