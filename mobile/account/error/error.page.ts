import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { HeaderComponent } from '@mobile/blocks/header.component';
import type { InactiveClientError } from '@mobile/shell/inactive-client-error';
import { injectNavigationState } from '@mobile/shell/navigation-state';

/** Explains an error that the person should know of. */
@Component({
  selector: 'app-error',
  imports: [EmptyStateComponent, HeaderComponent, IonContent],
  template: `
    <header><app-header [headerOptions]="{ backButtonDefaultHref: '/site-list' }" /></header>
    <ion-content><app-empty-state role="alert" [iconClass]="iconClass" [title]="message" /></ion-content>
  `,
})
export class ErrorPage {
  /** What a browser brings back after a reload has lost its methods. */
  private readonly error = injectNavigationState<{ error: Partial<InactiveClientError> }>().error;

  protected readonly message = this.error?.getTranslatedMessage?.() || 'global-common-errors.unexpected-system-error';
  protected readonly iconClass = this.error?.getIconClass?.() ?? 'qv-alert';
}
