import { inject, Injectable } from '@angular/core';

import type { DemoPhone } from '@common/wire/demo-phone';

import { Phone } from './phone';

export type PhonePermission = keyof DemoPhone['permissions'];

/** What the person lets the application use. The camera's plugin tells of camera and pictures; Bluetooth and location are asked for with a scan. */
@Injectable({ providedIn: 'root' })
export class PhonePermissions {
  private readonly phone = inject(Phone);

  async isGranted(permission: 'camera' | 'photos'): Promise<boolean> {
    if (!this.phone.isReal) return this.phone.demo?.permissions[permission] === 'granted';
    return isEnough((await (await import('@capacitor/camera')).Camera.checkPermissions())[permission]);
  }

  /** Asks the person, if the phone still does that. */
  async request(permission: PhonePermission): Promise<boolean> {
    if (!this.phone.isReal) return this.play(permission);
    if (permission !== 'camera' && permission !== 'photos') return false;
    return isEnough((await (await import('@capacitor/camera')).Camera.requestPermissions({ permissions: [permission] }))[permission]);
  }

  /** The page of this application in the phone's settings. */
  async openSettings() {
    if (this.phone.isReal) await (await import('@capacitor-community/bluetooth-le')).BleClient.openAppSettings();
    else (await import('./played-phone')).showAboveApplication('Settings', 'The phone would show the settings of this application: they are on the control page.');
  }

  private async play(permission: PhonePermission) {
    const state = this.phone.demo?.permissions[permission];
    if (state !== 'prompt') return state === 'granted';
    const { askAboveApplication } = await import('./played-phone');
    const isGranted = await askAboveApplication(`Allow Vantrel to use: ${permission}?`, 'Allow', "Don't allow");
    await this.phone.changeDemo({ permissions: { ...this.phone.demo!.permissions, [permission]: isGranted ? 'granted' : 'refused' } });
    return isGranted;
  }
}

/** Some pictures are enough to choose one. */
const isEnough = (state: string) => state === 'granted' || state === 'limited';
