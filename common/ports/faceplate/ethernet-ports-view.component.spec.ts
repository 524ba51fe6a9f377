/*
 * Renders the ports view inside a small host page with real device, network and stack objects,
 * then checks the selection it reports and the text it shows. `replyWith` builds a device reply,
 * `show` renders it and returns helpers, and the tests click port buttons or hand in new inputs
 * through `set`. Time is faked, because the view refreshes its selection in a zero-delay timer. A
 * click or a new device is therefore only fully visible after `set` has run that timer and
 * rendered again.
 */
import { Component, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ReplacePipe } from '@common/core/replace.pipe';
import { TranslateSingleton } from '@common/core/translate-singleton';
import { DeviceStack } from '@common/devices/device-stack';
import { DeviceReply, InventoryDevice } from '@common/devices/inventory-device';
import { WiredNetwork } from '@common/networks/wired-network';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';

import type { EthernetPortReply, EthernetPortStatus } from '../ethernet-port-status';
import type { TrunkPort } from '../trunk-port';
import { EthernetPortVisual } from './ethernet-port-visual';
import { EthernetPortsViewComponent } from './ethernet-ports-view.component';

/**
 * Only the texts listed here are translated. For other keys the translate service returns the key
 * itself, which is why the expected strings below mix words with raw keys.
 */
const TEXTS = {
  'device-details': {
    'ethernet-ports': {
      'default-name': 'Port {{portNb}}',
      'default-name-trunk': 'Link aggregation {{portNb}}',
      members: 'Members',
    },
  },
  'device-stack-role-enum': { CONDUCTOR: { str: 'Conductor' } },
  'ethernet-port-tagging-enum': { TAGGED: { str: 'Tagged' }, EXCLUDED: { str: 'Excluded' } },
  'network-overview': { 'label-vlan-id': 'VLAN' },
};
/**
 * A connected port, spread into the replies that need one. A reply without these fields counts as
 * disconnected.
 */
const UP: EthernetPortReply = { isLinkUp: true, speed: 'mbps1000', duplex: 'full', health: 'good' };

@Component({
  imports: [EthernetPortsViewComponent],
  template: `
    <lib-ethernet-ports-view
      [device]="device"
      [deviceStack]="stack"
      [portVisual]="portVisual"
      [wiredNetwork]="network"
      [(selectedPort)]="port"
      (selectedTrunkChange)="trunk = $event"
      [sfpHelpAutoconfiguredLinkTemplates]="{ sfp, autoConfiguredLink }"
    />
    <ng-template #sfp>HELP</ng-template>
    <ng-template #autoConfiguredLink>LINK</ng-template>
  `,
})
class DevicePage {
  readonly view = viewChild.required(EthernetPortsViewComponent);
  device?: InventoryDevice;
  stack?: DeviceStack;
  portVisual = EthernetPortVisual.STATUS;
  /**
   * The ID `n` is the one that tests put into `customMappingTaggedWiredNetworkIds`, and the VLAN
   * ID 20 reappears in the text "(VLAN 20)".
   */
  network = new WiredNetwork({ id: 'n', isEnabled: true, vlanId: 20 });
  port?: EthernetPortStatus;
  /**
   * Filled from the output alone. The view has no input for a link aggregation, so the page can't
   * preselect one.
   */
  trunk?: TrunkPort;
}

describe('EthernetPortsViewComponent', () => {
  // Port 1 takes the fields under test, port 2 belongs to link aggregation 3 and port 3 to none.
  // Both spreads come last, so `port` can even override the port number, and `more` replaces whole
  // properties such as `trunkPorts` instead of merging them.
  const replyWith = (port: EthernetPortReply, more: DeviceReply = {}): DeviceReply => ({
    id: 'd',
    model: 'TM8',
    deviceType: 'switch',
    capabilities: { switching: true },
    trunkPorts: [{ trunkNumber: 3, name: 'Server' }],
    ethernetPorts: [{ portNumber: 1, ...port }, { portNumber: 2, trunkNumber: 3 }, { portNumber: 3 }],
    ...more,
  });

  async function show(inputs: Partial<DevicePage>) {
    const fixture = TestBed.createComponent(DevicePage);
    const page = fixture.componentInstance;
    // The first pass hands the inputs to the view, whose `ngDoCheck` may start a timer. Advancing
    // the clock by 0 ms fires it, and the second pass renders the refreshed selection.
    const set = async (more: Partial<DevicePage>) => {
      Object.assign(page, more);
      fixture.detectChanges();
      await vi.advanceTimersByTimeAsync(0);
      fixture.detectChanges();
    };
    await set(inputs);
    const element: HTMLElement = fixture.nativeElement;
    return {
      element,
      page,
      set,
      // Tags become spaces before the spaces are collapsed, so that words of neighbouring elements
      // don't run together: `<b>Port 1</b><i>Lobby</i>` gives "Port 1 Lobby", where `textContent`
      // would give "Port 1Lobby".
      summary: () =>
        element
          .querySelector('lib-ethernet-port-summary')!
          .innerHTML.replace(/<[^>]*>|\s+/g, ' ')
          .replace(/ +/g, ' ')
          .trim(),
    };
  }

  beforeEach(() => {
    // Must run before a component is created, so that its timers use the fake clock.
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideTranslateService({ lang: 'en' })] });
    const translateService = TestBed.inject(TranslateService);
    translateService.setTranslation('en', TEXTS);
    TranslateSingleton['instance'] = undefined; // other test files may have set it
    // Code that can't inject a service, such as `translate` in the port appearance, gets its texts
    // through this singleton, so it is handed the service of this test.
    TranslateSingleton.getInstance(translateService, new ReplacePipe());
  });
  afterEach(() => vi.useRealTimers());

  it('updates the selected port and link aggregation after each poll', async () => {
    const { element, page, set } = await show({ device: new InventoryDevice(replyWith({})) });
    // Index 1 is port 2, a member of link aggregation 3, so one click has to select both a port
    // and a link aggregation.
    element.querySelectorAll('button')[1].click();
    await set({});
    expect([page.port, page.trunk]).toEqual([
      page.device!.config.ethernetPorts[1],
      page.device!.config.trunkPorts.trunkPorts[0],
    ]);
    // The same reply again, as from a poll without changes: the new objects have equal content but
    // another identity. `toBe` proves that the selection moved to them, which `toEqual` could not.
    await set({ device: new InventoryDevice(replyWith({})) });
    expect(page.port).toBe(page.device!.config.ethernetPorts[1]);
    expect(page.trunk).toBe(page.device!.config.trunkPorts.trunkPorts[0]);
    // The reply still lists link aggregation 3, but the view finds it through the selected port.
    // Once that port is gone, both selections are cleared.
    await set({ device: new InventoryDevice({ ...replyWith({}), ethernetPorts: [] }) });
    expect([page.port, page.trunk]).toEqual([undefined, undefined]);
  });

  const { STATUS, NETWORK, LINK_AGG } = EthernetPortVisual;
  // What the summary shows for the speed and duplex of `UP`, as untranslated keys.
  const STATE =
    'ethernet-speed-enum.MBPS1000.str ethernet-speed-enum.MBPS1000.unit / device-details.ethernet-ports.state-labels.full';
  // Each row holds the end of the test name, the mode, the fields of port 1 and the whole expected
  // summary. Nothing is clicked, so the rows also rely on port 1 being selected at the start. In
  // the last row, port 1 joins port 2 in link aggregation 3, hence "Members 1, 2".
  it.each<[string, EthernetPortVisual, EthernetPortReply, string]>([
    [
      'the state, the traffic and what is connected',
      STATUS,
      { ...UP, name: 'Lobby', directlyConnectedDeviceModel: 'VA64', upstreamThroughputInBitsPerSecond: 2000 },
      `Port 1 Lobby ${STATE} 2 kbps device-details.ethernet-ports.autoconfigured-device-description LINK`,
    ],
    [
      'a module that is not supported, with help',
      STATUS,
      { sfpSupportLevel: 'supportedButUnrecognized', sfpVendor: 'Other' },
      'Port 1 device-details.ethernet-ports.state-labels.disconnected device-details.ethernet-ports.icon-labels.transceiver-issue sfp-support-level-enum.PARTIALLY_COMPLIANT.str HELP Other',
    ],
    [
      'whether the network is tagged',
      NETWORK,
      { ...UP, customMappingTaggedWiredNetworkIds: ['n'] },
      `Port 1 ${STATE} T Tagged (VLAN 20)`,
    ],
    ['that the network is not carried', NETWORK, UP, `Port 1 ${STATE} Excluded`],
    ['the link aggregation and its members', LINK_AGG, { trunkNumber: 3 }, 'Link aggregation 3 Server Members 1, 2'],
  ])('shows %s', async (_, portVisual, port, text) => {
    expect((await show({ portVisual, device: new InventoryDevice(replyWith(port)) })).summary()).toBe(text);
  });

  it('works without a port number or a VLAN ID', async () => {
    const tagged = { ...UP, customMappingTaggedWiredNetworkIds: ['n'] };
    const { element, set, summary } = await show({
      portVisual: NETWORK,
      network: new WiredNetwork({ id: 'n', isEnabled: true }),
      device: new InventoryDevice(replyWith(tagged)),
    });
    // Without a VLAN ID the brackets disappear too, instead of staying empty.
    expect(summary()).toBe(`Port 1 ${STATE} T Tagged`);
    // The explicit `undefined` overrides the number 1 set in `replyWith`. The port must still get
    // its button, so there are three.
    await set({ device: new InventoryDevice(replyWith({ portNumber: undefined })) });
    expect(element.querySelectorAll('button')).toHaveLength(3);
  });

  it('shows nothing for a port outside of link aggregations in the mode that shows these', async () => {
    const { element, set, summary } = await show({ portVisual: LINK_AGG, device: new InventoryDevice(replyWith({})) });
    // Index 2 is port 3, the one that has no link aggregation in `replyWith`.
    element.querySelectorAll('button')[2].click();
    await set({});
    expect(summary()).toBe('');
  });

  it('shows the role of a stack member', async () => {
    // The device itself lists no link aggregations. Number 3 exists only in the stack below, so
    // its name can be found only if the view looks there.
    const device = replyWith({ trunkNumber: 3 }, { deviceStackId: 's', deviceStackRole: 'conductor', trunkPorts: [] });
    const stack = new DeviceStack({
      id: 's',
      trunkPorts: [{ trunkNumber: 3 }],
      deviceStackMembers: [{ deviceId: 'd', device }],
    });
    const { set, summary } = await show({ stack, device: new InventoryDevice(device) });
    expect(summary()).toContain('Conductor, port 1');
    await set({ portVisual: LINK_AGG });
    expect(summary()).toContain('Conductor, link aggregation 3');
  });
});
