import { HttpClient, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { concat, EMPTY, filter, NEVER, Observable, of } from 'rxjs';

import { ConfigService } from './config.service';
import { ConnectivityIssueService, RequestErrorEnum } from './connectivity-issue.service';
import { ConnectivityService, ConnectivityStatusEnum } from './connectivity.service';
import { copyToEdit } from './copy-to-edit';
import { EntitySubscriberService } from './entity-subscriber.service';
import { HealthCheckDatasource } from './health-check.datasource';
import { IS_BACKGROUND, NOT_IDEMPOTENT } from './http-constants';
import { NotificationDisplayService } from './notification-display.service';
import { RequestDeniedError } from './request-denied-error';
import { RestDatasource } from './rest.datasource';
import { ServiceHealthStatus } from './service-health-status';
import { UserSession } from './user-session';

class Reply {
  readonly value: number;
  constructor(body: { value: number }) {
    this.value = body.value;
  }
}

@Injectable({ providedIn: 'root' })
class ThingDatasource extends RestDatasource<Reply> {
  protected readonly resourcePath = 'things';
  protected readonly objectType = Reply;
}

@Injectable({ providedIn: 'root' })
class GlobalDatasource extends ThingDatasource {
  protected override siteRelated = false;
}

describe('RestDatasource', () => {
  const things = 'https://cloud.example/api/sites/s%2F1/things';
  let http: HttpTestingController;
  let datasource: ThingDatasource;
  let site: EntitySubscriberService;

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    vi.spyOn(TestBed.inject(ConfigService), 'getSettingsParamsAttribute').mockReturnValue(of('https://cloud.example'));
    http = TestBed.inject(HttpTestingController);
    site = TestBed.inject(EntitySubscriberService);
    site.setSelected({ id: 's/1' });
    datasource = TestBed.inject(ThingDatasource);
  });

  afterEach(() => {
    RestDatasource.appIsPaused.next(false);
    vi.useRealTimers();
    http.verify();
  });

  const reply = (url: string, value: number) => http.expectOne(url).flush({ value });

  it('sends one request per period for all subscribers, and gives new subscribers the cached data', () => {
    const seen: (number | undefined)[][] = [[], []];
    const first = datasource.getPeriodically().subscribe(data => seen[0].push(data?.value));
    vi.advanceTimersByTime(0);
    reply(things, 1);
    const second = datasource.getPeriodically().subscribe(data => seen[1].push(data?.value));
    expect(seen[1]).toEqual([1]);

    vi.advanceTimersByTime(10_000);
    reply(things, 2);
    expect(seen).toEqual([
      [undefined, 1, 2],
      [1, 2],
    ]);

    first.unsubscribe();
    second.unsubscribe();
    vi.advanceTimersByTime(30_000);
  });

  it('lets a slow request finish, but cancels it on a forced refresh', () => {
    const seen: number[] = [];
    const listening = datasource.getPeriodicallyNonNull().subscribe(({ value }) => seen.push(value));
    vi.advanceTimersByTime(15_000);
    reply(things, 1);
    vi.advanceTimersByTime(15_000);
    const former = http.expectOne(things);
    datasource.forceRefresh();
    expect(former.cancelled).toBe(true);
    reply(things, 2);
    expect(seen).toEqual([1, 2]);
    listening.unsubscribe();
  });

  it('stops polling while the application is paused, and reads at once when it resumes', () => {
    const listening = datasource.getPeriodicallyNonNull().subscribe();
    vi.advanceTimersByTime(0);
    reply(things, 1);
    RestDatasource.appIsPaused.next(true);
    vi.advanceTimersByTime(60_000);
    http.expectNone(things);
    RestDatasource.appIsPaused.next(false);
    reply(things, 2);
    listening.unsubscribe();
  });

  it('continues to poll after a failed read', () => {
    const seen: number[] = [];
    const listening = datasource.getPeriodicallyNonNull().subscribe(({ value }) => seen.push(value));
    vi.advanceTimersByTime(0);
    reply(things, 1);
    vi.advanceTimersByTime(10_000);
    http.expectOne(things).flush('', { status: 500, statusText: 'broken' });
    vi.advanceTimersByTime(10_000);
    reply(things, 2);
    expect(seen).toEqual([1, 1, 2]);
    listening.unsubscribe();
  });

  it('continues to poll after a read that completed without a value (access denied)', () => {
    const seen: number[] = [];
    const get = vi.spyOn(TestBed.inject(HttpClient), 'get').mockReturnValueOnce(EMPTY);
    const listening = datasource.getPeriodicallyNonNull().subscribe(({ value }) => seen.push(value));
    vi.advanceTimersByTime(10_000);
    expect(get).toHaveBeenCalledTimes(2);
    reply(things, 1);
    expect(seen).toEqual([1]);
    listening.unsubscribe();
  });

  it('reports a failed read only while nothing is cached', () => {
    const fail = () => http.expectOne(things).flush('', { status: 500, statusText: 'broken' });
    let failures = 0;
    const listening = datasource.getReadFailedObservable().subscribe(() => failures++);
    listening.add(datasource.getPeriodicallyNonNull().subscribe());
    vi.advanceTimersByTime(0);
    fail();
    expect(failures).toBe(1);
    vi.advanceTimersByTime(10_000);
    reply(things, 1);
    vi.advanceTimersByTime(10_000);
    fail();
    expect(failures).toBe(1);
    listening.unsubscribe();
  });

  it('cancels and repeats a read during which something is written', () => {
    const seen: (number | undefined)[] = [];
    const listening = datasource.getPeriodicallyNonNull().subscribe(data => seen.push(data.value));
    vi.advanceTimersByTime(0);
    const before = http.expectOne(things);
    datasource.update({ prepareData: () => ({ value: 2 }) }).subscribe();
    http.expectOne({ method: 'PUT' }).flush({ value: 2 });
    expect(before.cancelled).toBe(true);
    reply(things, 2);
    expect(seen).toEqual([2]);
    listening.unsubscribe();
  });

  it("clears cached data that isn't renewed, but not in the background", () => {
    const seen: (number | undefined)[] = [];
    const listening = datasource.getLastKnownDataObservable().subscribe(data => seen.push(data?.value));
    vi.advanceTimersByTime(0);
    datasource.getOnce().subscribe();
    reply(things, 1);
    RestDatasource.appIsPaused.next(true);
    vi.advanceTimersByTime(120_000);
    RestDatasource.appIsPaused.next(false);
    vi.advanceTimersByTime(0);
    expect(seen.at(-1)).toBeUndefined();
    expect(seen).toContain(1);
    listening.unsubscribe();
  });

  it('clears the data of a site when another one is selected, but keeps data that belongs to no site', () => {
    const global = TestBed.inject(GlobalDatasource);
    datasource.getOnce().subscribe();
    global.getOnce().subscribe();
    reply(things, 1);
    reply('https://cloud.example/api/things', 2);

    site.setSelected({ id: 'other' });
    global.getOnceRecent().subscribe(data => expect(data.value).toBe(2));
    datasource.getOnceRecent().subscribe();
    reply('https://cloud.example/api/sites/other/things', 3);
  });

  it("doesn't cache a response that arrives after the user has signed out", () => {
    const global = TestBed.inject(GlobalDatasource);
    global.getOnce().subscribe();
    const late = http.expectOne('https://cloud.example/api/things');
    RestDatasource.resetAllCachedData();
    late.flush({ value: 1 });
    global.getOnceRecent().subscribe();
    reply('https://cloud.example/api/things', 2);
  });

  it('polls the next site at once, and cancels the requests for the previous one', () => {
    const other = 'https://cloud.example/api/sites/other/things';
    const seen: number[] = [];
    const listening = datasource.getPeriodicallyNonNull().subscribe(({ value }) => seen.push(value));
    datasource.getOnce().subscribe();
    vi.advanceTimersByTime(0);
    const requests = http.match(things);
    site.setSelected({ id: 'other' });
    requests.filter(({ cancelled }) => !cancelled).forEach(request => request.flush({ value: 1 }));
    reply(other, 2);
    expect([requests.length, seen]).toEqual([2, [2]]);
    listening.unsubscribe();
  });

  it.each([
    [
      'a template',
      () => (site.setSelected({ id: 't', isTemplate: true }), datasource.getOnce()),
      'GET',
      '/yorbApi/siteTemplates/t/things',
    ],
    [
      'a sub-path with a query',
      () => datasource.getOnce({ subPath: 'a b?appCategory=x y' }),
      'GET',
      '/api/sites/s%2F1/things/a%20b?appCategory=x y',
    ],
    ['an update', () => datasource.update({ id: 'a/b' }), 'PUT', '/api/sites/s%2F1/things/a%2Fb'],
    [
      'an update without id',
      () => datasource.update({ id: 'a' }, { skipEntityIdInPath: true }),
      'PUT',
      '/api/sites/s%2F1/things',
    ],
    [
      'a deletion',
      () => datasource.delete({ id: '7' }, { subPath: 'x', action: 'a' }),
      'DELETE',
      '/api/sites/s%2F1/things/x/7?action=a',
    ],
    [
      'an action',
      () => datasource.executeAction({ id: '7' }, { action: 'locate' }),
      'POST',
      '/api/sites/s%2F1/things/7?action=locate',
    ],
  ])('uses the right URL and method for %s', (_, send, method, path) => {
    send().subscribe();
    const request = http.expectOne(one => one.urlWithParams === `https://cloud.example${path}`);
    expect(request.request.method).toBe(method);
  });

  it('sends a write to its own site, even if another one has been selected', () => {
    const late = datasource.update({ id: 'a' });
    site.setSelected({ id: 'other' });
    late.subscribe();
    http.expectOne(`${things}/a`);
  });

  it('never retries the creation of a record, and reports that its result is unknown after a lost response', () => {
    const issues: string[] = [];
    TestBed.inject(ConnectivityIssueService)
      .getConnectivityIssueObservable()
      .subscribe(issue => issues.push(issue));
    datasource.create({}).subscribe({ error: () => issues.push('failed') });
    const request = http.expectOne(things);
    expect(request.request.context.get(NOT_IDEMPOTENT)).toBe(true);
    request.error(new ProgressEvent('error'));
    expect(issues).toEqual(['NO_RESPONSE', 'failed']);
  });

  it('fails a write that completes without a response (access denied), and reports it once', () => {
    const issues = vi.spyOn(TestBed.inject(ConnectivityIssueService), 'connectivityIssueDetected');
    vi.spyOn(TestBed.inject(HttpClient), 'put').mockReturnValue(EMPTY);
    const failed = vi.fn();
    datasource.update({ id: '1', prepareData: () => ({}) }).subscribe({ error: failed });
    expect([failed.mock.lastCall?.[0], issues.mock.calls]).toEqual([
      expect.any(RequestDeniedError),
      [[RequestErrorEnum.REFUSED]],
    ]);
  });

  it.each<[string, object | undefined, RequestErrorEnum[]]>([
    ['another user has signed in, without a message', {}, []],
    [
      'the user has signed out, with a message',
      undefined,
      [RequestErrorEnum.REFUSED, RequestErrorEnum.REFUSED, RequestErrorEnum.REFUSED],
    ],
  ])('sends no further requests of a user after %s', (_, next, told) => {
    const issues = vi.spyOn(TestBed.inject(ConnectivityIssueService), 'connectivityIssueDetected');
    const person = TestBed.inject(UserSession);
    person.current = {};
    const [reads, waits] = ['Mine', 'Later'].map(name =>
      datasource.update(Object.assign(copyToEdit({ id: 'a', name: '' }), { name })),
    );
    const inARow = concat(...['b', 'c'].map(id => datasource.update({ id })));
    for (const work of [reads, waits, inARow]) work.subscribe({ error: () => undefined });
    const begun = http.match(() => true);
    person.current = next;
    for (const request of begun) request.flush({});
    expect(begun.map(({ request }) => request.method)).toEqual(['GET', 'PUT']);
    expect(issues.mock.calls.flat()).toEqual(told);
  });

  it('reports nothing if the user signs out after a lost response: the write may have succeeded', () => {
    vi.spyOn(TestBed.inject(HealthCheckDatasource), 'getOnce').mockReturnValue(NEVER);
    const issues = vi.spyOn(TestBed.inject(ConnectivityIssueService), 'connectivityIssueDetected');
    const session = TestBed.inject(UserSession);
    session.current = {};
    const failed = vi.fn();
    datasource.delete({ id: '7' }).subscribe({ error: failed });
    http.expectOne(`${things}/7`).error(new ProgressEvent('lost'));
    http.expectOne(things).flush({ elements: [{ id: '7' }] });
    session.current = undefined;
    vi.advanceTimersByTime(12_000);
    expect([failed.mock.lastCall, issues.mock.calls]).toEqual([[expect.any(RequestDeniedError)], []]);
  });

  it.each([
    [500, 'has finished', 'failed'],
    [504, 'may still be processing the request', 'done'],
  ])('checks the result of a write after a %i, when the server %s', (status, _, result) => {
    let outcome = '';
    datasource.delete({ id: '7' }).subscribe({ next: () => (outcome = 'done'), error: () => (outcome = 'failed') });
    http.expectOne(`${things}/7`).flush(null, { status, statusText: 'Server Error' });
    http.expectOne(things).flush({ elements: [{ id: '7' }] });
    vi.advanceTimersByTime(2_000);
    for (const check of http.match(things)) check.flush({ elements: [] });
    expect(outcome).toBe(result);
  });

  it('counts 404 as a successful deletion: the response to the first request may have been lost', () => {
    const seen: string[] = [];
    TestBed.inject(ConnectivityIssueService)
      .getConnectivityIssueObservable()
      .subscribe(issue => seen.push(issue));
    const remove = (status: number) => {
      datasource.delete({ id: '7' }).subscribe({ next: () => seen.push('done'), error: () => seen.push('failed') });
      http.expectOne(`${things}/7`).flush(null, { status, statusText: 'Refused' });
    };
    remove(404);
    remove(409);
    expect(seen).toEqual(['done', 'DELETE_FAILED', 'failed']);
  });

  it.each<[string, () => Observable<unknown>, object | null, object | null]>([
    ['a deletion', () => datasource.delete({ id: '7' }), { elements: [{ id: '8' }] }, { elements: [{ id: '7' }] }],
    [
      'an action',
      () => datasource.executeAction({}, { isDone: latest => latest.value === 2 }),
      { value: 2 },
      { value: 1 },
    ],
    [
      'an action after which the resource still exists',
      () => datasource.executeAction({}, { isDone: () => true }),
      { value: 2 },
      null,
    ],
    ['a creation', () => datasource.create({}, { isDone: latest => latest.value === 2 }), { value: 2 }, null],
    [
      "an action that removes the user's own access",
      () => datasource.delete({}, { isDone: () => false, removesAccess: true }),
      null,
      { value: 1 },
    ],
  ])('checks after a lost response whether %s succeeded, until the server has finished', (_, act, done, undone) => {
    vi.spyOn(TestBed.inject(HealthCheckDatasource), 'getOnce').mockReturnValue(NEVER);
    const told: string[] = [];
    TestBed.inject(ConnectivityIssueService)
      .getConnectivityIssueObservable()
      .subscribe(issue => told.push(issue));
    const loseResponse = () => {
      act().subscribe({ next: () => told.push('done'), error: () => told.push('failed') });
      http.expectOne(({ method }) => method !== 'GET').error(new ProgressEvent('lost'));
    };
    const answerCheck = (latest: object | null) =>
      http
        .expectOne({ method: 'GET', url: things })
        .flush(latest, latest ? undefined : { status: 404, statusText: 'Gone' });
    loseResponse();
    answerCheck(undone);
    vi.advanceTimersByTime(2_000);
    answerCheck(done);
    loseResponse();
    vi.advanceTimersByTime(12_000);
    // this check was sent while the server may still have been processing the request, so another one follows
    answerCheck(undone);
    expect(told).toEqual(['done']);
    vi.advanceTimersByTime(2_000);
    answerCheck(undone);
    expect(told).toEqual(['done', expect.stringMatching('_FAILED'), 'failed']);
  });

  it.each<[string, () => Observable<unknown>, string[]]>([
    ['unknown', () => datasource.update({ id: '7' }), ['NO_RESPONSE', 'failed']],
    [
      'unknown after its own check',
      () => datasource.executeAction({}, { check: options => datasource.getOnce(options).pipe(filter(() => false)) }),
      ['NO_RESPONSE', 'failed'],
    ],
    [
      'successful if it removes that access',
      () => datasource.delete({}, { isDone: () => false, removesAccess: true }),
      ['done'],
    ],
  ])('reports a write as %s if the user has no access any more after a lost response', (_, act, expected) => {
    vi.spyOn(TestBed.inject(HealthCheckDatasource), 'getOnce').mockReturnValue(NEVER);
    vi.spyOn(TestBed.inject(HttpClient), 'get').mockReturnValue(EMPTY);
    const told: string[] = [];
    TestBed.inject(ConnectivityIssueService)
      .getConnectivityIssueObservable()
      .subscribe(issue => told.push(issue));
    act().subscribe({ next: () => told.push('done'), error: () => told.push('failed') });
    http.expectOne(({ method }) => method !== 'GET').error(new ProgressEvent('lost'));
    vi.advanceTimersByTime(14_000);
    expect(told).toEqual(expected);
  });

  describe('without a connection', () => {
    const setStatus = (status: ConnectivityStatusEnum) =>
      TestBed.inject(ConnectivityService).getConnectivityStatus().next(status);
    const lose = () => http.match(() => true).forEach(request => request.error(new ProgressEvent('lost')));
    let told: string[];

    beforeEach(() => {
      told = [];
      vi.spyOn(TestBed.inject(HealthCheckDatasource), 'getOnce').mockReturnValue(of(undefined));
      TestBed.inject(ConnectivityService).initConnectivityService();
      vi.spyOn(TestBed.inject(NotificationDisplayService), 'showNotification').mockImplementation(({ messageKey }) =>
        told.push(messageKey),
      );
    });

    const outcome = { next: () => told.push('done'), error: () => told.push('failed') };

    it.each<[string, () => Observable<unknown>]>([
      ['an update', () => datasource.update({ id: '1' })],
      ['a change on a copy', () => datasource.update(copyToEdit({ id: '1' }))],
      ['a creation', () => datasource.create({})],
      ['a deletion', () => datasource.delete({ id: '1' })],
      ['an action', () => datasource.executeAction({}, { action: 'reboot' })],
      ['an action with a URL of its own', () => datasource.executeAction({}, { subPath: 'schedule' })],
    ])("doesn't send %s, and reports it at once", (_, write) => {
      setStatus(ConnectivityStatusEnum.OFFLINE);
      write().subscribe(outcome);
      http.expectNone(() => true);
      expect(told).toEqual(['global-common-errors.offline', 'failed']);
    });

    it.each<[string, object | undefined, string[]]>([
      ['when the connection is back', undefined, ['done']],
      ['only while its user is signed in', {}, ['failed']],
    ])('sends an automatic request %s, without a message', (_, next, expected) => {
      const session = TestBed.inject(UserSession);
      session.current = {};
      setStatus(ConnectivityStatusEnum.OFFLINE);
      datasource.update({ id: '1' }, { kind: 'automatic' }).subscribe(outcome);
      http.expectNone(() => true);
      session.current = next ?? session.current;
      setStatus(ConnectivityStatusEnum.ONLINE);
      http.match({ method: 'PUT', url: `${things}/1` }).forEach(request => request.flush({}));
      expect(told).toEqual(expected);
    });

    it.each(['query', 'automatic'] as const)(
      'shows no message about a lost response to a request of the kind "%s"',
      kind => {
        for (const send of [
          () => datasource.update({}, { kind }),
          () => datasource.executeAction({}, { action: 'map', kind }),
        ]) {
          setStatus(ConnectivityStatusEnum.ONLINE);
          send().subscribe(outcome);
          setStatus(ConnectivityStatusEnum.OFFLINE);
          lose();
        }
        expect(told).toEqual(['failed', 'failed']);
      },
    );

    it("doesn't report the failure of an automatic request, nor redirect the user", () => {
      datasource.update({}, { kind: 'automatic' }).subscribe(outcome);
      datasource.executeAction({}, { action: 'abort', kind: 'automatic' }).subscribe(outcome);
      for (const sent of http.match(() => true)) {
        expect(sent.request.context.get(IS_BACKGROUND), 'a 403 must not redirect the user').toBe(true);
        sent.flush(null, { status: 404, statusText: 'Deleted' });
      }
      expect(told).toEqual(['failed', 'failed']);
    });

    it.each([
      ['the connection is lost', undefined, 'global-common-errors.offline'],
      ['an outage begins', new ServiceHealthStatus({ status: 'maintenance' }), 'interrupted-write.not-applied'],
    ])("doesn't send a queued save after %s, and gives the true reason", (_, health, reason) => {
      vi.spyOn(TestBed.inject(HealthCheckDatasource), 'getOnce').mockReturnValue(of(health));
      datasource.update({ id: '1' }).subscribe();
      datasource.update({ id: '1' }).subscribe(outcome);
      TestBed.inject(ConnectivityService).verifyHealthStatus();
      expect(told.filter(text => text !== 'portal-unreachable')).toEqual([
        'interrupted-write.waiting',
        'interrupted-write.waiting',
        reason,
        'failed',
      ]);
      expect(http.match(() => true)).toHaveLength(1);
    });

    it("doesn't call a slow response a lost connection, nor one that arrives when the user returns", () => {
      const healthy = new ServiceHealthStatus({ status: 'ok' });
      vi.spyOn(TestBed.inject(HealthCheckDatasource), 'getOnce').mockReturnValue(of(healthy));
      datasource.update(copyToEdit({ id: '1' })).subscribe(outcome);
      vi.advanceTimersByTime(14_000);
      http.expectOne(things).flush({ elements: [{ id: '1' }] });
      vi.advanceTimersByTime(14_000);
      RestDatasource.appIsPaused.next(true);
      vi.advanceTimersByTime(120_000);
      RestDatasource.appIsPaused.next(false);
      http.expectOne({ method: 'PUT' }).flush({ id: '1' });
      expect(told).toEqual(['done']);
    });

    it.each([
      ['was created', [{ id: 'b', name: 'Mine' }], ['interrupted-write.applied', 'done']],
      ['was not created', [{ id: 'a', name: 'Mine' }], ['interrupted-write.not-applied', 'failed']],
    ])('finds out when the connection is back, however late, that a new record %s', (_, elements, result) => {
      datasource.getOnce().subscribe();
      http.expectOne(things).flush({ elements: [{ id: 'a', name: 'Mine' }] });
      datasource.create({ prepareData: () => ({ name: 'Mine' }) }).subscribe(outcome);
      http.expectOne(things).error(new ProgressEvent('lost'));
      setStatus(ConnectivityStatusEnum.OFFLINE);
      for (let minute = 0; minute < 300; minute++) {
        vi.advanceTimersByTime(2_000);
        lose();
      }
      expect(told).toEqual(['interrupted-write.waiting']);
      vi.advanceTimersByTime(2_000);
      http.expectOne({ method: 'GET', url: things }).flush({ elements });
      expect(told.slice(1).filter(text => !text.includes('operation-failed'))).toEqual(result);
    });

    it("doesn't replace the message of a failed write by the success of another one", () => {
      for (const id of ['a', 'b']) datasource.update({ id }).subscribe(outcome);
      setStatus(ConnectivityStatusEnum.OFFLINE);
      for (let seconds = 0; seconds < 10; seconds += 2) {
        lose();
        vi.advanceTimersByTime(2_000);
      }
      const checks = http.match({ method: 'GET' });
      checks[0].flush({ elements: [{ id: 'b' }] });
      // the connection is lost again during a third write
      setStatus(ConnectivityStatusEnum.ONLINE);
      datasource.update({ id: 'c' }).subscribe();
      setStatus(ConnectivityStatusEnum.OFFLINE);
      checks[1].flush({ elements: [{ id: 'b' }] });
      http.match({ method: 'PUT' });
      expect(told.slice(2)).toEqual([
        'global-common-errors.operation-failed',
        'interrupted-write.not-applied',
        'failed',
        'interrupted-write.waiting',
        'done',
      ]);
    });
  });

  it('updates the displayed list in place', () => {
    const shown = [
      { id: '1', name: 'a', health: 1 },
      { id: '2', name: 'b', old: true },
    ] as { id: string; name: string; health?: number; old?: boolean }[];
    const [first, second] = shown;
    expect(
      RestDatasource.refreshData(
        shown,
        [
          { id: '2', name: 'b' },
          { id: '1', name: 'c', health: 1 },
        ],
        ['health'],
      ),
    ).toBe(false);
    expect(shown).toEqual([
      { id: '1', name: 'c', health: 1 },
      { id: '2', name: 'b' },
    ]);
    expect(shown).toEqual([first, second]);
    expect(RestDatasource.refreshData(shown, [{ id: '1', name: 'c', health: 2 }])).toBe(true);
  });
});
