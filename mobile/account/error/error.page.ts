import { Component } from '@angular/core';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import type { InactiveClientError } from '@mobile/shell/inactive-client-error';
import { injectNavigationState } from '@mobile/shell/navigation-state';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** Shows an error that was passed in the navigation state. */
@Component({
  selector: 'app-error',
  imports: [PAGE_PARTS, EmptyStateComponent],
  template: `
    <header><app-header [headerOptions]="{ backButtonDefaultHref: '/site-list' }" /></header>
    <ion-content><app-empty-state role="alert" [iconClass]="iconClass" [title]="message" /></ion-content>
  `,
})
export class ErrorPage {
  /** `Partial`, because the browser restores the error without its methods after a reload. */
  private readonly error = injectNavigationState<{ error: Partial<InactiveClientError> }>().error;

  protected readonly message = this.error?.getTranslatedMessage?.() || 'global-common-errors.unexpected-system-error';
  protected readonly iconClass = this.error?.getIconClass?.() ?? 'qv-alert';
}
