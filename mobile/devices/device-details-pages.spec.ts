import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { AccessPointLightsEnum } from '@common/devices/access-point-lights-enum';
import { DeviceStack, DeviceStackReply } from '@common/devices/device-stack';
import { DeviceReply, InventoryDevice } from '@common/devices/inventory-device';
import { ApiSitePermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { DeviceMoreActionEnum } from '@mobile/blocks/device-more-action-enum';
import { AppUpdateService } from '@mobile/shell/app-update.service';
import { SubmitService } from '@mobile/shell/submit.service';
import { SimulatedScreen } from '@mobile/shell/screen-visibility.testing';
import { InventoryService } from '@mobile/site/inventory.service';
import { NetworkService } from '@mobile/site/network.service';
import { provideTranslateService } from '@ngx-translate/core';
import { BehaviorSubject, NEVER, Subject, throwError } from 'rxjs';

import { DeviceDetailsPageBase } from './device-details-page-base';
import { DeviceDetailsPage } from './device-details/device-details.page';
import { DeviceStackDetailsPage } from './device-stack-details/device-stack-details.page';

const ALL = Object.fromEntries(Object.values(ApiSitePermission).map(name => [name, true as const]));
const capabilities = {
  switching: true,
  switchStacking: true,
  staticRouting: true,
  jumboFrame: true,
  localManagement: true,
};
const SWITCH: DeviceReply = { id: 'a', name: 'Lobby', model: 'BR8P', deviceType: 'switch', status: 'up', capabilities };
const { LED_ON, LED_QUIET } = AccessPointLightsEnum;
const DOWN = { status: 'down', operationalState: 'down' };

describe('Screens of devices and stacks', () => {
  const selectedDevice = new Subject<InventoryDevice | undefined>();
  const readings = new Subject<true>();
  const selectedStack = new BehaviorSubject<DeviceStack | undefined>(undefined);
  let inventory: { deviceList: InventoryDevice[]; current?: InventoryDevice; isReading: boolean };
  let permissions: Partial<Record<string, true>>;
  const screen = new SimulatedScreen();
  let http: HttpTestingController;

  beforeEach(() => {
    inventory = { deviceList: [], isReading: true };
    permissions = ALL;
    const inventoryService: Partial<InventoryService> = {
      get deviceList() {
        return inventory.deviceList;
      },
      findDeviceById: id => inventory.deviceList.find(device => device.id === id),
      selectedDeviceById: id => inventoryService.setSelectedDevice?.(inventoryService.findDeviceById?.(id)),
      selectedDeviceByStackId: () => {},
      setSelectedDevice: device => selectedDevice.next((inventory.current = device)),
      getCurrentDevice: () => inventory.current,
      getSelectedDevice: () => selectedDevice,
      getSelectedDeviceStack: () => selectedStack as BehaviorSubject<DeviceStack>,
      getDeviceStackContainer: () => undefined,
      getDeviceContainer: () =>
        ({
          getSwitchStackingAvailableOnlineDevices: () => inventory.deviceList,
          getEntity: id => inventoryService.findDeviceById?.(id),
        }) as ReturnType<InventoryService['getDeviceContainer']>,
      getDataInitializedObservable: () => readings,
      startPolling: () => (inventory.isReading = true),
      stopPolling: () => (inventory.isReading = false),
    };
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideTranslateService(),
        screen.provider,
        { provide: ActivatedRoute, useValue: { snapshot: { paramMap: convertToParamMap({ id: 'a' }) } } },
        { provide: AppUpdateService, useValue: {} },
        {
          provide: CapabilitiesService,
          useValue: { isLocatorLedSupported: true, isCapabilitiesInitializedObservable: () => NEVER },
        },
        {
          provide: ConnectivityIssueService,
          useValue: { handleUpdateError: (error: unknown) => throwError(() => error) },
        },
        { provide: InventoryService, useValue: inventoryService },
        { provide: NavController, useValue: {} },
        { provide: NetworkService, useValue: { getWiredNetworkListOnce: () => NEVER } },
        {
          provide: PermissionsService,
          useFactory: () => ({
            has: (permission: string) => !!permissions[permission],
            getPermissionsObservable: () => NEVER,
          }),
        },
      ],
    });
    TestBed.inject(SelectedSiteService).setSelected({ id: '1' });
    http = TestBed.inject(HttpTestingController);
  });
  afterEach(() => vi.restoreAllMocks());

  function open<P extends DeviceDetailsPageBase>(type: new () => P): P {
    const page = TestBed.runInInjectionContext(() => new type());
    page.ngOnInit();
    return page;
  }

  function openDevice(...devices: DeviceReply[]) {
    read(...devices);
    return open(DeviceDetailsPage);
  }

  const read = (...devices: DeviceReply[]) => {
    inventory.deviceList = devices.map(device => new InventoryDevice(device));
    selectedDevice.next((inventory.current = inventory.deviceList[0]));
  };
  const saveRequests = (...stored: DeviceReply[]) => {
    // each save first loads the latest data: responds to these requests
    for (const reading of http.match(({ method, url }) => method === 'GET' && /inventory|deviceStacks/.test(url)))
      reading.flush({ elements: stored });
    return http.match(({ method }) => method === 'PUT');
  };

  describe('of a device', () => {
    const {
      LOCATE,
      RESTART,
      CREATE_STACK,
      CONFIGURE_SWITCH_ROUTING,
      JUMBO_FRAME,
      SWITCH_TO_LOCAL_MANAGEMENT,
      REPLACE_DEVICE,
      REMOVE,
    } = DeviceMoreActionEnum;

    it.each([
      [
        'a switch',
        {},
        ALL,
        [LOCATE, RESTART, CREATE_STACK, CONFIGURE_SWITCH_ROUTING, JUMBO_FRAME, SWITCH_TO_LOCAL_MANAGEMENT, REMOVE],
      ],
      [
        'a switch whose traffic another switch routes',
        { routerDeviceId: 'b' },
        ALL,
        [LOCATE, RESTART, CREATE_STACK, JUMBO_FRAME, SWITCH_TO_LOCAL_MANAGEMENT, REMOVE],
      ],
      ['a switch of an unknown model', { model: 'X1' }, ALL, [LOCATE, RESTART, REMOVE]],
      ['a switch that is offline', DOWN, ALL, [REPLACE_DEVICE, REMOVE]],
      ['a gateway that is offline', { ...DOWN, deviceRole: 'gateway' }, ALL, [REPLACE_DEVICE]],
      ['a switch that is restarting', { operationalState: 'rebooting' }, ALL, []],
      ['a switch without any permission', {}, {}, [JUMBO_FRAME]],
    ])('offers the available actions for %s', (_, reply, allowed, expected) => {
      permissions = allowed;
      const { moreMenuItems } = openDevice({ ...SWITCH, ...reply }, { ...SWITCH, id: 'b', name: 'Bar' });
      expect(moreMenuItems.map(({ id }) => id)).toEqual(expected);
    });

    it('saves a name when the user leaves its field, and pauses polling while the user types', () => {
      const page = openDevice(SWITCH);
      page.onFocused(true);
      expect(inventory.isReading).toBe(false);
      page.formGroup?.controls.name.setValue('Hall');
      page.onFocused(false);
      const [request] = saveRequests();
      expect(request.request.body).toMatchObject({ name: 'Hall' });

      page.onFocused(true);
      page.formGroup?.controls.name.setValue('Hall 2');
      request.flush({ ...SWITCH, name: 'Hall' });
      expect([inventory.isReading, page.formGroup?.value.name, inventory.current?.name]).toEqual([
        false,
        'Hall 2',
        'Hall',
      ]);
    });

    it('closes with a message when another user has removed the device', () => {
      const showNotification = vi.spyOn(TestBed.inject(NotificationDisplayService), 'showNotification');
      const leave = vi.spyOn(TestBed.inject(SubmitService), 'leave').mockResolvedValue();
      openDevice(SWITCH);
      // a new device isn't in the list at first: the screen must only close when the device disappears from the list
      for (const devices of [[], [SWITCH], []]) {
        expect(leave).not.toHaveBeenCalled();
        inventory.deviceList = devices.map(device => new InventoryDevice(device));
        readings.next(true);
      }
      expect([leave.mock.calls, showNotification.mock.lastCall?.[0].templateReplaceMapping]).toEqual([
        [['/site/1/tabs/inventory/device-list']],
        { name: 'Lobby' },
      ]);
    });

    it('reports a name that could not be saved, and keeps it in its field when the user returns', () => {
      const showNotification = vi.spyOn(TestBed.inject(NotificationDisplayService), 'showNotification');
      const page = openDevice(SWITCH);
      page.formGroup?.controls.name.setValue('Hall');
      page.formGroup?.controls.name.markAsDirty();
      screen.hide();
      saveRequests()[0].flush(null, { status: 409, statusText: 'Refused' });
      expect([inventory.isReading, page.device?.name, showNotification.mock.lastCall?.[0].messageKey]).toEqual([
        true,
        'Lobby',
        'device-details.not-saved',
      ]);
      screen.show();
      read(SWITCH);
      expect(page.formGroup?.value.name).toBe('Hall');
      page.onFocused(false);
      saveRequests()[0].flush({ ...SWITCH, name: 'Hall' });
      read({ ...SWITCH, name: 'Renamed elsewhere' });
      expect(page.formGroup?.value.name).toBe('Renamed elsewhere');
    });

    it('can change a name back that a closed page is still saving, and never saves the old name with the LED mode', () => {
      const devices = [SWITCH, { ...SWITCH, id: 'b', name: 'Bar' }];
      for (const settings of [{ name: 'Hall' }, { name: 'Bar', ledMode: LED_QUIET }, { name: 'Lobby' }]) {
        openDevice(...devices).formGroup?.patchValue(settings);
        screen.hide();
      }
      let stored = SWITCH;
      const saved = [0, 1, 2].map(() => {
        const [save] = saveRequests(stored);
        save.flush((stored = { ...stored, ...save.request.body }));
        return [stored.name, stored.ledMode];
      });
      expect(saved).toEqual([
        ['Hall', 'led_on'],
        ['Hall', 'led_quiet'],
        ['Lobby', 'led_quiet'],
      ]);
    });

    it('keeps the last LED mode while an earlier change is still being saved', () => {
      const page = openDevice(SWITCH);
      for (const ledMode of [LED_QUIET, LED_ON]) {
        page.formGroup?.patchValue({ ledMode });
        page.onChangeLightMode();
      }
      const [first] = saveRequests();
      first.flush({ ...SWITCH, ledMode: first.request.body.ledMode });
      const [second] = saveRequests();
      expect([first.request.body.ledMode, second.request.body.ledMode, page.formGroup?.value.ledMode]).toEqual([
        'led_quiet',
        'led_on',
        LED_ON,
      ]);
      second.flush({ ...SWITCH, ledMode: second.request.body.ledMode });
      read({ ...SWITCH, ledMode: first.request.body.ledMode });
      expect(page.formGroup?.value.ledMode).toBe(LED_QUIET);
    });

    it('keeps a duplicate name in its field, and saves the LED mode when the user leaves the screen', () => {
      const devices = [SWITCH, { ...SWITCH, id: 'b', name: 'Bar' }];
      const page = openDevice(...devices);
      page.formGroup?.setValue({ name: 'Bar', ledMode: LED_QUIET });
      page.formGroup?.markAllAsDirty();
      page.onChangeLightMode();
      read(...devices);
      expect([saveRequests(), page.formGroup?.value, page.getErrorStr('name')]).toEqual([
        [],
        { name: 'Bar', ledMode: LED_QUIET },
        'custom-validators.DUPLICATE.str',
      ]);
      screen.hide();
      const [light] = saveRequests();
      expect(light.request.body).toMatchObject({ name: 'Lobby', ledMode: 'led_quiet' });
      light.flush({ ...SWITCH, ledMode: 'led_quiet' });
      screen.show();
      read({ ...SWITCH, ledMode: 'led_on' }, devices[1]);
      expect(page.formGroup?.value).toEqual({ name: 'Bar', ledMode: LED_ON });
    });

    it('discards a rejected name when the user enters the old one again', () => {
      const page = openDevice(SWITCH);
      const type = (name: string) => {
        page.formGroup?.controls.name.setValue(name);
        page.formGroup?.controls.name.markAsDirty();
        page.onFocused(false);
      };
      type('Hall');
      saveRequests()[0].flush(null, { status: 409, statusText: 'Refused' });
      type('Lobby');
      screen.hide();
      expect(openDevice(SWITCH).formGroup?.value.name).toBe('Lobby');
      screen.hide();
      expect(saveRequests()).toEqual([]);
    });

    it('saves the name once when the user leaves the screen', () => {
      const page = openDevice(SWITCH);
      page.formGroup?.controls.name.setValue('Hall');
      screen.hide();
      saveRequests()[0].flush({ ...SWITCH, name: 'Hall' });
      page.device!.config.name = 'Renamed elsewhere';
      screen.hide();
      expect(saveRequests()).toEqual([]);
    });

    it('ignores another device that opens above this screen', () => {
      const page = openDevice(SWITCH, { ...SWITCH, id: 'b', name: 'Bar' });
      page.formGroup?.controls.name.setValue('Hall');
      screen.hide();
      selectedDevice.next((inventory.current = inventory.deviceList[1]));
      saveRequests()[0].flush({ ...SWITCH, name: 'Hall' });
      expect([page.device?.id, inventory.current.id]).toEqual(['a', 'b']);
    });
  });

  describe('of a stack', () => {
    const member = (id: string, name: string, deviceStackRole: string) => ({
      deviceId: id,
      deviceStackRole,
      device: { ...SWITCH, id, name, deviceStackId: 'a' },
    });
    const stackWith = (name: string, ...names: string[]): DeviceStackReply => ({
      ...SWITCH,
      name,
      deviceStackMembers: names.map((one, index) => member(`m${index}`, one, ['conductor', 'backup'][index])),
    });
    const readStack = (reply: DeviceStackReply) => {
      inventory.deviceList = (reply.deviceStackMembers ?? []).map(({ device }) => new InventoryDevice(device ?? {}));
      selectedStack.next(new DeviceStack(reply));
    };

    it('saves only the names that the user has changed, each in its own request', () => {
      readStack(stackWith('Rack', 'One', 'Two'));
      const page = open(DeviceStackDetailsPage);
      readStack(stackWith('Rack', 'One', 'Renamed elsewhere'));
      page.formGroup.patchValue({ name: 'Tower', 'member-name-m0': 'First' });
      inventory.isReading = false;
      page.onFocused(false);
      const [stack, conductor, ...others] = saveRequests();
      expect([stack.request.body.name, conductor.request.body.name, others]).toEqual(['Tower', 'First', []]);
      stack.flush(null, { status: 409, statusText: 'Refused' });
      expect(inventory.isReading).toBe(false);
      conductor.flush({ ...SWITCH, id: 'm0', name: 'First' });
      expect([inventory.isReading, page.deviceStack?.name, inventory.current?.name]).toEqual([true, 'Rack', 'First']);
    });

    it('shows the ports of the conductor first, then those of the requested or previously selected member', () => {
      readStack(stackWith('Rack', 'One', 'Two'));
      const page = open(DeviceStackDetailsPage);
      const shown = [page.selectedDeviceId];
      page.portSectionToggled('m1');
      // the user opens another device on top of this screen and returns: now the stack's conductor is selected
      selectedDevice.next((inventory.current = new InventoryDevice({ id: 'x' })));
      screen.hide();
      inventory.current = inventory.deviceList[0];
      screen.show();
      shown.push(page.selectedDeviceId);
      screen.hide();
      page.selectedDeviceId = 'm0';
      inventory.current = inventory.deviceList[1];
      screen.show();
      expect([...shown, page.selectedDeviceId]).toEqual(['m0', 'm1', 'm1']);
    });
  });
});
