import { inject, Injectable, NgZone } from '@angular/core';
import type { ScanResult } from '@capacitor-community/bluetooth-le';
import { filter, firstValueFrom, Observable } from 'rxjs';

import type { DemoNearbyDevice } from '@common/wire/demo-phone';

import { Phone } from './phone';
import { PhoneApp } from './phone-app';

/** What a device broadcasts over Bluetooth. */
export interface Advertisement {
  /** The MAC address on Android, another identifier on iOS. */
  id: string;
  name?: string;
  rssi: number;
}

const ANNOUNCEMENT_PERIOD_MS = 500;
/** The types of the fields that contain a name, in an advertisement: the shortened and the complete name. */
const NAME_TYPES = [8, 9];

const plugin = async () => (await import('@capacitor-community/bluetooth-le')).BleClient;

/** Bluetooth Low Energy: its state, and a scan for nearby devices. */
@Injectable({ providedIn: 'root' })
export class PhoneBluetooth {
  private readonly phone = inject(Phone);
  private readonly phoneApp = inject(PhoneApp);
  private readonly zone = inject(NgZone);
  /**
   * Resolves when the previous scan has stopped. A new scan has to wait for that: the phone runs one scan at a time, so
   * stopping the previous scan would also end the new one.
   */
  private lastScan: Promise<void> = Promise.resolve();

  /**
   * Prepares the plugin for `isOn`, `turnOn` and `scan`. Call this only when the Bluetooth permissions are granted:
   * otherwise, the plugin fails or asks the user for them.
   */
  async initialize() {
    if (this.phone.isReal) await (await plugin()).initialize();
  }

  async isOn(): Promise<boolean> {
    return this.phone.isReal ? (await plugin()).isEnabled() : !!this.phone.demo?.isBluetoothOn;
  }

  /** Turns Bluetooth on. Only possible on Android, which first asks the user. */
  async turnOn() {
    if (this.phone.isReal) return (await plugin()).requestEnable();
    const { askInSystemDialog } = await import('./simulated-phone');
    if (await askInSystemDialog('Vantrel wants to turn on Bluetooth', 'Turn on', 'Leave it off'))
      await this.phone.changeDemo({ isBluetoothOn: true });
  }

  /** Whether the phone's location services are on. Without them, a scan finds nothing on Android. */
  async isLocationOn(): Promise<boolean> {
    return this.phone.isReal ? (await plugin()).isLocationEnabled() : !!this.phone.demo?.isLocationOn;
  }

  /** Opens the phone's settings. Resolves when the user returns to the application. */
  async openLocationSettings() {
    if (this.phone.isReal)
      return void (await Promise.all([
        firstValueFrom(this.phoneApp.isActive.pipe(filter(Boolean))),
        plugin().then(client => client.openLocationSettings()),
      ]));
    const { askInSystemDialog } = await import('./simulated-phone');
    if (await askInSystemDialog('Settings: location', 'Turn on', 'Back'))
      await this.phone.changeDemo({ isLocationOn: true });
  }

  /** Emits every broadcast, also repeated ones, until unsubscribed. */
  scan(): Observable<Advertisement> {
    if (!this.phone.isReal) return this.simulateScan();
    return new Observable(subscriber => {
      const report = ({ device, localName, rssi, rawAdvertisement }: ScanResult) =>
        subscriber.next({
          id: device.deviceId,
          name: (rawAdvertisement && readName(rawAdvertisement)) ?? localName ?? device.name,
          rssi: rssi ?? -Infinity,
        });
      const started = this.lastScan
        .then(plugin)
        .then(client => client.requestLEScan({ allowDuplicates: true }, result => this.zone.run(() => report(result))));
      started.catch((error: unknown) => subscriber.error(error));
      return () =>
        void (this.lastScan = started.then(async () => (await plugin()).stopLEScan()).catch(() => undefined));
    });
  }

  private simulateScan(): Observable<Advertisement> {
    return new Observable(subscriber => {
      const announce = async () => {
        if (!this.phone.demo?.isBluetoothOn) return;
        const devices = (await (await fetch('/demo/phone/nearby')).json()) as DemoNearbyDevice[];
        for (const { announcement } of devices) if (announcement) subscriber.next(announcement);
      };
      const timer = setInterval(() => void announce().catch(() => undefined), ANNOUNCEMENT_PERIOD_MS);
      return () => clearInterval(timer);
    });
  }
}

/**
 * Returns the name in an Android advertisement. On Android, the plugin's `localName` is the name that the phone has
 * cached, but a new device changes its name with its state.
 */
function readName(advertisement: DataView): string | undefined {
  const bytes = new Uint8Array(advertisement.buffer);
  let name: string | undefined;
  // each field consists of its length, its type and its data; a complete name follows a shortened one
  for (let at = 0; bytes[at]; at += bytes[at] + 1)
    if (NAME_TYPES.includes(bytes[at + 1])) name = new TextDecoder().decode(bytes.subarray(at + 2, at + 1 + bytes[at]));
  return name;
}
