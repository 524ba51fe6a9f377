import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';
import type { RadiusSettingsReply } from '@common/guest-portal/radius-settings-base';

import { PortAccessControlSettings } from './port-access-control-settings';

export class PortAccessControlSettingsRecord {
  private readonly portBasedAccessControlSetting: PortAccessControlSettings;

  constructor(body?: RadiusSettingsReply | null) {
    this.portBasedAccessControlSetting = new PortAccessControlSettings(body);
  }

  getPortBasedAccessControlSettings() {
    return this.portBasedAccessControlSetting;
  }
}

@Injectable({ providedIn: 'root' })
export class PortAccessControlSettingsDatasource extends RestDatasource<PortAccessControlSettingsRecord> {
  protected readonly resourcePath = 'portAccessControlSettings';
  protected readonly objectType = PortAccessControlSettingsRecord;
  protected override readonly savedTogether = [['serverHost', 'sharedSecret']];
}
