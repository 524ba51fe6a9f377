import { inject } from '@angular/core';
import { RadiusConfigTypeEnum } from '@common/guest-portal/radius-config-type-enum';
import type { RadiusSettingsBase } from '@common/guest-portal/radius-settings-base';
import { PortManagementService } from '@mobile/site/port-management.service';
import { WirelessNetworkService } from '@mobile/site/wireless-network.service';

/** What a screen hands over that opens one of the pages for its RADIUS settings. */
export interface AuthenticationServersState {
  configType: RadiusConfigTypeEnum;
  showNetworkAccessAttributes: boolean;
}

/** The record that the opening screen edits and saves. None where no such screen is open. */
export function injectRadiusSettings(configType: RadiusConfigTypeEnum): RadiusSettingsBase | undefined {
  return configType === RadiusConfigTypeEnum.NETWORK ? inject(WirelessNetworkService).network : inject(PortManagementService).getPortAccessControlSettings();
}
