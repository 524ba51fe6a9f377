import { DeviceFamilyEnum } from '@common/devices/device-family-enum';
import { TranslateService } from '@ngx-translate/core';

import { PartialSupportFormatter } from './partial-support-formatter';

const translate = {
  instant: (key: string, values?: { productList: string }) =>
    values ? `Not for ${values.productList}` : key.split('.')[1],
} as TranslateService;

function formatterOf(...families: DeviceFamilyEnum[]) {
  return new PartialSupportFormatter({ getUnsupportedDeviceFamilies: () => new Set(families) }, translate);
}

describe('PartialSupportFormatter', () => {
  it.each([
    [[], ''],
    [[DeviceFamilyEnum.SWITCHES, DeviceFamilyEnum.GATEWAYS], 'Not for GATEWAYS and SWITCHES'],
    [
      [DeviceFamilyEnum.SWITCHES, DeviceFamilyEnum.GATEWAYS, DeviceFamilyEnum.ACCESS_POINTS],
      'Not for GATEWAYS, ACCESS_POINTS, and SWITCHES',
    ],
  ])('lists the device families in order (%#)', (families, text) => {
    expect(formatterOf(...families).getPartialSupportText('key', 'voice-network')).toBe(text);
  });

  it('returns undefined if all devices support the feature', () => {
    expect(formatterOf().getPartialSupportTextFormatted('key', 'voice-network')).toBeUndefined();
    expect(formatterOf(DeviceFamilyEnum.SWITCHES).getPartialSupportTextFormatted('key', 'voice-network')).toEqual({
      textTemplate: 'key',
      replace: { productList: { text: 'SWITCHES' } },
    });
  });
});
