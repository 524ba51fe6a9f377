import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap, Router } from '@angular/router';
import { Alert, AlertProperties, AlertRecord } from '@common/alerts/alert';
import { AlertFilterDef } from '@common/alerts/alert-entity-filter';
import { AlertList } from '@common/alerts/alert-list';
import { CombinedAlertDatasource } from '@common/alerts/combined-alert.datasource';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { Logger } from '@common/core/logger';
import { DeviceStackList } from '@common/devices/device-stack-list';
import { DeviceStackDatasource } from '@common/devices/device-stack.datasource';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { YorbTakeoverDatasource } from '@common/sites/yorb-takeover.datasource';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { LoadingSpinnerService } from '@mobile/shell/loading-spinner.service';
import { SimulatedScreen } from '@mobile/shell/screen-visibility.testing';
import { NavigationEntityKind } from '@mobile/site/navigation.service';
import { TranslateService } from '@ngx-translate/core';
import { NEVER, of, Subject, throwError } from 'rxjs';

import { AlertActionsService } from './alert-actions.service';
import { AlertDetailsPage } from './alert-details.page';
import { AlertsSourceService } from './alerts-source.service';

const alertOf = (id: string, more: AlertRecord = {}) => new Alert({ id, type: 'deviceDown', ...more });
const listOf = (...ids: string[]) => new AlertList(ids.map(id => alertOf(id)));
const numbers = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, index) => String(first + index));

describe('AlertDetailsPage', () => {
  const alerts = new Subject<AlertList | undefined>();
  const datasource = {
    getPeriodically: () => alerts,
    getReadFailedObservable: () => NEVER,
    resumePeriodical: vi.fn(),
    suspendPeriodical: vi.fn(),
    forceRefresh: vi.fn(),
  };
  const screen = new SimulatedScreen();
  const navController = { pop: vi.fn(), navigateRoot: vi.fn() };
  const spinner = { present: vi.fn(), dismiss: vi.fn() };
  const stacks = { getOnce: vi.fn(), update: vi.fn() };
  const snapshot = { paramMap: convertToParamMap({}) };
  const navigation = { extras: { state: {} } };
  const router = { currentNavigation: () => navigation };
  const takeover = { acceptMspTakeoverRequest: vi.fn(), denyMspTakeoverRequest: vi.fn() };

  beforeEach(() => {
    vi.resetAllMocks();
    TestBed.configureTestingModule({
      providers: [
        AlertActionsService,
        screen.provider,
        AlertsSourceService,
        { provide: ActivatedRoute, useValue: { snapshot } },
        { provide: Router, useValue: router },
        { provide: CombinedAlertDatasource, useValue: datasource },
        { provide: DeviceStackDatasource, useValue: stacks },
        { provide: InventoryDatasource, useValue: {} },
        { provide: YorbTakeoverDatasource, useValue: takeover },
        { provide: Logger, useValue: { error: vi.fn() } },
        { provide: LoadingSpinnerService, useValue: spinner },
        { provide: NavController, useValue: navController },
        { provide: IonRouterOutlet, useValue: { canGoBack: () => false } },
        { provide: TranslateService, useValue: { instant: (key: string) => key, onLangChange: NEVER } },
      ],
    });
    TestBed.inject(SelectedSiteService).setSelected({ id: '1', getName: () => 'Hotel' } as never);
  });

  function open(id: string, alertFilter?: AlertFilterDef) {
    snapshot.paramMap = convertToParamMap({ id });
    navigation.extras.state = { alertFilter };
    const page = TestBed.runInInjectionContext(() => new AlertDetailsPage());
    return {
      page,
      shown: () => page['sliderItems']()[page['position']()]?.id,
      ready: () => page['sliderItems']().map(alert => alert.id),
      swipeTo: (position: number) => {
        page['position'].set(position);
        page['onSwipeEnd'](position);
      },
    };
  }

  it('provides nine neighbours on each side for swiping', () => {
    const { shown, ready, swipeTo } = open('15');
    alerts.next(listOf(...numbers(1, 30)));
    expect([shown(), ready()]).toEqual(['15', numbers(6, 24)]);
    swipeTo(10);
    expect([shown(), ready()]).toEqual(['16', numbers(7, 25)]);
    expect(datasource.resumePeriodical).toHaveBeenCalled();
    alerts.next(listOf('0', ...numbers(1, 16)));
    expect([shown(), ready()]).toEqual(['16', numbers(7, 16)]);
  });

  it("doesn't change the neighbours during a swipe", () => {
    const { page, shown, ready, swipeTo } = open('1');
    alerts.next(listOf('1', '2'));
    const carousel = { isMoving: true };
    Object.assign(page, { carousel: () => carousel });
    alerts.next(listOf('0', '1', '2'));
    expect(ready()).toEqual(['1', '2']);
    swipeTo(1);
    expect([shown(), ready()]).toEqual(['2', ['0', '1', '2']]);
    alerts.next(listOf('1', '2'));
    swipeTo(2);
    expect([shown(), ready()]).toEqual(['2', ['1', '2']]);
    // the swipe has ended, but the carousel hasn't reported it yet
    carousel.isMoving = false;
    page['position'].set(0);
    alerts.next(listOf('0', '1', '2'));
    expect(shown()).toBe('1');
  });

  it('waits for the requested alert, and stays on a neighbour if the displayed alert disappears', () => {
    const { shown } = open('new');
    alerts.next(undefined);
    alerts.next(undefined);
    expect(spinner.present).toHaveBeenCalledOnce();
    alerts.next(listOf('1', '2'));
    expect([shown(), spinner.dismiss.mock.calls.length]).toEqual(['1', 1]);
    alerts.next(listOf('1', 'new', '2'));
    expect(shown()).toBe('new');
    alerts.next(listOf('1', '2'));
    alerts.next(listOf('0', '1', '2'));
    expect(shown()).toBe('1');
  });

  it('shows only active alerts of the stack or device that it was opened for', () => {
    const { ready } = open('', { entityId: 'e', filterEntity: 'For Rack' });
    const about = (id: string, alertTypeProperties: AlertProperties, clearedTime?: number) =>
      alertOf(id, { alertTypeProperties, clearedTime });
    alerts.next(
      new AlertList([
        about('stack', { stackId: 'e' }),
        about('device', { devices: [{}, { deviceId: 'e' }] }),
        about('other', { stackId: 'f' }),
        about('cleared', { stackId: 'e' }, 1),
      ]),
    );
    expect(ready()).toEqual(['stack', 'device']);
  });

  it.each<[NavigationEntityKind, string, string, AlertProperties]>([
    [NavigationEntityKind.CLIENT, 'c', 'Till', { clientId: 'c', clientName: 'Till', stackId: 's' }],
    [NavigationEntityKind.STACK, 's', 'Rack', { stackId: 's', stackName: 'Rack', devices: [{ deviceId: 'd' }] }],
    [NavigationEntityKind.WAN, 'w', 'Fibre', { wanId: 'w', wanName: 'Fibre' }],
    [NavigationEntityKind.DEVICE, 'd', 'A, B', { devices: [{ deviceId: 'd', deviceName: 'A' }, { deviceName: 'B' }] }],
    [NavigationEntityKind.SITE, '1', 'Hotel', { siteId: '2', siteName: 'Camp' }],
  ])('finds the %s that caused an alert', (alertSourceType, alertSourceId, alertSourceName, alertTypeProperties) => {
    expect(TestBed.inject(AlertsSourceService).getAlertSourceRouting(alertOf('', { alertTypeProperties }))).toEqual({
      alertSourceType,
      alertSourceId,
      alertSourceName,
    });
  });

  const STACK = {
    id: 's',
    desiredRedundancyTopology: 'ring',
    activeAlerts: [{ id: 'a', type: 'deviceDown' }],
    deviceStackMembers: [],
  };
  it.each([
    ['saves the detected topology of a stack', of({}), 'chain', true],
    ['can be confirmed again after an error', throwError(() => undefined), 'chain', false],
    ['can be confirmed again if the stack no longer exists', of({}), undefined, false],
  ])('%s', async (_, updated, detectedStackRedundancyTopology, isDone) => {
    const read = new DeviceStackList({ elements: detectedStackRedundancyTopology ? [STACK] : [] });
    stacks.getOnce.mockReturnValue(of(read));
    stacks.update.mockReturnValue(updated);
    const alert = alertOf('a', { alertTypeProperties: { detectedStackRedundancyTopology } });
    await TestBed.inject(AlertActionsService).acknowledgeStackTopology(alert);
    expect([
      alert.isActionRequested,
      datasource.forceRefresh.mock.calls.length,
      datasource.resumePeriodical.mock.calls.length,
    ]).toEqual([isDone, Number(isDone), 1]);
    if (isDone)
      expect([stacks.update.mock.calls[0][0].prepareData(), read.findStack('s')?.prepareData()]).toMatchObject([
        { desiredRedundancyTopology: 'chain' },
        { desiredRedundancyTopology: 'ring' },
      ]);
  });

  it('allows no second response while the first one is pending, even after a poll', async () => {
    const { page } = open('a');
    const reply = new Subject();
    takeover.acceptMspTakeoverRequest.mockReturnValue(reply);
    const isRequested = () => page['sliderItems']()[0].isActionRequested;
    alerts.next(listOf('a'));
    const answered = page['answerSiteTakeover'](page['sliderItems']()[0], true);
    alerts.next(listOf('a'));
    expect(isRequested()).toBe(true);
    reply.error(undefined);
    await answered;
    expect(isRequested()).toBe(false);
  });

  it("doesn't navigate if the user has left before the response arrives", async () => {
    const { page } = open('a');
    takeover.denyMspTakeoverRequest.mockReturnValue(of({}));
    const answered = page['answerSiteTakeover'](alertOf('a'), false);
    screen.hide();
    await answered;
    expect(navController.navigateRoot).not.toHaveBeenCalled();
  });

  it.each([
    [true, of({}), '/site-list'],
    [true, throwError(() => undefined), undefined],
    [true, throwError(() => new HttpErrorResponse({ status: 404 })), '/site/1/home'],
    [false, throwError(() => undefined), '/site/1/home'],
  ])('responds to a takeover request (%s)', async (isAccepted, reply, nextPage) => {
    takeover.acceptMspTakeoverRequest.mockReturnValue(reply);
    takeover.denyMspTakeoverRequest.mockReturnValue(reply);
    await open('a').page['answerSiteTakeover'](alertOf('a'), isAccepted);
    expect(navController.navigateRoot.mock.calls[0]?.[0]).toBe(nextPage);
    expect(datasource.forceRefresh).toHaveBeenCalledOnce();
    if (isAccepted) expect(takeover.acceptMspTakeoverRequest).toHaveBeenCalledWith(['1']);
  });
});
