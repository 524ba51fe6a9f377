import { Component, computed, inject } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router, UrlSegment } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { SubmitService } from '@mobile/shell/submit.service';
import { injectScreenVisibility, type LoadState } from '@mobile/shell/screen-visibility';
import { first } from 'rxjs';

import { PAGE_PARTS } from '../blocks/page-parts';
import { injectSitePath } from './inject-site-path';
import type { OpeningOptions } from './open-at-once';

/** Matrix parameter of the URL by which Ionic knows an `OpeningPage`. */
const MARK = 'opening';

/** Whether the last URL segment of a route is that of an `OpeningPage`. */
export const isOpeningPage = (lastSegment?: UrlSegment) => !!lastSegment && MARK in lastSegment.parameters;

/** Stands in for a page until what that page needs has been loaded, then opens it in its own place. See `openAtOnce`. */
@Component({
  selector: 'app-opening',
  imports: [PAGE_PARTS],
  template: `
    <header><app-header [headerOptions]="headerOptions" /></header>
    <ion-content><app-pending-state kind="record" [loadState]="loadState()" /></ion-content>
  `,
})
export class OpeningPage {
  private readonly navController = inject(NavController);
  private readonly submitService = inject(SubmitService);
  private readonly router = inject(Router);
  private readonly screen = injectScreenVisibility();
  private readonly route = inject(ActivatedRoute).snapshot;
  private readonly data = this.route.data as OpeningOptions;
  private readonly needs = this.data.needs.map(service => inject(service));
  private readonly missing = computed(() => this.needs.filter(({ isKnown }) => !isKnown()));
  private readonly url = this.router.currentNavigation()!.extractedUrl.toString().replace(`;${MARK}=true`, '');
  private readonly state = injectNavigationState();
  private readonly home = injectSitePath('home');

  protected readonly headerOptions = { headerTitleKey: this.findTitle(), backButtonDefaultHref: this.home };
  protected readonly loadState = computed<LoadState>(() => ({
    hasFailed: this.missing().some(({ hasFailed }) => hasFailed()),
    isPolled: true,
    retry: () => this.missing().forEach(service => service.forceRefresh()),
  }));

  constructor() {
    this.markUrl();
    // the navigation that leads here has to end first
    const canOpen = toObservable(computed(() => !this.missing().length && !this.router.currentNavigation()));
    this.screen.whileVisible(() => canOpen.pipe(first(Boolean)).subscribe(() => void this.openPage()));
  }

  /** A sub-page can have a title of its own, in the `data` of its route. */
  private findTitle() {
    let page = this.route;
    while (page.firstChild) page = page.firstChild;
    const { title } = { ...this.data, ...(page.data as Partial<OpeningOptions>) };
    return typeof title === 'string' ? title : title(this.route);
  }

  /**
   * Ionic shows a page again if its URL comes back, so the real page would never be created. The mark is set only now, not by the
   * route: if the real page is open already, Ionic has found it by its URL.
   */
  private markUrl() {
    const { url } = this.route;
    const last = url[url.length - 1];
    this.route.url = [...url.slice(0, -1), new UrlSegment(last.path, { ...last.parameters, [MARK]: 'true' })];
  }

  private async openPage() {
    let isOpen: boolean | null = false;
    try {
      isOpen = await this.navController.navigateForward(this.url, {
        animated: false,
        replaceUrl: true,
        onSameUrlNavigation: 'reload',
        state: this.state,
      });
    } finally {
      // a guard has refused the page
      if (!isOpen && this.screen.isVisible && !this.router.currentNavigation())
        void this.submitService.leave(this.home);
    }
  }
}
