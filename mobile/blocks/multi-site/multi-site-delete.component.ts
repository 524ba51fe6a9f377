import { Component, inject, input } from '@angular/core';
import { SelectedEntityService } from '@common/backend/selected-entity.service';
import { describeError } from '@common/core/describe-error';
import { FormattedText } from '@common/core/formatted-text';
import { Logger } from '@common/core/logger';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { ButtonSquareComponent } from '@mobile/blocks/button-square.component';
import { FormattedTextComponent } from '@mobile/blocks/formatted-text.component';
import { LoadingSpinnerComponent } from '@mobile/blocks/loading-spinner.component';
import { SiteAdministrationConfirmationComponent } from '@mobile/blocks/site-administration-confirmation.component';
import { WarningRowComponent, WarningRowOptions } from '@mobile/blocks/warning-row.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom, Observable } from 'rxjs';

import { injectCloseEntity } from './close-entity';

export interface MultiSiteDeleteOptions {
  /** Deletes the site or the domain. The component subscribes after the user has typed the code. */
  deleteObservable: Observable<unknown>;
  pageName: string;
  selectedEntityService: Pick<
    SelectedEntityService<{ id?: string }>,
    'getSelectedId' | 'clearIfSelected' | 'suppressEntityLost'
  >;
  navigationAction: () => Promise<unknown>;
  /** The URL of the page that "Cancel" returns to. */
  parentAddress: string;
  texts: {
    description: string | FormattedText;
    popupTitle: string;
    /** Translation key. The text contains `{{code}}`, the code that the user has to type to confirm. */
    popupText: string;
    deleteLabel: string;
    /** Translation key. */
    spinnerText?: string;
    additionalBanners?: WarningRowOptions[];
  };
}

const ERROR_MESSAGE_MS = 2_000;

/** Deletes a site or a domain after the user has typed a code, and opens the list. Fills the page below its header. */
@Component({
  selector: 'app-multi-site-delete',
  imports: [
    ButtonSquareComponent,
    FormattedTextComponent,
    IonContent,
    LoadingSpinnerComponent,
    TranslatePipe,
    WarningRowComponent,
  ],
  host: { style: 'display: contents' },
  template: `
    @let options = deleteOptions();
    @let texts = options.texts;
    <ion-content [id]="options.pageName + '-page-content'">
      @if (isDeleting) {
        <app-loading-spinner
          [message]="texts.spinnerText && (texts.spinnerText | translate)"
          [showMessage]="!!texts.spinnerText"
        />
      } @else {
        @for (banner of texts.additionalBanners; track banner.testId) {
          <app-warning-row [options]="banner" />
        }
        <p><app-formatted-text [text]="texts.description" /></p>
      }
    </ion-content>
    @if (!isDeleting) {
      <footer>
        <app-button-square
          type="primary"
          [attr.data-testid]="options.pageName + '-delete-button'"
          [title]="texts.deleteLabel"
          [disabled]="isAsking"
          (buttonClick)="confirm()"
        />
        <app-button-square
          title="global-common.cancel"
          [attr.data-testid]="options.pageName + '-cancel-button'"
          (buttonClick)="cancel()"
        />
      </footer>
    }
  `,
  styles: `
    p {
      margin: var(--qv-space-4) var(--qv-edge);
    }
    app-loading-spinner {
      display: flex;
      justify-content: center;
      margin-top: 30%;
    }
  `,
})
export class MultiSiteDeleteComponent {
  private readonly navController = inject(NavController);
  private readonly popoverController = inject(PopoverController);
  private readonly logger = inject(Logger);
  private readonly screen = injectScreenVisibility();
  private readonly closeEntity = injectCloseEntity();

  readonly deleteOptions = input.required<MultiSiteDeleteOptions>();

  protected isAsking = false;
  protected isDeleting = false;

  protected async confirm() {
    if (this.isAsking) return;
    this.isAsking = true;
    const { popupTitle: title, popupText: message } = this.deleteOptions().texts;
    const buttonItems = [
      { id: 'popup-confirm-delete-entity-button-cancel', text: 'popup-confirm.button-cancel' },
      {
        id: 'popup-confirm-delete-entity-button-delete',
        text: 'popup-confirm.button-delete',
        isEnabled: false,
        handler: () => void this.delete(),
      },
    ];
    const popover = await this.popoverController.create(
      SiteAdministrationConfirmationComponent.withPopoverContent({ title, message, buttonItems }),
    );
    await popover.present();
    await popover.onDidDismiss();
    this.isAsking = false;
  }

  protected cancel() {
    void this.navController.navigateBack(this.deleteOptions().parentAddress);
  }

  private async delete() {
    const { deleteObservable, navigationAction: goToList, selectedEntityService } = this.deleteOptions();
    const id = selectedEntityService.getSelectedId();
    this.isDeleting = true;
    let isDeleted = true;
    try {
      await firstValueFrom(deleteObservable.pipe(selectedEntityService.suppressEntityLost()));
    } catch (error) {
      isDeleted = false;
      this.logger.error(`Delete entity error: ${id} ${describeError(error)}`);
      // gives the user time to read the error message
      await new Promise(resolve => setTimeout(resolve, ERROR_MESSAGE_MS));
    }
    // after a failed deletion, opens the list only if the user is still on this page
    if (isDeleted || this.screen.isVisible) await this.closeEntity({ id, selectedEntityService, goToList });
    this.isDeleting = false;
  }
}
