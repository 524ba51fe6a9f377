import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NavigationCancel, NavigationEnd, Router } from '@angular/router';
import { UsersDatasource } from '@common/account/users.datasource';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { SiteDatasource } from '@common/sites/site.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, of, Subject } from 'rxjs';

import { SiteListGuard } from './site-list.guard';

describe('SiteListGuard', () => {
  it.each([
    [new NavigationEnd(1, '/site-list', '/site-list'), undefined],
    [new NavigationCancel(1, '/site-list', ''), 'hotel'],
  ])('deselects the current site only if the site list opens: %s', async (outcome, selectedId) => {
    const events = new Subject<unknown>();
    const sites = { getNbOfSites: () => 2, getFirstSite: () => ({ id: 'hotel' }) };
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: Router, useValue: { events, lastSuccessfulNavigation: () => ({}) } },
        { provide: NavController, useValue: {} },
        { provide: SiteDatasource, useValue: { getOnceRecent: () => of(sites) } },
        { provide: UsersDatasource, useValue: { getOnceRecent: () => of({ user: {} }) } },
      ],
    });
    const selectedSiteService = TestBed.inject(SelectedSiteService);
    selectedSiteService.setSelected({ id: 'hotel' });
    expect(await firstValueFrom(TestBed.inject(SiteListGuard).canActivate())).toBe(true);
    expect(selectedSiteService.getSelectedId()).toBeUndefined();
    events.next(outcome);
    expect(selectedSiteService.getSelectedId()).toBe(selectedId);
  });
});
