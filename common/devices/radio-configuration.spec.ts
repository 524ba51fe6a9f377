import { BandEnum } from './band-enum';
import { ChannelWidthEnum } from './channel-width-enum';
import { RadioChannelSettings } from './radio-channel-settings';
import { RadioConfiguration } from './radio-configuration';

const configuration = { channelWidth: '40mhz', channels: [40, 36], minTxPower: '15dbm', maxTxPower: 'regulatoryMax' };

describe('the radio settings of a site', () => {
  it('are saved only for bands that the country allows', () => {
    const drtAvailableChannels = [
      { channelWidth: '80mhz', channels: [] },
      { channelWidth: '20mhz', channels: [36] },
    ];
    const settings = new RadioConfiguration({
      radioBandMapping: '5ghz_and_6ghz',
      radios: {
        '2.4ghz': { configuration, drtAvailableChannels: [{ channelWidth: '20mhz', channels: [] }] },
        '5ghz': { configuration, drtAvailableChannels },
      },
      wifi6EDeviceCurrentlyPresent: true,
    });
    settings.radio6GhzConfig = new RadioChannelSettings(configuration);
    expect(settings.prepareData()).toEqual({
      kind: 'radioManagement',
      radioBandMapping: '5ghz_and_6ghz',
      radios: { '5ghz': { configuration } },
    });
    expect(settings.getAvailableChannelWidthEnums(BandEnum.BAND_5GHZ)).toEqual([
      ChannelWidthEnum.WIDTH_20MHZ,
      ChannelWidthEnum.WIDTH_80MHZ,
    ]);
    expect(
      [ChannelWidthEnum.WIDTH_20MHZ, ChannelWidthEnum.WIDTH_40MHZ].map(width =>
        settings.getAvailableChannels(BandEnum.BAND_5GHZ, width),
      ),
    ).toEqual([[36], null]);
  });

  it.each([{}, { radioBandMapping: 'new', radios: { '60ghz': { configuration } } }])('are empty for %j', reply => {
    const settings = new RadioConfiguration(reply);
    expect(JSON.parse(JSON.stringify(settings.prepareData()))).toEqual({ kind: 'radioManagement', radios: {} });
    expect([settings.has2GhzChannels, settings.radio5GhzConfig, settings.radio6GhzAvailableChannels]).toEqual([
      false,
      undefined,
      [],
    ]);
  });
});
