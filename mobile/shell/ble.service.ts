import { inject, Injectable } from '@angular/core';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { MacAddress } from '@common/core/mac-address';
import { readAdvertisingName } from '@common/onboarding/advertising-name';
import { BleOnboardingStateEnum } from '@common/onboarding/ble-onboarding-state-enum';
import { PotentialDevice } from '@common/onboarding/potential-device';
import { Advertisement, PhoneBluetooth } from '@mobile/native/phone-bluetooth';
import { PhonePermissions } from '@mobile/native/phone-permissions';
import { Observable, repeat, Subscription, switchMap, takeWhile, timer } from 'rxjs';

import { PlatformService } from './platform.service';

/** The minimum signal strength of devices without a name. With a weaker signal, they probably belong to a neighbour. */
const MIN_SIGNAL_WITHOUT_NAME = -80;
/** Devices are ignored if the major number that they advertise (`bleMajor`) has this value. */
const HIDDEN_MAJOR = 1000;
const ADAPTER_TIMEOUT_MS = 5000;
const SCAN_MS = 5000;
/** Pause between scans. Android allows only five scans in 30 seconds; further scans find nothing. */
const PAUSE_MS = 1500;

/** Finds new devices over Bluetooth, and asks for the permissions that the search needs. */
@Injectable({ providedIn: 'root' })
export class BleService {
  static readonly NBR_OF_BLE_DETECTED_DEVICE_MAX = 25;

  private readonly phoneBluetooth = inject(PhoneBluetooth);
  private readonly phonePermissions = inject(PhonePermissions);
  private readonly platformService = inject(PlatformService);
  private readonly logger = inject(Logger);

  /**
   * The devices that can be added, sorted by signal strength with the strongest first. Devices without a name come last:
   * most of them are phones and watches, and only the first devices are sent to the server.
   */
  readonly detectedDevices: PotentialDevice[] = [];
  /** Devices that can't be added yet, by reason. */
  readonly detectedDevicesWithIssues = new Map<BleOnboardingStateEnum, PotentialDevice[]>();
  /** True if the user has started a Bluetooth search, even if the search still waits for permissions. */
  isAutomaticSearchRequested = false;
  private isBleAllowed = false;
  private isInitialized = false;
  private scan?: Subscription;

  setBluetoothScanPermission(isAllowed: boolean) {
    this.isBleAllowed = isAllowed;
  }

  isBleScanningAllowed() {
    return this.isBleAllowed;
  }

  /**
   * Whether the phone can search for devices: Bluetooth must be permitted and switched on, and on Android also the
   * location. Never asks for a permission, because the user first has to read why it is needed.
   */
  async isBluetoothAllowed(): Promise<boolean> {
    if (this.platformService.isMobileOnBrowser || (!this.platformService.isIos && !(await this.isLocationAllowed())))
      return false;
    return (
      (await this.tryCheck('Bluetooth permission error', () => this.phonePermissions.isGranted('bluetooth'))) &&
      (await this.initializeBLE()) &&
      this.isPoweredOn()
    );
  }

  /**
   * Whether the location is permitted and switched on. Always false on iOS, where a Bluetooth search doesn't need the
   * location.
   */
  async isLocationAllowed(): Promise<boolean> {
    if (this.platformService.isMobileOnBrowser || this.platformService.isIos) return false;
    return this.tryCheck(
      '[BleService:isLocationAllowed] error',
      async () => (await this.phoneBluetooth.isLocationOn()) && this.phonePermissions.isGranted('location'),
    );
  }

  /** Asks for the location permission, and opens the settings if the location is switched off. */
  async allowLocation(): Promise<boolean> {
    if (this.platformService.isMobileOnBrowser || this.platformService.isIos) return false;
    return this.tryCheck('Error Location status', async () => {
      if (!(await this.phonePermissions.request('location'))) return false;
      if (!(await this.phoneBluetooth.isLocationOn())) await this.phoneBluetooth.openLocationSettings();
      return this.isLocationAllowed();
    });
  }

  /** Asks for the Bluetooth permission. On Android, also asks the user to switch Bluetooth on. */
  async allowBle(): Promise<boolean> {
    if (
      this.platformService.isMobileOnBrowser ||
      !(await this.tryCheck('ble enable', () => this.phonePermissions.request('bluetooth'))) ||
      !(await this.initializeBLE())
    )
      return false;
    if (await this.isPoweredOn()) return true;
    if (this.platformService.isIos) return false;
    await this.tryCheck('ble enable', () => this.phoneBluetooth.turnOn().then(() => true));
    return this.isPoweredOn();
  }

  startScan() {
    this.stopScan();
    this.initDevices();
    this.scan = this.phoneBluetooth.scan().subscribe({
      next: advertisement => this.handleAdvertisement(advertisement),
      error: (error: unknown) => this.logger.error(`Bluetooth LE scan error: ${describeError(error)}`),
    });
  }

  /**
   * Scans, then polls the server for the devices that were found. Repeats this until a response is usable: the devices
   * can be phones and watches, and the new device may still be starting.
   */
  scanUntilUsable<T>(
    poll: (devices: PotentialDevice[]) => Observable<T>,
    isUsable: (response: T) => boolean,
  ): Observable<T> {
    const singleScan = new Observable<PotentialDevice[]>(subscriber => {
      this.startScan();
      const end = timer(SCAN_MS).subscribe(() => {
        this.logger.info('Bluetooth LE scan completed');
        subscriber.next(this.detectedDevices.slice(0, BleService.NBR_OF_BLE_DETECTED_DEVICE_MAX));
        subscriber.complete();
      });
      return () => {
        end.unsubscribe();
        this.stopScan();
      };
    });
    return singleScan.pipe(switchMap(poll), takeWhile(isUsable, true), repeat({ delay: PAUSE_MS }));
  }

  stopScan() {
    this.scan?.unsubscribe();
    this.scan = undefined;
  }

  initDevices() {
    this.detectedDevices.length = 0;
    this.detectedDevicesWithIssues.clear();
  }

  updateDetectedDevice(device: PotentialDevice) {
    const isSame = (other: PotentialDevice) => other.bleMacAddress.isEqual(device.bleMacAddress.getValue());
    for (const list of [this.detectedDevices, ...this.detectedDevicesWithIssues.values()]) {
      const index = list.findIndex(isSame);
      if (index >= 0) list.splice(index, 1);
    }
    const state = device.bleTroubleshootingState;
    const list = device.hasBleTroubleshootingIssueDetected
      ? (this.detectedDevicesWithIssues.get(state) ?? [])
      : this.detectedDevices;
    if (device.hasBleTroubleshootingIssueDetected) this.detectedDevicesWithIssues.set(state, list);
    list.push(device);
    // only a name contains `bleMajor`
    list.sort((a, b) => Number(!a.bleMajor) - Number(!b.bleMajor) || b.bleRSSI - a.bleRSSI);
    for (const [issue, devices] of this.detectedDevicesWithIssues)
      if (!devices.length) this.detectedDevicesWithIssues.delete(issue);
  }

  private async initializeBLE(): Promise<boolean> {
    this.isInitialized ||= await this.tryCheck('[initializeBLE] error', () =>
      this.phoneBluetooth.initialize().then(() => true),
    );
    return this.isInitialized;
  }

  /** Returns false after a time-out, because a Bluetooth adapter that is starting may respond late or never. */
  private isPoweredOn() {
    const timeout = new Promise<boolean>(resolve => setTimeout(() => resolve(false), ADAPTER_TIMEOUT_MS));
    return Promise.race([this.tryCheck('Bluetooth state error', () => this.phoneBluetooth.isOn()), timeout]);
  }

  private async tryCheck(logText: string, check: () => Promise<boolean>): Promise<boolean> {
    try {
      return await check();
    } catch (error) {
      this.logger.error(`${logText}: ${describeError(error)}`);
      return false;
    }
  }

  private handleAdvertisement(advertisement: Advertisement) {
    const device = readDevice(advertisement);
    if (!device || device.bleMajor === HIDDEN_MAJOR) return;
    this.logger.debug(`Bluetooth LE device found: ${device.bleMacAddress.getFormattedStr()}, ${device.bleRSSI} dBm`);
    this.updateDetectedDevice(device);
  }
}

function readDevice({ id, name, rssi }: Advertisement) {
  if (!name)
    return rssi >= MIN_SIGNAL_WITHOUT_NAME && MacAddress.fromString(id)
      ? PotentialDevice.fromIdentifier(id, { bleRssi: rssi })
      : undefined;
  const advertised = readAdvertisingName(name);
  return (
    advertised &&
    PotentialDevice.fromIdentifier(advertised.bleMacAddress, {
      bleRssi: rssi,
      bleMajor: advertised.major,
      bleMinor: advertised.minor,
    })
  );
}
