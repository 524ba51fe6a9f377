import { TestBed } from '@angular/core/testing';
import { defaultTimeZone } from '@common/core/default-time-zone';

import { SelectedSiteService } from './selected-entities';
import { SelectedEntityService } from './selected-entity.service';

describe('SelectedSiteService', () => {
  it.each([
    ['no site is selected', (sites: SelectedSiteService) => sites.clearSelected()],
    ['the user has left the site', (sites: SelectedSiteService) => sites.clear()],
    ['the user has signed out', () => SelectedEntityService.clearAllCachedData()],
  ])("uses the phone's time zone once %s", (_, leave) => {
    const sites = TestBed.inject(SelectedSiteService);
    sites.setSelected({ id: 'a', timezoneIana: 'Asia/Tokyo' });
    expect(defaultTimeZone.value).toBe('Asia/Tokyo');
    leave(sites);
    expect([defaultTimeZone.value, sites.getSelected()]).toEqual([undefined, undefined]);
  });
});
