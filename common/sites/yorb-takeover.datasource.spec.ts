import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ConfigService } from '@common/backend/config.service';
import { of } from 'rxjs';

import { YorbTakeoverDatasource } from './yorb-takeover.datasource';

const GONE = { status: 404, statusText: 'Not Found' };
const lose = (request: TestRequest) => request.flush(null, { status: 500, statusText: 'Server Error' });

describe('answering a takeover request', () => {
  it.each<[string, (request: TestRequest) => void, (request: TestRequest) => void, string]>([
    ['fails if the request was withdrawn', request => request.flush({}, GONE), () => {}, 'failed'],
    ['succeeds after a lost response if the request no longer exists', lose, look => look.flush({}, GONE), 'done'],
    ['fails after a lost response if the request still exists', lose, look => look.flush({ id: '1' }), 'failed'],
  ])('%s', (_, answer, tell, expected) => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    vi.spyOn(TestBed.inject(ConfigService), 'getRestApiUrl').mockReturnValue(of(''));
    const http = TestBed.inject(HttpTestingController);
    let outcome = '';
    TestBed.inject(YorbTakeoverDatasource)
      .acceptMspTakeoverRequest(['1'])
      .subscribe({ next: () => (outcome = 'done'), error: () => (outcome = 'failed') });
    answer(http.expectOne('/api/yorbTakeover?action=acceptYorbTakeoverRequest'));
    http.match('/api/yorbTakeover').forEach(tell);
    expect(outcome).toBe(expected);
  });
});
