import { HTTP_INTERCEPTORS, provideHttpClient, withFetch, withInterceptorsFromDi } from '@angular/common/http';
import {
  ApplicationConfig,
  ErrorHandler,
  inject,
  Injector,
  provideAppInitializer,
  provideZoneChangeDetection,
} from '@angular/core';
import { REMOVE_STYLES_ON_COMPONENT_DESTROY } from '@angular/platform-browser';
import { PreloadingStrategy, provideRouter, RouteReuseStrategy } from '@angular/router';
import { ConfigService, EnvironmentConfig } from '@common/backend/config.service';
import { ConnectivityService } from '@common/backend/connectivity.service';
import { RequestHeadersInterceptor, RetryInterceptor, SecuredRequestInterceptor } from '@common/backend/interceptors';
import { LargeReplyInterceptor } from '@common/backend/large-reply.interceptor';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { SecurityStorage } from '@common/backend/security-storage';
import { SecurityService } from '@common/backend/security.service';
import { TranslationStore } from '@common/backend/translation-store';
import { TranslationService } from '@common/backend/translation.service';
import { AppLocale } from '@common/core/app-locale';
import { Logger } from '@common/core/logger';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { NavController } from '@ionic/angular/nav-controller';
import { AppErrorHandler } from '@mobile/shell/app-error-handler';
import { FileLoggerService } from '@mobile/shell/file-logger.service';
import { initializePlatform } from '@mobile/shell/initialize-platform';
import { MobileConfigService } from '@mobile/shell/mobile-config.service';
import { MobileConnectivityService } from '@mobile/shell/mobile-connectivity.service';
import { MobileNotificationDisplayService } from '@mobile/shell/mobile-notification-display.service';
import { MobileSecurityStorage } from '@mobile/shell/mobile-security-storage';
import { MobileSecurityService } from '@mobile/shell/mobile-security.service';
import { PlatformService } from '@mobile/shell/platform.service';
import { provideTranslateService, TranslateStore } from '@ngx-translate/core';

import { appRoutes } from './app.routes';
import { provideIonic } from './provide-ionic';
import { environment } from './environment';
import { ScreenPreloader } from './screen-preloader';
import { AppNavController } from './nav-controller';
import { pageTransitionAnimation } from './page-transition';

export const appConfig: ApplicationConfig = {
  providers: [
    provideZoneChangeDetection({ eventCoalescing: true }),
    provideHttpClient(withInterceptorsFromDi(), withFetch()),
    ...[RequestHeadersInterceptor, SecuredRequestInterceptor, RetryInterceptor, LargeReplyInterceptor].map(
      useClass => ({ provide: HTTP_INTERCEPTORS, useClass, multi: true }),
    ),
    provideRouter(appRoutes),
    { provide: PreloadingStrategy, useExisting: ScreenPreloader },
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    { provide: NavController, useClass: AppNavController },
    provideIonic({
      navAnimation: pageTransitionAnimation,
      // overlays render their texts as HTML, so values that are inserted into these texts must be escaped
      innerHTMLTemplatesEnabled: true,
      useSetInputAPI: true,
    }),
    provideTranslateService(),
    { provide: TranslateStore, useClass: TranslationStore },
    // keep the styles of closed screens, so that reopening a screen is faster
    { provide: REMOVE_STYLES_ON_COMPONENT_DESTROY, useValue: false },

    { provide: EnvironmentConfig, useValue: { whiteLabellingName: environment.whiteLabellingName } },
    { provide: ConfigService, useExisting: MobileConfigService },
    { provide: Logger, useExisting: FileLoggerService },
    { provide: SecurityStorage, useExisting: MobileSecurityStorage },
    { provide: SecurityService, useExisting: MobileSecurityService },
    { provide: NotificationDisplayService, useExisting: MobileNotificationDisplayService },
    { provide: ConnectivityService, useExisting: MobileConnectivityService },
    { provide: ErrorHandler, useExisting: AppErrorHandler },

    // these initialisers start in this order and run in parallel; the first screen waits for all of them
    provideAppInitializer(initializeTexts),
    provideAppInitializer(initializePlatform),
    provideAppInitializer(checkForUpdate),
  ],
};

async function initializeTexts() {
  const translationService = inject(TranslationService);
  const configService = inject(ConfigService);
  AppLocale.setLocale(
    (await new Promise<string | undefined>(resolve => configService.getLocale(resolve))) ||
      document.documentElement.lang,
  );
  await translationService.initTranslation();
}

/** Checks for updates on phones only: a browser has no app store. */
async function checkForUpdate() {
  const injector = inject(Injector);
  const platformService = inject(PlatformService);
  await platformService.init();
  if (platformService.isMobileOnBrowser) return;
  const { AppUpdateService } = await import('@mobile/shell/app-update.service');
  await injector.get(AppUpdateService).init();
}
