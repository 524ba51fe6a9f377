/*
 * Renders the ports panel with chosen inputs, clicks its port buttons, and compares what the DOM
 * shows with what the outputs emit. Apart from the form test, which needs a host component with a
 * template, the tests go through `show`: it sets the inputs, logs the emitted ports, trunks and
 * mirrored lists in one array, and reads the selection back from CSS classes and port labels. The
 * first render is asynchronous, so a test must await `ready` before it taps or reads anything.
 * Devices are built from a generated switch reply, in which a test overrides just the ports or
 * fields that matter to it.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ReplacePipe } from '@common/core/replace.pipe';
import { TranslateSingleton } from '@common/core/translate-singleton';
import { DeviceStack } from '@common/devices/device-stack';
import { DeviceReply, InventoryDevice } from '@common/devices/inventory-device';
import { PortMapping, PortMappingBody } from '@common/networks/device-port-mappings';
import { WiredNetwork } from '@common/networks/wired-network';
import { WanConfig } from '@common/wan/wan-config';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';

import type { EthernetPortReply } from '../ethernet-port-status';
import { PoeSchedulePortMapping } from '../poe-schedule-device-mapping';
import { EthernetPortVisual } from './ethernet-port-visual';
import { EthernetPortsPanelComponent } from './ethernet-ports-panel.component';

const {
  STATUS,
  NETWORK,
  LINK_AGG,
  LINK_AGG_EDIT,
  CABLE_TEST,
  NETWORK_ASSIGNMENT,
  WAN_NETWORK_ASSIGNMENT,
  PORT_MIRRORING_EDIT,
  POWER_SCHEDULE_PORT_ASSIGNMENT,
} = EthernetPortVisual;
/**
 * A healthy gigabit link. On a generated gigabit port it is drawn as
 * `ethernet-port-speed-optimal`; the redraw test lowers `health` to `fair` to get the non-optimal
 * class.
 */
const UP: EthernetPortReply = { isLinkUp: true, speed: 'mbps1000', health: 'good' };

/** A switch with 24 ports and 4 SFP cages. `ports` has settings by port number. */
function deviceReply(ports: Record<number, EthernetPortReply> = {}, more: DeviceReply = {}): DeviceReply {
  // The order of the spreads matters. Settings of a port come after its defaults, so they can
  // replace even `maxSpeed`. `more` comes last and replaces whole top-level fields without
  // merging: passing `capabilities` drops `switching` unless it is repeated.
  return {
    id: 'd1',
    model: 'TM24',
    deviceType: 'switch',
    status: 'up',
    capabilities: { switching: true },
    trunkPorts: [1, 2, 3].map(trunkNumber => ({ trunkNumber })),
    ethernetPorts: Array.from({ length: 28 }, (_, index) => ({
      portNumber: index + 1,
      maxSpeed: index < 24 ? 'mbps1000' : 'gbps10',
      ...ports[index + 1],
    })),
    ...more,
  };
}
/**
 * Builds a new reply and a new device object on each call, so passing the result to `set` acts
 * like a poll that delivers a fresh device.
 */
const deviceWith = (...reply: Parameters<typeof deviceReply>) => new InventoryDevice(deviceReply(...reply));

/**
 * Ports 5 and 7 form link aggregation 2, and port 9 is in link aggregation 1. The lowest member
 * port belongs to number 2, so the tests can tell whether the initial choice follows the order of
 * the ports or of the trunk numbers: they expect 5 and 7.
 */
const IN_TRUNKS = { 5: { trunkNumber: 2 }, 7: { trunkNumber: 2 }, 9: { trunkNumber: 1 } };

describe('EthernetPortsPanelComponent', () => {
  // Returns before the inputs are rendered. `ready` is the promise of that first `set`, and the
  // other helpers find no usable ports until it has resolved.
  function show(inputs: Record<string, unknown>) {
    const fixture = TestBed.createComponent(EthernetPortsPanelComponent);
    const { componentInstance: panel, nativeElement: element } = fixture as {
      componentInstance: EthernetPortsPanelComponent;
      nativeElement: HTMLElement;
    };
    // One log for three outputs, so that their relative order is tested too. It is subscribed
    // before any input is set and therefore includes the initial selection. Trunks are logged as
    // text to tell them from port numbers, and mirrored lists are copied so that a later change in
    // place can't alter an earlier entry.
    const reported: unknown[] = [];
    panel.selectedPortChange.subscribe(port => reported.push(port?.portNumber));
    panel.selectedTrunkChange.subscribe(trunk => reported.push(`trunk ${trunk?.trunkNumber}`));
    panel.mirroredPortNumbersChange.subscribe(list => reported.push([...list]));
    // Sets the inputs and renders, then lets due timers and promises run and renders again to show
    // their results. With an empty object no input changes, but change detection still runs, and
    // with it `ngDoCheck`.
    const set = async (more: Record<string, unknown>) => {
      for (const [name, value] of Object.entries(more)) fixture.componentRef.setInput(name, value);
      fixture.detectChanges();
      await vi.advanceTimersByTimeAsync(0);
      fixture.detectChanges();
    };
    // Finds a button by its whole label, so 1 doesn't match 10. This works for switches, whose
    // labels are plain numbers, but not for the access point below with its labels `e0` to `e4`.
    const portOf = (number: number) =>
      [...element.querySelectorAll('button')].find(
        button => button.querySelector('.port-label')!.textContent === String(number),
      )!;
    // Returns the numbers in the order of the DOM, not in the order in which the ports were
    // tapped.
    const numbers = (selector: string) =>
      [...element.querySelectorAll(`${selector} .port-label`)].map(label => Number(label.textContent));
    return {
      panel,
      element,
      reported,
      set,
      portOf,
      selected: () => numbers('.selected'),
      disabled: () => numbers(':disabled'),
      // Condenses the last child of the button into its state classes and its text, without the
      // class that is common to the ports. A port with an untagged network gives
      // `vlan-port-assignment U`. Trimming removes the gap that is left if there is no text.
      look: (number: number) => {
        const { className, textContent } = portOf(number).lastElementChild!;
        return `${className.replace('ethernet-port-content', '')} ${textContent}`.trim();
      },
      // Renders after each click and looks up the next button afterwards, so a tap acts on the
      // state that the previous one left. Clicking a disabled button fires no event, so such a tap
      // changes nothing.
      async tap(...ports: number[]) {
        for (const number of ports) {
          portOf(number).click();
          await set({});
        }
        return numbers('.selected');
      },
      ready: set(inputs),
    };
  }

  // `set` advances the timers and so needs fake ones. The singleton must be cleared first, or
  // `getInstance` could return an instance without this stub. The stub translates a key to its
  // last segment: `a.b.c` becomes `c`.
  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    TranslateSingleton['instance'] = undefined; // other test files may have set it
    TranslateSingleton.getInstance(
      { instant: (key: string) => key.split('.').at(-1) } as unknown as TranslateService,
      new ReplacePipe(),
    );
  });
  afterEach(() => vi.useRealTimers());

  // The pairs hold the selected ports and the log, first after rendering and then after the tap.
  // An initial port of -1 is not undefined, so `updateSelection` stores it instead of calling
  // `initPortsSelection`; no port has this number, and nothing is selected. An empty second log
  // means that a tap on the current selection, or on a port that can't be selected, emits nothing.
  it.each<
    [
      string,
      Record<string, unknown>,
      [selected: number[], reported: unknown[]],
      tap: number,
      [selected: number[], reported: unknown[]],
    ]
  >([
    ['one port', { device: deviceWith(IN_TRUNKS) }, [[1], [1, 'trunk undefined']], 7, [[7], [7, 'trunk 2']]],
    [
      'the initial port of the page',
      { device: deviceWith(), initialPortNumber: 3 },
      [[3], [3, 'trunk undefined']],
      3,
      [[3], []],
    ],
    [
      'a link aggregation',
      { device: deviceWith(IN_TRUNKS), portVisual: LINK_AGG },
      [
        [5, 7],
        [5, 'trunk 2'],
      ],
      7,
      [[5, 7], []],
    ],
    [
      'a port outside of link aggregations',
      { device: deviceWith(IN_TRUNKS), portVisual: LINK_AGG },
      [
        [5, 7],
        [5, 'trunk 2'],
      ],
      1,
      [[1], [1, 'trunk undefined']],
    ],
    [
      'no initial port for a cable test',
      {
        device: deviceWith({ 2: { capabilities: { cableTest: true } } }),
        portVisual: CABLE_TEST,
        initialPortNumber: -1,
      },
      [[], [undefined, 'trunk undefined']],
      2,
      [[2], [2, 'trunk undefined']],
    ],
    [
      'no port that can not run a cable test',
      {
        device: deviceWith({ 2: { capabilities: { cableTest: true }, userDeactivated: true } }),
        portVisual: CABLE_TEST,
        initialPortNumber: -1,
      },
      [[], [undefined, 'trunk undefined']],
      2,
      [[], []],
    ],
  ])('selects %s', async (_, inputs, first, tapped, then) => {
    const { ready, reported, selected, tap } = show(inputs);
    await ready;
    // `splice(0)` returns the log and empties it, so that the next comparison sees just what the
    // tap has emitted.
    expect([selected(), reported.splice(0)]).toEqual(first);
    expect([await tap(tapped), reported]).toEqual(then);
  });

  // A new panel in this mode would report port 5, the first member. Here port 7 stays in
  // `userSelectedPortNumber`, so `updateSelection` calls `updatePortsSelection` instead of
  // choosing an initial port. Port 7 is reported, while the whole link aggregation 2 is shown as
  // selected.
  it('keeps the selected port when the mode changes', async () => {
    const { ready, reported, selected, set, tap } = show({ device: deviceWith(IN_TRUNKS) });
    await ready;
    await tap(7);
    reported.length = 0;
    await set({ portVisual: LINK_AGG });
    expect([selected(), reported]).toEqual([
      [5, 7],
      [7, 'trunk 2'],
    ]);
  });

  it('redraws only the ports that a poll has changed', async () => {
    const { element, portOf, ready, reported, set } = show({ device: deviceWith({ ...IN_TRUNKS, 2: UP }) });
    await ready;
    reported.length = 0;
    const observer = new MutationObserver(() => undefined);
    observer.observe(element, { subtree: true, childList: true, attributes: true, characterData: true });
    // The new device has the same values in other objects, so `ngDoCheck` takes over its
    // configuration and draws all tiles again. The selection stays the same, so the outputs must
    // stay silent.
    await set({ device: deviceWith({ ...IN_TRUNKS, 2: UP }), changeTrigger: 1 });
    expect([observer.takeRecords(), reported]).toEqual([[], []]);
    await set({ device: deviceWith({ ...IN_TRUNKS, 2: { ...UP, health: 'fair' } }) });
    expect(observer.takeRecords().every(({ target }) => portOf(2).contains(target))).toBe(true);
    expect(portOf(2).innerHTML).toContain('ethernet-port-speed-non-optimal');
  });

  it('detects a new configuration on the same device object', async () => {
    const device = deviceWith();
    const { look, ready, set } = show({ device });
    await ready;
    // Replaces the configuration but keeps the device object. The following `set({})` changes no
    // input, so `ngOnChanges` doesn't run, and only the comparison of `config` in `ngDoCheck` can
    // notice the difference.
    Object.assign(device, { config: deviceWith({ 4: UP }).config });
    await set({});
    expect(look(4)).toContain('ethernet-port-speed-optimal');
  });

  describe('for the members of a stack', () => {
    // Has another `id` but the same `deviceStackId`, so the panel sees a switch to another member
    // of the stack. Its eight ports are fewer than the 28 of the generated switch.
    const small = {
      model: 'BR8',
      id: 'd2',
      deviceStackId: 's',
      ethernetPorts: deviceReply().ethernetPorts!.slice(0, 8),
    };

    // Port 20 exceeds the eight ports of the next member, so `setDevice` falls back to the number
    // of its first port, which is 1.
    it('selects the first port if the next member has fewer ports', async () => {
      const { ready, reported, selected, set, tap } = show({ device: deviceWith({}, { deviceStackId: 's' }) });
      await ready;
      await tap(20);
      reported.length = 0;
      await set({ device: deviceWith({}, small) });
      expect([selected(), reported]).toEqual([[1], [1, 'trunk undefined']]);
    });

    // In this mode, moving to another member clears both the trunk and the selected port, so the
    // initial selection is made again. The first member starts with trunk 2 on port 5; the second
    // has just port 3 in trunk 9. The log isn't emptied in between, hence the look at its last two
    // entries.
    it('selects the first link aggregation of the next member', async () => {
      const [first, second] = [
        deviceReply(IN_TRUNKS, { deviceStackId: 's' }),
        deviceReply({ 3: { trunkNumber: 9 } }, { deviceStackId: 's', id: 'd2' }),
      ];
      const deviceStack = new DeviceStack({
        id: 's',
        trunkPorts: [{ trunkNumber: 9 }],
        deviceStackMembers: [first, second].map(device => ({ deviceId: device.id, device })),
      });
      const { ready, reported, selected, set } = show({
        deviceStack,
        device: new InventoryDevice(first),
        portVisual: LINK_AGG,
      });
      await ready;
      await set({ device: new InventoryDevice(second) });
      expect([selected(), reported.slice(-2)]).toEqual([[3], [3, 'trunk 9']]);
    });
  });

  describe('selects the members of a link aggregation', () => {
    // A form control binds to the panel through a directive in a template, so this test needs a
    // host. The initial value 5 and 7 equals the members of trunk 2 in the device. Port 8 is made
    // slower than its neighbours.
    @Component({
      imports: [EthernetPortsPanelComponent, ReactiveFormsModule],
      template:
        '<lib-ethernet-ports-panel [device]="device()" [portVisual]="portVisual" [trunkNumber]="2" [formControl]="control" />',
    })
    class FormPage {
      readonly device = signal(deviceWith({ ...IN_TRUNKS, 8: { maxSpeed: 'mbps100' } }));
      readonly portVisual = LINK_AGG_EDIT;
      readonly control = new FormControl<number[] | null>([5, 7]);
    }

    it('as the value of a form, up to the maximum of the model', () => {
      const fixture = TestBed.createComponent(FormPage);
      const { control, device } = fixture.componentInstance;
      const element: HTMLElement = fixture.nativeElement;
      const changes: unknown[] = [];
      control.valueChanges.subscribe(value => changes.push(value));
      fixture.detectChanges();
      // Finds the button by position, which works because the ports of this switch are in
      // numerical order from 1. Returns the error message, or undefined if none is shown.
      const tap = (number: number) => {
        element.querySelectorAll('button')[number - 1].click();
        fixture.detectChanges();
        return element.querySelector('.faceplate-error')?.textContent?.trim();
      };
      // Showing the value that the form has provided must not count as a change by the user, so
      // `valueChanges` has emitted nothing yet.
      expect([changes, element.querySelector('.faceplate-members')?.textContent]).toEqual([
        [],
        expect.stringContaining(': 5,7'),
      ]);
      // These ports can't join trunk 2: port 8 has a lower maximum speed, port 9 is already in
      // trunk 1, and ports 25 to 28 are the faster SFP cages.
      expect([...element.querySelectorAll(':disabled .port-label')].map(label => label.textContent)).toEqual([
        '8',
        '9',
        '25',
        '26',
        '27',
        '28',
      ]);

      // Ports 5 and 7 plus 1 and 2 make four members, the maximum of this model, so port 3 is
      // refused. The message is the full key, because the translate pipe uses the service without
      // translations and not the stub of the singleton.
      expect([tap(1), tap(2), tap(3)]).toEqual([
        undefined,
        undefined,
        'device-details.ethernet-ports.max-port-per-trunk-reached',
      ]);
      expect(control.value).toEqual([1, 2, 5, 7]);
      // Tapping a member removes it, which also clears the message.
      expect([tap(5), control.value]).toEqual([undefined, [1, 2, 7]]);

      // A new device arrives while the user is editing. It still has 5 and 7 in trunk 2, but this
      // must not overwrite the unsaved value.
      device.set(deviceWith(IN_TRUNKS));
      fixture.detectChanges();
      expect(control.value).toEqual([1, 2, 7]);
      // The control isn't declared non-nullable, so `reset` writes null and not the initial value.
      // The panel answers null with the current members of trunk 2, which are again 5 and 7.
      control.reset();
      expect(control.value).toEqual([5, 7]);
    });
  });

  it('selects up to eight ports for mirroring, but never the destination port', async () => {
    const mirroredPortNumbers = [1];
    const { disabled, element, ready, reported, set, tap } = show({
      device: deviceWith(),
      portVisual: PORT_MIRRORING_EDIT,
      mirroredPortNumbers,
      mirrorDestinationPortNumber: 2,
    });
    await ready;
    // Port 1 is selected from the start. Port 2 is the destination and can't be tapped; ports 3 to
    // 9 bring the total to eight, so port 10 is refused.
    expect([await tap(2, 3, 4, 5, 6, 7, 8, 9, 10), disabled()]).toEqual([[1, 3, 4, 5, 6, 7, 8, 9], [2]]);
    expect(await tap(1)).toEqual([3, 4, 5, 6, 7, 8, 9]);
    // The array that the page has passed in is updated in place, in addition to the emitted list.
    expect([reported.at(-1), mirroredPortNumbers]).toEqual([
      [3, 4, 5, 6, 7, 8, 9],
      [3, 4, 5, 6, 7, 8, 9],
    ]);
    // Disabling blocks all 28 ports but keeps the selection. The panel is dimmed as well, which
    // requires more than one LAN port.
    await set({ disabled: true });
    expect([await tap(3), disabled().length, !!element.querySelector('.dimmed')]).toEqual([
      [3, 4, 5, 6, 7, 8, 9],
      28,
      true,
    ]);
    await set({ showSelectedMemberList: false });
    expect(element.querySelector('.faceplate-members')).toBeNull();
  });

  // While the panel is disabled, `ngDoCheck` updates the selection only for modes with
  // `isShownWhileDisabled`. Without that, the mirrored ports of a panel that starts disabled would
  // not appear as selected.
  it('shows the mirrored ports while it is disabled', async () => {
    const { element, portOf, ready, selected } = show({
      device: deviceWith(),
      portVisual: PORT_MIRRORING_EDIT,
      mirroredPortNumbers: [3, 5],
      mirrorDestinationPortNumber: 4,
      disabled: true,
    });
    await ready;
    expect([selected(), element.querySelector('.faceplate-members')?.textContent]).toEqual([
      [3, 5],
      expect.stringContaining('3,5'),
    ]);
    expect([3, 4].map(port => portOf(port).getAttribute('aria-label')?.includes('port-mirroring'))).toEqual([
      false,
      true,
    ]);
  });

  describe('assigns', () => {
    // Returns one look more than there are taps, because the first is taken before any tap.
    // `inputs` may replace the default device.
    const looksAfterTaps = async (inputs: Record<string, unknown>, port: number, taps: number) => {
      const { look, ready, tap } = show({ device: deviceWith(), ...inputs });
      await ready;
      const looks = [look(port)];
      for (let i = 0; i < taps; i++) {
        await tap(port);
        looks.push(look(port));
      }
      return looks;
    };

    // Three taps go from absent to untagged, to tagged and back to absent. For the management
    // network the tagged step is skipped unless the device has `taggedManagementNetwork`, so the
    // third tap ends at `U` again.
    it.each<[string, object, object, PortMappingBody, string[]]>([
      ['another network', {}, {}, { mapping: 'absent' }, ['', 'U', 'T', '']],
      ['the management network', { isManagement: true }, {}, { mapping: 'absent' }, ['', 'U', '', 'U']],
      [
        'the management network, if the device can tag it',
        { isManagement: true },
        { taggedManagementNetwork: true },
        { mapping: 'absent' },
        ['', 'U', 'T', ''],
      ],
    ])('%s without and with a tag', async (_, network, capabilities, mapping, texts) => {
      const inputs = {
        device: deviceWith({}, { capabilities: { switching: true, ...capabilities } }),
        portVisual: NETWORK_ASSIGNMENT,
        wiredNetwork: new WiredNetwork(network),
        networkAssignmentPortMapping: [new PortMapping({ portNumber: 1, ...mapping })],
      };
      expect(await looksAfterTaps(inputs, 1, 3)).toEqual(
        texts.map(text =>
          (/[TU]/.test(text)
            ? `vlan-port-assignment ${text}`
            : `vlan-port-assignment ethernet-port-empty ${text}`
          ).trim(),
        ),
      );
    });

    // Several reasons can apply at once, and the cases fix which one is shown: a connected switch
    // wins over the uplink, a stack over a single switch, and the uplink over the number of the
    // link aggregation.
    it.each<[PortMappingBody, EthernetPortReply, string]>([
      [{ directlyConnectedDeviceModel: 'TM8', isUplink: true }, {}, 'qv-device-switch'],
      [{ directlyConnectedDeviceModel: 'TM8' }, { directlyConnectedStackId: 's' }, 'qv-switch-stacking'],
      [{ isUplink: true, memberOfTrunkNumber: 2 }, {}, 'qv-cloud'],
      [{ isVoiceClientConnected: true }, {}, 'qv-phone'],
      [{ memberOfTrunkNumber: 2 }, {}, '2'],
    ])('no network to a port where it is forbidden, and shows the reason: %j', async (mapping, port, why) => {
      const portMapping = new PortMapping({ portNumber: 1, mapping: 'forbidden', ...mapping });
      const inputs = {
        device: deviceWith({ 1: port }),
        portVisual: NETWORK_ASSIGNMENT,
        wiredNetwork: new WiredNetwork({ type: 'voice' }),
        networkAssignmentPortMapping: [portMapping],
      };
      // Two equal looks: the tap has not changed the port.
      expect(await looksAfterTaps(inputs, 1, 1)).toEqual([
        `port-configuration-forbidden ${why}`,
        `port-configuration-forbidden ${why}`,
      ]);
    });

    // The mapping is an uplink in both cases, but the cloud appears only where the schedule is not
    // allowed. Where it is allowed, taps switch the schedule on and off.
    it('the power schedule only to ports that support it', async () => {
      const mapping = (isPoeScheduleAllowed: boolean) => ({
        portVisual: POWER_SCHEDULE_PORT_ASSIGNMENT,
        poeSchedulePortMappings: [new PoeSchedulePortMapping({ portNumber: 1, isPoeScheduleAllowed, isUplink: true })],
      });
      expect(await looksAfterTaps(mapping(true), 1, 2)).toEqual([
        'power-schedule-assignment ethernet-port-empty',
        'power-schedule-assignment qv-poe-schedule',
        'power-schedule-assignment ethernet-port-empty',
      ]);
      expect(await looksAfterTaps(mapping(false), 1, 1)).toEqual([
        'power-schedule-not-allowed qv-cloud',
        'power-schedule-not-allowed qv-cloud',
      ]);
    });

    it('a WAN to one port, and tags it with a second tap', async () => {
      const wan = { capabilities: { wan: true } };
      const wanAssignmentPort = { portNumber: 1, vlanTagged: false };
      const device = deviceWith({
        1: wan,
        2: wan,
        3: { ...wan, personality: 'wan', wan: { id: 'other', vlanTagged: true } },
      });
      const { look, portOf, ready, tap } = show({
        device,
        portVisual: WAN_NETWORK_ASSIGNMENT,
        wan: new WanConfig(),
        wanAssignmentPort,
      });
      await ready;
      // Port 1 has the assignment, port 2 is free, and port 3 is forbidden because it carries
      // another WAN, whose tag it shows.
      expect([1, 2, 3].map(look)).toEqual([
        'vlan-port-assignment U',
        'vlan-port-assignment ethernet-port-empty',
        'port-configuration-forbidden T',
      ]);
      // Port 1 is already assigned, so its tap sets the tag. The tap on port 2 moves the
      // assignment together with the tag, and the tap on port 3 has no effect. The page's own
      // object is updated in place.
      await tap(1, 2, 3);
      expect([wanAssignmentPort, portOf(2).dataset['label'], portOf(1).dataset['label']]).toEqual([
        { portNumber: 2, vlanTagged: true },
        'wan',
        undefined,
      ]);
    });
  });

  it.each<[string, EthernetPortVisual, EthernetPortReply, string]>([
    [
      'its state and what it powers',
      STATUS,
      { ...UP, isProvidingPower: true, directlyConnectedDeviceModel: 'VA64' },
      'ethernet-port-speed-optimal qv-device-poe',
    ],
    [
      'what it is connected to',
      STATUS,
      { ...UP, directlyConnectedDeviceModel: 'VA64' },
      'ethernet-port-speed-optimal qv-device-ap',
    ],
    ['that its link aggregation is switched off', STATUS, { ...UP, trunkNumber: 3 }, 'ethernet-port-inactive'],
    ['the number of its link aggregation', LINK_AGG, { ...UP, trunkNumber: 1 }, 'ethernet-port-speed-optimal 1'],
    ['that it is in no link aggregation', LINK_AGG, UP, 'ethernet-port-speed-optimal ethernet-port-empty'],
    ['the tag of a network', NETWORK, { customMappingTaggedWiredNetworkIds: ['n'] }, 'ethernet-port-disconnected T'],
    [
      'the tag that its link aggregation has',
      NETWORK,
      { customMappingTaggedWiredNetworkIds: ['n'], trunkNumber: 2 },
      'ethernet-port-disconnected U',
    ],
    ['that it does not carry the network', NETWORK, UP, 'ethernet-port-speed-optimal ethernet-port-empty'],
  ])('shows for a port %s', async (_, portVisual, port, expected) => {
    // Replaces the three default trunks. Trunk 2 carries network `n` untagged, which must win over
    // the tagged mapping of its member port, so `U` is expected. Trunk 3 is switched off, which
    // makes its port inactive even though the link is up.
    const trunkPorts = [
      { trunkNumber: 1 },
      { trunkNumber: 2, customMappingUntaggedWiredNetworkId: 'n' },
      { trunkNumber: 3, userDeactivated: true },
    ];
    const { look, ready } = show({
      portVisual,
      device: deviceWith({ 4: port }, { trunkPorts }),
      wiredNetwork: new WiredNetwork({ id: 'n', isEnabled: true }),
    });
    await ready;
    expect(look(4)).toBe(expected);
  });

  it('has labels for screen readers, and ignores taps if it is read-only', async () => {
    const { portOf, ready, tap } = show({
      device: deviceWith({ 2: { ...UP, name: 'Printer', isUplink: true } }),
      readonly: true,
    });
    await ready;
    expect(portOf(2).getAttribute('aria-label')).toBe('default-name, Printer, str unit, uplink');
    // Port 1 stays selected from the initial selection, since the tap on port 2 is ignored.
    expect([await tap(2), portOf(1).getAttribute('aria-pressed')]).toEqual([[1], 'true']);
  });

  it('groups the ports of an access point into WAN and LAN', async () => {
    // Numbers the ports from 0, unlike the switch. The given settings apply to port 0, which is
    // the one that can become a WAN port.
    const wallPlate = (firstPort: EthernetPortReply) =>
      deviceWith(
        {},
        {
          model: 'VA62W',
          capabilities: {},
          ethernetPorts: [firstPort, {}, {}, {}, {}].map((port, portNumber) => ({ portNumber, ...port })),
        },
      );
    const { element, ready, set } = show({ device: wallPlate({}) });
    // Removes all whitespace, so that the heading of a section and its port labels form one
    // string, such as `WANe0`.
    const sections = () =>
      [...element.querySelectorAll('.faceplate-ports')].map(({ textContent }) => textContent!.replace(/\s+/g, ''));
    await ready;
    // While port 0 is a LAN port, all five ports share one section with a spacer in it. As a WAN
    // port it gets a section of its own, and the spacer disappears.
    expect([sections(), element.querySelectorAll('.port-spacing').length]).toEqual([['LANe0e1e2e3e4'], 1]);
    await set({ device: wallPlate({ personality: 'wan' }) });
    expect([sections(), element.querySelectorAll('.port-spacing').length]).toEqual([['WANe0', 'LANe1e2e3e4'], 0]);
  });
});
