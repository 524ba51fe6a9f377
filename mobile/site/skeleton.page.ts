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
import type { SkeletonOptions } from './open-at-once';

/** The matrix parameter that marks the URL of a `SkeletonPage` for Ionic. */
const URL_MARK = 'opening';

/** Whether the last URL segment of a route is marked as that of a `SkeletonPage`. */
export const isSkeletonPage = (lastSegment?: UrlSegment) => !!lastSegment && URL_MARK in lastSegment.parameters;

/**
 * Shows a skeleton until the data that a page needs has loaded, then replaces itself with that page. See `openAtOnce`.
 */
@Component({
  selector: 'app-skeleton',
  imports: [PAGE_PARTS],
  template: `
    <header><app-header [headerOptions]="headerOptions" /></header>
    <ion-content><app-pending-state kind="record" [loadState]="loadState()" /></ion-content>
  `,
})
export class SkeletonPage {
  private readonly navController = inject(NavController);
  private readonly submitService = inject(SubmitService);
  private readonly router = inject(Router);
  private readonly screen = injectScreenVisibility();
  private readonly route = inject(ActivatedRoute).snapshot;
  private readonly data = this.route.data as SkeletonOptions;
  private readonly needs = this.data.needs.map(service => inject(service));
  private readonly missing = computed(() => this.needs.filter(({ isKnown }) => !isKnown()));
  private readonly url = this.router.currentNavigation()!.extractedUrl.toString().replace(`;${URL_MARK}=true`, '');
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
    // wait until the navigation to this page has ended
    const canOpen = toObservable(computed(() => !this.missing().length && !this.router.currentNavigation()));
    this.screen.whileVisible(() => canOpen.pipe(first(Boolean)).subscribe(() => void this.openPage()));
  }

  /** Returns the title of the page. A sub-page can have its own title in the `data` of its route. */
  private findTitle() {
    let page = this.route;
    while (page.firstChild) page = page.firstChild;
    const { title } = { ...this.data, ...(page.data as Partial<SkeletonOptions>) };
    return typeof title === 'string' ? title : title(this.route);
  }

  /**
   * Adds a mark to the URL of this page. The real page has the same URL, and Ionic identifies pages by their URL:
   * without the mark, Ionic would show the skeleton again instead of creating the real page. The mark is added only
   * now, after Ionic has looked for the real page in the stack by the URL without the mark.
   */
  private markUrl() {
    const { url } = this.route;
    const last = url[url.length - 1];
    this.route.url = [...url.slice(0, -1), new UrlSegment(last.path, { ...last.parameters, [URL_MARK]: 'true' })];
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
      // leave this page if a guard has denied the real page
      if (!isOpen && this.screen.isVisible && !this.router.currentNavigation())
        void this.submitService.leave(this.home);
    }
  }
}
