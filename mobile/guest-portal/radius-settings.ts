import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { RadiusConfigTypeEnum } from '@common/guest-portal/radius-config-type-enum';
import type { RadiusSettingsBase } from '@common/guest-portal/radius-settings-base';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { PortManagementService } from '@mobile/site/port-management.service';
import { WirelessNetworkService } from '@mobile/site/wireless-network.service';

/** The navigation state for the pages with RADIUS settings. */
export interface AuthenticationServersState {
  configType: RadiusConfigTypeEnum;
  showNetworkAccessAttributes: boolean;
}

/**
 * Returns whether the page edits the RADIUS settings of a network or of the ports. Reads this from the navigation state
 * or, after a reload, from the route.
 */
export function injectRadiusConfigType(): RadiusConfigTypeEnum {
  return (
    injectNavigationState<AuthenticationServersState>().configType ??
    inject(ActivatedRoute).snapshot.data['configType'] ??
    RadiusConfigTypeEnum.PORT_CONFIG
  );
}

/** Returns the copy that the previous page edits and saves. Undefined if the page was opened by its URL. */
export function injectRadiusSettings(configType: RadiusConfigTypeEnum): RadiusSettingsBase | undefined {
  return configType === RadiusConfigTypeEnum.NETWORK
    ? inject(WirelessNetworkService).network
    : inject(PortManagementService).getPortAccessControlSettings();
}
