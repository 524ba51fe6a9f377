import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import type { FormattedText } from '@common/core/formatted-text';
import { WorkflowTypeEnum } from '@common/onboarding/workflow-steps';
import { IonContent } from '@ionic/angular/ion-content';
import { ButtonSquareComponent } from '@mobile/blocks/button-square.component';
import { FormattedTextComponent } from '@mobile/blocks/formatted-text.component';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { PageHeaderComponent } from '@mobile/blocks/page-header.component';
import { showPopup } from '@mobile/blocks/popups.component';
import { PopoverController } from '@mobile/shell/popover-controller';

import { MobileStepBaseService } from './mobile-step-base.service';

/** The layout of a wizard's step: a title, a description, the content, and buttons to continue and to cancel. */
@Component({
  selector: 'app-create-site-content',
  imports: [ButtonSquareComponent, FormattedTextComponent, IonContent, LoadingSpinnerComponent, PageHeaderComponent],
  template: `
    <ion-content [id]="pageName() + '-page-content'">
      <app-page-header [title]="contentTitle()" />
      @if (contentDescription(); as description) {
        <p class="under-heading"><app-formatted-text [text]="description" /></p>
      }
      @if (stepBaseService.isFormInitialised()) {
        <ng-content select="[create-site-content-body]" />
      } @else {
        <app-loading-spinner class="waiting" />
      }
    </ion-content>
    <footer>
      <ng-content select="[create-site-content-footer]" />
      <app-button-square
        type="primary"
        [id]="pageName() + '-page-continue-button'"
        [title]="continueButtonText()"
        [disabled]="!isPageValid()"
        [ignoresDoubleTap]="isLast()"
        (buttonClick)="onNext()"
      />
      @if (!isExtension) {
        <app-button-square
          [id]="pageName() + '-page-cancel-button'"
          [title]="texts + '.label-button-cancel'"
          (buttonClick)="cancel()"
        />
      }
    </footer>
  `,
  styles: `
    :host {
      display: contents;
    }
    .waiting {
      display: flex;
      margin-top: var(--qv-space-6);
    }
  `,
})
export class CreateSiteContentComponent {
  protected readonly stepBaseService = inject(MobileStepBaseService);
  private readonly popoverController = inject(PopoverController);
  private readonly router = inject(Router);

  readonly pageName = input.required<string>();
  readonly isPageValid = input(false);
  readonly contentTitle = input('');
  readonly contentDescription = input<string | FormattedText>();
  readonly continueButtonText = input('global-common.continue');
  /** Called when the user taps the button to continue. The wizard only continues if the promise resolves to `true`. */
  readonly onContinue = input<() => Promise<boolean>>();
  /** Whether this is the last step, whose button submits the wizard. */
  readonly isLast = input(false);

  protected readonly isExtension = this.stepBaseService.currentWorkFlowType === WorkflowTypeEnum.ExtendNetwork;
  protected readonly texts =
    this.stepBaseService.currentWorkFlowType === WorkflowTypeEnum.CloneSite ? 'site-cloning' : 'create-site';
  private readonly url = this.router.url;
  private isAsking = false;

  protected async onNext() {
    // the second tap of a double tap can arrive after the next page has opened, and would skip that page
    if (this.isAsking || this.url !== this.router.url) return;
    this.isAsking = true;
    const isConfirmed = await (this.onContinue()?.() ?? Promise.resolve(true)).finally(() => (this.isAsking = false));
    if (!isConfirmed) return;
    if (this.isLast()) this.stepBaseService.submit();
    else await this.stepBaseService.nextStep();
  }

  protected cancel() {
    if (!this.stepBaseService.isRedirecting)
      void askToCancel(this.popoverController, this.texts, () => void this.stepBaseService.cancel());
  }
}

export function askToCancel(
  popoverController: PopoverController,
  texts: 'site-cloning' | 'create-site',
  cancel: () => void,
) {
  return showPopup(popoverController, {
    title: `${texts}.popup-cancel.title`,
    message: `${texts}.popup-cancel.message`,
    buttonItems: [
      { id: 'button-continue', text: `${texts}.popup-cancel.label-button-continue` },
      { id: 'button-cancel', text: `${texts}.popup-cancel.label-button-cancel`, handler: cancel },
    ],
  });
}
