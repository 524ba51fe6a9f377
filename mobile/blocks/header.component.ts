import { Component, computed, effect, ElementRef, inject, input, output, signal } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { NavController } from '@ionic/angular/nav-controller';
import { PopoverController } from '@mobile/shell/popover-controller';
import { TranslatePipe } from '@ngx-translate/core';

import { AlertsButtonComponent } from './alerts-button.component';
import { MoreMenuItem, showMoreMenu } from './more-menu-pop-over.component';

export interface HeaderOptions {
  headerTitleKey?: string;
  /** Target of the back button if there is no previous page. */
  backButtonDefaultHref?: string;
  hideBackButton?: boolean;
  hasAlertsButton?: boolean;
  alwaysShowAlerts?: boolean;
  /** Whether the page edits only a part of a record. The parent page saves the whole record. */
  isSubPage?: boolean;
  moreMenuOptions?: { canShowOptions?: boolean; menuItems?: MoreMenuItem[] };
  /** Shows "Done" even without changes, so that the user can confirm the displayed values. */
  canConfirm?: boolean;
  /** Called when the user discards the changes. By default, the header goes back one page. */
  onDiscardChanges?: () => void;
  /** Test ID of the close button. */
  closeTestId?: string;
  /** ID of the button that opens the menu. */
  menuButtonId?: string;
}

export interface EditionStatus {
  isEdited?: boolean;
  isValid?: boolean;
  /** While saving, the user can leave the page, but not save again. */
  isSaving?: boolean;
}

/** The toolbar of a page. With unsaved changes, it only offers to discard or to save them. */
@Component({
  selector: 'app-header',
  imports: [AlertsButtonComponent, IonBackButton, TranslatePipe],
  templateUrl: './header.component.html',
  styleUrl: './header.component.scss',
})
export class HeaderComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly navController = inject(NavController);
  private readonly popoverController = inject(PopoverController);

  readonly headerOptions = input<HeaderOptions>({});
  readonly formGroup = input<AbstractControl>();
  readonly editionStatus = input<EditionStatus>();

  readonly applyChanges = output();

  private readonly formStatus = signal<EditionStatus | undefined>(undefined);

  protected readonly headerActions = computed(() => {
    const options = this.headerOptions();
    const edition = this.formStatus() ?? this.editionStatus();
    const { canShowOptions, menuItems } = options.moreMenuOptions ?? {};
    const canShowMoreMenu = Boolean(canShowOptions && menuItems?.length);
    if (!edition?.isEdited) {
      return {
        canShowBack: !options.hideBackButton || Boolean(options.backButtonDefaultHref),
        canShowClose: false,
        canShowSave: Boolean(options.canConfirm),
        canShowAlerts: Boolean(options.alwaysShowAlerts || options.hasAlertsButton),
        canShowMoreMenu,
      };
    }
    const isValid = Boolean(edition.isValid);
    return {
      canShowBack: Boolean(options.isSubPage) && isValid,
      canShowClose: !options.isSubPage || !isValid,
      canShowSave: !options.isSubPage && isValid && !edition.isSaving,
      canShowAlerts: false,
      canShowMoreMenu: false,
    };
  });

  constructor() {
    effect(onCleanup => {
      const form = this.formGroup();
      const update = () => this.formStatus.set(form && { isEdited: form.dirty, isValid: form.valid });
      update();
      const subscription = form?.events.subscribe(update);
      onCleanup(() => subscription?.unsubscribe());
    });
  }

  /** Returns the ID of a button, such as `wan-details-page-save-button` within the header `wan-details-page-header`. */
  protected buttonId(name: string) {
    return this.element.closest('[id$=-page-header]')?.id.replace(/page-header$/, name);
  }

  protected async close() {
    const { onDiscardChanges, backButtonDefaultHref, isSubPage } = this.headerOptions();
    if (isSubPage) {
      // a sub-page hands only valid changes to its parent page: keep the form invalid, even if the focused field adds
      // the typed text when it loses the focus
      const form = this.formGroup();
      form?.addValidators(() => ({ isDiscarded: true }));
      form?.updateValueAndValidity();
    }
    if (onDiscardChanges) onDiscardChanges();
    else if (!(await this.navController.pop()) && backButtonDefaultHref)
      await this.navController.navigateBack(backButtonDefaultHref);
  }

  protected openMoreMenu(event: Event) {
    void showMoreMenu(this.popoverController, this.headerOptions().moreMenuOptions?.menuItems ?? [], event);
  }
}
