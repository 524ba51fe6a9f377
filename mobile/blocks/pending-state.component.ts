import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { TranslatePipe } from '@ngx-translate/core';

import { EmptyStateComponent } from './empty-state.component';
import { LoadingSpinnerComponent } from './loading-spinner.component';

/** Fills a screen whose content is not there yet, and offers to try again when it could not be read. */
@Component({
  selector: 'app-pending-state',
  imports: [EmptyStateComponent, IonButton, LoadingSpinnerComponent, TranslatePipe],
  template: `
    @if (hasFailed()) {
      <app-empty-state iconClass="qv-web-no" title="global-common.read-failed.title" [description]="description()">
        <ion-button (click)="tryAgain.emit()">{{ 'global-common.read-failed.button' | translate }}</ion-button>
      </app-empty-state>
    } @else {
      <app-loading-spinner [showMessage]="false" />
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    app-loading-spinner {
      display: flex;
      justify-content: center;
      min-height: 100%;
    }
  `,
})
export class PendingStateComponent {
  readonly hasFailed = input(false);
  /** For a screen that does not try again by itself. */
  readonly description = input('global-common.read-failed.description');

  readonly tryAgain = output();
}
