import { TestBed } from '@angular/core/testing';
import { NetworkFormatterService } from '@common/networks/network-formatter.service';
import { WiredNetwork } from '@common/networks/wired-network';

import { PortVlanMappingForm } from './port-vlan-mapping-form';

class Form extends PortVlanMappingForm {}

const NETWORKS = [
  { id: 'cameras', vlanId: 40, isEnabled: true },
  { id: 'phones', vlanId: 30, isEnabled: true, type: 'voice' },
  { id: 'old', vlanId: 50 },
  { id: 'office', vlanId: 1, isEnabled: true, isManagement: true },
].map(reply => new WiredNetwork(reply));

describe('PortVlanMappingForm', () => {
  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        { provide: NetworkFormatterService, useValue: { getFormattedWiredNetworkName: ({ id }: WiredNetwork) => id } },
      ],
    });
  });

  function open({
    untagged = null as string | null,
    tagged = [] as string[],
    isUplink = false,
    canTagManagement = true,
    hasVoice = false,
  }) {
    const form = TestBed.runInInjectionContext(() => new Form());
    form.writeValue({ untaggedNetworkId: untagged, taggedNetworkIdList: tagged });
    form.initContent(isUplink, NETWORKS, canTagManagement, hasVoice);
    const rows = () =>
      form.taggedNetworkItems.map(
        item =>
          `${item.isSelected ? '+' : '-'}${item.networkId}${item.isDisabled ? ' fixed' : ''}${item.showManagementNetworkWarning ? ' (needed)' : ''}`,
      );
    return { form, rows, choices: () => form.untaggedNetworkItems.map(({ value }) => value) };
  }

  it.each<[string, Parameters<typeof open>[0], string[]]>([
    ['each network once', { untagged: 'cameras', tagged: ['phones'] }, ['-office', '+phones', '-cameras fixed']],
    [
      'the management network only if the device can tag it',
      { canTagManagement: false },
      ['-office fixed', '-phones', '-cameras'],
    ],
    [
      'the management network on every uplink',
      { isUplink: true, untagged: 'cameras' },
      ['+office fixed (needed)', '-phones', '-cameras fixed'],
    ],
    [
      'the voice network on every port for IP phones',
      { hasVoice: true, untagged: 'office' },
      ['-office fixed', '+phones fixed', '-cameras'],
    ],
  ])('selects %s', (_, port, rows) => expect(open(port).rows()).toEqual(rows));

  it('offers an untagged voice network only on ports without IP phones', () => {
    const offers = [{}, { hasVoice: true }, { hasVoice: true, untagged: 'phones' }].map(port =>
      open(port).choices().includes('phones'),
    );
    expect(offers).toEqual([true, false, true]);
  });

  it('keeps the voice network of an IP phone when the untagged network changes', () => {
    const { form, rows } = open({ hasVoice: true, untagged: 'phones' });
    form.changeUntaggedNetwork('cameras');
    expect([form.value, rows()]).toEqual([
      { untaggedNetworkId: 'cameras', taggedNetworkIdList: ['phones'] },
      ['-office', '+phones fixed', '-cameras fixed'],
    ]);
  });

  it('removes the tag from the network that becomes untagged, and keeps inactive networks', () => {
    const { form, rows } = open({ isUplink: true, untagged: 'office', tagged: ['cameras', 'phones', 'old'] });
    form.changeUntaggedNetwork('cameras');
    expect([form.value, rows()]).toEqual([
      { untaggedNetworkId: 'cameras', taggedNetworkIdList: ['office', 'phones', 'old'] },
      ['+office fixed (needed)', '+phones', '-cameras fixed'],
    ]);
    form.changeUntaggedNetwork('office');
    expect([form.value?.untaggedNetworkId, rows()[0]]).toEqual(['office', '-office fixed']);
    form.changeUntaggedNetwork('');
    expect(form.value?.untaggedNetworkId).toBeNull();
  });
});
