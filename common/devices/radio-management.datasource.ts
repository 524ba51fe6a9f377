import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';

import { RadioConfiguration, RadioConfigurationReply } from './radio-configuration';

export class RadioManagementRecord extends replyOf(
  'radioManagement',
  (body?: RadioConfigurationReply) => new RadioConfiguration(body ?? {}),
) {}

/** The radio settings of the site. */
@Injectable({ providedIn: 'root' })
export class RadioManagementDatasource extends RestDatasource<RadioManagementRecord> {
  protected readonly resourcePath = 'radioManagement';
  protected readonly objectType = RadioManagementRecord;
  protected override readonly toModel = (reply: RadioConfigurationReply) => new RadioConfiguration(reply);
  protected override readonly atomicKeys = [['configuration']];
}
