import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';

import { AccessPointLightsEnum } from './access-point-lights-enum';

export class LedRecord extends replyOf('ledMode', (reply: { ledMode?: string } = {}) =>
  AccessPointLightsEnum.fromApiId(reply.ledMode),
) {}

/** The LED mode of all access points of the site. */
@Injectable({ providedIn: 'root' })
export class LedDatasource extends RestDatasource<LedRecord> {
  protected readonly resourcePath = 'led';
  protected readonly objectType = LedRecord;
}
