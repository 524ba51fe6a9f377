import { Component, DestroyRef, inject, OnDestroy, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { ActivatedRoute, Router } from '@angular/router';
import { ConnectivityService } from '@common/backend/connectivity.service';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { SecurityService } from '@common/backend/security.service';
import { SsoErrorEnum } from '@common/backend/sso-error-enum';
import { CustomValidators } from '@common/core/custom-validators';
import { isInternalPath } from '@common/core/internal-path';
import { NavController } from '@ionic/angular/nav-controller';
import { TextWithLinksComponent, toTextLinks } from '@mobile/blocks/text-with-links.component';
import { LoginService } from '@mobile/shell/login.service';
import { ThemingService } from '@mobile/shell/theming.service';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { AccountFrameComponent } from '../account-frame.component';
import { CredentialsFormComponent } from '../credentials-form.component';
import { GestureOptions, SocialGesturesDirective, SwipeReport } from './social-gestures.directive';

const PROGRESS_TEXT = 'account-create-login.toast-login-text';

@Component({
  selector: 'app-login',
  imports: [
    PAGE_PARTS,
    AccountFrameComponent,
    CredentialsFormComponent,
    SocialGesturesDirective,
    TextWithLinksComponent,
  ],
  templateUrl: './login.page.html',
  styles: `
    #create-account-login-page-forgot-password-link {
      align-self: flex-end;
      text-align: end;
      margin-block: calc(-1 * var(--qv-space-2)) var(--qv-space-3);
    }
  `,
})
export class LoginPage implements OnDestroy {
  /** A signal, because the parameters change if the user taps a notification while this screen is open. */
  private readonly queryParams = toSignal(inject(ActivatedRoute).queryParamMap);
  private readonly navController = inject(NavController);
  private readonly router = inject(Router);
  private readonly loginService = inject(LoginService);
  private readonly securityService = inject(SecurityService);
  private readonly connectivityService = inject(ConnectivityService);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly translateService = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly credentials = viewChild.required(CredentialsFormComponent);

  protected readonly form = new FormGroup({
    adminUsernameControl: new FormControl(this.loginService.username ?? '', {
      nonNullable: true,
      validators: CustomValidators.getEmailValidation(),
    }),
    adminPasswordControl: new FormControl(this.loginService.password ?? '', {
      nonNullable: true,
      validators: Validators.required,
    }),
  });
  protected readonly signUpLinks = toTextLinks(
    this.translateService.instant('account-create-login.links-sign-up'),
    () => this.createAccount(),
  );
  protected loginInProgress = false;
  protected errorMessage = '';

  /**
   * The gestures to detect on the title. The support screen opens after a tap, a long press, a swipe to the left and a
   * swipe to the right, in any order. A double tap counts as a tap.
   */
  protected readonly titleGestures: GestureOptions[] = [
    { name: 'tap' },
    { name: 'doubleTap' },
    { name: 'press' },
    { name: 'swipe' },
  ];
  private readonly seenTitleGestures = new Set<
    'titleClick' | 'titleLongPress' | 'titleLeftSwipe' | 'titleRightSwipe'
  >();

  constructor() {
    inject(ThemingService).enableDarkTheme();
  }

  ionViewWillEnter() {
    this.loginService.clearCredentials();
    const { errorMessage } = this.loginService;
    if (errorMessage) this.errorMessage = this.translateService.instant(errorMessage);
  }

  ionViewDidLeave() {
    // The next page has received the credentials, for example to ask for a one-time password. Clear the form, because a
    // user who returns may want to sign in to another account.
    if (this.loginService.password) this.form.reset({ adminUsernameControl: '', adminPasswordControl: '' });
  }

  ngOnDestroy() {
    this.notificationDisplayService.hideNotification(PROGRESS_TEXT);
  }

  protected isOffline() {
    return this.connectivityService.isOffline();
  }

  protected async signIn() {
    if (this.form.invalid) {
      for (const control of Object.values(this.form.controls)) control.markAsDirty();
      this.credentials().focusInvalidField();
      return;
    }
    this.loginService.errorMessage = '';
    if (this.loginInProgress) return;
    this.errorMessage = '';
    this.loginInProgress = true;
    this.notificationDisplayService.showNotification({ messageKey: PROGRESS_TEXT });
    const { adminUsernameControl: username, adminPasswordControl: password } = this.form.getRawValue();
    try {
      // a user who has left the page doesn't want to be signed in any more
      const signingIn = this.securityService.fullAuthentication(username, password, null);
      await firstValueFrom(signingIn.pipe(takeUntilDestroyed(this.destroyRef)));
      await this.openRequestedPage();
    } catch (error) {
      this.handleFailure(error);
    } finally {
      this.loginInProgress = false;
      this.notificationDisplayService.hideNotification(PROGRESS_TEXT);
    }
  }

  protected forgotPassword() {
    const { adminUsernameControl: email } = this.form.controls;
    if (email.valid) this.loginService.username = email.value;
    void this.navController.navigateForward('/forget-password');
  }

  protected onTitleSwipe({ swipeType, dirX }: SwipeReport) {
    if (swipeType === 'moving' && dirX) this.onTitleGesture(dirX === 'right' ? 'titleRightSwipe' : 'titleLeftSwipe');
  }

  protected onTitleGesture(gesture: 'titleClick' | 'titleLongPress' | 'titleLeftSwipe' | 'titleRightSwipe') {
    this.seenTitleGestures.add(gesture);
    if (this.seenTitleGestures.size < 4) return;
    this.seenTitleGestures.clear();
    void this.navController.navigateForward('/debug-and-support');
  }

  /** Opens the requested page, or the site list if the URL is invalid or its page doesn't open. */
  private async openRequestedPage() {
    const { redirectUrl, router } = this;
    const loginUrl = router.url;
    const open = async () => this.navController.navigateRoot(redirectUrl);
    const isOpen = await open().catch(() => false);
    if (!isOpen && redirectUrl !== '/site-list' && router.url === loginUrl && !router.getCurrentNavigation())
      await this.navController.navigateRoot('/site-list');
  }

  private get redirectUrl() {
    const address = this.queryParams()?.get('redirectUrl');
    return isInternalPath(address) ? address : '/site-list';
  }

  private handleFailure(error: unknown) {
    const reason = this.securityService.getSSOErrorEnumValue(error);
    if (reason === SsoErrorEnum.INVALID_OTP) {
      this.passCredentials();
      void this.navController.navigateForward('/one-time-password');
      return;
    }
    if (reason === SsoErrorEnum.HTTP_STATUS_NO_RESPONSE) this.connectivityService.verifyHealthStatus();
    this.errorMessage = this.securityService.translatedSSOErrorStr(error) ?? '';
  }

  private createAccount() {
    if (this.form.controls.adminUsernameControl.valid) this.passCredentials();
    void this.navController.navigateForward('/create-account', { replaceUrl: true });
  }

  private passCredentials() {
    this.loginService.username = this.form.controls.adminUsernameControl.value;
    this.loginService.password = this.form.controls.adminPasswordControl.value;
  }
}
