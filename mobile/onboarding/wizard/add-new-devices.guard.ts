import { inject, Injectable } from '@angular/core';
import { CanActivate } from '@angular/router';
import { BleService } from '@mobile/shell/ble.service';
import { PlatformService } from '@mobile/shell/platform.service';

/**
 * Checks the Bluetooth permission if the user has requested an automatic search. The page opens in any case, and reads
 * the result from `BleService`.
 */
@Injectable({ providedIn: 'root' })
export class AddNewDevicesGuard implements CanActivate {
  private readonly bluetoothService = inject(BleService);
  private readonly platformService = inject(PlatformService);

  async canActivate(): Promise<boolean> {
    return !this.bluetoothService.isAutomaticSearchRequested || this.isBlePermissionGranted();
  }

  async isBlePermissionGranted(): Promise<true> {
    const { isMobileOnBrowser, isIos } = this.platformService;
    const canUseLocation = !isMobileOnBrowser && (isIos || (await this.bluetoothService.isLocationAllowed()));
    this.bluetoothService.setBluetoothScanPermission(
      canUseLocation && (await this.bluetoothService.isBluetoothAllowed()),
    );
    return true;
  }
}
