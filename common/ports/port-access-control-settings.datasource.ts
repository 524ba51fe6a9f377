import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import type { RadiusSettingsReply } from '@common/guest-portal/radius-settings-base';

import { PortAccessControlSettings } from './port-access-control-settings';

export class PortAccessControlSettingsRecord extends replyOf(
  'portBasedAccessControlSetting',
  (body?: RadiusSettingsReply | null) => new PortAccessControlSettings(body),
) {
  getPortBasedAccessControlSettings() {
    return this.portBasedAccessControlSetting;
  }
}

@Injectable({ providedIn: 'root' })
export class PortAccessControlSettingsDatasource extends RestDatasource<PortAccessControlSettingsRecord> {
  protected readonly resourcePath = 'portAccessControlSettings';
  protected readonly objectType = PortAccessControlSettingsRecord;
  protected override readonly toModel = (reply: RadiusSettingsReply) => new PortAccessControlSettings(reply);
  protected override readonly atomicKeys = [['serverHost', 'sharedSecret']];
}
