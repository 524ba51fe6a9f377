/**
 * The phone that a browser stands in for. The simulated cloud's control page (`/demo`) holds its switches; the
 * stand-ins of `mobile/native` follow them:
 * - `GET /demo/phone` is a stream of server-sent events, each a `DemoPhoneEvent` as JSON (`onmessage`), the first one
 *   always the present state;
 * - the application's page holds the present `DemoPhone` as JSON in the element `demo-phone`, for what has to be known
 *   before the first screen;
 * - `GET /demo/phone/nearby` tells what lies around the phone;
 * - `POST /demo/phone` takes a `Partial<DemoPhone>`, `POST /demo/phone/back` and `POST /demo/phone/push` (a `DemoPush`)
 *   make the other events: so do the control page and the journeys.
 */
export type DemoPermission = 'granted' | 'prompt' | 'refused';

export interface DemoPhone {
  /** `web` leaves the browser a browser; with the others it acts as that phone. It is read at start: reload when it changes. */
  platform: 'web' | 'android' | 'ios';
  osVersion: string;
  deviceUuid: string;
  /** False: the phone has no network. The simulated cloud then loses every request by itself. */
  isOnline: boolean;
  /** True while the application is in the background. */
  isPaused: boolean;
  /** Version that the application store offers; empty: the store can't be asked. */
  storeVersion: string;
  pushToken: string;
  /** `prompt`: the phone asks the person; `refused`: it doesn't ask any more. */
  permissions: Record<'camera' | 'photos' | 'bluetooth' | 'location', DemoPermission>;
  isBluetoothOn: boolean;
  isLocationOn: boolean;
}

/** A device near the phone that is in nobody's site: `GET /demo/phone/nearby` lists them. */
export interface DemoNearbyDevice {
  /** On its label. */
  serialNumber: string;
  model: string;
  /** How it announces itself over Bluetooth; none for one that doesn't. */
  announcement?: { id: string; name: string; rssi: number };
}

export interface DemoPush {
  title: string;
  body: string;
  /** What the cloud service sends along; decides which screen a tap opens. */
  data: { site_id?: string; alert_id?: string; title?: string; body?: string };
  /** True: the person tapped it outside the application; false: it arrives while the application is open. */
  isTapped: boolean;
}

export type DemoPhoneEvent =
  { kind: 'state'; phone: DemoPhone } | { kind: 'backButton' } | { kind: 'push'; push: DemoPush };
