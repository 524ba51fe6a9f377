import { inject, Injectable } from '@angular/core';
import { Logger } from '@common/core/logger';
import { showPopup } from '@mobile/blocks/popups.component';
import { PhonePermissions } from '@mobile/native/phone-permissions';
import { PhoneScanner } from '@mobile/native/phone-scanner';

import { PlatformService } from './platform.service';
import { PopoverController } from './popover-controller';

/** Scans the code on the label of a device. Asks for the camera permission first. */
@Injectable({ providedIn: 'root' })
export class BarcodeScannerService {
  private readonly phoneScanner = inject(PhoneScanner);
  private readonly phonePermissions = inject(PhonePermissions);
  private readonly platformService = inject(PlatformService);
  private readonly popoverController = inject(PopoverController);
  private readonly logger = inject(Logger);

  /** Resolves to the scanned text, or to `undefined` if the camera isn't permitted or the user closes it. */
  async startScan(): Promise<string | undefined> {
    this.logger.info('Starting Barcode scan...');
    if (!(await this.checkAndRequestCameraPermission())) {
      await this.requestOpenCameraSettings();
      return undefined;
    }
    const text = await this.phoneScanner.scan().catch(() => undefined);
    // don't log the code: it can contain a Wi-Fi password
    this.logger.info(text ? 'Barcode scan success' : 'Barcode scan ended without a code');
    return text?.trim();
  }

  async checkAndRequestCameraPermission(): Promise<boolean> {
    const isGranted = await this.phonePermissions.request('camera');
    if (!isGranted) this.logger.info('Barcode scan error: permission denied');
    return isGranted;
  }

  requestOpenCameraSettings() {
    this.logger.info('Camera access not authorized, launching popup for system settings.');
    return this.offerSettings('popup-camera-permission');
  }

  requestOpenPhotoSettings() {
    this.logger.info('Photo library access not authorized, launching popup for system settings.');
    return this.offerSettings('popup-photo-library-permission');
  }

  private async offerSettings(key: string) {
    await showPopup(this.popoverController, {
      title: `${key}.title`,
      message: { textTemplate: `${key}.description`, replace: { appName: this.platformService.getAppName() } },
      buttonItems: [
        { text: 'popup-confirm.button-cancel' },
        { text: 'popup-confirm.button-settings', handler: () => void this.phonePermissions.openSettings() },
      ],
    });
  }
}
