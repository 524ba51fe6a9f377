import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { ConnectivityService, ConnectivityStatusEnum } from '@common/backend/connectivity.service';
import { HealthCheckDatasource } from '@common/backend/health-check.datasource';
import { SecurityService } from '@common/backend/security.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import { provideTranslateService } from '@ngx-translate/core';
import { first, of } from 'rxjs';

import { ConnectivityTestService } from './connectivity-test.service';

describe('ConnectivityTestService', () => {
  let http: HttpTestingController;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideTranslateService(),
        { provide: InventoryFormatterService, useValue: {} },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(SelectedSiteService).setSelected({ id: '1' });
  });

  it('stops polling a test when its device is removed from the site', () => {
    const seen: unknown[] = [];
    TestBed.inject(ConnectivityTestService)
      .trackTestProgress({ deviceId: 'ap' })
      .subscribe({ next: test => seen.push(test), complete: () => seen.push('end') });
    http.expectOne('/api/sites/1/connectivityTest/ap').flush({}, { status: 404, statusText: 'Not Found' });
    expect(seen).toEqual([undefined, 'end']);
  });

  it('cancels a test when the connection is back if the user left it while offline, without a message', () => {
    const service = TestBed.inject(ConnectivityTestService);
    vi.spyOn(TestBed.inject(HealthCheckDatasource), 'getOnce').mockReturnValue(of(undefined));
    const messages = vi.spyOn(TestBed.inject(ConnectivityIssueService), 'connectivityIssueDetected');
    const connection = TestBed.inject(ConnectivityService).getConnectivityStatus();
    service.trackTestProgress({ deviceId: 'ap' }).pipe(first()).subscribe();
    http
      .expectOne('/api/sites/1/connectivityTest/ap')
      .flush({ elements: [{ id: 'left', deviceId: 'ap', state: 'ping' }] });
    connection.next(ConnectivityStatusEnum.OFFLINE);
    service.cancelTest();
    connection.next(ConnectivityStatusEnum.ONLINE);
    expect(http.expectOne('/api/sites/1/connectivityTest/ap?action=abort').request.body).toEqual({ testId: 'left' });
    expect(messages).not.toHaveBeenCalled();
  });

  it('cancels a test to another address on its own site before starting a new one', () => {
    const started = vi.fn();
    TestBed.inject(ConnectivityTestService).startTest({ deviceId: 'ap' }, 'printer').subscribe(started);
    http
      .expectOne('/api/sites/1/connectivityTest/ap')
      .flush({ elements: [{ id: 'old', deviceId: 'ap', address: 'till', state: 'ping' }] });
    http
      .expectOne(
        ({ url, body }) =>
          url === '/api/sites/1/connectivityTest/ap?action=abort' && (body as { testId: string }).testId === 'old',
      )
      .flush({});
    http
      .expectOne('/api/sites/1/connectivityTest/ap?action=start')
      .flush({ id: 'new', deviceId: 'ap', address: 'printer', state: 'init' });
    expect(started).toHaveBeenCalledWith(expect.objectContaining({ id: 'new' }));

    TestBed.inject(SecurityService).userSignedOut.next();
    const { lastDestinationAddress, deviceDisplay } = TestBed.inject(ConnectivityTestService);
    expect([lastDestinationAddress, deviceDisplay], 'nothing for the next person').toEqual(['', undefined]);
  });
});
