import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { NavController } from '@ionic/angular/nav-controller';

import { AppNavController } from './nav-controller';

@Component({ template: '' })
class Page {}

/** A guard that starts another navigation instead of returning a URL. */
const leadAway = () => {
  void inject(NavController).navigateRoot('/list');
  return false;
};
const redirect = () => inject(Router).parseUrl('/list');

describe('The page stack after a guard has redirected', () => {
  it.each([
    ['is cleared by navigateRoot', leadAway, 'navigateForward', 'root'],
    ['is cleared by a redirect if the navigation would have cleared it', redirect, 'navigateRoot', 'root'],
    ['stays after any other redirect', redirect, 'navigateForward', 'forward'],
  ] as const)('%s', async (_, guard, navigate, direction) => {
    TestBed.configureTestingModule({
      providers: [
        provideRouter([
          { path: 'refused', component: Page, canActivate: [guard] },
          { path: '**', component: Page },
        ]),
        { provide: NavController, useClass: AppNavController },
      ],
    });
    const navController = TestBed.inject(NavController);
    await RouterTestingHarness.create('/first');
    navController.consumeTransition();
    await navController[navigate]('/refused');
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe('/list'));
    expect(navController.consumeTransition().direction).toBe(direction);
    // the direction applies to only one navigation
    expect(navController['direction']).toBe('auto');
  });

  it('stays if the guard leads back to the current page', async () => {
    TestBed.configureTestingModule({
      providers: [
        provideRouter([
          { path: 'refused', component: Page, canActivate: [leadAway] },
          { path: '**', component: Page },
        ]),
        { provide: NavController, useClass: AppNavController },
      ],
    });
    const navController = TestBed.inject(NavController);
    await RouterTestingHarness.create('/list');
    navController.consumeTransition();
    await navController.navigateForward('/refused');
    expect(TestBed.inject(Router).url).toBe('/list');
    expect(navController['direction']).toBe('auto');
  });
});
