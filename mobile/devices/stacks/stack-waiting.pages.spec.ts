import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { UserSession } from '@common/backend/user-session';
import { DeviceStack } from '@common/devices/device-stack';
import { DeviceStackDatasource } from '@common/devices/device-stack.datasource';
import { InventoryDevice } from '@common/devices/inventory-device';
import { NavController } from '@ionic/angular/nav-controller';
import { PopoverController } from '@mobile/shell/popover-controller';
import { SubmitService } from '@mobile/shell/submit.service';
import { SimulatedScreen } from '@mobile/shell/screen-visibility.testing';
import { InventoryService } from '@mobile/site/inventory.service';
import { TranslateService } from '@ngx-translate/core';
import { defer, of, Subject } from 'rxjs';

import { CreateStackAddPage } from './stack-waiting.pages';
import { CreateStackService } from './stack-wizards';

describe('CreateStackAddPage', () => {
  const device = new InventoryDevice({ id: 'a', macAddress: '00:00:00:00:00:01' });
  let answer: Subject<DeviceStack>;
  const createStack = vi.fn(() => answer);
  const led: string[] = [];
  const screen = new SimulatedScreen();
  const showNotification = vi.fn();

  let looks: number;
  let stacks: DeviceStack[];

  function open(devices: InventoryDevice[]) {
    const lead = (way: string) => (to: unknown) => led.push(`${way} ${Array.isArray(to) ? to.at(-1) : 'list'}`);
    const inventoryService = {
      getCurrentDevice: () => device,
      getDeviceStackContainer: () => undefined,
      setSelectedDeviceStack: () => undefined,
      combinedInventoryDatasource: { getOnce: () => defer(() => of({ stacks: looks++ < 1 ? [] : stacks })) },
    };
    TestBed.configureTestingModule({
      providers: [
        screen.provider,
        CreateStackService,
        { provide: InventoryService, useValue: inventoryService },
        { provide: DeviceStackDatasource, useValue: { createStack } },
        {
          provide: NavController,
          useValue: { navigateForward: lead('forward'), navigateBack: lead('back'), pop: () => led.push('pop') },
        },
        { provide: ActivatedRoute, useValue: {} },
        { provide: CapabilitiesService, useValue: { forceRefresh: () => undefined } },
        { provide: TranslateService, useValue: { instant: (key: string) => key } },
        ...[PermissionsService, PopoverController, SubmitService].map(provide => ({ provide, useValue: {} })),
        { provide: NotificationDisplayService, useValue: { showNotification } },
      ],
    });
    TestBed.inject(CreateStackService).setDevices(devices);
    TestBed.runInInjectionContext(() => new CreateStackAddPage()).ngOnInit();
  }

  beforeEach(() => {
    led.length = 0;
    answer = new Subject();
    looks = 0;
    stacks = [];
    vi.clearAllMocks();
  });

  it('returns to the first step if no switches are selected, for example after a reload', () => {
    open([]);
    expect([createStack.mock.calls.length, led]).toEqual([0, ['back create-stack-search']]);
  });

  it.each([
    [
      'continues if the stack was created',
      [new DeviceStack({ id: 's', deviceStackMembers: [{ deviceId: 'a', device: { id: 'a' } }] })],
      'forward create-stack-added',
    ],
    ['goes back if no stack was created', [], 'pop'],
  ])('%s after a lost response, within seconds', async (_, made, way) => {
    vi.useFakeTimers();
    stacks = made;
    open([new InventoryDevice({ id: 'b' })]);
    answer.error(new HttpErrorResponse({ status: 0 }));
    await vi.advanceTimersByTimeAsync(1_000);
    expect(led).toEqual([]);
    await vi.advanceTimersByTimeAsync(15_000);
    expect(led).toEqual([way]);
    vi.useRealTimers();
  });

  it.each([true, false])(
    'reports a failure on another page only to the user who started the request (same user: %s)',
    async isSame => {
      vi.useFakeTimers();
      open([new InventoryDevice({ id: 'b' })]);
      screen.hide();
      if (!isSame) TestBed.inject(UserSession).current = {};
      answer.error(new Error('refused'));
      await vi.advanceTimersByTimeAsync(2_500);
      vi.useRealTimers();
      expect(showNotification).toHaveBeenCalledTimes(isSame ? 1 : 0);
    },
  );

  it('checks whether an earlier attempt succeeded after all, before it sends the request again', async () => {
    vi.useFakeTimers();
    open([new InventoryDevice({ id: 'b' })]);
    answer.error(new HttpErrorResponse({ status: 0 }));
    await vi.advanceTimersByTimeAsync(15_000);
    stacks = [new DeviceStack({ id: 's', deviceStackMembers: [{ deviceId: 'a', device: { id: 'a' } }] })];
    TestBed.runInInjectionContext(() => new CreateStackAddPage()).ngOnInit();
    await vi.advanceTimersByTimeAsync(0);
    vi.useRealTimers();
    expect([createStack.mock.calls.length, led]).toEqual([1, ['pop', 'forward create-stack-added']]);
  });

  it('continues when the user returns, and opens the device list from then on', async () => {
    open([new InventoryDevice({ id: 'b' })]);
    screen.hide();
    answer.next(new DeviceStack({ id: 's' }));
    await vi.waitFor(() => expect(createStack).toHaveBeenCalledOnce());
    await new Promise(resolve => setTimeout(resolve));
    expect(led).toEqual([]);
    screen.show();
    screen.hide();
    screen.show();
    expect(led).toEqual(['forward create-stack-added', 'back list']);
  });
});
