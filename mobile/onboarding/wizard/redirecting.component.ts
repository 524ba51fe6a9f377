import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { TranslatePipe } from '@ngx-translate/core';

/** Replaces the content of the last page while its request is running. */
@Component({
  selector: 'app-redirecting',
  imports: [IonContent, LoadingSpinnerComponent, TranslatePipe],
  template: `
    <ion-content><app-loading-spinner [message]="'create-site.summary.message-redirecting' | translate" /></ion-content>
  `,
  styles: `
    :host {
      display: contents;
    }
    app-loading-spinner {
      display: flex;
      margin-top: 40vh;
    }
  `,
})
export class RedirectingComponent {}
