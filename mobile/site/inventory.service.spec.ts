import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { ListFilter } from '@common/core/list-filter';
import { DeviceStackDatasource } from '@common/devices/device-stack.datasource';
import { DeviceReply, InventoryDevice } from '@common/devices/inventory-device';
import { PopoverController } from '@mobile/shell/popover-controller';
import { TranslateService } from '@ngx-translate/core';
import { NEVER } from 'rxjs';

import { InventoryService } from './inventory.service';

const AP: DeviceReply = {
  id: 'ap',
  name: 'Lobby',
  health: 'good',
  model: 'VA64',
  uptimeInSeconds: 10,
  ethernetPorts: [{ portNumber: 0, isLinkUp: true }],
};
const MEMBER: DeviceReply = { id: 'm', name: 'Switch', health: 'good', deviceStackId: 's' };
const STACK = {
  id: 's',
  name: 'Stack',
  deviceStackMembers: [{ deviceId: 'm', deviceStackRole: 'conductor', device: MEMBER }],
};

describe('InventoryService', () => {
  let http: HttpTestingController;
  let service: InventoryService;

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        InventoryService,
        { provide: CapabilitiesService, useValue: {} },
        { provide: PopoverController, useValue: {} },
        { provide: TranslateService, useValue: { instant: (key: string) => key, onLangChange: NEVER } },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(SelectedSiteService).setSelected({ id: '1' });
    service = TestBed.inject(InventoryService);
  });
  afterEach(() => {
    service.leaveInventory();
    http.verify();
    vi.useRealTimers();
  });

  const topology = () => {
    // the first topology is loaded with a delay
    vi.advanceTimersByTime(service.siteGraphTopology ? 0 : 500);
    return http.expectOne('/api/sites/1/graphTopology');
  };
  const answer = (...elements: DeviceReply[]) => {
    http.expectOne('/api/sites/1/inventory').flush({ elements });
    http.expectOne('/api/sites/1/deviceStacks').flush({ elements: [STACK] });
    vi.advanceTimersByTime(20);
  };
  /** Waits for the next poll and responds to it. */
  const poll = (...devices: DeviceReply[]) => {
    vi.advanceTimersByTime(vi.getTimerCount() && service.inventoryReady ? 9_980 : 0);
    answer(...devices);
    if (devices.length) topology().flush({ nodes: [{ id: 'root' }] });
  };
  const stateOf = (device: InventoryDevice) => structuredClone(JSON.parse(JSON.stringify({ ...device }))) as object;

  it('loads devices, stacks and topology', () => {
    service.enterInventory();
    poll(AP, MEMBER);
    expect(service.deviceList.map(({ id }) => id)).toEqual(['ap', 'm']);
    expect(service.entityList.map(({ id }) => id)).toEqual(['ap', 's']);
    expect([service.inventoryReady, service.siteGraphTopology?.nodes.length]).toEqual([true, 1]);
    poll();
    expect([service.deviceList, service.siteGraphTopology]).toEqual([[], undefined]);
  });

  it('keeps the position of a device while it restarts, and sorts it afterwards', () => {
    const devices = ['a', 'b', 'c'].map(id => ({ id, name: id, health: 'good' }));
    const order = (c: DeviceReply) => {
      poll(devices[0], devices[1], { ...devices[2], ...c });
      return service.entityList.map(({ id }) => id).join('');
    };
    service.enterInventory();
    expect([order({}), order({ health: 'none', operationalState: 'rebooting' }), order({ health: 'poor' })]).toEqual([
      'abcs',
      'abcs',
      'cabs',
    ]);
  });

  it('updates the objects that a screen uses, and only if the response has changed', () => {
    service.enterInventory();
    poll(AP, MEMBER);
    const held = service.deviceList[0];
    const before = stateOf(held);
    poll(AP, MEMBER);
    expect(stateOf(held)).toEqual(before);

    const fresh = service.deviceList[0];
    poll({ ...AP, name: 'Hall', health: 'poor', inputPowerSource: 'poe', ethernetPorts: [] }, MEMBER);
    expect([
      fresh.name,
      fresh.statusInfo.health.getApiId(),
      fresh.isDevicePoweredByPoe,
      fresh.config.ethernetPorts.length,
    ]).toEqual(['Hall', 'poor', true, 0]);
    expect(service.deviceList[0]).not.toBe(fresh);
  });

  it('keeps the selection and updates it', () => {
    const devices = vi.fn();
    const stacks: string[] = [];
    service.getSelectedDevice().subscribe(device => devices(device?.name));
    service.getSelectedDeviceStack().subscribe(({ name }) => stacks.push(name));
    service.enterInventory();
    poll(AP, MEMBER);
    service.selectedDeviceById('unknown');
    service.selectedDeviceById('m');
    expect(service.getCurrentDeviceEntitySummary()?.id).toBe('s');
    poll(AP, { ...MEMBER, name: 'Switch 2' });
    service.selectedDeviceById('ap');
    expect([service.getCurrentDeviceStack(), devices.mock.calls.flat()]).toEqual([
      undefined,
      ['Switch', 'Switch 2', 'Lobby'],
    ]);
    service.selectedDeviceByStackId('s');
    expect([service.getCurrentDevice(), service.getCurrentDeviceStack()?.id, stacks]).toEqual([
      undefined,
      's',
      ['Stack', 'Stack'],
    ]);
  });

  it.each([
    ['has left the site', []],
    ['has been removed from the stack', [{ id: 'm', name: 'Switch' }]],
  ])('stays on the selected stack if its selected member %s', (_, rest) => {
    const stacks: string[] = [];
    service.getSelectedDeviceStack().subscribe(({ name }) => stacks.push(name));
    service.enterInventory();
    poll(AP, MEMBER);
    service.selectedDeviceById('m');
    poll(AP, ...rest);
    poll(AP, ...rest);
    expect([service.getCurrentDevice()?.id, service.getCurrentDeviceStack()?.id, stacks]).toEqual([
      'm',
      's',
      ['Stack', 'Stack', 'Stack'],
    ]);
  });

  it('ignores the data of a site that the user is entering', () => {
    service.enterInventory();
    poll(AP);
    TestBed.inject(SelectedSiteService).setSelected({ id: '2' });
    vi.advanceTimersByTime(0);
    http.expectOne('/api/sites/2/inventory').flush({ elements: [MEMBER] });
    http.expectOne('/api/sites/2/deviceStacks').flush({});
    vi.advanceTimersByTime(20);
    expect(service.deviceList.map(({ id }) => id)).toEqual(['ap']);
  });

  it('filters the devices, not the list of devices and stacks', () => {
    service.enterInventory();
    poll(AP, MEMBER);
    service.setFiltering(new ListFilter(({ name }) => name === 'Switch', 'label'));
    answer(AP, MEMBER);
    topology().flush(null, { status: 404, statusText: 'None' });
    expect([service.deviceList.map(({ id }) => id), service.entityList.length, service.siteGraphTopology]).toEqual([
      ['m'],
      2,
      undefined,
    ]);
    service.selectedDeviceById('m');
    vi.advanceTimersByTime(9_980);
    answer(AP, { ...MEMBER, name: 'Renamed' });
    expect([service.deviceList, service.getCurrentDevice()?.name]).toEqual([[], 'Renamed']);
  });

  it('loads the devices for a caller that needs them, without starting or stopping the polling', () => {
    const ready = vi.fn();
    service.initialize().subscribe(isKnown => expect(isKnown).toBe(false));
    vi.advanceTimersByTime(0);
    http.expectOne('/api/sites/1/inventory').flush(null, { status: 500, statusText: '' });
    expect(http.expectOne('/api/sites/1/deviceStacks').cancelled).toBe(true);

    service.initialize().subscribe(ready);
    vi.advanceTimersByTime(0);
    answer(AP);
    topology().flush({});
    expect(ready).toHaveBeenCalledOnce();
    vi.advanceTimersByTime(60_000);
    http.expectNone(() => true);

    service.enterInventory();
    vi.advanceTimersByTime(0);
    service.forceRefresh();
    service.initialize().subscribe(ready);
    expect(ready).toHaveBeenCalledOnce();
    http
      .match(({ url }) => url.endsWith('inventory'))
      .at(-1)!
      .flush({ elements: [] });
    http
      .match(({ url }) => url.endsWith('deviceStacks'))
      .at(-1)!
      .flush({ elements: [] });
    vi.advanceTimersByTime(20);
    expect(ready).toHaveBeenCalledTimes(2);
    vi.advanceTimersByTime(10_000);
    answer();
  });

  it('never shows data that was cached while the user was editing', () => {
    const shown: string[] = [];
    const others = TestBed.inject(DeviceStackDatasource).getPeriodically().subscribe();
    service.getSelectedDeviceStack().subscribe(({ name }) => shown.push(name));
    service.enterInventory();
    poll(AP, MEMBER);
    service.selectedDeviceById('m');
    service.stopPolling();
    vi.advanceTimersByTime(10_000);
    http.expectOne('/api/sites/1/deviceStacks').flush({ elements: [STACK] });
    service.startPolling();
    vi.advanceTimersByTime(20);
    http.expectOne('/api/sites/1/inventory').flush({ elements: [AP, MEMBER] });
    http.expectOne('/api/sites/1/deviceStacks').flush({ elements: [{ ...STACK, name: 'Renamed' }] });
    vi.advanceTimersByTime(20);
    topology().flush({});
    expect(shown).toEqual(['Stack', 'Renamed']);
    others.unsubscribe();
  });

  it('stops polling while the user edits, and for good after the user has left the area', () => {
    service.enterInventory();
    poll(AP);
    service.stopPolling();
    vi.advanceTimersByTime(20_000);
    http.expectNone(() => true);
    service.continuePolling();
    service.continuePolling();
    vi.advanceTimersByTime(0);
    answer(AP);
    topology().flush({});
    service.leaveInventory();
    service.startPolling();
    service.continuePolling();
    vi.advanceTimersByTime(20_000);
  });
});
