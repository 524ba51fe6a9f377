import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { RestDatasource } from '@common/backend/rest.datasource';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { MacAddress } from '@common/core/mac-address';
import { PotentialDevice } from '@common/onboarding/potential-device';
import { EthernetPortStatus } from '@common/ports/ethernet-port-status';
import { TranslateService } from '@ngx-translate/core';
import { Observable, throwError } from 'rxjs';

import { CombinedInventory } from './combined-inventory';
import { CombinedInventoryDatasource } from './combined-inventory.datasource';
import { DeviceDetailsDatasource } from './device-details.datasource';
import { DeviceStack } from './device-stack';
import { DeviceStackMemberRequest } from './device-stack-member-request';
import { DeviceStackDatasource } from './device-stack.datasource';
import { InventoryDevice } from './inventory-device';
import { InventoryFormatterService } from './inventory-formatter.service';
import { InventoryDatasource } from './inventory.datasource';
import { ReplaceDeviceDatasource } from './replace-device.datasource';
import { SignalQualityEnum } from './signal-quality-enum';
import { SignalToNoiseRatio } from './signal-to-noise-ratio';

const OFFICE_STACK = {
  id: 's1',
  name: 'Office stack',
  deviceStackMembers: [{ deviceId: 'a', deviceStackRole: 'conductor', device: { id: 'a', name: 'Switch A' } }],
};

describe('the repositories of devices', () => {
  let http: HttpTestingController;
  const { inject } = TestBed;

  beforeEach(() => {
    vi.useFakeTimers();
    const handle = (error: unknown) => throwError(() => error);
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: TranslateService, useValue: { instant: (key: string) => key.split('.').at(-2) } },
        {
          provide: ConnectivityIssueService,
          useValue: { handleActionError: handle, handleDeleteError: handle, handleReadError: handle },
        },
      ],
    });
    http = inject(HttpTestingController);
    inject(SelectedSiteService).setSelected({ id: '1' });
  });
  afterEach(() => {
    http.verify();
    vi.useRealTimers();
  });

  const device = new InventoryDevice({ id: 'd/1' });
  it.each<[string, () => Observable<unknown> | void, string, string, unknown]>([
    [
      'restart a device',
      () => inject(InventoryDatasource).reboot('d/1'),
      'POST',
      'inventory/d%2F1?action=reboot',
      { id: 'd/1' },
    ],
    [
      'switch off a locator LED',
      () => inject(InventoryDatasource).setLocatorLED('d', false),
      'POST',
      'inventory/d?action=deactivateLocatorLED',
      { id: 'd' },
    ],
    [
      'power-cycle a port',
      () => inject(InventoryDatasource).powerCyclePort('d', 0),
      'POST',
      'inventory/d?action=powerCyclePort',
      { portNumber: 0 },
    ],
    [
      'switch a device to local management',
      () => inject(InventoryDatasource).switchToLocallyManaged(device),
      'DELETE',
      'inventory/d%2F1?action=switch-to-locally-managed',
      null,
    ],
    [
      'save a device',
      () => inject(CombinedInventoryDatasource).update(device),
      'PUT',
      'inventory/d%2F1',
      expect.objectContaining({ ledMode: 'led_on' }),
    ],
    [
      'save a stack',
      () => inject(CombinedInventoryDatasource).update(new DeviceStack(OFFICE_STACK)),
      'PUT',
      'deviceStacks/s1',
      expect.objectContaining({ name: 'Office stack' }),
    ],
    [
      'create a stack',
      () => inject(DeviceStackDatasource).createStack([new DeviceStackMemberRequest(new MacAddress('AA'))]),
      'POST',
      'deviceStacks',
      [{ macAddress: 'AA', deviceStackRole: null }],
    ],
    [
      'add a member to a stack',
      () => inject(DeviceStackDatasource).addMembers('s', [new DeviceStackMemberRequest()]),
      'POST',
      'deviceStacks/s?action=addMember',
      { members: [{ macAddress: null, deviceStackRole: null }] },
    ],
    [
      'remove a member from a stack',
      () => inject(DeviceStackDatasource).deleteMember('s', 'd'),
      'DELETE',
      'deviceStacks/s/d',
      null,
    ],
    [
      'replace a device',
      () => inject(ReplaceDeviceDatasource).replaceDevice('d', 'AA'),
      'POST',
      'replaceDevice/d?action=replaceDevice',
      [{ macAddress: 'AA' }],
    ],
  ])('send the request to %s', (_, act, method, path, body) => {
    act()?.subscribe();
    const { request } = http.expectOne(`/api/sites/1/${path}`);
    expect([request.method, typeof request.body === 'string' ? JSON.parse(request.body) : request.body]).toEqual([
      method,
      body,
    ]);
  });

  it('select the networks of ports that the service has stored with another type of mapping', () => {
    const ports = [1, 2].map(portNumber => ({
      portNumber,
      networkMapping: 'access',
      customMappingUntaggedWiredNetworkId: 'guests',
    }));
    const stored = { id: 'd', name: 'Switch', ethernetPorts: ports };
    const inventory = inject(InventoryDatasource);
    inventory.getOnce().subscribe(devices => {
      const copy = copyToEdit(devices.getEntity('d')!);
      copy.config.ethernetPorts[0].customMappingUntaggedWiredNetworkId = 'staff';
      inventory.typedUpdate(copy).subscribe();
    });
    for (let reads = 0; reads < 2; reads++) http.expectOne('/api/sites/1/inventory').flush({ elements: [stored] });
    expect(http.expectOne('/api/sites/1/inventory/d').request.body).toMatchObject({
      ethernetPorts: [
        { networkMapping: 'custom', customMappingUntaggedWiredNetworkId: 'staff' },
        { networkMapping: 'custom', customMappingUntaggedWiredNetworkId: 'guests' },
      ],
    });
  });

  describe('waiting for devices', () => {
    const reply = (...states: [string, string][]) =>
      http.expectOne('/api/sites/1/inventory').flush({
        elements: states.map(([macAddress, operationalState]) => ({ id: macAddress, macAddress, operationalState })),
      });

    it('ends when all devices are up at the same time, and continues after a failed read', () => {
      const done = vi.fn();
      inject(InventoryDatasource).pollDevicesByMac(['aa', 'bb']).subscribe(done);
      vi.advanceTimersByTime(0);
      http.expectOne('/api/sites/1/inventory').flush(null, { status: 503, statusText: 'Restarting' });
      vi.advanceTimersByTime(5_000);
      reply(['aa', 'active'], ['bb', 'down']);
      vi.advanceTimersByTime(5_000);
      reply(['aa', 'down'], ['bb', 'active']);
      vi.advanceTimersByTime(5_000);
      expect(done).not.toHaveBeenCalled();
      reply(['AA', 'active'], ['bb', 'active']);
      expect(done).toHaveBeenCalledOnce();
    });

    it('fails after the time limit, even during a request', () => {
      const failed = vi.fn();
      inject(InventoryDatasource).pollDeviceByMac('aa').subscribe({ error: failed });
      vi.advanceTimersByTime(44_999);
      expect(failed).not.toHaveBeenCalled();
      vi.advanceTimersByTime(1);
      expect(failed).toHaveBeenCalledOnce();
      expect(http.expectOne('/api/sites/1/inventory').cancelled).toBe(true);
    });

    it('begins again whenever the user returns, even after the time limit', () => {
      const done = vi.fn();
      inject(InventoryDatasource).pollDeviceByMac('aa').subscribe(done);
      for (let absences = 0; absences < 2; absences++) {
        vi.advanceTimersByTime(0);
        const pending = http.expectOne('/api/sites/1/inventory');
        RestDatasource.appIsPaused.next(true);
        expect(pending.cancelled).toBe(true);
        vi.advanceTimersByTime(120_000);
        RestDatasource.appIsPaused.next(false);
      }
      vi.advanceTimersByTime(0);
      reply(['aa', 'active']);
      expect(done).toHaveBeenCalledOnce();
    });
  });

  describe('the combined inventory', () => {
    const answer = (site: string, resource: 'inventory' | 'deviceStacks', ...ids: string[]) =>
      http.expectOne(`/api/sites/${site}/${resource}`).flush({ elements: ids.map(id => ({ id })) });

    it('emits devices and stacks together, and never combines those of different sites', () => {
      const lists: string[] = [];
      const listening = inject(CombinedInventoryDatasource)
        .getPeriodicallyNonNull()
        .subscribe((inventory: CombinedInventory) =>
          lists.push(
            inventory
              .getSortedEntities()
              .map(({ id }) => id)
              .join(),
          ),
        );
      vi.advanceTimersByTime(0);
      answer('1', 'inventory', 'd1');
      vi.advanceTimersByTime(100);
      answer('1', 'deviceStacks', 's1');
      vi.advanceTimersByTime(20);
      expect(lists).toEqual(['d1,s1']);

      inject(SelectedSiteService).setSelected({ id: '2' });
      answer('2', 'inventory', 'd2');
      vi.advanceTimersByTime(100);
      expect(lists).toHaveLength(1);
      answer('2', 'deviceStacks');
      vi.advanceTimersByTime(20);
      expect(lists).toEqual(['d1,s1', 'd2']);
      listening.unsubscribe();
    });
  });

  it('return the clients behind a port, and save its allow list', () => {
    const datasource = inject(DeviceDetailsDatasource);
    let sent: unknown;
    datasource.getOnceByDeviceId('d').subscribe(record => {
      const table = record.getDeviceDetails();
      expect(
        table.getPortToForwardingTableMap({ type: 'ethernet', portNumber: 0 }).map(({ isBlocked }) => isBlocked),
      ).toEqual([false, true]);
      expect(table.getPortToForwardingTableMap({ type: 'trunk', portNumber: 0, trunkNumber: 0 })).toEqual([]);
      table.getAllowList({ type: 'trunk', portNumber: 0, trunkNumber: 2 })!.isAllowListEnabled = true;
      sent = table.prepareData();
    });
    http.expectOne('/api/sites/1/deviceDetails/d').flush({
      id: 'd',
      portForwardingTableEntries: [
        { portNumber: 0, macAddress: 'aa' },
        { portNumber: 0, macAddress: 'BB' },
      ],
      allowedWiredClientsDevicesByPortNumber: { 0: [{ macAddress: 'aa' }, { macAddress: 'bb' }] },
      allowListByTrunkNumber: { 2: { id: 'l', allowedClients: [] } },
    });
    expect(sent).toEqual({
      id: 'd',
      allowListByPortNumber: {},
      allowListByTrunkNumber: { 2: { id: 'l', isAllowListEnabled: true, isExtendAllowListEnabled: false } },
    });
  });

  it('search for replacement devices until the caller unsubscribes', () => {
    const found: string[][] = [];
    const replacements = inject(ReplaceDeviceDatasource);
    const searching = replacements
      .detectPotentialDevicesPeriodically('old', [new PotentialDevice({ serialNumber: 'A' })])
      .subscribe(({ replaceDevice }) => {
        found.push(
          replaceDevice
            .getCompatibleAvailableDevices()
            .map(
              ({ device: { serialNumber }, deviceCompatibilities }) =>
                `${serialNumber} ${deviceCompatibilities.map(one => one.getSeverity().getApiId())}`,
            ),
        );
        expect(replaceDevice.getCompatibleAvailableDevices(true)).toHaveLength(3);
      });
    const expectSearch = () => http.expectOne('/api/sites/1/replaceDevice/old?action=gatherPotentialDevices');
    vi.advanceTimersByTime(0);
    expectSearch().flush(null, { status: 500, statusText: 'Broken' });
    vi.advanceTimersByTime(10_000);
    const reason = (deviceCompatibilitySeverity?: string) => [
      { deviceCompatibilityType: 'NoStackingSupport', deviceCompatibilitySeverity },
    ];
    expectSearch().flush({
      availableDevices: [
        { device: { serialNumber: 'C' }, deviceCompatibilities: reason('Incompatible') },
        { device: { serialNumber: 'B' }, deviceCompatibilities: reason('PartiallyCompatible') },
        { device: { serialNumber: 'A' }, deviceCompatibilitySeverity: 'Incompatible' },
        { device: { serialNumber: 'D' }, isOnboarded: true },
      ],
    });
    searching.unsubscribe();
    expect(found).toEqual([['B Compatible', 'C Incompatible']]);
  });

  it('format the names of stack members and ports', () => {
    const formatter = inject(InventoryFormatterService);
    const port = new EthernetPortStatus(
      { name: 'Printer', directlyConnectedDeviceId: 'a', directlyConnectedDeviceName: 'Switch' },
      { defaultName: 'Port 7' },
    );
    expect([formatter.getMemberStackRoleName('a'), formatter.getFormattedNameInPort(port)]).toEqual(['', 'Switch']);
    const listening = formatter.initSiteSubscription().subscribe();
    vi.advanceTimersByTime(0);
    http.expectOne('/api/sites/1/deviceStacks').flush({ elements: [OFFICE_STACK] });
    expect([
      formatter.getMemberRoleAndName('a'),
      formatter.getMemberStackRoleName('a'),
      formatter.getMemberRoleStack('a'),
      formatter.getMemberRoleStack('x'),
    ]).toEqual(['(CONDUCTOR) Switch A', 'Office stack, (CONDUCTOR) Switch A', 'CONDUCTOR, Office stack', '']);
    expect([
      formatter.getFormattedNameInPort(port, false),
      formatter.getPortDisplayName(port),
      formatter.getPortDisplayName(port, false),
    ]).toEqual(['(CONDUCTOR) Switch A', '(Port 7) Printer', 'Port 7']);
    expect(formatter.getSignalQualityFormattedValue(SignalQualityEnum.GOOD, new SignalToNoiseRatio(35))).toBe(
      'GOOD (35 dB)',
    );
    listening.unsubscribe();
  });
});
