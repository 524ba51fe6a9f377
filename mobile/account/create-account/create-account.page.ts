import { Component, DestroyRef, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, FormsModule } from '@angular/forms';
import { CustomerCountryDatasource, SupportedCountries } from '@common/account/customer-country.datasource';
import { TessupClientService } from '@common/account/tessup-client.service';
import { ConnectivityService } from '@common/backend/connectivity.service';
import { HttpConstants } from '@common/backend/http-constants';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { SecurityService } from '@common/backend/security.service';
import { SsoErrorEnum } from '@common/backend/sso-error-enum';
import { CountryEnum } from '@common/core/country-enum';
import { CustomValidators } from '@common/core/custom-validators';
import type { FormItemDef } from '@common/forms/form-item-def';
import { FormUtils } from '@common/forms/form-utils';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { NavController } from '@ionic/angular/nav-controller';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { TextWithLinksComponent, toTextLinks } from '@mobile/blocks/text-with-links.component';
import { PhoneBrowser } from '@mobile/native/phone-browser';
import { KeyboardService } from '@mobile/shell/keyboard.service';
import { LoginService } from '@mobile/shell/login.service';
import { ThemingService } from '@mobile/shell/theming.service';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom, timeout } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { AccountFrameComponent } from '../account-frame.component';
import { CredentialsFormComponent } from '../credentials-form.component';

const PROGRESS_TEXT = 'account-create-login.toast-create-account-text';

@Component({
  selector: 'app-create-account',
  imports: [
    PAGE_PARTS,
    AccountFrameComponent,
    CredentialsFormComponent,
    FormsModule,
    IonCheckbox,
    SelectBlockComponent,
    TextWithLinksComponent,
  ],
  templateUrl: './create-account.page.html',
  styleUrl: './create-account.page.scss',
})
export class CreateAccountPage {
  private readonly connectivityService = inject(ConnectivityService);
  private readonly customerCountryDatasource = inject(CustomerCountryDatasource);
  private readonly destroyRef = inject(DestroyRef);
  private readonly loginService = inject(LoginService);
  private readonly navController = inject(NavController);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly phoneBrowser = inject(PhoneBrowser);
  private readonly securityService = inject(SecurityService);
  private readonly tessupClientService = inject(TessupClientService);
  private readonly themingService = inject(ThemingService);
  private readonly translateService = inject(TranslateService);

  protected readonly form = new FormGroup({
    adminUsernameControl: new FormControl(this.loginService.username ?? '', {
      nonNullable: true,
      validators: CustomValidators.getEmailValidation(),
    }),
    adminPasswordControl: new FormControl(this.loginService.password ?? '', { nonNullable: true }),
  });
  protected readonly keyboardShown = toSignal(inject(KeyboardService).keyboardShown);
  protected readonly description: string[] = this.translateService.instant('account-create-login.description');
  protected readonly promoLinks = this.linksOf('promo', () => this.open('oskarn-privacy-url'));
  protected readonly termsLinks = this.linksOf(
    'terms',
    () => this.open('terms-url'),
    () => this.open('privacy-url'),
  );
  protected readonly signInLinks = this.linksOf('have-account', () => this.signIn());

  protected countryItems: FormItemDef<CountryEnum>[] = [];
  protected selectedCountryCode?: CountryEnum;
  protected promotionalOffers = false;
  protected termsAccepted = false;
  protected creating = false;
  protected errorMessage = '';

  private readonly loadingCountries = this.customerCountryDatasource
    .getOnce()
    .subscribe({ next: countries => this.setCountries(countries), error: () => undefined });

  constructor() {
    CustomValidators.setPasswordValidation(this.form.controls.adminPasswordControl);
  }

  ionViewWillEnter() {
    this.themingService.enableDarkTheme();
  }

  protected async createAccount() {
    if (this.form.invalid || this.creating || !this.termsAccepted) return;
    this.errorMessage = '';
    this.creating = true;
    this.notificationDisplayService.showNotification({ messageKey: PROGRESS_TEXT });
    const { promotionalOffers } = this;
    const { adminUsernameControl: username, adminPasswordControl: password } = this.form.getRawValue();
    try {
      // the page may have failed to load the country when it opened
      if (!this.selectedCountryCode) {
        // while the first request is pending, browsers hold back an identical one
        this.loadingCountries.unsubscribe();
        const countries = this.customerCountryDatasource
          .getOnce()
          .pipe(this.connectivityService.whileConnected(), timeout(HttpConstants.REQUEST_SHORT_TIMEOUT_MS));
        this.setCountries(await firstValueFrom(countries));
      }
      const countryCode = String((this.selectedCountryCode ?? CountryEnum.DEFAULT).getId());
      Object.assign(this.loginService, { username, password, countryCode, promotionalOffers });
      await firstValueFrom(this.tessupClientService.createUser(username, password, countryCode, { promotionalOffers }));
      // the user may have gone on to the sign-in page, which discards the credentials that the next page needs
      if (!this.destroyRef.destroyed) await this.navController.navigateForward('/check-confirmation-email');
    } catch (error) {
      if (this.destroyRef.destroyed) return;
      this.errorMessage = this.securityService.translatedSSOErrorStr(error) ?? '';
      const reason = this.securityService.getSSOErrorEnumValue(error);
      if (reason === SsoErrorEnum.ACCOUNT_ALREADY_EXIST) return;
      // after a lost response, the account may exist: the next page waits for its e-mail, and can send it again
      const nextPage = reason === SsoErrorEnum.RESULT_UNKNOWN ? '/check-confirmation-email' : '/registration-failed';
      void this.navController.navigateForward(nextPage, { state: { errorMessage: this.errorMessage } });
    } finally {
      this.creating = false;
      this.notificationDisplayService.hideNotification(PROGRESS_TEXT);
    }
  }

  private setCountries(countries: SupportedCountries) {
    this.selectedCountryCode = countries.getCountryCode();
    this.countryItems = new FormUtils(this.translateService).toFormItemsDef(countries.getSupportedCountryCodesSorted());
  }

  private signIn() {
    const { adminUsernameControl: email, adminPasswordControl: password } = this.form.controls;
    if (email.valid) Object.assign(this.loginService, { username: email.value, password: password.value });
    void this.navController.navigateForward('/login', { replaceUrl: true });
  }

  private open(key: string) {
    this.phoneBrowser.open(this.translateService.instant(key));
  }

  private linksOf(sentence: 'promo' | 'terms' | 'have-account', ...actions: (() => void)[]) {
    return toTextLinks(this.translateService.instant(`account-create-login.links-${sentence}`), ...actions);
  }
}
