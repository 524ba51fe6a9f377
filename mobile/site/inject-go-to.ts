import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';

/**
 * Returns a function that opens a page by its path relative to the current page. Create it in a property initialiser of
 * the page class: `protected readonly goTo = injectGoTo();`. Then call, for example, `goTo('..', 'summary')`.
 */
export function injectGoTo() {
  const navController = inject(NavController);
  const relativeTo = inject(ActivatedRoute);
  return (...path: unknown[]) => void navController.navigateForward(path, { relativeTo });
}
