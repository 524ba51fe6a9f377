import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { HeaderComponent } from '@mobile/blocks/header.component';
import type { InactiveClientError } from '@mobile/shell/inactive-client-error';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { TranslatePipe } from '@ngx-translate/core';

/** Explains an error that the person should know of. */
@Component({
  selector: 'app-error',
  imports: [HeaderComponent, IonContent, IonHeader, TranslatePipe],
  template: `
    <ion-header><app-header [headerOptions]="{ backButtonDefaultHref: '/site-list' }" /></ion-header>
    <ion-content>
      <div class="column" role="alert">
        <i aria-hidden="true" class="error-icon" [class]="iconClass"></i>
        <p>{{ message | translate }}</p>
      </div>
    </ion-content>
  `,
  styles: `
    .column {
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      box-sizing: border-box;
      min-height: 100%;
      padding: var(--qv-space-5);
      padding-bottom: 25vh;
      text-align: center;
    }
    .error-icon {
      margin-bottom: var(--qv-space-5);
      color: var(--qv-muted);
      font-size: 4.5rem;
    }
    p {
      max-width: 22rem;
      font-size: var(--qv-text-title);
      overflow-wrap: anywhere;
    }
  `,
})
export class ErrorPage {
  /** What a browser brings back after a reload has lost its methods. */
  private readonly error = injectNavigationState<{ error: Partial<InactiveClientError> }>().error;

  protected readonly message = this.error?.getTranslatedMessage?.() || 'global-common-errors.unexpected-system-error';
  protected readonly iconClass = this.error?.getIconClass?.() ?? 'qv-alert';
}
