import type { DemoNearbyDevice, DemoPush } from '../../common/wire/demo-phone';
import type { Page } from '@playwright/test';

export type System = 'android' | 'ios';
export type Permission = 'location' | 'bluetooth' | 'camera' | 'photos' | 'notifications';

/** What the page asks of the phone, as Capacitor's bridge sends it. */
export interface BridgeCall {
  callbackId: string;
  pluginId: string;
  methodName: string;
  options: Options;
}

// each plugin has its own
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

/** A call that the phone never answers. */
const SILENCE = new Promise<never>(() => undefined);
const BLUETOOTH_ALIASES = {
  location: ['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION'],
  bluetooth: ['BLUETOOTH_SCAN', 'BLUETOOTH_CONNECT'],
};
/** Apple takes three numbers. */
const VERSION = '3.2.1';
const UPDATE = { none: 1, available: 2 };

/**
 * The native half of the phone build: answers what the page asks over the bridge as the plugins' own Java and Swift do, and
 * does what a person does to a phone. It outlives the page, as a phone outlives the application.
 */
export class NativeHalf {
  isOnline = true;
  /** The network takes what is sent, and brings nothing back. */
  isNetworkSilent = false;
  isLocationOn = true;
  isBluetoothOn = true;
  hasEmailAccount = true;
  /** Whether the person allows what the phone asks for. */
  isAllowing = true;
  /** The version in the store; none where the store can't be asked. */
  storeVersion?: string;
  nearby: Announcement[] = [];
  /** What the camera sees, or the reason for which it gives no picture. */
  picture: string | Error = new Error('User cancelled photos app');

  /** What the phone has asked the person for, in its own windows. */
  readonly asked: Permission[] = [];
  /** What it has shown in place of the application. */
  readonly opened: string[] = [];
  readonly questions: string[][] = [];
  readonly notifications: LocalNotification[] = [];
  barStyle?: 'DARK' | 'LIGHT' | 'DEFAULT';
  isSplashShown = true;
  /** Where the browser that nobody sees stands. */
  hiddenBrowser?: string;
  pushToken?: string;

  private readonly permissions: Partial<Record<Permission, 'granted' | 'denied'>> = {};
  private readonly values = new Map<string, string>();
  private readonly files = new Map<string, string>();
  private readonly folders = new Set<string>();
  private readonly retained: { event: string; data: Data }[] = [];
  private listeners: Listener[] = [];
  private lastToken = 0;
  private isBluetoothReady = false;

  constructor(
    private readonly page: Page,
    readonly system: System,
    /** Where the sign-on service leads from an address. */
    private readonly follow: (address: string) => Promise<string[]>,
  ) {}

  /** The system ends the application. */
  async end() {
    await this.page.goto('about:blank');
    this.forgetPage();
  }

  /** What the page before listened to is gone. */
  forgetPage() {
    this.listeners = [];
    this.isBluetoothReady = false;
    this.isSplashShown = true;
  }

  /** As if somebody had signed in before. By the first value the application knows that it isn't newly installed. */
  keepSignIn(key: string, token: string) {
    this.values.set('is-installed', 'true').set(`secure.capacitor-storage_${key}`, token);
  }

  async take(call: BridgeCall): Promise<void> {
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

  /** The person leaves the application, and comes back to it. */
  leave() {
    return this.tell('App.appStateChange', { isActive: false });
  }

  comeBack() {
    return this.tell('App.appStateChange', { isActive: true });
  }

  /** The button of Android phones. */
  async pressBack() {
    if (!this.listeners.some(({ event }) => event === 'App.backButton')) return void (await this.page.goBack());
    await this.tell('App.backButton', { canGoBack: true });
    await this.page.evaluate(() => window.Capacitor.triggerEvent('backbutton', 'document'));
  }

  async receive(data: DemoPush['data']) {
    await this.tell(
      'PushNotifications.pushNotificationReceived',
      { title: data.title, body: data.body, data },
      this.system === 'android',
    );
  }

  /** A notification that the phone has shown by itself while the application was away, or ended. */
  async tapPush(data: DemoPush['data']) {
    await this.tell(
      'PushNotifications.pushNotificationActionPerformed',
      { actionId: 'tap', notification: { data } },
      true,
    );
  }

  async tapNotification(notification: LocalNotification) {
    await this.tell('LocalNotifications.localNotificationActionPerformed', { actionId: 'tap', notification }, true);
  }

  async changeConnection(isOnline: boolean) {
    this.isOnline = isOnline;
    await this.tell('Network.networkStatusChange', this.connection());
  }

  /** What happens while nobody listens waits for the first listener, where the plugin says so. */
  async tell(event: string, data: Data, isRetained = false) {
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
    for (const { data } of waiting) await this.tell(event, data);
  }

  /** What has nothing to tell only says that it is done. */
  private async run(name: string, options: Options): Promise<unknown> {
    return this.answers[name]?.(options);
  }

  private readonly answers: Record<string, (options: Options) => unknown> = {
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
      // an iPhone makes its manager all the same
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
    // answers as the settings open, not as the person comes back
    'BluetoothLe.openLocationSettings': async () => {
      this.requireAndroid('openLocationSettings');
      this.opened.push('location settings');
      setTimeout(() => void this.leave());
    },
    'BluetoothLe.openAppSettings': () => void this.opened.push('application settings'),
    'BluetoothLe.requestLEScan': () => {
      this.requireBluetooth();
      for (const { id, name, rssi } of this.nearby)
        setTimeout(
          () => void this.tell('BluetoothLe.onScanResult', { device: { deviceId: id, name }, localName: name, rssi }),
        );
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
      return { files: names.map(one => ({ name: one, type: 'file' })) };
    },
    'Filesystem.readFile': ({ path }) => {
      if (!this.files.has(path)) throw new Error(`'readFile' failed because file at '${path}' does not exist.`);
      return { data: this.files.get(path) };
    },
    'Filesystem.writeFile': ({ path, data }) => void this.files.set(path, data),
    'LocalNotifications.schedule': ({ notifications }: { notifications: LocalNotification[] }) => {
      // exact alarms are a permission of their own since Android 14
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
      // only Android keeps it for who listens later
      setTimeout(
        () => void this.tell('PushNotifications.registration', { value: this.pushToken }, this.system === 'android'),
      );
    },
    'PushNotifications.removeAllDeliveredNotifications': () => {
      if (this.system === 'ios' && !this.pushToken)
        throw new Error('event capacitorDidRegisterForRemoteNotifications not called.');
    },
    'PushNotifications.requestPermissions': () => ({ receive: this.ask('notifications') ? 'granted' : 'denied' }),
    // a deleted token never comes back
    'PushNotifications.unregister': () => void (this.system === 'android' && (this.pushToken = undefined)),
    'SecureStorage.internalGetItem': ({ prefixedKey }) => ({ data: this.values.get(`secure.${prefixedKey}`) ?? null }),
    'SecureStorage.internalRemoveItem': ({ prefixedKey }) => ({ success: this.values.delete(`secure.${prefixedKey}`) }),
    'SecureStorage.internalSetItem': ({ prefixedKey, data }) => void this.values.set(`secure.${prefixedKey}`, data),
    'SplashScreen.hide': () => void (this.isSplashShown = false),
    'SplashScreen.show': () => void (this.isSplashShown = true),
    'SystemBars.setStyle': ({ style }) => void (this.barStyle = style),

    'InAppBrowser.close': () => {
      // an iPhone closes only what it has shown
      if (this.system === 'android') this.hiddenBrowser = undefined;
    },
    'InAppBrowser.executeScript': ({ code }) => void (this.hiddenBrowser = /'(.+)'/.exec(code)?.[1]),
    'InAppBrowser.open': async ({ url, target }) => {
      if (target === '_system') return void this.opened.push(url);
      for (const address of await this.follow(url)) {
        this.hiddenBrowser = address;
        await this.page.evaluate(at => window.playedBrowser?.({ type: 'loadstart', url: at }), address);
      }
    },
  };

  private askStore() {
    if (!this.storeVersion) throw new Error('Required app information could not be fetched');
    const isNewer = this.storeVersion.localeCompare(VERSION, 'en', { numeric: true }) > 0;
    const info = { currentVersionName: VERSION, updateAvailability: isNewer ? UPDATE.available : UPDATE.none };
    return this.system === 'ios'
      ? { ...info, availableVersionName: this.storeVersion, availableVersionReleaseDate: '2026-12-01T08:00:00Z' }
      : { ...info, availableVersionCode: '42' };
  }

  /** Each question comes once: after a refusal the phone answers by itself. */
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
    // an iPhone has the method from the class that all plugins derive from, which knows of no permission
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
    return { connected: this.isOnline, connectionType: this.isOnline ? 'wifi' : 'none' };
  }

  private async reply(result: Data) {
    // a page that has gone meanwhile hears nothing
    await this.page.evaluate(one => window.Capacitor.fromNative(one), result).catch(() => undefined);
  }
}
