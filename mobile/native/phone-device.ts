import { inject, Injectable } from '@angular/core';

import { Phone } from './phone';

export interface DeviceFacts {
  osVersion: string;
  uuid: string;
}

@Injectable({ providedIn: 'root' })
export class PhoneDevice {
  private readonly phone = inject(Phone);

  async getFacts(): Promise<DeviceFacts | undefined> {
    if (this.phone.isReal) {
      const { Device } = await import('@capacitor/device');
      const info = await Device.getInfo();
      return { osVersion: info.osVersion, uuid: (await Device.getId()).identifier };
    }
    await this.phone.detect();
    return this.phone.isSimulated
      ? { osVersion: this.phone.demo!.osVersion, uuid: this.phone.demo!.deviceUuid }
      : undefined;
  }
}
