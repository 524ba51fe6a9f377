import { inject, Injectable } from '@angular/core';

import type { DemoPhone } from '@common/wire/demo-phone';

import { Phone } from './phone';
import { PhoneStorage } from './phone-storage';

export type PhonePermission = keyof DemoPhone['permissions'];

type States = Record<string, string>;

interface PermissionsOfPlugin {
  checkPermissions(): Promise<States>;
  requestPermissions(options: { permissions: string[] }): Promise<States>;
}

const BLUETOOTH_ASKED = 'bluetooth-asked';
/** As Android is asked for them; the first one decides. */
const ANDROID_NAMES = {
  location: ['ACCESS_FINE_LOCATION', 'ACCESS_COARSE_LOCATION'],
  bluetooth: ['BLUETOOTH_SCAN', 'BLUETOOTH_CONNECT'],
};

/** Handed on inside a record: by itself a promise would take a plugin for another promise. */
async function pluginOf(permission: PhonePermission): Promise<{ plugin: PermissionsOfPlugin }> {
  const isOfCamera = permission === 'camera' || permission === 'photos';
  // the plugin of Bluetooth has them from the class that all plugins derive from
  return {
    plugin: (isOfCamera
      ? (await import('@capacitor/camera')).Camera
      : (await import('@capacitor-community/bluetooth-le')).BluetoothLe) as unknown as PermissionsOfPlugin,
  };
}

/** What the person lets the application use. */
@Injectable({ providedIn: 'root' })
export class PhonePermissions {
  private readonly phone = inject(Phone);
  private readonly storage = inject(PhoneStorage);

  /** Never asks. */
  async isGranted(permission: PhonePermission): Promise<boolean> {
    if (!this.phone.isReal) return this.phone.demo?.permissions[permission] === 'granted';
    const { plugin } = await pluginOf(permission);
    const states = (await plugin.checkPermissions()) as States | undefined;
    if (permission === 'camera' || permission === 'photos') return isEnough(states?.[permission]);
    // An iPhone tells nothing of Bluetooth, and asks as it is first used: what has been asked once may be tried.
    if (!states?.['BLUETOOTH_SCAN']) return !!(await this.storage.get<boolean>(BLUETOOTH_ASKED));
    // before version 12 Android permits Bluetooth with the installation
    return (
      isEnough(states[ANDROID_NAMES[permission][0]]) || (permission === 'bluetooth' && isEnough(states['BLUETOOTH']))
    );
  }

  /** Asks the person, if the phone still does that. */
  async request(permission: PhonePermission): Promise<boolean> {
    if (await this.isGranted(permission)) return true;
    if (!this.phone.isReal) return this.play(permission);
    const { plugin } = await pluginOf(permission);
    await plugin.requestPermissions({
      permissions: permission === 'camera' || permission === 'photos' ? [permission] : ANDROID_NAMES[permission],
    });
    if (permission === 'bluetooth') await this.storage.set(BLUETOOTH_ASKED, true);
    return this.isGranted(permission);
  }

  /** The page of this application in the phone's settings. */
  async openSettings() {
    if (this.phone.isReal) await (await import('@capacitor-community/bluetooth-le')).BleClient.openAppSettings();
    else
      (await import('./played-phone')).showAboveApplication(
        'Settings',
        'The phone would show the settings of this application: they are on the control page.',
      );
  }

  private async play(permission: PhonePermission) {
    if (this.phone.demo?.permissions[permission] !== 'prompt') return false;
    const { askAboveApplication } = await import('./played-phone');
    const isGranted = await askAboveApplication(`Allow Vantrel to use: ${permission}?`, 'Allow', "Don't allow");
    await this.phone.changeDemo({
      permissions: { ...this.phone.demo.permissions, [permission]: isGranted ? 'granted' : 'refused' },
    });
    return isGranted;
  }
}

/** Some pictures are enough to choose one. */
const isEnough = (state?: string) => state === 'granted' || state === 'limited';
