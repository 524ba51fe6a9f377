/*
 * Runs a sequence of real router navigations and checks after each one how often polling has been
 * started and stopped. The area is mounted twice, at the root and under tabs, with the same mocked
 * service behind both, so the counts are running totals.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { mapToCanActivate, mapToCanDeactivate, provideRouter, Router, Routes } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';

import { SiteInjectorHolder } from '../site-injector-holder';
import { ClientsPollingGuard } from './area-polling.guards';

@Component({ template: '' })
class Page {}

describe('An area of a site', () => {
  it('is polled from the navigation into it until the user has left it', async () => {
    const clients = { startPolling: vi.fn(), stopPolling: vi.fn() };
    let isLetThrough: boolean;
    // The guard reads isLetThrough when it runs, so the loop can make a navigation fail after the
    // area's own guard has already let it pass.
    const refusing = { component: Page, canActivate: [() => isLetThrough] };
    const area: Routes = [
      {
        path: 'clients',
        canActivate: mapToCanActivate([ClientsPollingGuard]),
        canDeactivate: mapToCanDeactivate([ClientsPollingGuard]),
        children: [
          { path: 'list', component: Page },
          { path: 'client', ...refusing },
        ],
      },
    ];

    TestBed.configureTestingModule({
      providers: [
        { provide: SiteInjectorHolder, useValue: { injector: { get: () => clients } } },
        provideRouter([...area, { path: 'tabs', children: area }, { path: 'home', ...refusing }]),
      ],
    });
    const harness = await RouterTestingHarness.create();

    // Columns: URL, whether the navigation succeeds, total starts, total stops. In the first row,
    // the area opens and the refusal closes it again, hence 1 and 1. In the fifth, the count of
    // open routes goes from 1 to 2 and back to 1, so nothing starts or stops.
    for (const [url, mayEnter, started, stopped] of [
      ['/clients/client', false, 1, 1],
      ['/tabs/clients/list', true, 2, 1],
      ['/home', false, 2, 1],
      ['/clients/client', false, 2, 1],
      ['/clients/client', true, 2, 1],
      ['/clients/list', true, 2, 1],
      ['/home', true, 2, 2],
      ['/clients/list', true, 3, 2],
    ] as const) {
      isLetThrough = mayEnter;
      // A rejected navigation must not end the loop; the URL shows whether it succeeded.
      await harness.navigateByUrl(url).catch(() => undefined);
      expect(
        [
          TestBed.inject(Router).url === url,
          clients.startPolling.mock.calls.length,
          clients.stopPolling.mock.calls.length,
        ],
        url,
      ).toEqual([mayEnter, started, stopped]);
    }
  });
});
