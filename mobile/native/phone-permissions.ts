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
/** Android divides each permission into two. The application requests both, but needs only the first. */
const ANDROID_NAMES = {
  location: ['ACCESS_FINE_LOCATION', 'ACCESS_COARSE_LOCATION'],
  bluetooth: ['BLUETOOTH_SCAN', 'BLUETOOTH_CONNECT'],
};

/**
 * Returns the plugin that manages the permission. The plugin is wrapped in an object: every Capacitor plugin seems to
 * have a `then` method, so `await` would take it for a promise.
 */
async function pluginOf(permission: PhonePermission): Promise<{ plugin: PermissionsOfPlugin }> {
  const isOfCamera = permission === 'camera' || permission === 'photos';
  // every plugin has the methods `checkPermissions` and `requestPermissions`, but the type of the Bluetooth plugin
  // doesn't declare them
  return {
    plugin: (isOfCamera
      ? (await import('@capacitor/camera')).Camera
      : (await import('@capacitor-community/bluetooth-le')).BluetoothLe) as unknown as PermissionsOfPlugin,
  };
}

/** Checks and requests the phone's permissions. */
@Injectable({ providedIn: 'root' })
export class PhonePermissions {
  private readonly phone = inject(Phone);
  private readonly storage = inject(PhoneStorage);

  /** Checks the permission without asking the user. */
  async isGranted(permission: PhonePermission): Promise<boolean> {
    if (!this.phone.isReal) return this.phone.demo?.permissions[permission] === 'granted';
    const { plugin } = await pluginOf(permission);
    const states = (await plugin.checkPermissions()) as States | undefined;
    if (permission === 'camera' || permission === 'photos') return isSufficient(states?.[permission]);
    // iOS doesn't report whether the user has permitted Bluetooth: treat it as permitted once the application has
    // requested the permission
    if (!states?.['BLUETOOTH_SCAN']) return !!(await this.storage.get<boolean>(BLUETOOTH_ASKED));
    // before version 12, Android has a single Bluetooth permission, which is granted at installation
    return (
      isSufficient(states[ANDROID_NAMES[permission][0]]) ||
      (permission === 'bluetooth' && isSufficient(states['BLUETOOTH']))
    );
  }

  /** Asks the user, if the phone still allows that. Returns whether the permission is granted. */
  async request(permission: PhonePermission): Promise<boolean> {
    if (await this.isGranted(permission)) return true;
    if (!this.phone.isReal) return this.simulateRequest(permission);
    const { plugin } = await pluginOf(permission);
    await plugin.requestPermissions({
      permissions: permission === 'camera' || permission === 'photos' ? [permission] : ANDROID_NAMES[permission],
    });
    if (permission === 'bluetooth') await this.storage.set(BLUETOOTH_ASKED, true);
    return this.isGranted(permission);
  }

  /** Opens the phone's settings for this application. */
  async openSettings() {
    if (this.phone.isReal) await (await import('@capacitor-community/bluetooth-le')).BleClient.openAppSettings();
    else
      (await import('./simulated-phone')).showSystemBanner(
        'Settings',
        'The phone would show the settings of this application: they are on the control page.',
      );
  }

  private async simulateRequest(permission: PhonePermission) {
    if (this.phone.demo?.permissions[permission] !== 'prompt') return false;
    const { askInSystemDialog } = await import('./simulated-phone');
    const isGranted = await askInSystemDialog(`Allow Vantrel to use: ${permission}?`, 'Allow', "Don't allow");
    await this.phone.changeDemo({
      permissions: { ...this.phone.demo.permissions, [permission]: isGranted ? 'granted' : 'refused' },
    });
    return isGranted;
  }
}

/**
 * Whether the state of a permission is sufficient. "limited" means that the user has allowed access to some of the
 * photos, which is enough to choose one.
 */
const isSufficient = (state?: string) => state === 'granted' || state === 'limited';
