import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { TextWithLinksComponent } from '@mobile/blocks/text-with-links.component';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { AccountFrameComponent } from '../account-frame.component';
import { OneTimePasswordPageBase } from '../one-time-password/one-time-password-page-base';

/** Asks for the one-time password that was sent to the recovery address. */
@Component({
  selector: 'app-one-time-password-email',
  imports: [PAGE_PARTS, AccountFrameComponent, FormsModule, InputFieldComponent, TextWithLinksComponent],
  templateUrl: '../one-time-password/one-time-password.page.html',
})
export class OneTimePasswordEmailPage extends OneTimePasswordPageBase {
  protected readonly pageName = 'app-one-time-password-email';
  protected readonly pageContent = {
    header: 'one-time-password.header',
    description: 'one-time-password-email.description',
    buttonLabel: 'one-time-password.button-label',
  };
  protected readonly linkWithText = this.sentence(
    'one-time-password-email.start-over-description',
    () => void this.navController.navigateForward('/one-time-password'),
  );
}
