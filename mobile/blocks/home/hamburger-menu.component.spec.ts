/*
 * Checks when the side menu offers the list of sites, by opening the rendered menu and looking for
 * the item. Each case pairs a cached number of sites with the answer of the data source, which
 * replaces the cached number unless the request fails.
 */
import { TestBed } from '@angular/core/testing';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { GlobalCacheService } from '@common/backend/global-cache.service';
import { SiteList } from '@common/sites/site-list';
import { SiteDatasource } from '@common/sites/site.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { provideTranslateService } from '@ngx-translate/core';
import { Observable, of, throwError } from 'rxjs';

import { HamburgerMenuComponent, HamburgerMenuItemEnum } from './hamburger-menu.component';

describe('HamburgerMenuComponent', () => {
  const sites = (count: number) =>
    of(new SiteList({ elements: Array.from({ length: count }, (_, id) => ({ id: String(id) })) }));

  // In the last case the request fails, so the cached 2 stays and the item is offered, because 2 >
  // 1.
  it.each<[string, number, Observable<SiteList>, boolean]>([
    ['one site', 1, sites(1), false],
    ['more sites than cached', 0, sites(2), true],
    ['fewer sites than cached', 2, sites(1), false],
    ['a failed request', 2, throwError(() => new Error('no')), true],
  ])('offers the site list only if there are several sites: %s', async (_, known, read, isOffered) => {
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        { provide: CapabilitiesService, useValue: {} },
        { provide: NavController, useValue: {} },
        { provide: SiteDatasource, useValue: { getOnceRecent: () => read } },
      ],
    });
    // Must precede the opening event, whose handler reads this number.
    TestBed.inject(GlobalCacheService).set(SiteList.NUMBER_OF_SITES, known);
    const fixture = TestBed.createComponent(HamburgerMenuComponent);
    fixture.detectChanges();
    const element = fixture.nativeElement as HTMLElement;
    // The stubbed answers arrive synchronously, so the next change detection already draws the
    // final number.
    element.querySelector('ion-menu')!.dispatchEvent(new CustomEvent('ionWillOpen'));
    fixture.detectChanges();
    expect(element.querySelector(`#${HamburgerMenuItemEnum.SITE_SELECTION}`) !== null).toBe(isOffered);
  });
});
