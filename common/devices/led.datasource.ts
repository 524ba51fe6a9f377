import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';

import { AccessPointLightsEnum } from './access-point-lights-enum';

export class LedRecord {
  readonly ledMode: AccessPointLightsEnum;

  constructor(reply: { ledMode?: string } = {}) {
    this.ledMode = AccessPointLightsEnum.fromApiId(reply.ledMode);
  }
}

/** The lights of all access points of the site. */
@Injectable({ providedIn: 'root' })
export class LedDatasource extends RestDatasource<LedRecord> {
  protected readonly resourcePath = 'led';
  protected readonly objectType = LedRecord;
}
