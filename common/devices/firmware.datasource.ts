import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import { firstValueFrom } from 'rxjs';

export interface Firmware {
  imageUpgradeState?: string;
  firmwareVersion?: string;
  firmwareBuild?: string;
}

export class FirmwareRecord extends replyOf(
  'firmware',
  ({ imageUpgradeState, firmwareVersion, firmwareBuild }: Firmware = {}) => ({
    imageUpgradeState,
    firmwareVersion,
    firmwareBuild,
  }),
) {
  getFirmware() {
    return this.firmware;
  }
}

/** The software of the site's devices. */
@Injectable({ providedIn: 'root' })
export class FirmwareDatasource extends RestDatasource<FirmwareRecord> {
  protected readonly resourcePath = 'firmware';
  protected readonly objectType = FirmwareRecord;

  /**
   * Updates the software of all devices. Not sent again after a lost response, because each request restarts the
   * devices.
   */
  updateFirmware(): Promise<unknown> {
    return firstValueFrom(this.executeAction(undefined, { action: 'imageUpgrade', isIdempotent: false }));
  }
}
