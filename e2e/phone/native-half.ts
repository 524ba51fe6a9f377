import type { DemoNearbyDevice, DemoPush } from '../../common/wire/demo-phone';
import type { Page } from '@playwright/test';

export type System = 'android' | 'ios';
export type Permission = 'location' | 'bluetooth' | 'camera' | 'photos' | 'notifications';

/** A call from the page to a plugin, as Capacitor's bridge sends it. */
export interface BridgeCall {
  callbackId: string;
  pluginId: string;
  methodName: string;
  options: Options;
}

// every plugin has its own options
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Options = any;
type Data = Record<string, unknown>;
type Announcement = NonNullable<DemoNearbyDevice['announcement']>;

interface Listener {
  callbackId: string;
  event: string;
}

interface LocalNotification {
  title: string;
  body: string;
  extra?: unknown;
  isExactNotification?: boolean;
}

/** The result of a call that never gets a response. */
const SILENCE = new Promise<never>(() => undefined);
const BLUETOOTH_ALIASES = {
  location: ['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION'],
  bluetooth: ['BLUETOOTH_SCAN', 'BLUETOOTH_CONNECT'],
};
/** The installed version. It has three numbers, because the App Store accepts no more. */
const VERSION = '3.2.1';
const UPDATE = { none: 1, available: 2 };
/** The values of the plugin's `KeychainAccess` that end with "ThisDeviceOnly". */
const DEVICE_ONLY_ACCESS = [1, 3, 4];

/**
 * Simulates the native part of the phone build: responds to calls over the bridge like the Java and Swift code of the
 * plugins, and simulates what a user does with the phone. Like a phone, it keeps its state when the page is closed.
 */
export class NativeHalf {
  isOnline = true;
  /** True if requests are sent, but no response arrives. */
  isNetworkSilent = false;
  /** Whether Android could validate the network. It can't with some VPNs, although requests get a response. */
  isNetworkValidated = true;
  isLocationOn = true;
  isBluetoothOn = true;
  hasEmailAccount = true;
  /** Whether the user grants the permissions that the phone asks for. */
  isAllowing = true;
  /** The version in the app store. Undefined if the store can't be reached. */
  storeVersion?: string;
  nearby: Announcement[] = [];
  /** The picture that the camera takes, or the error that it reports. */
  picture: string | Error = new Error('User cancelled photos app');

  /** The permissions that the phone has asked the user for, in system dialogs. */
  readonly asked: Permission[] = [];
  /** The system pages, websites and other applications that the phone has opened. */
  readonly opened: string[] = [];
  readonly questions: string[][] = [];
  readonly notifications: LocalNotification[] = [];
  barStyle?: 'DARK' | 'LIGHT' | 'DEFAULT';
  isSplashShown = true;
  /** The URL in the hidden browser, which the application uses to sign in. Undefined if that browser is closed. */
  hiddenBrowser?: string;
  pushToken?: string;

  private readonly permissions: Partial<Record<Permission, 'granted' | 'denied'>> = {};
  private readonly values = new Map<string, string>();
  /** The keys of the values that an iPhone doesn't transfer to another phone. */
  private readonly deviceOnlyKeys = new Set<string>();
  /** The names of Bluetooth devices, by ID. Android caches the first name of a device, even if the device changes it. */
  private readonly bluetoothNames = new Map<string, string>();
  /** The sign-on service's cookie in the hidden browser. It remains when the browser is closed. */
  private sessionCookie?: string;
  private readonly files = new Map<string, string>();
  private readonly folders = new Set<string>();
  private readonly retained: { event: string; data: Data }[] = [];
  private listeners: Listener[] = [];
  private lastToken = 0;
  private isBluetoothReady = false;

  constructor(
    private readonly page: Page,
    readonly system: System,
    /** Requests a URL of the sign-on service. Returns this URL and, if there is one, the URL to which it redirects. */
    private readonly follow: (address: string) => Promise<string[]>,
  ) {}

  /** Simulates the system closing the application. */
  async end() {
    await this.page.goto('about:blank');
    this.resetPage();
  }

  /** Simulates the user restoring an encrypted backup of this iPhone on another one. */
  async moveToOtherPhone() {
    await this.end();
    for (const key of this.deviceOnlyKeys) this.values.delete(key);
  }

  /** Resets what a phone resets when the page is reloaded: event listeners, Bluetooth and the splash screen. */
  resetPage() {
    this.listeners = [];
    this.isBluetoothReady = false;
    this.isSplashShown = true;
  }

  /**
   * Stores the token of a signed-in user. Also sets the flag `is-installed`: without this flag, the application assumes
   * that it has just been installed, and deletes the token.
   */
  storeSignIn(key: string, token: string) {
    this.values.set('is-installed', 'true').set(`secure.capacitor-storage_${key}`, token);
  }

  async handleCall(call: BridgeCall): Promise<void> {
    const { pluginId, methodName, options, callbackId } = call;
    const name = `${pluginId}.${methodName}`;
    if (methodName === 'addListener') return this.listen(`${pluginId}.${options.eventName}`, callbackId);
    if (methodName === 'removeListener') {
      this.listeners = this.listeners.filter(one => one.callbackId !== options.callbackId);
      return;
    }
    const answer: Data = await this.run(name, options).then(
      data => ({ success: true, data: data ?? {} }),
      (error: unknown) => ({ success: false, error: { message: (error as Error).message } }),
    );
    await this.reply({ ...answer, callbackId, pluginId, methodName });
  }

  /** Simulates the user switching to another application. */
  leave() {
    return this.sendEvent('App.appStateChange', { isActive: false });
  }

  comeBack() {
    return this.sendEvent('App.appStateChange', { isActive: true });
  }

  /** Simulates the back button of Android phones. */
  async pressBack() {
    if (!this.listeners.some(({ event }) => event === 'App.backButton')) return void (await this.page.goBack());
    await this.sendEvent('App.backButton', { canGoBack: true });
    await this.page.evaluate(() => window.Capacitor.triggerEvent('backbutton', 'document'));
  }

  async receive(data: DemoPush['data']) {
    await this.sendEvent(
      'PushNotifications.pushNotificationReceived',
      { title: data.title, body: data.body, data },
      this.system === 'android',
    );
  }

  /** Simulates a tap on a notification that arrived while the application was in the background or closed. */
  async tapPush(data: DemoPush['data']) {
    await this.sendEvent(
      'PushNotifications.pushNotificationActionPerformed',
      { actionId: 'tap', notification: { data } },
      true,
    );
  }

  async tapNotification(notification: LocalNotification) {
    await this.sendEvent(
      'LocalNotifications.localNotificationActionPerformed',
      { actionId: 'tap', notification },
      true,
    );
  }

  async changeConnection(isOnline: boolean) {
    this.isOnline = isOnline;
    await this.sendEvent('Network.networkStatusChange', this.connection());
  }

  /**
   * Sends an event to the page. If there is no listener and `isRetained` is set, the first listener will get the event.
   */
  async sendEvent(event: string, data: Data, isRetained = false) {
    const listeners = this.listeners.filter(one => one.event === event);
    if (!listeners.length && isRetained) this.retained.push({ event, data });
    const [pluginId] = event.split('.');
    for (const { callbackId } of listeners)
      await this.reply({ callbackId, pluginId, methodName: 'addListener', success: true, save: true, data });
  }

  private async listen(event: string, callbackId: string) {
    this.listeners.push({ event, callbackId });
    const waiting = this.retained.filter(one => one.event === event);
    for (const one of waiting) this.retained.splice(this.retained.indexOf(one), 1);
    for (const { data } of waiting) await this.sendEvent(event, data);
  }

  /** Runs a simulated plugin method. Methods that aren't simulated return `undefined`. */
  private async run(name: string, options: Options): Promise<unknown> {
    return this.simulatedMethods[name]?.(options);
  }

  private readonly simulatedMethods: Record<string, (options: Options) => unknown> = {
    'App.getInfo': () => ({ name: 'Vantrel', id: 'example.vantrel.mobile', build: '1', version: VERSION }),
    'App.exitApp': () => {
      if (this.system === 'ios') throw new Error('not implemented');
      this.opened.push('home screen');
    },
    'AppUpdate.getAppUpdateInfo': () => this.askStore(),
    'AppUpdate.openAppStore': ({ appId }) => {
      if (this.system === 'ios' && !appId) throw new Error('appId must be provided.');
      this.opened.push('market://details?id=example.vantrel.mobile');
    },
    'BluetoothLe.checkPermissions': () => this.bluetoothPermissions(),
    'BluetoothLe.requestPermissions': ({ permissions }) => {
      if (this.system === 'android') this.ask(...this.named(permissions));
      return this.bluetoothPermissions();
    },
    'BluetoothLe.initialize': () => {
      const isPermitted = this.ask('bluetooth', ...(this.system === 'android' ? (['location'] as const) : []));
      // iOS initialises Bluetooth even without the permission
      this.isBluetoothReady = isPermitted || this.system === 'ios';
      if (!isPermitted) throw new Error(this.system === 'ios' ? 'BLE permission denied' : 'Permission denied.');
    },
    'BluetoothLe.isEnabled': () => {
      this.requireBluetooth();
      return { value: this.isBluetoothOn };
    },
    'BluetoothLe.requestEnable': () => {
      this.requireAndroid('requestEnable');
      this.requireBluetooth();
      this.isBluetoothOn = this.isAllowing;
      if (!this.isAllowing) throw new Error('requestEnable failed.');
    },
    'BluetoothLe.isLocationEnabled': () => {
      this.requireAndroid('isLocationEnabled');
      return { value: this.isLocationOn };
    },
    // resolves when the settings open, not when the user returns
    'BluetoothLe.openLocationSettings': async () => {
      this.requireAndroid('openLocationSettings');
      this.opened.push('location settings');
      setTimeout(() => void this.leave());
    },
    'BluetoothLe.openAppSettings': () => void this.opened.push('application settings'),
    'BluetoothLe.requestLEScan': () => {
      this.requireBluetooth();
      for (const announcement of this.nearby)
        setTimeout(() => void this.sendEvent('BluetoothLe.onScanResult', this.toScanResult(announcement)));
    },
    'BluetoothLe.stopLEScan': () => this.requireBluetooth(),
    'Camera.checkPermissions': () => this.cameraPermissions(),
    'Camera.getPhoto': ({ promptLabelHeader, promptLabelPhoto, promptLabelPicture, promptLabelCancel }) => {
      this.questions.push([
        promptLabelHeader ?? 'Photo',
        promptLabelPhoto ?? 'From Photos',
        promptLabelPicture ?? 'Take Picture',
        promptLabelCancel ?? 'Cancel',
      ]);
      if (this.picture instanceof Error) throw this.picture;
      return { dataUrl: this.picture };
    },
    'Camera.requestPermissions': ({ permissions }) => {
      this.ask(...(permissions as Permission[]));
      return this.cameraPermissions();
    },
    'Device.getId': () => ({ identifier: `${this.system}-1` }),
    'Device.getInfo': () => ({ osVersion: this.system === 'ios' ? '17.5' : '15', platform: this.system }),
    'EmailComposer.hasAccount': () => ({ hasAccount: this.system === 'android' || this.hasEmailAccount }),
    'EmailComposer.open': ({ to }) => {
      if (this.system === 'ios' && !this.hasEmailAccount) return SILENCE;
      this.opened.push(`mailto:${to}`);
      return undefined;
    },
    'FCM.getToken': () => ({ token: `fcm-${this.pushToken}` }),
    'Filesystem.appendFile': ({ path, data }) => void this.files.set(path, (this.files.get(path) ?? '') + data),
    'Filesystem.deleteFile': ({ path }) => void this.files.delete(path),
    'Filesystem.mkdir': ({ path }) => {
      if (this.folders.has(path)) throw new Error(`Directory at '${path}' already exists, cannot be overwritten.`);
      this.folders.add(path);
    },
    'Filesystem.readdir': ({ path }) => {
      if (!this.folders.has(path)) throw new Error(`'readdir' failed because file at '${path}' does not exist.`);
      const names = [...this.files.keys()]
        .filter(file => file.startsWith(`${path}/`))
        .map(file => file.slice(path.length + 1));
      return { files: names.map(one => ({ name: one, type: 'file', mtime: Date.now() })) };
    },
    'Filesystem.readFile': ({ path }) => {
      if (!this.files.has(path)) throw new Error(`'readFile' failed because file at '${path}' does not exist.`);
      return { data: this.files.get(path) };
    },
    'Filesystem.writeFile': ({ path, data }) => void this.files.set(path, data),
    'LocalNotifications.schedule': ({ notifications }: { notifications: LocalNotification[] }) => {
      // since Android 14, exact alarms need a separate permission: the system page for it opens
      if (this.system === 'android' && notifications.some(one => one.isExactNotification ?? true))
        this.opened.push('alarms & reminders');
      this.notifications.push(...notifications);
    },
    'Network.getStatus': () => this.connection(),
    'Preferences.get': ({ key }) => ({ value: this.values.get(key) ?? null }),
    'Preferences.remove': ({ key }) => void this.values.delete(key),
    'Preferences.set': ({ key, value }) => void this.values.set(key, value),
    'PushNotifications.register': () => {
      this.pushToken ??= `token-${++this.lastToken}`;
      // without a listener, Android stores the event until a listener is added, but on iPhones the event is lost
      setTimeout(
        () =>
          void this.sendEvent('PushNotifications.registration', { value: this.pushToken }, this.system === 'android'),
      );
    },
    'PushNotifications.removeAllDeliveredNotifications': () => {
      if (this.system === 'ios' && !this.pushToken)
        throw new Error('event capacitorDidRegisterForRemoteNotifications not called.');
    },
    'PushNotifications.requestPermissions': () => ({ receive: this.ask('notifications') ? 'granted' : 'denied' }),
    // on Android, the phone gets a new token at the next registration
    'PushNotifications.unregister': () => void (this.system === 'android' && (this.pushToken = undefined)),
    'SecureStorage.internalGetItem': ({ prefixedKey }) => ({ data: this.values.get(`secure.${prefixedKey}`) ?? null }),
    'SecureStorage.internalRemoveItem': ({ prefixedKey }) => ({ success: this.values.delete(`secure.${prefixedKey}`) }),
    'SecureStorage.internalSetItem': ({ prefixedKey, data, access }) => {
      this.values.set(`secure.${prefixedKey}`, data);
      if (DEVICE_ONLY_ACCESS.includes(access)) this.deviceOnlyKeys.add(`secure.${prefixedKey}`);
    },
    'SplashScreen.hide': () => void (this.isSplashShown = false),
    'SplashScreen.show': () => void (this.isSplashShown = true),
    'SystemBars.setStyle': ({ style }) => void (this.barStyle = style),

    'InAppBrowser.close': () => {
      // iOS closes only a visible browser
      if (this.system === 'android') this.hiddenBrowser = undefined;
    },
    'InAppBrowser.executeScript': ({ code }) => void (this.hiddenBrowser = /'(.+)'/.exec(code)?.[1]),
    'InAppBrowser.open': async ({ url, target, options }) => {
      if (target === '_system') return void this.opened.push(url);
      if (options.includes('clearcache=yes')) this.sessionCookie = undefined;
      // the service prefers its cookie to the token in the URL
      const signInUrl = url.replace(/(?<=sessionToken=)[^&]*/, (token: string) => (this.sessionCookie ??= token));
      for (const address of await this.follow(signInUrl)) {
        this.hiddenBrowser = address;
        await this.page.evaluate(at => window.inAppBrowserListener?.({ type: 'loadstart', url: at }), address);
      }
    },
  };

  private toScanResult({ id, name, rssi }: Announcement) {
    if (this.system === 'ios') return { device: { deviceId: id, name }, localName: name, rssi };
    const cachedName = this.bluetoothNames.get(id) ?? (name || undefined);
    if (cachedName) this.bluetoothNames.set(id, cachedName);
    // each field consists of its length, its type and its data; zeros follow the last field
    const fields = [2, 1, 6, ...(name ? [name.length + 1, 9, ...Buffer.from(name)] : [])];
    const rawAdvertisement = Buffer.concat([Buffer.from(fields)], 62)
      .toString('hex')
      .toUpperCase();
    return { device: { deviceId: id, name: cachedName }, localName: cachedName, rssi, rawAdvertisement };
  }

  private askStore() {
    if (!this.storeVersion) throw new Error('Required app information could not be fetched');
    const isNewer = this.storeVersion.localeCompare(VERSION, 'en', { numeric: true }) > 0;
    const info = { currentVersionName: VERSION, updateAvailability: isNewer ? UPDATE.available : UPDATE.none };
    return this.system === 'ios'
      ? { ...info, availableVersionName: this.storeVersion, availableVersionReleaseDate: '2026-12-01T08:00:00Z' }
      : { ...info, availableVersionCode: '42' };
  }

  /** Asks the user for each permission only once. Afterwards, the phone remembers the user's decision. */
  private ask(...permissions: Permission[]) {
    for (const permission of permissions) {
      if (this.permissions[permission]) continue;
      this.asked.push(permission);
      this.permissions[permission] = this.isAllowing ? 'granted' : 'denied';
    }
    return permissions.every(one => this.permissions[one] === 'granted');
  }

  private named(aliases: string[]) {
    return (['location', 'bluetooth'] as const).filter(one =>
      BLUETOOTH_ALIASES[one].some(alias => aliases.includes(alias)),
    );
  }

  private bluetoothPermissions() {
    // on iOS, the Bluetooth plugin doesn't report permissions: Capacitor's default method returns an empty object
    if (this.system === 'ios') return {};
    return Object.fromEntries(
      (['location', 'bluetooth'] as const).flatMap(one =>
        BLUETOOTH_ALIASES[one].map(alias => [alias, this.permissions[one] ?? 'prompt']),
      ),
    );
  }

  private cameraPermissions() {
    return { camera: this.permissions.camera ?? 'prompt', photos: this.permissions.photos ?? 'prompt' };
  }

  private requireAndroid(method: string) {
    if (this.system === 'ios') throw new Error(`${method} is not available on iOS.`);
  }

  private requireBluetooth() {
    if (!this.isBluetoothReady) throw new Error('Bluetooth LE not initialized.');
  }

  private connection() {
    return { connected: this.isOnline && this.isNetworkValidated, connectionType: this.isOnline ? 'wifi' : 'none' };
  }

  private async reply(result: Data) {
    // ignore errors: the page may have been closed in the meantime
    await this.page.evaluate(one => window.Capacitor.fromNative(one), result).catch(() => undefined);
  }
}
