import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import {
  defer,
  filter,
  ignoreElements,
  map,
  Observable,
  Subject,
  switchMap,
  take,
  tap,
  throwIfEmpty,
  timeout,
} from 'rxjs';

import { HttpConstants } from '@common/backend/http-constants';
import { SecurityService } from '@common/backend/security.service';
import { AuthorizationCallbackDetails } from '@common/backend/sign-in';
import { PhoneBrowser } from '@mobile/native/phone-browser';

import { PlatformService } from './platform.service';

/** Signs in through a hidden browser on a phone, and redirects the user after a response with status 401 or 403. */
@Injectable({ providedIn: 'root' })
export class MobileSecurityService extends SecurityService {
  private readonly navController = inject(NavController);
  private readonly platformService = inject(PlatformService);
  private readonly phoneBrowser = inject(PhoneBrowser);

  override handleOidcCallback(url: string): Observable<AuthorizationCallbackDetails> {
    if (this.platformService.isMobileOnBrowser) return super.handleOidcCallback(url);
    return this.phoneBrowser.openHidden(url).pipe(
      // without its parameters, which contain the authorisation code
      tap(address => this.logger.debug(`Signing in: ${address.split(/[?#]/)[0]}`)),
      filter(address => address.includes('?code=')),
      take(1),
      timeout(HttpConstants.REQUEST_TIMEOUT_MS),
      throwIfEmpty(() => new Error('Authorization code not found in callback URL')),
      map(address => this.extractOidcAuthFlowCallbackDetails(address)),
    );
  }

  /** Signs out and opens the login page. Does nothing if a sign-out is already in progress. */
  protected override handleUnauthorizedError(): Observable<never> {
    const end = new Subject<never>();
    // subscribe here, not in the caller: the sign-out cancels the caller's request, and the login page must still open
    this.signOut()
      .pipe(
        switchMap(() => this.navController.navigateRoot('/login')),
        ignoreElements(),
      )
      .subscribe(end);
    return end;
  }

  protected override handleForbiddenError(): Observable<never> {
    return defer(() => this.navController.navigateRoot('/')).pipe(ignoreElements());
  }
}
