export type DemoPermission = 'granted' | 'prompt' | 'refused';

/**
 * The state of the simulated phone, for an application that runs in a browser. The user changes the state on the
 * control page of the simulated cloud (`/demo`), and the substitutes for Capacitor plugins in `mobile/native` use it:
 * - `GET /demo/phone` is a stream of server-sent events. Each event is a `DemoPhoneEvent` as JSON, and the first event
 *   contains the current state.
 * - The HTML of the application contains the current state as JSON in the element `demo-phone`, for values that are
 *   needed before the first screen.
 * - `GET /demo/phone/nearby` returns the devices near the phone.
 * - `POST /demo/phone` changes the state (`Partial<DemoPhone>`). `POST /demo/phone/back` presses the back button, and
 *   `POST /demo/phone/push` sends a push notification (`DemoPush`). The control page and the end-to-end tests send
 *   these requests.
 */
export interface DemoPhone {
  /**
   * `web`: the application runs as in a browser. Otherwise, the browser simulates this kind of phone. The value is only
   * read at start-up, so the page has to be reloaded after a change.
   */
  platform: 'web' | 'android' | 'ios';
  osVersion: string;
  deviceUuid: string;
  /** False: the phone has no network, and the simulated cloud doesn't respond to any request. */
  isOnline: boolean;
  /** True while the application is in the background. */
  isPaused: boolean;
  /** The version available in the app store. Empty if the store can't be reached. */
  storeVersion: string;
  pushToken: string;
  /** `prompt`: the phone asks the user. `refused`: the phone doesn't ask again. */
  permissions: Record<'camera' | 'photos' | 'bluetooth' | 'location', DemoPermission>;
  isBluetoothOn: boolean;
  isLocationOn: boolean;
}

/** A device near the phone that doesn't belong to a site. `GET /demo/phone/nearby` returns all of them. */
export interface DemoNearbyDevice {
  /** The serial number on the device's label. */
  serialNumber: string;
  model: string;
  /** Its Bluetooth advertisement. Missing if the device doesn't advertise itself. */
  announcement?: { id: string; name: string; rssi: number };
}

export interface DemoPush {
  title: string;
  body: string;
  /** The data that the cloud service sends with a notification. It determines which screen opens on a tap. */
  data: { site_id?: string; alert_id?: string; title?: string; body?: string };
  /** True: the user taps the notification outside the application. False: it arrives while the application is open. */
  isTapped: boolean;
}

export type DemoPhoneEvent =
  { kind: 'state'; phone: DemoPhone } | { kind: 'backButton' } | { kind: 'push'; push: DemoPush };
