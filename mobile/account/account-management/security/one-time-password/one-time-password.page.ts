import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { SecurityService } from '@common/backend/security.service';
import { SsoErrorEnum } from '@common/backend/sso-error-enum';
import { NavController } from '@ionic/angular/nav-controller';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { firstValueFrom } from 'rxjs';

import { PAGE_PARTS } from '../../../../blocks/page-parts';
import { AccountFrameComponent } from '../../../account-frame.component';
import { MFA_SET_UP, MfaSetUpService } from '../mfa-set-up.service';
import { SECURITY_ADDRESS, SECURITY_HEADER } from '../security-address';

/** Last step of setting up multi-factor authentication: verifies a one-time password from the authenticator app. */
@Component({
  selector: 'app-one-time-password',
  imports: [PAGE_PARTS, AccountFrameComponent, FormsModule, InputFieldComponent],
  providers: [MFA_SET_UP],
  template: `
    <app-account-frame name="one-time-password-page" [headerOptions]="header">
      <app-page-header title="account-security.otp-register.header" />
      <p class="description">{{ 'one-time-password.description' | translate }}</p>
      <app-input-field
        label="one-time-password.label-otp"
        inputmode="numeric"
        autocomplete="one-time-code"
        [maxCount]="12"
        [(ngModel)]="otp"
      />
      <div page-foot>
        @if (errorMessage) {
          <p class="failure" role="alert">{{ errorMessage }}</p>
        }
        <app-button-square
          type="primary"
          title="account-security.otp-register.button-label"
          [disabled]="!otp || activating"
          (buttonClick)="activate()"
        />
      </div>
    </app-account-frame>
  `,
})
export class SecurityOneTimePasswordPage {
  private readonly navController = inject(NavController);
  private readonly screen = injectScreenVisibility();
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly securityService = inject(SecurityService);
  private readonly setUp = inject(MfaSetUpService);

  protected readonly header = SECURITY_HEADER;
  protected otp = '';
  protected errorMessage = '';
  protected activating = false;

  protected async activate() {
    if (!this.otp || this.activating) return;
    this.activating = true;
    this.errorMessage = '';
    try {
      await firstValueFrom(
        this.securityService.verifyMfa(this.securityService.getCurrentUser(), this.otp, this.setUp.recoveryEmail),
      );
      this.notificationDisplayService.showNotification({
        messageKey: 'account-security.toast-enabled',
        delayedHide: true,
      });
      if (this.screen.isVisible) await this.navController.navigateBack(SECURITY_ADDRESS);
    } catch (error) {
      this.errorMessage =
        this.securityService.translatedSSOErrorStr(error) ??
        this.securityService.getSSOErrorValue(SsoErrorEnum.INTERNAL_SERVER_ERROR) ??
        '';
    } finally {
      this.activating = false;
    }
  }
}
