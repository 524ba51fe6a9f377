import { defaultEntityLabel } from '@common/core/texts';
import { TranslateService } from '@ngx-translate/core';

import { IpAddressingModeEnum } from './ip-addressing-mode-enum';
import { NetworkTypeEnum } from './network-type-enum';

/**
 * Creates the choices for the addressing mode of a wireless network. Their labels are translation keys, except the
 * label of the default mode, which is already translated.
 */
export class IpAddressingModeItemsBuilder {
  constructor(private readonly translateService: TranslateService) {}

  /** Returns the choices, starting with the default mode. */
  getItems(networkType: NetworkTypeEnum, isGatewayWirelessOnly: boolean) {
    const modes = [IpAddressingModeEnum.NETWORK, IpAddressingModeEnum.INTERNAL];
    if (networkType === NetworkTypeEnum.GUEST) modes.reverse();
    return modes.map(mode =>
      this.getItem(mode, networkType, 'network-wireless-ipAddressingMode-', isGatewayWirelessOnly),
    );
  }

  getItem(mode: IpAddressingModeEnum, networkType: NetworkTypeEnum, idPrefix: string, isGatewayWirelessOnly: boolean) {
    const defaultMode =
      networkType === NetworkTypeEnum.GUEST ? IpAddressingModeEnum.INTERNAL : IpAddressingModeEnum.NETWORK;
    const key = mode.getStr(isGatewayWirelessOnly);
    return {
      id: `${idPrefix}${mode.id}`,
      label: mode === defaultMode ? defaultEntityLabel(this.translateService, key) : key,
      value: mode,
    };
  }
}
