import { Injectable, OnDestroy } from '@angular/core';
import { NavigationCancel, NavigationCancellationCode, NavigationEnd, NavigationStart, Router } from '@angular/router';
import { Subscription } from 'rxjs';

export enum NavigationLoadingStateEnum {
  INIT_LOADING = 'INIT_LOADING',
  END = 'ENDED',
  CANCEL = 'CANCEL',
}

export interface NavigationLoadingData {
  id: string;
  /** Translation key of the entity type. */
  type: string;
}

/**
 * Shows that a page is loading if that takes long. The message stays visible for a minimum time, so that it doesn't
 * flash.
 */
@Injectable()
export abstract class NavigationLoadingService implements OnDestroy {
  static readonly LOADING_STATE_DELAY = 2_000;

  loadingData?: NavigationLoadingData;
  status?: NavigationLoadingStateEnum;

  private subscription?: Subscription;
  private timer?: ReturnType<typeof setTimeout>;
  /** Time until which the message has to stay visible; 0 while it is hidden. */
  private earliestHideTime = 0;

  abstract onNavigationShowLoading(): void;
  abstract onNavigationHideLoading(): void;
  abstract onNavigationFailed(): void;

  ngOnDestroy() {
    this.subscription?.unsubscribe();
    clearTimeout(this.timer);
  }

  init(router: Router) {
    this.subscription?.unsubscribe();
    this.subscription = router.events.subscribe(event => {
      if (event instanceof NavigationStart) this.onNavigation(NavigationLoadingStateEnum.INIT_LOADING);
      if (event instanceof NavigationEnd) this.onNavigation(NavigationLoadingStateEnum.END);
      if (event instanceof NavigationCancel && event.code === NavigationCancellationCode.GuardRejected)
        this.onNavigation(NavigationLoadingStateEnum.CANCEL);
    });
  }

  onNavigation(state: NavigationLoadingStateEnum) {
    this.status = state;
    clearTimeout(this.timer);
    if (state === NavigationLoadingStateEnum.INIT_LOADING)
      this.after(NavigationLoadingService.LOADING_STATE_DELAY, () => this.show());
    else if (state === NavigationLoadingStateEnum.END && this.earliestHideTime > Date.now())
      this.after(this.earliestHideTime - Date.now(), () => this.hide());
    else this.hide();
  }

  /** Restarts the delay before the message appears. Guards can call this when they make progress. */
  resetLoadingDelay() {
    if (this.status === NavigationLoadingStateEnum.INIT_LOADING) this.onNavigation(this.status);
  }

  setLoadingData(data: NavigationLoadingData) {
    this.loadingData = data;
  }

  private after(delay: number, action: () => void) {
    this.timer = setTimeout(action, delay);
  }

  private show() {
    this.earliestHideTime = Date.now() + NavigationLoadingService.LOADING_STATE_DELAY;
    this.onNavigationShowLoading();
  }

  private hide() {
    this.earliestHideTime = 0;
    this.onNavigationHideLoading();
  }
}
