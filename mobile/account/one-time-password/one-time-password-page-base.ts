import { DestroyRef, Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { SecurityService } from '@common/backend/security.service';
import { NavController } from '@ionic/angular/nav-controller';
import { TextLink, toTextLinks } from '@mobile/blocks/text-with-links.component';
import { LoginService } from '@mobile/shell/login.service';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';

export interface OneTimePasswordContent {
  header: string;
  description: string;
  buttonLabel: string;
}

/**
 * Base class of the pages that ask for a one-time password. Signs in with it and the credentials from the login screen.
 */
@Directive()
export abstract class OneTimePasswordPageBase {
  protected readonly loginService = inject(LoginService);
  protected readonly securityService = inject(SecurityService);
  protected readonly navController = inject(NavController);
  private readonly translateService = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);

  /** Prefix of the element ids. */
  protected abstract readonly pageName: string;
  protected abstract readonly pageContent: OneTimePasswordContent;
  protected abstract readonly linkWithText: { text: string; links: TextLink[] };

  protected otp = '';
  protected loginInProgress = false;

  /** Clears the field, because a user who starts again needs a new one-time password. */
  ionViewDidLeave() {
    this.otp = '';
  }

  protected async continue() {
    if (!this.otp || this.loginInProgress) return;
    this.loginInProgress = true;
    const { username, password } = this.loginService;
    try {
      const signingIn = this.securityService.fullAuthentication(username ?? '', password ?? '', this.otp);
      await firstValueFrom(signingIn.pipe(takeUntilDestroyed(this.destroyRef)));
      this.loginService.clearCredentials();
      await this.navController.navigateRoot('/site-list');
    } catch (error) {
      if (this.destroyRef.destroyed) return;
      this.loginService.errorMessage = this.securityService.translatedSSOErrorStr(error) ?? '';
      await this.navController.navigateRoot('/sign-out');
    } finally {
      this.loginInProgress = false;
    }
  }

  protected sentence(key: string, onclick: () => void) {
    return {
      text: this.translateService.instant(key) as string,
      links: toTextLinks(this.translateService.instant(`${key}-links`), onclick),
    };
  }
}
