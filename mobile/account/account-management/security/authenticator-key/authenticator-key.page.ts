import { Component, inject } from '@angular/core';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { NavController } from '@ionic/angular/nav-controller';
import { PhoneClipboard } from '@mobile/native/phone-clipboard';

import { PAGE_PARTS } from '../../../../blocks/page-parts';
import { AccountFrameComponent } from '../../../account-frame.component';
import { MFA_SET_UP, MfaSetUpService } from '../mfa-set-up.service';
import { SECURITY_ADDRESS, SECURITY_HEADER } from '../security-address';

/**
 * Third step of setting up multi-factor authentication: shows the key, which the user enters in the authenticator app.
 */
@Component({
  selector: 'app-authenticator-key',
  imports: [PAGE_PARTS, AccountFrameComponent],
  providers: [MFA_SET_UP],
  template: `
    <app-account-frame name="authenticator-key-page" [headerOptions]="header">
      <app-page-header title="account-security.authenticator.header" />
      <p class="description">{{ 'account-security.authenticator.description' | translate }}</p>
      <p class="key">{{ authenticatorKey }}</p>
      <button type="button" class="link-text" (click)="copyKey()">
        {{ 'account-security.authenticator.copy-code' | translate }}
      </button>
      <app-button-square page-foot type="primary" title="global-common.continue" (buttonClick)="continue()" />
    </app-account-frame>
  `,
  styles: `
    .key {
      margin: 0;
      color: var(--qv-muted);
      font-family: ui-monospace, monospace;
      font-size: var(--qv-text-body);
      overflow-wrap: anywhere;
      user-select: all;
    }
    .link-text {
      align-self: flex-start;
    }
  `,
})
export class AuthenticatorKeyPage {
  private readonly navController = inject(NavController);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly phoneClipboard = inject(PhoneClipboard);

  protected readonly header = SECURITY_HEADER;
  protected readonly authenticatorKey = inject(MfaSetUpService).authenticatorKey;

  protected async copyKey() {
    await this.phoneClipboard.write(this.authenticatorKey);
    this.notificationDisplayService.showNotification({
      messageKey: 'account-security.authenticator.toast-copy-key',
      delayedHide: true,
    });
  }

  protected continue() {
    void this.navController.navigateForward(`${SECURITY_ADDRESS}/one-time-password`);
  }
}
