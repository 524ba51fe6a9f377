import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ButtonSquareComponent } from '@mobile/blocks/button-square.component';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { PageHeaderComponent } from '@mobile/blocks/page-header.component';
import { TextWithLinksComponent } from '@mobile/blocks/text-with-links.component';
import { TranslatePipe } from '@ngx-translate/core';

import { AccountFrameComponent } from '../account-frame.component';
import { OneTimePasswordPageBase } from './one-time-password-page-base';

/** Asks for the one-time password of the authenticator application. */
@Component({
  selector: 'app-one-time-password',
  imports: [AccountFrameComponent, ButtonSquareComponent, FormsModule, InputFieldComponent, PageHeaderComponent, TextWithLinksComponent, TranslatePipe],
  templateUrl: './one-time-password.page.html',
})
export class OneTimePasswordPage extends OneTimePasswordPageBase {
  protected readonly pageName = 'app-one-time-password';
  protected readonly pageContent = {
    header: 'one-time-password.header',
    description: 'one-time-password.description',
    buttonLabel: 'one-time-password.button-label',
  };
  protected readonly linkWithText = this.sentence('one-time-password.recover-email-description', () => void this.navController.navigateForward('/recovery-email'));
}
