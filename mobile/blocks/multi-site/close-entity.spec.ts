/*
 * Checks what happens to the selection and the page when a site is closed while a navigation is
 * still running. Each case lets that navigation end somewhere else.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { NavigationEnd, Router } from '@angular/router';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { Subject } from 'rxjs';

import { injectCloseEntity } from './close-entity';

describe('Giving up a site', () => {
  // After the name come the final URL, the id selected by then, the id expected afterwards and
  // whether the list opens. `/site/12/home` has the root `/site/12`, which differs from `/site/1`
  // although the text begins alike.
  it.each([
    ['still on the same page', '/site/1/administration/delete-site', '1', undefined, true],
    ['on another page of the site', '/site/1/home', '1', undefined, true],
    ['in another site', '/site/12/home', '12', '12', false],
    ['already on the list', '/site-list', undefined, undefined, false],
  ])('opens the list only if the user is still in that site: %s', async (_, url, selectedId, isSelectedThen, isLed) => {
    const events = new Subject<unknown>();
    const router = { url: '/site/1/administration/delete-site', events, currentNavigation: () => ({}) };
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), { provide: Router, useValue: router }],
    });
    const selectedEntityService = TestBed.inject(SelectedSiteService);
    const closeEntity = TestBed.runInInjectionContext(injectCloseEntity);
    const goToList = vi.fn(() => Promise.resolve());
    // Not awaited yet, because it waits for the navigation to end. It has to be called before the
    // event is sent: a `Subject` doesn't repeat events for late subscribers.
    const closed = closeEntity({ id: '1', selectedEntityService, goToList });
    // ends the navigation that was still in progress when `closeEntity` was called
    router.url = url;
    // Selected before the navigation ends, so that `clearIfSelected` meets the new site 12 and has
    // to leave it selected.
    selectedEntityService.setSelected(selectedId ? { id: selectedId } : undefined);
    events.next(new NavigationEnd(1, url, url));
    await closed;
    expect([selectedEntityService.getSelectedId(), goToList.mock.calls.length > 0]).toEqual([isSelectedThen, isLed]);
  });
});
