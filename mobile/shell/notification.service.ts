import { ApplicationRef, ComponentRef, createComponent, EnvironmentInjector, inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslateService } from '@ngx-translate/core';
import { distinctUntilChanged, filter, firstValueFrom, map, of, startWith, switchMap } from 'rxjs';

import { TessupClientService } from '@common/account/tessup-client.service';
import { AlertTypeEnum } from '@common/alerts/alert-type-enum';
import { SecurityService } from '@common/backend/security.service';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { sitePath } from '@mobile/app/paths';
import { PhoneLocalNotifications } from '@mobile/native/phone-local-notifications';
import { PhoneNetwork } from '@mobile/native/phone-network';
import { PhonePush, PushData } from '@mobile/native/phone-push';

import { AppUpdateService } from './app-update.service';
import { MobileDeviceService } from './mobile-device.service';
import { NotificationServiceData } from './notification-service-data';
import { NotificationToastComponent } from './notification-toast.component';
import { PlatformService } from './platform.service';

const LOCAL_DELAY_MS = 1000;

/**
 * Registers the phone for notifications about alerts, shows the notifications, and opens an alert when the user taps
 * its notification.
 */
@Injectable({ providedIn: 'root' })
export class NotificationService {
  private readonly platformService = inject(PlatformService);
  private readonly phonePush = inject(PhonePush);
  private readonly phoneNetwork = inject(PhoneNetwork);
  private readonly localNotifications = inject(PhoneLocalNotifications);
  private readonly appUpdateService = inject(AppUpdateService);
  private readonly mobileDeviceService = inject(MobileDeviceService);
  private readonly securityService = inject(SecurityService);
  private readonly tessupClientService = inject(TessupClientService);
  private readonly notificationServiceData = inject(NotificationServiceData);
  private readonly translateService = inject(TranslateService);
  private readonly applicationRef = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly navController = inject(NavController);
  private readonly logger = inject(Logger);

  private toast?: ComponentRef<NotificationToastComponent>;
  private lastId = 0;
  private isSignedIn = false;
  private isPermitted = false;

  async init() {
    if (this.platformService.isMobileOnBrowser) return;
    const permission = await this.phonePush.requestPermission();
    if (permission !== 'granted') {
      this.logger.error(`User denied local notifications. PushNotifications::${permission}`);
      return;
    }
    this.isPermitted = true;
    this.localNotifications.tapped.subscribe(data => {
      this.logger.debug(`localNotificationActionPerformed: ${JSON.stringify(data)}`);
      if (data) void this.goToAlert(data as PushData);
    });
    this.addPushListeners();
    // without a connection, the phone stays registered after the sign-out: unregister it again after each reconnection
    const reconnected = this.phoneNetwork.isConnected.pipe(filter(Boolean));
    this.securityService
      .isLoggedInObservable()
      .pipe(
        distinctUntilChanged(),
        switchMap(isLoggedIn =>
          isLoggedIn
            ? of(true)
            : reconnected.pipe(
                startWith(undefined),
                map(() => false),
              ),
        ),
      )
      .subscribe(isLoggedIn => void this.updateRegistration(isLoggedIn));
    await this.announceNewVersion();
  }

  /** Notifies the user of a new version of the application, once per version. */
  async announceNewVersion() {
    if (!this.isPermitted || !this.appUpdateService.isNotificationNeeded()) return;
    await this.showUpdateNotification();
    await this.appUpdateService.setNotified();
  }

  /**
   * Sends a new push token to the service. Does nothing if no user is signed in, because the phone registers again at
   * the next sign-in.
   */
  async updateToken(token: string) {
    if (this.isSignedIn) await this.sendToken(token);
  }

  async sendToken(token: string) {
    try {
      await firstValueFrom(
        this.tessupClientService.setFcmRegistrationToken(await this.mobileDeviceService.createMobileDevice(token)),
        { defaultValue: undefined },
      );
      this.logger.debug('Set fcmRegistrationToken successful.');
    } catch (error) {
      this.logger.debug(`Set fcmRegistrationToken error: ${describeError(error)}`);
    }
  }

  async presentLocationNotification({ data }: { data: PushData }) {
    this.lastId = Math.max(Math.round(Date.now() / 1000), this.lastId + 1);
    await this.localNotifications.schedule({
      id: this.lastId,
      title: data.title ?? '',
      body: data.body ?? '',
      extra: data,
      at: new Date(Date.now() + LOCAL_DELAY_MS),
    });
  }

  showNotification({ data }: { data: PushData }) {
    const { site_id, alert_id, body: text } = data;
    const isSameSite = !!this.toast && this.notificationServiceData.notification?.site_id === site_id;
    const title = isSameSite
      ? (this.translateService.instant('notification-settings.multiple-notifications') as string)
      : data.title;
    this.notificationServiceData.notification = { site_id, alert_id, title, text };
    this.showToast();
  }

  async showUpdateNotification() {
    const { NEW_APP_AVAILABLE } = AlertTypeEnum;
    await this.announce({
      title: this.translateService.instant(NEW_APP_AVAILABLE.getStr()) as string,
      alert_id: String(NEW_APP_AVAILABLE.getId()),
    });
  }

  showToast() {
    this.hideToast();
    const { notification = {} } = this.notificationServiceData;
    const toast = createComponent(NotificationToastComponent, { environmentInjector: this.environmentInjector });
    this.toast = toast;
    toast.instance.closed.subscribe(isTapped => {
      this.hideToast();
      if (isTapped) void this.goToAlert(notification);
    });
    document.querySelector('ion-app')?.append(toast.location.nativeElement as HTMLElement);
    this.applicationRef.attachView(toast.hostView);
  }

  private hideToast() {
    this.toast?.location.nativeElement.remove();
    this.toast?.destroy();
    this.toast = undefined;
  }

  async goToAlert(data: PushData) {
    if (data.alert_id === AlertTypeEnum.NEW_APP_AVAILABLE.getId()) {
      this.logger.info('AppStore alert received. Moving to the store');
      await this.appUpdateService.goToAppStore();
    } else if (data.site_id) await this.goToSiteAlert(data);
    else if (data.alert_id) await this.goToAdministration(data);
    else this.logger.error('Received an alert without a site_id or alert_id');
  }

  goToSiteAlert({ site_id = '', alert_id }: PushData) {
    return this.goTo(alert_id ? sitePath(site_id, 'alert-details', alert_id) : sitePath(site_id, 'alerts-list'));
  }

  goToAdministration({ alert_id = '' }: PushData) {
    return this.goTo(`/administration/alerts/${encodeURIComponent(alert_id)}`);
  }

  async goTo(path: string) {
    const isSignedIn = await firstValueFrom(this.securityService.getRefreshToken());
    if (isSignedIn) await this.navController.navigateRoot(path);
    else await this.navController.navigateRoot('/login', { queryParams: { redirectUrl: path } });
  }

  /** Registers the phone for push notifications at sign-in, and unregisters it at sign-out. */
  private async updateRegistration(isLoggedIn: boolean) {
    this.isSignedIn = isLoggedIn;
    if (!isLoggedIn) this.hideToast();
    try {
      if (isLoggedIn) await this.phonePush.register();
      else await this.phonePush.unregister();
    } catch (error) {
      this.logger.error(
        `Push notifications could not be switched ${isLoggedIn ? 'on' : 'off'}: ${describeError(error)}`,
      );
    }
  }

  private addPushListeners() {
    this.phonePush.registered.subscribe(token => void this.receiveToken(token));
    this.phonePush.registrationFailed.subscribe(error => this.logger.error(`Error on registration: ${error}`));
    this.phonePush.received.subscribe(push => {
      this.logger.debug(`pushNotificationReceived: ${JSON.stringify(push)}`);
      // the texts can be in the push itself instead of in its data
      const { title, body, data } = push;
      // after the sign-out, ignore notifications about a site, because it is a site of the previous user
      if (this.isSignedIn || !data.site_id) void this.announce({ title, body, ...data });
    });
    this.phonePush.tapped.subscribe(push => {
      this.logger.debug(`pushNotificationActionPerformed: ${JSON.stringify(push)}`);
      void this.goToAlert(push.data);
    });
  }

  /**
   * Sends the push token to the service. The service sends all notifications through Firebase, which has its own tokens
   * for iPhones.
   */
  private async receiveToken(token: string) {
    try {
      await this.updateToken(this.platformService.isIos ? await this.phonePush.getMessagingToken() : token);
    } catch (error) {
      this.logger.error(`Error getting FCM token. Error: ${describeError(error)}`);
    }
  }

  /** Shows a system notification. On Android, also shows a toast in the application. */
  private async announce(data: PushData) {
    await this.presentLocationNotification({ data });
    if (this.platformService.isAndroid) this.showNotification({ data });
  }
}
