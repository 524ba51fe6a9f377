import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';
import { firstValueFrom } from 'rxjs';

export interface Firmware {
  imageUpgradeState?: string;
  firmwareVersion?: string;
  firmwareBuild?: string;
}

export class FirmwareRecord {
  readonly firmware: Firmware;

  constructor({ imageUpgradeState, firmwareVersion, firmwareBuild }: Firmware = {}) {
    this.firmware = { imageUpgradeState, firmwareVersion, firmwareBuild };
  }

  getFirmware() {
    return this.firmware;
  }
}

/** The software that the site's devices run. */
@Injectable({ providedIn: 'root' })
export class FirmwareDatasource extends RestDatasource<FirmwareRecord> {
  protected readonly resourcePath = 'firmware';
  protected readonly objectType = FirmwareRecord;

  /** The devices restart with it, so it is asked for once. */
  updateFirmware(): Promise<unknown> {
    return firstValueFrom(this.executeAction(undefined, { action: 'imageUpgrade', isDoneOnce: true }));
  }
}
