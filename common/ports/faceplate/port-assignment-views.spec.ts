/*
 * Tests the port assignment views through the DOM: a host page shows one view at a time, and the
 * tests tap its buttons and read back texts, links and form values. `show` puts the test data into
 * the page and the control before the first rendering, so whatever the control reports afterwards
 * comes from a tap. The helpers that build devices and mappings share the device id 'd', because
 * the views look up a device's record by that id.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { provideHttpClient } from '@angular/common/http';
import { ReplacePipe } from '@common/core/replace.pipe';
import { TranslateSingleton } from '@common/core/translate-singleton';
import { DeviceReply, InventoryDevice } from '@common/devices/inventory-device';
import { DevicePortMappings } from '@common/networks/device-port-mappings';
import { WiredNetwork } from '@common/networks/wired-network';
import { WanConfig } from '@common/wan/wan-config';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';

import { PoeScheduleDeviceMapping } from '../poe-schedule-device-mapping';
import { NetworkAssignmentPortViewComponent } from './network-assignment-port-view.component';
import { PowerSchedulePortAssignmentViewComponent } from './power-schedule-port-assignment-view.component';
import { WanNetworkAssignmentPortViewComponent } from './wan-network-assignment-port-view.component';

/**
 * `reply` is spread last and replaces whole properties, not parts of them: a test that passes
 * `capabilities` has to repeat `switching: true`, and one that passes `ethernetPorts` loses all
 * three default ports.
 */
const deviceWith = (reply: DeviceReply = {}) =>
  new InventoryDevice({
    id: 'd',
    model: 'TM8P',
    deviceType: 'switch',
    status: 'up',
    capabilities: { switching: true },
    ethernetPorts: [1, 2, 3].map(portNumber => ({ portNumber, isPoeSupported: true, capabilities: { wan: true } })),
    ...reply,
  });

/**
 * The position gives the port number, starting at 1: `mappingsOf('absent', 'forbidden')` makes
 * port 1 absent and port 2 forbidden.
 */
const mappingsOf = (...mappings: string[]) => [
  new DevicePortMappings({
    deviceId: 'd',
    portMappings: mappings.map((mapping, index) => ({ portNumber: index + 1, mapping })),
  }),
];
/**
 * One pair for each port, again numbered by position: `[false, false]` in second place is port 2,
 * which may not follow the schedule and doesn't.
 */
const poeMappingsOf = (...mappings: [isPoeScheduleAllowed: boolean, usePoeSchedule: boolean][]) => [
  new PoeScheduleDeviceMapping({
    deviceId: 'd',
    poeSchedulePortMappings: mappings.map(([isPoeScheduleAllowed, usePoeSchedule], index) => ({
      portNumber: index + 1,
      isPoeScheduleAllowed,
      usePoeSchedule,
    })),
  }),
];

@Component({
  imports: [
    NetworkAssignmentPortViewComponent,
    PowerSchedulePortAssignmentViewComponent,
    ReactiveFormsModule,
    WanNetworkAssignmentPortViewComponent,
  ],
  template: `
    @switch (kind) {
      @case ('network') {
        <lib-network-assignment-port-view [devices]="devices" [wiredNetwork]="network" [formControl]="control" />
      }
      @case ('network without a form') {
        <lib-network-assignment-port-view [devices]="devices" [wiredNetwork]="network" />
      }
      @case ('schedule') {
        <lib-power-schedule-port-assignment-view [devices]="devices" [formControl]="control" />
      }
      @case ('wan') {
        <lib-wan-network-assignment-port-view [device]="devices[0]" [wan]="wan" [formControl]="control" />
      }
    }
  `,
})
class FormPage {
  /**
   * Selects the view in the template. It has to be set before the first change detection, which
   * `show` takes care of.
   */
  kind = 'network';
  devices = [deviceWith()];
  network = new WiredNetwork({ id: 'n' });
  readonly wan = new WanConfig();
  /**
   * Typed as unknown because the value differs by view: a list of records for networks and the
   * schedule, a single port for the WAN.
   */
  readonly control = new FormControl<unknown>(undefined);
}

describe('the views that assign something to ports', () => {
  beforeEach(() => {
    // No translations are loaded, so the translate pipe returns the keys themselves, and the tests
    // can recognize links by the end of their key.
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideTranslateService()] });
    TranslateSingleton['instance'] = undefined; // other test files may have set it
    TranslateSingleton.getInstance({ instant: (key: string) => key } as unknown as TranslateService, new ReplacePipe());
  });

  function show(page: Partial<FormPage>, value?: unknown) {
    const fixture = TestBed.createComponent(FormPage);
    Object.assign(fixture.componentInstance, page);
    const { control } = fixture.componentInstance;
    // Set before the subscription below, so that `changes` doesn't count the initial value.
    control.setValue(value);
    const changes = vi.fn();
    // copy the value, because the next tap changes the same records
    control.valueChanges.subscribe(now => changes(structuredClone(now)));
    fixture.detectChanges();
    const element = fixture.nativeElement as HTMLElement;
    const buttons = () => [...element.querySelectorAll<HTMLButtonElement>('.all button')];
    // Change detection has to run after the click, or the next check would read the old DOM. A
    // missing button is ignored, so a mistyped link name shows up only in the expectations that
    // follow.
    const tap = (button?: HTMLButtonElement) => {
      button?.click();
      fixture.detectChanges();
    };
    return {
      control,
      changes,
      element,
      // Needed after changes that don't go through a tap, such as disabling the control.
      refresh: () => fixture.detectChanges(),
      // Keeps only the last part of each key and marks disabled links: a disabled
      // '….menu-selector.clear' becomes 'clear (disabled)'. The list is empty if the view hides
      // its links.
      links: () =>
        buttons().map(
          ({ textContent, disabled }) => textContent.trim().split('.').at(-1) + (disabled ? ' (disabled)' : ''),
        ),
      // Matches the end of the key. 'all-tagged' doesn't match 'all-untagged', but plain 'tagged'
      // would match both.
      tapLink: (name: string) => tap(buttons().find(({ textContent }) => textContent.trim().endsWith(name))),
      // Counts from 1 in DOM order, which equals the port number for the default device.
      tapPort: (number: number) => tap(element.querySelectorAll<HTMLButtonElement>('.ethernet-port')[number - 1]),
      texts: () => [...element.querySelectorAll('.ethernet-port-content')].map(({ textContent }) => textContent),
    };
  }

  it('assign a network to all ports that can carry it, and update the form', () => {
    // Port 2 is forbidden, so it has to stay empty when the network is assigned to all ports.
    const { changes, control, element, links, refresh, tapLink, tapPort, texts } = show(
      {},
      mappingsOf('absent', 'forbidden', 'absent'),
    );
    expect(links()).toEqual(['clear (disabled)', 'all-tagged', 'all-untagged']);
    tapLink('all-tagged');
    // One tap on a link is one report to the form, although it changes two ports.
    expect([texts(), links()[0], changes.mock.calls.length]).toEqual([['T', '', 'T'], 'clear', 1]);
    tapPort(1);
    expect([texts(), changes.mock.calls.length]).toEqual([['', '', 'T'], 2]);
    tapLink('clear');
    expect([texts(), links()[0]]).toEqual([['', '', ''], 'clear (disabled)']);
    // A disabled control makes the view read-only: the links disappear, and the three disabled
    // elements that remain are the port buttons.
    control.disable();
    refresh();
    tapPort(1);
    expect([texts(), links(), element.querySelectorAll(':disabled').length]).toEqual([['', '', ''], [], 3]);
  });

  it('change the network directly without a form, and tag the management network only on devices that support it', () => {
    const network = new WiredNetwork({ id: 'n', isManagement: true });
    // Without a form the view works on the network's own mappings, so the result is read from
    // there, and the control, which is bound to nothing, reports no change.
    network.devicePortMappings = mappingsOf('absent', 'absent', 'absent');
    const page = show({ kind: 'network without a form', network });
    expect(page.links()).toEqual(['clear (disabled)', 'all-untagged']);
    page.tapPort(2);
    expect([network.devicePortMappings[0].getPortMapping(2)?.prepareData().mapping, page.changes.mock.calls]).toEqual([
      'untagged',
      [],
    ]);
    // One device with the capability is enough for the link to appear, even if another device in
    // the list lacks it.
    expect(
      show({
        network,
        devices: [
          deviceWith(),
          deviceWith({ id: 'e', capabilities: { switching: true, taggedManagementNetwork: true } }),
        ],
      }).links(),
    ).toContain('all-tagged');
  });

  it('assign the power schedule only to ports that support it', () => {
    const { changes, control, links, tapLink, tapPort } = show(
      { kind: 'schedule' },
      poeMappingsOf([true, false], [false, false], [true, false]),
    );
    // Reads the control again on each call, because every report replaces the list in the control.
    const used = () =>
      (control.value as PoeScheduleDeviceMapping[])[0]
        .getPoeSchedulePortMappings()
        .map(({ usePoeSchedule }) => usePoeSchedule);
    expect(links()).toEqual(['clear (disabled)', 'all-selected']);
    tapLink('all-selected');
    // Port 2 doesn't count: 'all-selected' is already disabled once ports 1 and 3 follow the
    // schedule.
    expect([used(), links()]).toEqual([
      [true, false, true],
      ['clear', 'all-selected (disabled)'],
    ]);
    // The tap on port 2 changes and reports nothing. The two reports are the link and port 3,
    // after which port 1 is on and port 3 off, so both links are enabled.
    tapPort(2);
    tapPort(3);
    expect([used(), links(), changes.mock.calls.length]).toEqual([[true, false, false], ['clear', 'all-selected'], 2]);
  });

  it('show no faceplate for a device that has no PoE or is missing in the schedule', () => {
    const countOf = (devices: InventoryDevice[]) =>
      show({ kind: 'schedule', devices }, poeMappingsOf([true, false])).element.querySelectorAll('.faceplate').length;
    // The second device has PoE but no record, the third has a record but no PoE port.
    expect(
      [deviceWith(), deviceWith({ id: 'e' }), deviceWith({ ethernetPorts: [{ portNumber: 1 }] })].map(device =>
        countOf([device]),
      ),
    ).toEqual([1, 0, 0]);
  });

  it('assign a WAN to one port, and tag it with a second tap', () => {
    const { changes, control, tapPort } = show({ kind: 'wan' }, { portNumber: 1, vlanTagged: false });
    // Port 1 already has the WAN untagged, so this counts as the second tap and tags it. The tap
    // on port 3 then moves the WAN and keeps the tag.
    tapPort(1);
    tapPort(3);
    expect([control.value, changes.mock.calls.map(([value]) => value as unknown)]).toEqual([
      { portNumber: 3, vlanTagged: true },
      [
        { portNumber: 1, vlanTagged: true },
        { portNumber: 3, vlanTagged: true },
      ],
    ]);
  });
});
