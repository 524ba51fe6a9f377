import { inject } from '@angular/core';
import { ActivatedRouteSnapshot, CanActivateFn, createUrlTreeFromSnapshot, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

import { isGoingBack } from '../navigation-outcome';

type IsOpen = (route: ActivatedRouteSnapshot) => boolean;

/** For all steps of a wizard. In a browser the way back leads through those of one that has ended: to its end, not into an empty one. */
export const unlessOver =
  (isOpen: IsOpen, end: string): CanActivateFn =>
  route =>
    !isGoingBack(inject(Router), inject(NavController)) || isOpen(route) || createUrlTreeFromSnapshot(route, [end]);

/** For the later steps. One that is opened by its address has nothing to go on with: the wizard begins. */
export const onceBegun =
  (isOpen: IsOpen): CanActivateFn =>
  route =>
    isOpen(route) || createUrlTreeFromSnapshot(route, ['..']);
