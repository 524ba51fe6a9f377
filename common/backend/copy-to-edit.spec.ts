import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';

import { ConfigService } from './config.service';
import { ConnectivityIssueService } from './connectivity-issue.service';
import { copyToEdit } from './copy-to-edit';
import { EntitySubscriberService } from './entity-subscriber.service';
import { RestDatasource } from './rest.datasource';

interface ThingReply {
  id: string;
  name: string;
  leds?: string;
  status?: string;
}

class Thing {
  readonly id: string;
  name: string;
  leds: string;

  constructor(reply: ThingReply) {
    this.id = reply.id;
    this.name = reply.name;
    this.leds = reply.leds ?? '';
  }

  prepareData() {
    return { name: this.name, leds: this.leds };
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
    vi.spyOn(TestBed.inject(ConfigService), 'getSettingsParamsAttribute').mockReturnValue(of('https://cloud.example'));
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

  it('is sent as the service holds the record now, with the changes of this person, and shows when the service has it', () => {
    const copy = copyToEdit(copyToEdit(shown[0]));
    copy.name = 'Mine';
    datasource.suspendPeriodical();
    vi.advanceTimersByTime(10_000);
    datasource.update(copy).subscribe();
    copy.leds = 'typed later';
    answerList({ id: 'a', name: 'Old', leds: 'theirs', status: 'up' }, { id: 'b', name: 'Other' });
    const put = sentBody();
    expect([put.request.body, shown[0].name]).toEqual([{ name: 'Mine', leds: 'theirs' }, 'Old']);
    datasource.resumePeriodical();
    put.flush({ id: 'a', name: 'Mine', leds: 'theirs' });
    expect(shown.map(({ name, leds }) => [name, leds])).toEqual([['Mine', 'theirs'], ['Other', '']]);
    datasource.update(copy).subscribe();
    expect(sentBody().request.body).toEqual({ name: 'Mine', leds: 'typed later' });
  });

  it('waits for the save before it, and sees a value that is set back', () => {
    const [first, second] = [copyToEdit(shown[0]), copyToEdit(shown[0])];
    first.name = 'Mine';
    second.leds = 'off';
    datasource.update(first).subscribe();
    datasource.update(second).subscribe();
    first.name = 'Old';
    datasource.update(first).subscribe();
    for (const [name, leds] of [['Mine', 'on'], ['Mine', 'off'], ['Old', 'off']]) {
      const put = sentBody();
      expect(put.request.body).toEqual({ name, leds });
      put.flush({ id: 'a', name, leds });
    }
  });

  it('goes out with what was read last when no reading comes in time, and reads anew after something else was written', () => {
    const copy = copyToEdit(shown[0]);
    copy.name = 'Mine';
    datasource.suspendPeriodical();
    datasource.executeAction({ id: 'a' }, { action: 'turnOn' }).subscribe();
    http.expectOne(`${things}/a?action=turnOn`).flush({});
    datasource.update(copy).subscribe();
    const reading = http.expectOne({ method: 'GET', url: things });
    vi.advanceTimersByTime(3_000);
    expect([reading.cancelled, sentBody().request.body]).toEqual([true, { name: 'Mine', leds: 'on' }]);
  });

  it('tells who has changed what is gone', () => {
    const issues: string[] = [];
    TestBed.inject(ConnectivityIssueService).getConnectivityIssueObservable().subscribe(issue => issues.push(issue));
    datasource.update(copyToEdit(shown[0])).subscribe({ error: () => issues.push('failed') });
    sentBody().flush('', { status: 404, statusText: 'Not Found' });
    expect(issues).toEqual(['GONE', 'failed']);
  });
});
