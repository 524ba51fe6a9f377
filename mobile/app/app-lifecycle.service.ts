import { ApplicationRef, inject, Injectable, isDevMode, NgZone } from '@angular/core';
import { NavigationStart, Router, RouterPreloader } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { GlobalCapabilitiesService } from '@common/access/global-capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { UsersDatasource } from '@common/account/users.datasource';
import { GlobalCacheService } from '@common/backend/global-cache.service';
import { HealthCheckDatasource } from '@common/backend/health-check.datasource';
import { RestDatasource } from '@common/backend/rest.datasource';
import { SecurityService } from '@common/backend/security.service';
import { SelectedEntityService } from '@common/backend/selected-entity.service';
import { TranslationService } from '@common/backend/translation.service';
import { AppLocale } from '@common/core/app-locale';
import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { NavController } from '@ionic/angular/nav-controller';
import { getTextSize } from '@mobile/blocks/text-size';
import { PhoneApp } from '@mobile/native/phone-app';
import { PhoneKeyboard } from '@mobile/native/phone-keyboard';
import { PhoneSplashScreen } from '@mobile/native/phone-splash-screen';
import { PhoneStatusBar } from '@mobile/native/phone-status-bar';
import { AppUpdateService } from '@mobile/shell/app-update.service';
import { LogFileService } from '@mobile/shell/log-file.service';
import { MobileConnectivityService } from '@mobile/shell/mobile-connectivity.service';
import { NotificationService } from '@mobile/shell/notification.service';
import { showSlowNavigations } from '@mobile/shell/opening-bar';
import { PlatformService } from '@mobile/shell/platform.service';
import { Theme, ThemingService } from '@mobile/shell/theming.service';
import { TranslateService } from '@ngx-translate/core';
import { distinctUntilChanged, filter, firstValueFrom, Subscription } from 'rxjs';

import { focusPages } from './focus-pages';
import { nameForScreenReaders } from './name-for-screen-readers';

const SPLASH_HIDE_DELAY_MS = 500;
const BELOW_IONIC_PRIORITY = -1;

/**
 * Starts the services that the first screen doesn't need. Handles the phone's back button, pause and resume, sign-in
 * and sign-out.
 */
@Injectable({ providedIn: 'root' })
export class AppLifecycleService {
  private readonly applicationRef = inject(ApplicationRef);
  private readonly navController = inject(NavController);
  private readonly router = inject(Router);
  private readonly routerPreloader = inject(RouterPreloader);
  private readonly logger = inject(Logger);
  private readonly platformService = inject(PlatformService);
  private readonly phoneApp = inject(PhoneApp);
  private readonly phoneKeyboard = inject(PhoneKeyboard);
  private readonly phoneSplashScreen = inject(PhoneSplashScreen);
  private readonly phoneStatusBar = inject(PhoneStatusBar);
  private readonly themingService = inject(ThemingService);
  private readonly logFileService = inject(LogFileService);
  private readonly appUpdateService = inject(AppUpdateService);
  private readonly notificationService = inject(NotificationService);
  private readonly connectivityService = inject(MobileConnectivityService);
  private readonly securityService = inject(SecurityService);
  private readonly translationService = inject(TranslationService);
  private readonly translateService = inject(TranslateService);
  private readonly usersDatasource = inject(UsersDatasource);
  private readonly globalCacheService = inject(GlobalCacheService);
  private readonly healthCheckDatasource = inject(HealthCheckDatasource);
  private readonly permissionsService = inject(PermissionsService);
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly globalCapabilitiesService = inject(GlobalCapabilitiesService);
  private readonly zone = inject(NgZone);

  private loginSubscription?: Subscription;

  async start() {
    const hideDelay = new Promise(resolve => setTimeout(resolve, SPLASH_HIDE_DELAY_MS));
    await this.attempt(
      async () =>
        !isDevMode() && this.platformService.usesCustomSplashScreen() && (await this.phoneSplashScreen.show()),
    );
    void hideDelay.then(() => this.attempt(() => this.phoneSplashScreen.hide()));

    await this.platformService.getPlatform().ready();
    if (this.platformService.isMobileOnDevice) {
      if (this.platformService.isIos) await this.attempt(() => this.phoneKeyboard.letIonicResize());
      this.themingService.theme
        .pipe(distinctUntilChanged())
        .subscribe(theme => void this.attempt(() => this.phoneStatusBar.matchTheme(theme === Theme.DarkTheme)));
      await this.attempt(() => this.logFileService.init());
    }
    this.platformService
      .getPlatform()
      .backButton.subscribeWithPriority(BELOW_IONIC_PRIORITY, () => this.leaveLastPage());
    await this.attempt(() => this.connectivityService.initConnectivityService());
    this.router.events.pipe(filter(event => event instanceof NavigationStart)).subscribe(closeDialogs);
    this.phoneApp.isActive.subscribe(isActive => this.handleActiveChange(isActive));
    // outside Angular's zone, because these functions change nothing that Angular renders
    this.zone.runOutsideAngular(() => {
      nameForScreenReaders(key => this.translateService.instant(key) as string);
      focusPages();
      showSlowNavigations(this.router);
    });
    this.permissionsService.init();
    this.capabilitiesService.init();
    this.globalCapabilitiesService.init();
    // `userSignedOut` emits at once, so the data is deleted before another user can sign in; in a browser,
    // `isLoggedInObservable()` may emit later
    this.securityService.userSignedOut.subscribe(() => this.clearUserData());
    this.initUserLoggedInObservable();
    this.checkCvnServiceHealth();
    await this.attempt(() => this.notificationService.init());
    // do slow one-time initialisations now, so that no screen has to wait for them
    getTextSize();
    AppLocale.formatNumber(0);
    DateTimeFormatter.parseDateTimeString('00:00');
    this.routerPreloader.preload().subscribe();
  }

  /** Logs the error of an optional step, so that the following steps still run. */
  private async attempt(step: () => unknown) {
    try {
      await step();
    } catch (error) {
      this.logger.error(describeError(error));
    }
  }

  /**
   * Handles the phone's back button on the last page: opens the site list, or closes the application if no user is
   * signed in.
   */
  private async leaveLastPage() {
    const pages = getStackedPagesCounts();
    if (!pages.at(-1)) this.logger.error('No page found in the stack after calling bacKButton. Ignore the action');
    // if one of the stacks had a previous page, Ionic has already gone back to it
    if (!pages.at(-1) || pages.some(count => count > 1)) return;
    const isSignedIn = await firstValueFrom(this.securityService.getRefreshToken()).catch(() => '');
    if (isSignedIn) await this.navController.navigateRoot('/site-list');
    else await this.phoneApp.exit();
  }

  private handleActiveChange(isActive: boolean) {
    RestDatasource.appIsPaused.next(!isActive);
    this.logger.debug(
      `App ${isActive ? 'resumed' : 'paused'} with ${getStackedPagesCounts().at(-1) ?? 0} page(s) at the topOutlet`,
    );
    if (!isActive) return;
    void this.attempt(() => this.checkForUpdate());
    this.usersDatasource.forceRefresh();
    this.initUserLoggedInObservable();
    this.connectivityService.verifyHealthStatus(true); // opens the outage page if the service is down
    this.applicationRef.tick();
  }

  private async checkForUpdate() {
    await this.appUpdateService.init();
    await this.notificationService.announceNewVersion();
  }

  /**
   * Applies the user's language at sign-in, and deletes the cached data at sign-out. Called again on each resume,
   * because the account may have changed in the meantime.
   */
  private initUserLoggedInObservable() {
    this.loginSubscription?.unsubscribe();
    this.loginSubscription = this.securityService.isLoggedInObservable().subscribe(isLoggedIn => {
      if (isLoggedIn) void this.attempt(() => this.initUser());
      else this.clearUserData();
    });
  }

  private clearUserData() {
    this.translationService.clearLanguage();
    this.globalCacheService.clear();
    SelectedEntityService.clearAllCachedData();
    RestDatasource.resetAllCachedData();
  }

  private async initUser() {
    const response = await firstValueFrom(this.usersDatasource.getOnceRecent(), { defaultValue: undefined });
    // there is no response if the user signs out before it arrives
    if (!response) return;
    const { user } = response;
    const language = user.preferredLanguage?.shown;
    if (language) await firstValueFrom(this.translationService.setTranslation(language));
    if (user.isYorbMultiCustomerUser()) await this.navController.navigateRoot('/yorb-unsupported-user');
  }

  private checkCvnServiceHealth() {
    this.healthCheckDatasource.getOnce().subscribe(health => {
      if (health?.isPortalInOutage)
        void this.navController.navigateRoot('/cvn-service-unavailable', { state: { health } });
    });
  }
}

/** Closes open dialogs when the page changes, so that the user's choice doesn't apply to another page. */
function closeDialogs() {
  const open = document.querySelectorAll<HTMLIonPopoverElement | HTMLIonModalElement>(
    ':is(ion-popover, ion-modal):not(.overlay-hidden)',
  );
  for (const dialog of open) void dialog.dismiss();
}

/** Returns the number of pages in each visible navigation stack, with the innermost stack last. */
function getStackedPagesCounts(): number[] {
  const outlets = [...document.querySelectorAll('ion-router-outlet')].filter(one => !one.closest('.ion-page-hidden'));
  return outlets.map(outlet => outlet.querySelectorAll(':scope > .ion-page').length);
}
