import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';

import { ConfigService } from './config.service';
import { ConnectivityIssueService } from './connectivity-issue.service';
import { copyToEdit } from './copy-to-edit';
import { EntitySubscriberService } from './entity-subscriber.service';
import { REQUEST_TIMEOUT } from './http-constants';
import { RestDatasource } from './rest.datasource';

interface ThingReply {
  id: string;
  name: string;
  leds?: string;
  place?: string;
  status?: string;
}

class Thing {
  readonly id: string;
  name: string;
  leds: string;
  readonly place?: string;

  constructor(reply: ThingReply) {
    this.id = reply.id;
    this.name = reply.name;
    this.leds = reply.leds ?? '';
    this.place = reply.place;
  }

  prepareData() {
    return { name: this.name, leds: this.leds, place: this.place };
  }
}

class ThingList {
  readonly things: Thing[];

  constructor(body: { elements: ThingReply[] }) {
    this.things = body.elements.map(reply => new Thing(reply));
  }
}

@Injectable({ providedIn: 'root' })
class ThingDatasource extends RestDatasource<ThingList> {
  protected readonly resourcePath = 'things';
  protected readonly objectType = ThingList;
}

describe('A copy to edit', () => {
  const things = 'https://cloud.example/api/sites/s/things';
  let http: HttpTestingController;
  let datasource: ThingDatasource;
  let shown: Thing[];
  const following = { unsubscribe: () => {} };

  const answerList = (...elements: ThingReply[]) => http.expectOne({ method: 'GET', url: things }).flush({ elements });
  const sentBody = () => http.expectOne({ method: 'PUT', url: `${things}/a` });

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    vi.spyOn(TestBed.inject(ConfigService), 'getRestApiUrl').mockReturnValue(of('https://cloud.example'));
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(EntitySubscriberService).setSelected({ id: 's' });
    datasource = TestBed.inject(ThingDatasource);
    const subscription = datasource.getPeriodicallyNonNull().subscribe(list => (shown = list.things));
    following.unsubscribe = () => subscription.unsubscribe();
    vi.advanceTimersByTime(0);
    answerList({ id: 'a', name: 'Old', leds: 'on', status: 'up' }, { id: 'b', name: 'Other' });
  });

  afterEach(() => {
    following.unsubscribe();
    vi.useRealTimers();
    http.verify();
  });

  it("merges the user's changes into the current server record, and shows them when the response arrives", () => {
    const copy = copyToEdit(copyToEdit(shown[0]));
    copy.name = 'Mine';
    datasource.update(copy).subscribe();
    copy.leds = 'typed later';
    answerList(
      { id: 'a', name: 'Old', leds: 'theirs', place: 'given by them', status: 'up' },
      { id: 'b', name: 'Other' },
    );
    const put = sentBody();
    expect([put.request.body, shown[0].name]).toEqual([
      { name: 'Mine', leds: 'theirs', place: 'given by them' },
      'Old',
    ]);
    put.flush({ id: 'a', name: 'Mine', leds: 'theirs' });
    expect(shown.map(({ name, leds }) => [name, leds])).toEqual([
      ['Mine', 'theirs'],
      ['Other', ''],
    ]);
    datasource.update(copy).subscribe();
    answerList({ id: 'a', name: 'Mine', leds: 'theirs' });
    expect(sentBody().request.body).toEqual({ name: 'Mine', leds: 'typed later' });
  });

  it('waits for the previous save, and also saves a value that was changed back', () => {
    const [first, second] = [copyToEdit(shown[0]), copyToEdit(shown[0])];
    first.name = 'Mine';
    second.leds = 'off';
    datasource.update(first).subscribe();
    datasource.update(second).subscribe();
    first.name = 'Old';
    datasource.update(first).subscribe();
    let stored = { id: 'a', name: 'Old', leds: 'on' };
    for (const [name, leds] of [
      ['Mine', 'on'],
      ['Mine', 'off'],
      ['Old', 'off'],
    ]) {
      answerList(stored);
      const put = sentBody();
      expect(put.request.body).toEqual({ name, leds });
      put.flush((stored = { id: 'a', name, leds }));
    }
  });

  it('reads the current record first, and falls back to the cached one only if that fails', () => {
    const copy = copyToEdit(shown[0]);
    copy.name = 'Mine';
    datasource.suspendPeriodical();
    const save = () => {
      const outcome = { isSaved: false, hasFailed: false };
      datasource
        .update(copy)
        .subscribe({ next: () => (outcome.isSaved = true), error: () => (outcome.hasFailed = true) });
      vi.advanceTimersByTime(19_000);
      http.expectNone({ method: 'PUT' });
      http.expectOne({ method: 'GET', url: things }).flush('', { status: 503, statusText: 'Busy' });
      return outcome;
    };
    const known = save();
    const put = sentBody();
    expect(put.request.body).toEqual({ name: 'Mine', leds: 'on' });
    expect(put.request.context.get(REQUEST_TIMEOUT), 'short time-out after a failed read').toBeLessThan(10_000);
    put.flush({});
    expect(known.isSaved).toBe(true);
    RestDatasource.resetAllCachedData();
    copy.leds = 'off';
    expect(save()).toEqual({ isSaved: false, hasFailed: true });
  });

  it.each([
    ['is in the record, beside those of others', { name: 'Mine', leds: 'theirs' }, ['saved', 'Mine']],
    ['is not in the record', { name: 'Old', leds: 'theirs' }, ['failed']],
    ['was removed with the record', undefined, ['failed']],
  ])('after a lost response: checks the result if the change %s', (_, stored, result) => {
    const copy = copyToEdit(shown[0]);
    copy.name = 'Mine';
    const told: string[] = [];
    datasource
      .update(copy)
      .subscribe({ next: () => told.push('saved', shown[0].name), error: () => told.push('failed') });
    answerList({ id: 'a', name: 'Old', leds: 'on' });
    sentBody().flush(null, { status: 500, statusText: 'Server Error' });
    answerList(...(stored ? [{ id: 'a', ...stored }] : []));
    expect(told).toEqual(result);
  });

  it('reports that the changed record has been removed', () => {
    const issues: string[] = [];
    TestBed.inject(ConnectivityIssueService)
      .getConnectivityIssueObservable()
      .subscribe(issue => issues.push(issue));
    datasource.update(copyToEdit(shown[0])).subscribe({ error: () => issues.push('failed') });
    answerList({ id: 'a', name: 'Old' });
    sentBody().flush('', { status: 404, statusText: 'Not Found' });
    expect(issues).toEqual(['GONE', 'failed']);
  });
});
