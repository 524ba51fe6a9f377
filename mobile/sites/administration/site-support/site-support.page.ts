import { Component, inject } from '@angular/core';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { AdministrationDatasource } from '@common/sites/administration.datasource';
import { IonButton } from '@ionic/angular/ion-button';
import { PhoneClipboard } from '@mobile/native/phone-clipboard';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { finalize } from 'rxjs';

import { PAGE_PARTS } from '../../../blocks/page-parts';

const TEXTS = 'technical-support';

/** Creates the code that gives technical support access to the site. */
@Component({
  selector: 'app-site-support',
  imports: [PAGE_PARTS, IonButton],
  template: `
    <header id="site-support-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="site-support-page-content">
      <app-section-separator text="technical-support.support-token.title" />
      <p class="under-heading">{{ 'technical-support.support-token.text' | translate }}</p>
      <div class="ion-padding-horizontal">
        @if (techSupportId) {
          <output>{{ techSupportId }}</output>
          <ion-button expand="block" fill="clear" id="site-support-copy-code-button" (click)="copy(techSupportId)">{{
            'technical-support.support-token.copy-code' | translate
          }}</ion-button>
        } @else {
          <app-button-square
            type="primary"
            id="site-support-generate-support-id-button"
            title="technical-support.support-token.button-generate"
            [disabled]="supportIdRequested"
            (buttonClick)="generate()"
          />
        }
      </div>
    </ion-content>
  `,
  styles: `
    output {
      display: block;
      margin-top: var(--qv-space-4);
      font-size: var(--qv-text-heading);
      font-weight: var(--qv-bold);
      letter-spacing: 0.1em;
      text-align: center;
      user-select: text;
    }
  `,
})
export class SiteSupportPage {
  private readonly administrationDatasource = inject(AdministrationDatasource);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly phoneClipboard = inject(PhoneClipboard);
  private readonly logger = inject(Logger);

  protected readonly headerOptions = {
    headerTitleKey: `${TEXTS}.title`,
    hasAlertsButton: true,
    backButtonDefaultHref: injectSitePath('administration'),
  };
  protected techSupportId = '';
  protected supportIdRequested = true;

  constructor() {
    injectScreenVisibility().readOnEntry(
      () =>
        this.administrationDatasource
          .getOnce({ handleError: true })
          .pipe(finalize(() => (this.supportIdRequested = false))),
      container => {
        const { supportToken } = container.getAdministration();
        if (supportToken && !supportToken.isExpired) this.techSupportId = supportToken.token;
      },
    );
  }

  protected generate() {
    if (this.supportIdRequested) return;
    this.supportIdRequested = true;
    this.administrationDatasource
      .generateTechSupportCode()
      .pipe(finalize(() => (this.supportIdRequested = false)))
      .subscribe({
        next: code => (this.techSupportId = code),
        error: (error: unknown) => this.logger.error(`No support ID: ${describeError(error)}`),
      });
  }

  protected async copy(code: string) {
    await this.phoneClipboard.write(code);
    this.notificationDisplayService.showNotification({
      messageKey: `${TEXTS}.support-token.toast-copy-code`,
      delayedHide: true,
    });
  }
}
