/*
 * Wraps the general popup and projects a code field into it. The base directive supplies the
 * generated code, the button items and the handler for typed text; this class builds the popup's
 * content from them and the options for opening it.
 */
import { Component, computed } from '@angular/core';
import type { PopoverController } from '@mobile/shell/popover-controller';

import { ConfirmationCodeDirective } from './confirmation-code.directive';
import { InputFieldComponent } from './fields/input-field.component';
import { PopoverContent, PopupsComponent } from './popups.component';

/**
 * Asks the user to type a code before an action that can't be undone. The message has to contain the placeholder
 * `{{code}}`. The first button cancels, the second one confirms. Open it with
 * `popoverController.create(SiteAdministrationConfirmationComponent.withPopoverContent({ … }))`.
 */
@Component({
  selector: 'app-site-administration-confirmation',
  imports: [InputFieldComponent, PopupsComponent],
  template: `
    <app-popups [popoverContent]="content()">
      <app-input-field
        id="confirmation-input"
        label="site-administration-confirmation.label-code"
        inputmode="numeric"
        [maxCount]="maxLength"
        (change)="onCodeChange($event)"
      />
    </app-popups>
  `,
  styles: `
    app-input-field {
      margin-top: var(--qv-space-3);
    }
  `,
})
export class SiteAdministrationConfirmationComponent extends ConfirmationCodeDirective {
  /**
   * For the code 482913, "Enter {{code}} to remove access." is displayed as "Enter 482913 to
   * remove access." with the number in bold. A message that is already a `FormattedText` is passed
   * on unchanged, so the code isn't inserted into it here.
   */
  protected readonly content = computed((): PopoverContent => {
    const { title, message } = this.popoverContent();
    const code = { text: String(this.codeGenerated), className: 'description-bold' };
    return {
      title,
      message: typeof message === 'string' ? { textTemplate: message, replace: { code } } : message,
      buttonItems: this.buttonItems(),
    };
  });

  static withPopoverContent(popoverContent: PopoverContent): Parameters<PopoverController['create']>[0] {
    return {
      component: SiteAdministrationConfirmationComponent,
      componentProps: { popoverContent },
      cssClass: 'centered-popover',
    };
  }
}
