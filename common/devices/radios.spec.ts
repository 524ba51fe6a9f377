import { AppLocale } from '@common/core/app-locale';

import { BandEnum } from './band-enum';
import { ChannelWidthEnum } from './channel-width-enum';
import { NetworkRadioBinding } from './network-radio-binding';
import { RadioBandMappingEnum } from './radio-band-mapping-enum';
import { RadioBandSettings } from './radio-band-settings';
import { RadioChannelSettings } from './radio-channel-settings';
import { RadioData } from './radio-data';
import { RadioTxPowerConfigLevelEnum as Power } from './radio-tx-power-config-level-enum';
import { RadioTxPowerLevelEnum as Level } from './radio-tx-power-level-enum';

const { BAND_2_4GHZ, BAND_5GHZ, BAND_6GHZ } = BandEnum;

describe('transmit power', () => {
  it.each([
    [BAND_2_4GHZ, 20, 30, Level.MEDIUM],
    [BAND_2_4GHZ, 30, 31, Level.VERY_HIGH],
    [BAND_2_4GHZ, 30, 30, Level.MAXIMUM],
    [BAND_5GHZ, 20, 30, Level.LOW],
    [BAND_5GHZ, 24, 30, Level.HIGH],
    [BAND_6GHZ, 33, 36, Level.VERY_HIGH],
    [BAND_6GHZ, 26, 30, Level.MEDIUM],
    [undefined, 30, 31, Level.LOW],
    [BAND_5GHZ, undefined, undefined, undefined],
  ])('has a level on %s at %s dBm, with a maximum of %s', (band, eirp, max, level) => {
    expect(Level.getRadioTxPowerInstance(band, eirp, max)).toBe(level);
  });

  it.each([
    [BAND_2_4GHZ, 10, Power.TX_POWER_6_DBM, Power.TX_POWER_30_DBM],
    [BAND_5GHZ, 7, Power.TX_POWER_15_DBM, Power.TX_POWER_30_DBM],
    [BAND_6GHZ, 8, Power.TX_POWER_15_DBM, Power.TX_POWER_33_DBM],
  ])('can be set on %s in %i steps, the last of which is the regulatory maximum', (band, count, first, strongest) => {
    const steps = Power.getStepsForGivenBand(band);
    const members = steps.map(step => Power.getEnumValueFromStepAndBand(step, band));
    expect(steps).toHaveLength(count);
    expect([members[0], members.at(-2), members.at(-1)]).toEqual([first, strongest, Power.TX_POWER_REGULATORY_MAX]);
    expect(members.map(member => member?.getStepForGivenBand(band))).toEqual(steps);
    expect(Power.getEnumValueFromStepAndBand(count, band)).toBeUndefined();
  });

  it('uses the 2.4 GHz steps if no band is given', () => {
    expect([Power.TX_POWER_21_DBM.getStepForGivenBand(), Power.TX_POWER_6_DBM.getStep5Ghz()]).toEqual([5, -1]);
    expect(Power.getStepsForGivenBand()).toEqual([]);
  });
});

describe('RadioData', () => {
  const channels = {
    drtAvailableChannels: [
      { channelWidth: '20mhz', channels: [1, 6] },
      { channelWidth: '40mhz', channels: [3] },
    ],
  };

  it('works without measured values', () => {
    const radio = new RadioData('5ghz', { isRadioBandInUse: true, radioManagementBand: channels });
    expect(radio).toMatchObject({
      band: BAND_5GHZ,
      clientCount: 0,
      isRadioDataAvailable: false,
      isBroadcastingOfNetworksEnabled: true,
    });
    expect([
      radio.radioPower,
      radio.radioManagementConfig,
      radio.getUtilizationStr(),
      radio.getLocalizedTxPowerEirpInDbmStr(),
    ]).toEqual([undefined, undefined, '-', '']);
    expect(new RadioData('60ghz', {}).hasAvailableChannels()).toBe(false);
  });

  it.each([
    ['40mhz', ChannelWidthEnum.WIDTH_40MHZ],
    ['80mhz', undefined],
    [undefined, undefined],
  ])('uses the available settings for the measured width %s if none are configured', (channelWidth, expected) => {
    expect(
      new RadioData('5ghz', { radioManagementBand: channels }, { channelWidth }).radioManagementConfig?.channelWidth,
    ).toBe(expected);
  });

  it('saves its settings as they were received', () => {
    const configuration = { channelWidth: '80mhz', channels: [36], minTxPower: '15dbm', maxTxPower: 'regulatoryMax' };
    const radio = new RadioData(
      '5ghz',
      { isBroadcastingOfNetworksEnabled: false, radioManagementBand: { configuration } },
      { utilizationPercent: 0 },
    );
    expect(radio.prepareData()).toEqual({
      isBroadcastingOfNetworksEnabled: false,
      useDeviceRadioManagementConfig: false,
      radioManagementBand: { configuration },
    });
    expect(radio.getUtilizationStr()).toBe('0%');
  });

  it('formats the power for the current locale', () => {
    AppLocale.setLocale('de-DE');
    expect(new RadioData('5ghz', {}, { txPowerEirpInDbm: 22.5 }).getLocalizedTxPowerEirpInDbmStr()).toBe('22,5');
    AppLocale.setLocale('en-US');
  });
});

it('fills in missing transmit powers of a device from the site', () => {
  const settings = new RadioChannelSettings({ minTxPower: null, maxTxPower: '18dbm' });
  settings.replaceNullValues(new RadioChannelSettings({ minTxPower: '15dbm', maxTxPower: '30dbm' }));
  expect(settings.prepareData()).toEqual({ minTxPower: '15dbm', maxTxPower: '18dbm' });
});

it('keeps a stored transmit power that the band does not offer, as an additional step', () => {
  const stored = new RadioChannelSettings({ minTxPower: '9dbm', maxTxPower: '18dbm' });
  const settings = new RadioBandSettings(BAND_5GHZ, [], stored);
  expect(settings.txPowers.slice(0, 2)).toEqual([Power.TX_POWER_9_DBM, Power.TX_POWER_15_DBM]);
  expect(settings.toConfig().prepareData()).toMatchObject({ minTxPower: '9dbm', maxTxPower: '18dbm' });
});

it('accepts a band mapping for a wireless network only if it includes all its bands', () => {
  const binding = new NetworkRadioBinding({
    isBoundToAP: true,
    networkId: '7',
    networkName: 'Office',
    enabledRadioBands: ['2.4ghz', '60ghz', '6ghz'],
  });
  expect(RadioBandMappingEnum.members.filter(mapping => binding.isRadioBandMappingCompatible(mapping))).toEqual([
    RadioBandMappingEnum.BAND_2_4GHZ_AND_6GHZ,
  ]);
  expect(binding.prepareData()).toEqual({ isBoundToAP: true, networkId: '7', networkName: 'Office' });
});
