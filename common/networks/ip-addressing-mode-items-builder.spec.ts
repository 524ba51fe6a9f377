import { TranslateService } from '@ngx-translate/core';

import { IpAddressingModeItemsBuilder } from './ip-addressing-mode-items-builder';
import { NetworkTypeEnum } from './network-type-enum';

const translate = {
  instant: (key: string, values?: { entityName: string }) => (values ? `${values.entityName} (default)` : key),
} as TranslateService;

describe('IpAddressingModeItemsBuilder', () => {
  it.each([
    [NetworkTypeEnum.GUEST, ['ip-addressing-mode-enum.INTERNAL.str (default)', 'ip-addressing-mode-enum.NETWORK.str']],
    [NetworkTypeEnum.MAIN, ['ip-addressing-mode-enum.NETWORK.str (default)', 'ip-addressing-mode-enum.INTERNAL.str']],
  ])('puts the default mode first (%#)', (type, labels) => {
    const items = new IpAddressingModeItemsBuilder(translate).getItems(type, false);
    expect(items.map(item => item.label)).toEqual(labels);
    expect(items.map(item => item.id)).toContain('network-wireless-ipAddressingMode-network');
  });
});
