import { inject } from '@angular/core';
import { ActivatedRouteSnapshot, CanActivateFn, createUrlTreeFromSnapshot, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { isGoingBack } from '@mobile/shell/navigation-outcome';

type IsOpen = (route: ActivatedRouteSnapshot) => boolean;

/**
 * Guard for all steps of a wizard. In a browser, Back can lead into a finished wizard: the guard then redirects to the
 * page where the wizard ended. `end` is that page: a path relative to the route, or a function that is called in an
 * injection context.
 */
export const redirectIfFinished =
  (isOpen: IsOpen, end: string | (() => string)): CanActivateFn =>
  route =>
    !isGoingBack(inject(Router), inject(NavController)) ||
    isOpen(route) ||
    createUrlTreeFromSnapshot(route, [typeof end === 'string' ? end : end()]);

/**
 * Guard for all steps after the first one. If the wizard hasn't begun, for example because a step was opened by its
 * URL, redirects to the first step.
 */
export const redirectIfNotStarted =
  (isOpen: IsOpen): CanActivateFn =>
  route =>
    isOpen(route) || createUrlTreeFromSnapshot(route, ['..']);
