import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import type { LoadState } from '@mobile/shell/screen-visibility';
import { TranslatePipe } from '@ngx-translate/core';

import { EmptyStateComponent } from './empty-state.component';
import { LoadingSpinnerComponent } from './loading-spinner.component';

/** Enough rows to fill any screen. */
const ROWS = Array.from({ length: 20 }, (_, index) => index);

/**
 * Shows a skeleton until the content of a screen is loaded, with a spinner if it takes longer. If the request fails,
 * the user can retry.
 */
@Component({
  selector: 'app-pending-state',
  imports: [EmptyStateComponent, IonButton, LoadingSpinnerComponent, TranslatePipe],
  template: `
    @if (loadState()?.hasFailed) {
      <app-empty-state
        iconClass="qv-web-no"
        title="global-common.read-failed.title"
        [description]="
          loadState()!.isPolled ? 'global-common.read-failed.description' : 'global-common.read-failed.description-once'
        "
      >
        <ion-button (click)="loadState()!.retry()">{{ 'global-common.read-failed.button' | translate }}</ion-button>
      </app-empty-state>
    } @else {
      <div class="outline {{ kind() }}" aria-hidden="true">
        @for (row of rows; track row) {
          <div></div>
        }
      </div>
      <app-loading-spinner [showMessage]="false" />
    }
  `,
  styles: `
    :host {
      display: block;
      position: relative;
      height: 100%;
      overflow: hidden;
    }
    .outline > div {
      display: flex;
      flex-direction: column;
      justify-content: center;
      gap: 10px;
      box-sizing: border-box;
      height: 3.75rem;
      margin-inline-start: var(--qv-space-4);
      border-bottom: 1px solid var(--qv-line);
    }
    .outline > div::before,
    .outline > div::after {
      width: 40%;
      height: 14px;
      border-radius: var(--qv-radius-s);
      background: var(--qv-well);
      content: '';
    }
    .outline > div::after {
      width: 60%;
      height: 10px;
    }
    /* skeleton of a record: each element stands for a section with a heading and its content */
    .record > div {
      gap: 20px;
      height: 11rem;
      margin: 0;
      padding-inline: var(--qv-space-4);
      border-bottom: 8px solid var(--qv-band);
    }
    .record > div::after {
      width: 100%;
      height: 60px;
    }
    app-loading-spinner {
      position: absolute;
      inset: 40% 0 auto;
      display: flex;
      opacity: 0;
      animation: appear var(--qv-slow) 1.5s forwards;
    }
    @keyframes appear {
      to {
        opacity: 1;
      }
    }
  `,
})
export class PendingStateComponent {
  /** The state of the request. If it is missing, the skeleton stays until the caller removes this component. */
  readonly loadState = input<LoadState>();
  /** The expected content: a list, or the sections of a record. */
  readonly kind = input<'list' | 'record'>('list');

  protected readonly rows = ROWS;
}
