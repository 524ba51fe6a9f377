import { Component, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, RouteReuseStrategy, Routes } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { NavController } from '@ionic/angular/nav-controller';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { PopoverController } from '@mobile/shell/popover-controller';
import { provideTranslateService } from '@ngx-translate/core';

import { openAtOnce } from './open-at-once';

@Component({ imports: [IonRouterOutlet], template: '<ion-router-outlet [animated]="false" />' })
class App {}

@Component({ selector: 'app-list', template: '' })
class List {}

const opened: unknown[] = [];

@Component({ selector: 'app-record', template: '<input>' })
class Record {
  constructor() {
    opened.push([inject(Router).url, injectNavigationState(), inject(CapabilitiesService).isVoiceNetworkSupported]);
  }
}

describe('A page that needs the capabilities', () => {
  const capabilities = {
    isKnown: signal(false),
    hasFailed: signal(false),
    isVoiceNetworkSupported: false,
    forceRefresh: vi.fn(() => capabilities.hasFailed.set(false)),
  };
  const permissions = { isKnown: signal(false), hasFailed: signal(false) };
  let isRefused: boolean;
  let navController: NavController;
  let router: Router;
  let host: HTMLElement;

  beforeEach(async () => {
    capabilities.isKnown.set(false);
    permissions.isKnown.set(false);
    capabilities.hasFailed.set(false);
    capabilities.isVoiceNetworkSupported = isRefused = false;
    opened.length = 0;
    const parts: Routes = [
      { path: '', pathMatch: 'full', redirectTo: 'first' },
      { path: 'first', component: Record },
    ];
    const children = [
      { path: '', component: Record },
      { path: 'more', data: { title: 'part' }, component: Record },
      ...openAtOnce({ title: 'parts', needs: [PermissionsService] }, [{ path: 'parts', children: parts }]),
    ];
    const area = [
      { path: 'list', component: List },
      { path: 'home', component: List },
      ...openAtOnce('new', [{ path: 'record', children: [{ path: '', component: Record }] }]),
      ...openAtOnce('stored', [{ path: 'record/:id', canActivate: [() => !isRefused], children }]),
    ];
    TestBed.configureTestingModule({
      providers: [
        provideRouter([{ path: 'site/:siteId', children: area }]),
        provideTranslateService(),
        { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
        { provide: CapabilitiesService, useValue: capabilities },
        { provide: PermissionsService, useValue: permissions },
        { provide: PopoverController, useValue: {} },
      ],
    });
    navController = TestBed.inject(NavController);
    router = TestBed.inject(Router);
    const app = TestBed.createComponent(App);
    host = app.nativeElement as HTMLElement;
    app.autoDetectChanges();
    await forward('/site/1/list');
  });

  const forward = (url: string, state?: object) => navController.navigateForward(url, { state });
  const load = () => {
    capabilities.isVoiceNetworkSupported = true;
    capabilities.isKnown.set(true);
  };
  /** The navigation stack, from bottom to top. */
  const expectPages = (url: string, ...names: string[]) =>
    vi.waitFor(
      () => {
        const pages = [...host.querySelectorAll('.ion-page')].map(({ localName }) => localName);
        expect([router.url, ...pages]).toEqual([url, ...names]);
      },
      { timeout: 10_000 },
    );

  it.each([
    ['/site/1/record', 'new'],
    ['/site/1/record/a/more?tab=2', 'part'],
  ])('shows a skeleton until they have loaded, then replaces it: %s', async (url, title) => {
    await forward(url, { from: 'list' });
    await expectPages(url, 'app-list', 'app-skeleton');
    expect(host.querySelector('app-skeleton header')?.textContent).toContain(title);
    capabilities.hasFailed.set(true);
    await vi.waitFor(() => host.querySelector<HTMLElement>('app-skeleton ion-button')!.click());
    expect(capabilities.forceRefresh).toHaveBeenCalled();
    expect(opened).toEqual([]);
    load();
    await expectPages(url, 'app-list', 'app-record');
    expect(opened).toEqual([[url, { from: 'list' }, true]]);
  });

  it('opens directly if they are loaded, and when the user enters a site, whose guard waits for them', async () => {
    await forward('/site/2/record/a');
    await expectPages('/site/2/record/a', 'app-list', 'app-record');
    load();
    await forward('/site/2/record/b');
    await expectPages('/site/2/record/b', 'app-list', 'app-record', 'app-record');
  });

  it('leaves no skeleton if a guard refuses the page', async () => {
    isRefused = true;
    await forward('/site/1/record/a');
    await expectPages('/site/1/record/a', 'app-list', 'app-skeleton');
    load();
    await expectPages('/site/1/list', 'app-list');
  });

  it('stays closed if the user has gone back meanwhile', async () => {
    await forward('/site/1/record/a');
    await navController.pop();
    load();
    await expectPages('/site/1/list', 'app-list');
    expect(opened).toEqual([]);
  });

  it('opens after the user has come back from a page above its skeleton', async () => {
    load();
    await forward('/site/1/record/a/parts');
    await forward('/site/1/home');
    await vi.waitFor(() => expect(host.querySelector('app-skeleton.ion-page-hidden')).not.toBeNull());
    permissions.isKnown.set(true);
    // the URL that `pop()` opens in a production build; in a test, `pop()` opens another URL
    await navController.navigateBack('/site/1/record/a/parts;opening=true');
    await expectPages('/site/1/record/a/parts/first', 'app-list', 'app-record');
  });

  it('keeps its input if they are loaded again while another page covers it', async () => {
    load();
    await forward('/site/1/record/a');
    host.querySelector('input')!.value = 'typed';
    await forward('/site/1/record/a/more');
    capabilities.isKnown.set(false);
    await navController.pop();
    await expectPages('/site/1/record/a', 'app-list', 'app-record');
    expect(host.querySelector('input')!.value).toBe('typed');
  });
});
