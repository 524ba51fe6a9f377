/*
 * Checks how DeviceEntitySelectedGuard turns the id of a URL into a selected device, and how
 * PortManagementService edits a port apart from the listed device. In the fake inventory, lobby,
 * conductor and backup are found in the list, hidden only in the container, and added only by the
 * single read of the datasource. The guard's choice ends up in current, which each guard test sets
 * beforehand.
 */
import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRouteSnapshot, convertToParamMap, GuardResult } from '@angular/router';
import { DeviceStack } from '@common/devices/device-stack';
import { DeviceReply, InventoryDevice } from '@common/devices/inventory-device';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { Observable, of } from 'rxjs';

import { InventoryService } from '../inventory.service';
import { PortManagementService } from '../port-management.service';
import { SiteInjectorHolder } from '../site-injector-holder';
import { DeviceEntitySelectedGuard } from './device-entity-selected.guard';

const device = (id: string, reply?: DeviceReply) =>
  new InventoryDevice({ id, name: id, ethernetPorts: [{ portNumber: 0 }], ...reply });
const member = (id: string, deviceStackRole: string) => ({
  deviceId: id,
  deviceStackRole,
  device: { id, deviceStackId: 'stack' },
});
/**
 * The backup comes first, so taking simply the first member would not pass for choosing the
 * conductor.
 */
const STACK = new DeviceStack({
  id: 'stack',
  deviceStackMembers: [member('backup', 'backup'), member('conductor', 'conductor')],
});

describe('The guards of devices and ports', () => {
  const [lobby, conductor, backup, hidden, added] = ['lobby', 'conductor', 'backup', 'hidden', 'added'].map(id =>
    device(id),
  );
  let current: InventoryDevice | undefined;
  const inventoryService = {
    initialize: () => of(true),
    findDeviceById: (id: string) => [lobby, conductor, backup].find(one => one.id === id),
    getDeviceContainer: () => ({ getEntity: (id: string) => (id === hidden.id ? hidden : undefined) }),
    getDeviceStackContainer: () => ({ findStack: (id: string) => (id === STACK.id ? STACK : undefined) }),
    getCurrentDevice: () => current,
    setSelectedDevice: (one: InventoryDevice) => (current = one),
    setSelectedDeviceStack: vi.fn(),
  };
  // The cast is enough because the guard reads nothing but paramMap from the route.
  const routeTo = (id: unknown) => ({ paramMap: convertToParamMap({ id }) }) as unknown as ActivatedRouteSnapshot;

  beforeEach(() => {
    const services = [
      { provide: InventoryService, useValue: inventoryService },
      {
        provide: InventoryDatasource,
        useValue: { getOnceByDeviceId: (id: string) => of(id === added.id ? added : undefined) },
      },
    ];
    TestBed.configureTestingModule({
      providers: [
        ...services,
        {
          provide: SiteInjectorHolder,
          // A factory delays the call until the holder is needed. The injector can't be requested
          // while the module is still being configured.
          useFactory: () => ({ injector: TestBed.inject(Injector), denyNavigation: () => false }),
        },
      ],
    });
  });

  // Columns: title, device selected before, id in the URL, device expected afterwards. The last
  // two rows use the same stack: lobby isn't a member, so the conductor replaces it, while backup
  // is a member and stays.
  it.each([
    ['a device', undefined, 'lobby', 'lobby'],
    ['a device that a filter hides', lobby, 'hidden', 'hidden'],
    ['a device that was added after the last poll', lobby, 'added', 'added'],
    ['a stack, through its conductor', lobby, 'stack', 'conductor'],
    ['the stack of the selected member', backup, 'stack', 'backup'],
  ])('select %s', (_, before, id, after) => {
    current = before;
    // Array elements are evaluated in order, so current is read after the guard has run.
    expect([resultOf(TestBed.inject(DeviceEntitySelectedGuard).canActivate(routeTo(id))), current?.id]).toEqual([
      true,
      after,
    ]);
  });

  it('deny missing devices and ports, whatever was selected before', () => {
    current = lobby;
    // No source knows 'gone', and the lobby that is still selected must not count as success.
    expect(resultOf(TestBed.inject(DeviceEntitySelectedGuard).canActivate(routeTo('gone')))).toBe(false);
  });

  it('open a port on a copy of its device, which keeps unsaved changes until the editor closes', () => {
    const editor = new PortManagementService();
    // The device has only port 0, so opening port 7 fails.
    expect([editor.openPort(7, lobby), editor.openPort(0, lobby)]).toEqual([false, true]);
    const port = editor.getEthernetPort()!;
    port.name = 'Camera';
    expect([port === editor.device.config.findEthernetPort(0), lobby.config.findEthernetPort(0)?.name]).toEqual([
      true,
      '',
    ]);
    // Another object with the same id, as a new reading would bring, doesn't replace the edited
    // port. originalPort still has the name from before the edit.
    expect([editor.openPort(0, device('lobby')), editor.getEthernetPort()?.name, editor.originalPort.name]).toEqual([
      true,
      'Camera',
      '',
    ]);
  });
});

/**
 * Works without waiting because the fakes emit synchronously; an observable that emitted later
 * would give undefined here.
 */
function resultOf(answer: Observable<GuardResult>) {
  let result: GuardResult | undefined;
  answer.subscribe(one => (result = one));
  return result;
}
