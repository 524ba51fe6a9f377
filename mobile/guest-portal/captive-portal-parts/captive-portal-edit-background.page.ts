import { Component, inject } from '@angular/core';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { ColorPickerComponent } from '@mobile/blocks/fields/color-picker.component';
import { PhoneCamera, PhotoRefusal } from '@mobile/native/phone-camera';
import { BarcodeScannerService } from '@mobile/shell/barcode-scanner.service';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { toPicture } from '../captive-portal-editor/captive-portal-preview.component';
import { CAPTIVE_PORTAL_EDITOR } from '../captive-portal.service';
import { CaptivePortalPartPageBase } from './captive-portal-part-page-base';
import { toLogo } from './to-logo';

/** The background and the logo of the guest portal. */
@Component({
  selector: 'app-captive-portal-edit-background',
  imports: [PAGE_PARTS, ColorPickerComponent],
  providers: [CAPTIVE_PORTAL_EDITOR],
  templateUrl: './captive-portal-edit-background.page.html',
  styleUrl: './captive-portal-part.scss',
})
export class CaptivePortalEditBackgroundPage extends CaptivePortalPartPageBase {
  private readonly phoneCamera = inject(PhoneCamera);
  private readonly barcodeScannerService = inject(BarcodeScannerService);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly translateService = inject(TranslateService);
  private readonly logger = inject(Logger);

  protected readonly pageName = 'captive-portal-edit-background';
  protected readonly title = 'guest-portal.internal-ack.design-editor-background-title';

  protected logo() {
    return toPicture(this.internalAckPageSettings?.logoImageFile);
  }

  /** Lets the user select a photo as the logo. If the photo can't be read, the logo doesn't change. */
  protected async getPhoto() {
    const text = (key: string) => this.translateService.instant(key) as string;
    try {
      const photo = await this.phoneCamera.getPhoto({
        title: text('guest-portal.internal-ack.design-editor-logo-image-title'),
        library: text('guest-portal.internal-ack.photo-from-library'),
        camera: text('guest-portal.internal-ack.photo-from-camera'),
        cancel: text('popup-confirm.button-cancel'),
      });
      if (photo) this.internalAckPageSettings!.logoImageFile = await toLogo(photo);
    } catch (error) {
      if (!(error instanceof PhotoRefusal)) {
        this.logger.warning(`The picture can't be used: ${describeError(error)}`);
        this.notificationDisplayService.showNotification({
          messageKey: 'guest-portal.internal-ack.photo-failed',
          delayedHide: true,
        });
      } else if (error.permission === 'photos') await this.barcodeScannerService.requestOpenPhotoSettings();
      else await this.barcodeScannerService.requestOpenCameraSettings();
    }
  }
}
