import { TranslateService } from '@ngx-translate/core';

import { CableTestFormatter } from './cable-test-formatter';
import { EthernetConnectionFormatter } from './ethernet-connection-formatter';
import { EthernetDuplexEnum } from './ethernet-duplex-enum';
import { EthernetSpeedEnum } from './ethernet-speed-enum';

const translate = {
  instant: (key: string, values?: object) =>
    [key.split('.').slice(-2).join('.'), ...Object.values(values ?? {})].join('|'),
} as TranslateService;

describe('CableTestFormatter', () => {
  it.each([
    [10, undefined, 'description-cable-length.longer-than|10 m|'],
    [0, 5, 'description-cable-length.less-than||5 m'],
    [10, 20.5, 'description-cable-length.between|10 m|20.5 m'],
    [0, undefined, ''],
  ])('describes a length from %s to %s', (minCableLength, maxCableLength, text) => {
    expect(new CableTestFormatter({ minCableLength, maxCableLength }, translate).getCableLengthDescription()).toBe(
      text,
    );
  });
});

describe('EthernetConnectionFormatter', () => {
  it.each([
    [
      EthernetSpeedEnum.MBPS2500,
      EthernetDuplexEnum.HALF,
      { label: 'ethernet-connection.label-speed-duplex', description: 'MBPS2500.str MBPS2500.unit / HALF.str' },
    ],
    [EthernetSpeedEnum.AUTO, undefined, { label: 'ethernet-connection.label-speed', description: 'auto.str' }],
    [EthernetSpeedEnum.UNKNOWN, EthernetDuplexEnum.FULL, undefined],
    [undefined, EthernetDuplexEnum.FULL, undefined],
  ])('formats %s and %s', (portSpeed, duplex, expected) => {
    expect(new EthernetConnectionFormatter(translate, { portSpeed, duplex }).getSpeedDuplex()).toEqual(expected);
  });
});
