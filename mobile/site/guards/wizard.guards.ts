import { inject } from '@angular/core';
import { ActivatedRouteSnapshot, CanActivateFn, createUrlTreeFromSnapshot, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

import { isGoingBack } from '../navigation-outcome';

type IsOpen = (route: ActivatedRouteSnapshot) => boolean;

/**
 * For all steps of a wizard. In a browser, Back leads through the steps of a finished wizard: redirects to the page where the
 * wizard ended. `end` is relative to the route, or a function that is called in an injection context.
 */
export const unlessOver =
  (isOpen: IsOpen, end: string | (() => string)): CanActivateFn =>
  route =>
    !isGoingBack(inject(Router), inject(NavController)) ||
    isOpen(route) ||
    createUrlTreeFromSnapshot(route, [typeof end === 'string' ? end : end()]);

/**
 * For the later steps. If the wizard hasn't begun, for example because a step was opened by its URL, redirects to the
 * first step.
 */
export const onceBegun =
  (isOpen: IsOpen): CanActivateFn =>
  route =>
    isOpen(route) || createUrlTreeFromSnapshot(route, ['..']);
