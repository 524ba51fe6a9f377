import { BandEnum } from '@common/devices/band-enum';
import { sitePath } from '@mobile/app/paths';
import { WarningRowOptions } from '@mobile/blocks/warning-row.component';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';
import type { TranslateService } from '@ngx-translate/core';

/** The warnings about a radio that several screens show. */
export class RadioWarningOptions {
  static getNoChannelAvailableWarningOptionsByBandMap(
    translateService: Pick<TranslateService, 'instant'>,
    padding?: string,
  ): Map<BandEnum, WarningRowOptions> {
    return new Map(
      BandEnum.members.map(band => [
        band,
        {
          testId: `device-details-radio-no-available-${band.getId()}-warning-banner`,
          text: {
            textTemplate: 'device-details.radio.no-channel-available-warning',
            replace: { band: { text: translateService.instant(band.getStr()) } },
          },
          padding,
        },
      ]),
    );
  }

  static getRadioDisabledWarningOptions(siteId: string, padding?: string): WarningRowOptions {
    return {
      testId: 'no-network-operating-in-band-warning',
      text: 'device-details.radio.no-network-operating-warning',
      anchor: {
        text: 'device-details.radio.anchor-view-networks',
        anchorProps: { routerLink: sitePath(siteId, 'network', NetworksRoutePathEnum.LAN) },
      },
      padding,
    };
  }
}
