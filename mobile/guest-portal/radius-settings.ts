import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { RadiusConfigTypeEnum } from '@common/guest-portal/radius-config-type-enum';
import type { RadiusSettingsBase } from '@common/guest-portal/radius-settings-base';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { PortManagementService } from '@mobile/site/port-management.service';
import { WirelessNetworkService } from '@mobile/site/wireless-network.service';

/** What a screen hands over that opens one of the pages for its RADIUS settings. */
export interface AuthenticationServersState {
  configType: RadiusConfigTypeEnum;
  showNetworkAccessAttributes: boolean;
}

/** As the opening screen says; after a reload there is none, but the route knows as much. */
export function injectRadiusConfigType(): RadiusConfigTypeEnum {
  return (
    injectNavigationState<AuthenticationServersState>().configType ??
    inject(ActivatedRoute).snapshot.data['configType'] ??
    RadiusConfigTypeEnum.PORT_CONFIG
  );
}

/** The record that the opening screen edits and saves. None where no such screen is open. */
export function injectRadiusSettings(configType: RadiusConfigTypeEnum): RadiusSettingsBase | undefined {
  return configType === RadiusConfigTypeEnum.NETWORK
    ? inject(WirelessNetworkService).network
    : inject(PortManagementService).getPortAccessControlSettings();
}
