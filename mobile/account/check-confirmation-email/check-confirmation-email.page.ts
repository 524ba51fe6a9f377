import { Component, DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TessupClientService } from '@common/account/tessup-client.service';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { SecurityService } from '@common/backend/security.service';
import { SsoErrorEnum } from '@common/backend/sso-error-enum';
import type { FormattedText } from '@common/core/formatted-text';
import { NavController } from '@ionic/angular/nav-controller';
import { FormattedTextComponent } from '@mobile/blocks/formatted-text.component';
import { TextWithLinksComponent, toTextLinks } from '@mobile/blocks/text-with-links.component';
import { PhoneApp } from '@mobile/native/phone-app';
import { LoginService } from '@mobile/shell/login.service';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { TranslateService } from '@ngx-translate/core';
import { filter, firstValueFrom } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { AccountFrameComponent } from '../account-frame.component';

/** Waits until the user has followed the link in the confirmation e-mail, then signs in. */
@Component({
  selector: 'app-check-confirmation-email',
  imports: [PAGE_PARTS, AccountFrameComponent, FormattedTextComponent, TextWithLinksComponent],
  templateUrl: './check-confirmation-email.page.html',
})
export class CheckConfirmationEmailPage {
  private readonly loginService = inject(LoginService);
  private readonly navController = inject(NavController);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly securityService = inject(SecurityService);
  private readonly tessupClientService = inject(TessupClientService);
  private readonly destroyRef = inject(DestroyRef);

  private readonly username = this.loginService.username ?? '';
  private readonly password = this.loginService.password ?? '';
  private readonly countryCode = this.loginService.countryCode;

  protected readonly explanation: FormattedText = {
    textTemplate: 'confirm-sign-up.verification-email-text',
    replace: { email: { text: this.username, className: 'text-bold' } },
    rowSeparator: 'paragraph',
  };
  protected readonly resendLinks = toTextLinks(inject(TranslateService).instant('confirm-sign-up.resend-links'), () =>
    this.resendEmail(),
  );
  protected loginInProgress = false;
  protected errorMessage = injectNavigationState<{ errorMessage: string }>().errorMessage ?? '';
  private resendEmailInProgress = false;

  constructor() {
    inject(PhoneApp)
      .isActive.pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe(() => this.signInOnReturn());
  }

  ionViewWillLeave() {
    this.loginInProgress = false;
  }

  protected async continue() {
    if (this.loginInProgress) return;
    this.errorMessage = '';
    try {
      await this.signIn('/create-site');
    } catch (error) {
      if (this.destroyRef.destroyed) return;
      this.errorMessage = this.securityService.translatedSSOErrorStr(error) ?? '';
      if (this.securityService.getSSOErrorEnumValue(error) === SsoErrorEnum.ACCOUNT_DISABLED) return;
      this.loginService.errorMessage = this.errorMessage;
      await this.navController.navigateRoot('/login');
    }
  }

  /** Tries to sign in when the user returns to the application: they have probably followed the link. */
  private async signInOnReturn() {
    if (!this.loginInProgress) await this.signIn('/site-list').catch(() => undefined);
  }

  private async signIn(next: string) {
    this.loginInProgress = true;
    try {
      const signingIn = this.securityService.fullAuthentication(this.username, this.password, null);
      await firstValueFrom(signingIn.pipe(takeUntilDestroyed(this.destroyRef)));
      this.loginService.clearCredentials();
      await this.navController.navigateRoot(next);
    } finally {
      this.loginInProgress = false;
    }
  }

  private async resendEmail() {
    if (this.resendEmailInProgress) return;
    this.resendEmailInProgress = true;
    const { promotionalOffers } = this.loginService;
    try {
      await firstValueFrom(
        this.tessupClientService.resendSignUp(this.username, this.password, this.countryCode, { promotionalOffers }),
      );
      this.errorMessage = '';
      this.notificationDisplayService.showNotification({
        messageKey: 'confirm-sign-up.resent-success-text',
        delayedHide: true,
      });
    } catch {
      this.notificationDisplayService.showNotification({
        messageKey: 'confirm-sign-up.resent-failure-text',
        delayedHide: true,
      });
    } finally {
      this.resendEmailInProgress = false;
    }
  }
}
