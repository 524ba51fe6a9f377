import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { TextWithLinksComponent } from '@mobile/blocks/text-with-links.component';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { AccountFrameComponent } from '../account-frame.component';
import { OneTimePasswordPageBase } from './one-time-password-page-base';

/** Asks for the one-time password from the authenticator app. */
@Component({
  selector: 'app-one-time-password',
  imports: [PAGE_PARTS, AccountFrameComponent, FormsModule, InputFieldComponent, TextWithLinksComponent],
  templateUrl: './one-time-password.page.html',
})
export class OneTimePasswordPage extends OneTimePasswordPageBase {
  protected readonly pageName = 'app-one-time-password';
  protected readonly pageContent = {
    header: 'one-time-password.header',
    description: 'one-time-password.description',
    buttonLabel: 'one-time-password.button-label',
  };
  protected readonly linkWithText = this.sentence(
    'one-time-password.recover-email-description',
    () => void this.navController.navigateForward('/recovery-email'),
  );
}
