import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import {
  NavigationCancel,
  NavigationCancellationCode,
  NavigationSkipped,
  NavigationStart,
  Router,
  UrlSerializer,
} from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';

type Transition = Parameters<NavController['setDirection']>;

/**
 * Preserves the direction of a navigation (forward, back or root) when a guard redirects to another page. The router
 * then cancels the first navigation, and Ionic resets the direction whenever a navigation is cancelled. Without the
 * direction, `navigateRoot` would keep the previous pages in the stack, and Back would lead to them.
 */
@Injectable()
export class AppNavController extends NavController {
  private nextTransition?: Transition;
  private currentTransition?: Transition;

  constructor() {
    const router = inject(Router);
    super(inject(Platform), inject(Location), inject(UrlSerializer), router);
    // subscribe after Ionic, whose own subscription resets the direction
    router.events.subscribe(event => {
      if (event instanceof NavigationStart)
        [this.currentTransition, this.nextTransition] = [this.nextTransition, undefined];
      if (event instanceof NavigationCancel) this.restore(event.code);
      // the router skips a navigation to the page that is already open, for example if a guard leads back to it
      if (event instanceof NavigationSkipped) this.reset();
    });
  }

  override setDirection(...transition: Transition) {
    super.setDirection(...transition);
    this.nextTransition = transition;
  }

  private restore(code?: NavigationCancellationCode) {
    const isReplaced = code === NavigationCancellationCode.SupersededByNewNavigation;
    const isRedirected = code === NavigationCancellationCode.Redirect && this.currentTransition?.[0] === 'root';
    const transition = isReplaced ? this.nextTransition : isRedirected ? this.currentTransition : undefined;
    if (transition) this.setDirection(...transition);
  }

  /** Discards the direction of a skipped navigation, so that the next navigation doesn't use it. */
  private reset() {
    this.nextTransition = undefined;
    this.consumeTransition();
  }
}
