import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { SecurityService } from '@common/backend/security.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { SharedServiceGroup } from '@common/networks/shared-service';
import { NetworkService } from '@mobile/site/network.service';
import { WiredNetworkService } from '@mobile/site/wired-network.service';
import { provideTranslateService } from '@ngx-translate/core';
import { Subject } from 'rxjs';

import { NetworkSharedServicesPage } from './network-shared-services.page';

describe('NetworkSharedServicesPage', () => {
  const originalNetwork = {
    currentNetworkSharedServices: [],
    otherNetworkSharedServices: SharedServiceGroup.getGroupedSharedServiceList(
      ['AA', 'BB'].map(macAddress => ({ macAddress, isShared: true })),
    ),
  };
  const requests: { states: boolean[]; switched: string[]; answer: Subject<void> }[] = [];

  function updateSharedServices(services: SharedServiceGroup[], switched: SharedServiceGroup[]) {
    const answer = new Subject<void>();
    requests.push({ states: services.map(({ isShared }) => isShared), switched: switched.map(({ id }) => id), answer });
    return answer;
  }

  beforeEach(() => {
    const { findSwitchedServices } = WiredNetworkService.prototype;
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: ActivatedRoute, useValue: { snapshot: { data: { isWired: true } } } },
        { provide: NetworkService, useValue: { getWiredNetworkList: () => [] } },
        { provide: SecurityService, useValue: { getCurrentUser: () => 'owner' } },
        {
          provide: WiredNetworkService,
          useValue: {
            originalNetwork,
            wiredNetworkId: 'tills',
            getSubPageHeader: () => ({}),
            findSwitchedServices,
            updateSharedServices,
          },
        },
      ],
    });
    TestBed.inject(SelectedSiteService).setSelected({ id: 'hotel' });
  });

  /** Opens the page, optionally changes the first service, and leaves the page. */
  function visit(change?: boolean) {
    const page = TestBed.runInInjectionContext(() => new NetworkSharedServicesPage());
    const [first] = page['otherNetworkSharedServices'];
    const shown = first.isShared;
    if (change !== undefined) first.isShared = change;
    page['saveOnLeave'].run();
    return shown;
  }

  it('shows and sends again changes that are still being saved or failed to save', () => {
    visit();
    expect(requests).toEqual([]);
    visit(false);
    // the user switches the service back while the first change is still being saved
    expect(visit(true)).toBe(false);
    expect(requests.map(({ states, switched }) => [states, switched])).toEqual([
      [[false, true], ['aa']],
      [[true, true], ['aa']],
    ]);
    requests[1].answer.error(new Error('refused'));
    expect(visit(false)).toBe(true);
    requests[2].answer.error(new Error('refused'));
    expect(visit()).toBe(false);
    requests[3].answer.complete();
    expect([visit(), requests.length]).toEqual([true, 4]);
  });
});
