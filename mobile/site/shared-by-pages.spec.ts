import { Component, inject, Injectable, OnDestroy } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRouteSnapshot, provideRouter, Router, RouteReuseStrategy } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { NavController } from '@ionic/angular/nav-controller';

import { sharedByPages } from './shared-by-pages';

const ended: string[] = [];

@Injectable()
class Draft implements OnDestroy {
  id?: string;
  text = '';

  ngOnDestroy() {
    ended.push(`${this.id}:${this.text}`);
  }
}

const EDITOR = sharedByPages(Draft);

@Component({ imports: [IonRouterOutlet], template: '<ion-router-outlet [animated]="false" />' })
class App {}

/** Tabs like those of a site: each first URL segment has its own navigation stack. */
@Component({ imports: [IonRouterOutlet], template: '<ion-router-outlet tabs="true" [animated]="false" />' })
class Tabs {}

@Component({ template: '' })
class List {}

const opened: Draft[] = [];

@Component({ template: '', providers: [EDITOR] })
class First {
  constructor() {
    opened.push(inject(Draft));
  }
}

@Component({ template: '', providers: [EDITOR] })
class Sub extends First {}

const open = (route: ActivatedRouteSnapshot) => {
  const draft = EDITOR.getInjector(route).get(Draft);
  draft.id ??= route.paramMap.get('id') ?? 'new';
  return true;
};
const children = [
  { path: '', component: First },
  { path: 'more', component: Sub },
  { path: 'deep/er', component: Sub },
  { path: 'help', component: List },
];

describe('Services shared by the pages of an editor', () => {
  let navController: NavController;

  beforeEach(async () => {
    ended.length = opened.length = 0;
    const routes = [
      { path: 'list', component: List },
      { path: 'record', canActivate: [open], children },
      { path: 'record/:id', canActivate: [open], children },
      { path: 'wizard', children },
      {
        path: 'tabs',
        component: Tabs,
        children: [
          { path: 'wizard', children },
          { path: 'other', component: List },
        ],
      },
    ];
    TestBed.configureTestingModule({
      providers: [provideRouter(routes), { provide: RouteReuseStrategy, useClass: IonicRouteStrategy }],
    });
    navController = TestBed.inject(NavController);
    const app = TestBed.createComponent(App);
    await forward('/list');
    app.detectChanges();
  });

  const forward = (url: string) => navController.navigateForward(url);
  const back = (url: string) => navController.navigateBack(url);

  it('are the same for all pages, and are destroyed with the last one', async () => {
    await forward('/record/a');
    await forward('/record/a/more');
    await forward('/record/a/deep/er');
    expect([new Set(opened).size, opened[0].id]).toEqual([1, 'a']);
    opened[0].text = 'typed';
    await back('/record/a');
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe('/record/a'), { timeout: 10_000 });
    expect(ended).toEqual([]);
    await back('/list');
    await vi.waitFor(() => expect(ended).toEqual(['a:typed']), { timeout: 10_000 });
  });

  it('are separate for each record, also if one editor is open above another', async () => {
    await forward('/record');
    opened[0].text = 'typed';
    await forward('/record/b');
    expect(opened.map(({ id, text }) => [id, text])).toEqual([
      ['new', 'typed'],
      ['b', ''],
    ]);
    await back('/record');
    await vi.waitFor(() => expect(ended).toEqual(['b:']), { timeout: 10_000 });
    await forward('/record/more');
    expect(opened[2]).toBe(opened[0]);
  });

  it('are new when the record is opened again, even if its former page is still rendered', async () => {
    await forward('/record/a');
    await forward('/record/a/more');
    opened[0].text = 'thrown away';
    await back('/list');
    expect(ended).toEqual([]);
    await forward('/record/a');
    expect([opened[2].id, opened[2].text]).toEqual(['a', '']);
  });

  it('survive a page that does not use them', async () => {
    await forward('/record/a/help');
    await back('/record/a');
    expect(opened[0].id).toBe('a');
    await back('/list');
    await vi.waitFor(() => expect(ended).toEqual(['a:']), { timeout: 10_000 });
  });

  it('work without a guard', async () => {
    await forward('/wizard/more');
    await back('/wizard');
    expect(opened[0]).toBe(opened[1]);
  });

  it('are kept while the user is in another tab', async () => {
    for (const page of ['/tabs/wizard/help', '/tabs/wizard']) await forward(page);
    await navController.navigateRoot('/tabs/other');
    await back('/tabs/wizard');
    await forward('/tabs/wizard/more');
    expect([opened.length, new Set(opened).size]).toEqual([2, 1]);
  });

  it('are destroyed if the navigation to the first page fails', async () => {
    const router = TestBed.inject(Router);
    router.resetConfig([...router.config, { path: 'refused/:id', canActivate: [open, () => false], children }]);
    await forward('/refused/c');
    expect(ended).toEqual(['c:']);
  });
});
