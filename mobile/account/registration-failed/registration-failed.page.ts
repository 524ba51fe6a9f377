import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { AccountFrameComponent } from '../account-frame.component';

@Component({
  selector: 'app-registration-failed',
  imports: [PAGE_PARTS, AccountFrameComponent],
  template: `
    <app-account-frame name="registration-failed" help="/help/help-registration-failed">
      <app-page-header title="help-registration-failed.title" />
      <i aria-hidden="true" class="large-icon qv-web-no"></i>
      <p class="description">{{ 'registration-failed.text-top' | translate }}</p>
      <p class="description">{{ 'registration-failed.text-bottom' | translate }}</p>
      <app-button-square
        id="registration-failed-try-again-button"
        type="primary"
        title="initial-setup-buttons.try-again"
        (buttonClick)="tryAgain()"
      />
      <app-button-square
        id="registration-failed-contact-support-button"
        title="initial-setup-buttons.contact-support"
        (buttonClick)="contactSupport()"
      />
    </app-account-frame>
  `,
})
export class RegistrationFailedPage {
  private readonly navController = inject(NavController);

  protected tryAgain() {
    void this.navController.navigateBack('/create-account');
  }

  protected contactSupport() {
    void this.navController.navigateForward('/help/help-and-support');
  }
}
