import { inject, Injectable, Injector } from '@angular/core';
import { ActivatedRouteSnapshot, NavigationEnd, Router, RouterStateSnapshot } from '@angular/router';
import { Logger } from '@common/core/logger';
import { NavController } from '@ionic/angular/nav-controller';
import { MobileConnectivityService } from '@mobile/shell/mobile-connectivity.service';
import { delay, filter, firstValueFrom, map, race } from 'rxjs';

import { injectStartTimeout } from './start-timeout';

const WELCOME = '/welcome';
const RENDER_MS = 250;

/** Checks once per start whether the server still supports this version of the application. */
@Injectable({ providedIn: 'root' })
export class SoftwareCompatibilityGuard {
  private readonly connectivityService = inject(MobileConnectivityService);
  private readonly navController = inject(NavController);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private readonly logger = inject(Logger);
  private readonly startTimeout = injectStartTimeout();

  private previousRoute?: string;
  private verdict = Promise.resolve(true);
  private isSoftwareValid?: boolean;

  async canActivateChild(_route: ActivatedRouteSnapshot, { url }: Pick<RouterStateSnapshot, 'url'>): Promise<boolean> {
    if (url !== this.previousRoute) {
      this.previousRoute = url;
      this.verdict = url === WELCOME ? this.waitForWelcomeScreen().then(() => this.isSupported()) : this.isSupported();
    }
    const verdict = this.verdict.then(isSupported => isSupported || this.denyNavigation());
    // the welcome screen sends no requests, so it opens without waiting for the result of the check
    return url === WELCOME || firstValueFrom(race(verdict, this.startTimeout.pipe(map(() => true))));
  }

  private denyNavigation() {
    void this.navController.navigateRoot('/incompatible-software');
    return false;
  }

  private waitForWelcomeScreen() {
    return firstValueFrom(
      this.router.events.pipe(
        filter(event => event instanceof NavigationEnd),
        delay(RENDER_MS),
      ),
      { defaultValue: undefined },
    );
  }

  private async isSupported(): Promise<boolean> {
    if (this.connectivityService.isOffline()) return true;
    if (this.isSoftwareValid !== undefined) return this.isSoftwareValid;
    try {
      const [{ PortalManagerDatasource }, { MobileDeviceService }] = await Promise.all([
        import('@common/backend/portal-manager.datasource'),
        import('@mobile/shell/mobile-device.service'),
      ]);
      const device = await this.injector.get(MobileDeviceService).createMobileDevice();
      const version = await firstValueFrom(this.injector.get(PortalManagerDatasource).getPortalManagerVersion(device));
      this.logger.debug(`Portal manager API version information: ${JSON.stringify(version)}`);
      this.isSoftwareValid = version.isApiSupported;
      return this.isSoftwareValid ?? false;
    } catch {
      return true;
    }
  }
}
