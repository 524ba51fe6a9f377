import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

import { APP_PERMISSIONS, HelpFrameComponent } from '../help-frame.component';

/** The help for adding devices by serial number, with pictures that show where to point the camera. */
@Component({
  selector: 'app-help-add-devices-camera',
  imports: [HelpFrameComponent, TranslatePipe],
  template: `
    <app-help-frame name="help-add-devices-manual-camera" [linkPages]="links">
      <div class="pictures">
        <img
          src="./assets/img/initial-setup-help/qr-code-scan.svg"
          [alt]="'help-add-devices-camera.qr-code-scan' | translate"
        />
        <img
          src="./assets/img/initial-setup-help/barcode-scan.svg"
          [alt]="'help-add-devices-camera.barcode-scan' | translate"
        />
      </div>
    </app-help-frame>
  `,
  styles: `
    .pictures {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--qv-space-4);
      max-width: 24rem;
      margin: var(--qv-space-4) auto 0;
    }
    img {
      width: 100%;
    }
  `,
})
export class HelpAddDevicesCameraPage {
  protected readonly links = APP_PERMISSIONS;
}
