import { inject, Injectable } from '@angular/core';
import { ActivatedRouteSnapshot, RouterStateSnapshot } from '@angular/router';
import { PortalManagerDatasource } from '@common/backend/portal-manager.datasource';
import { Logger } from '@common/core/logger';
import { NavController } from '@ionic/angular/nav-controller';
import { MobileConnectivityService } from '@mobile/shell/mobile-connectivity.service';
import { MobileDeviceService } from '@mobile/shell/mobile-device.service';
import { firstValueFrom } from 'rxjs';

/** Asks once a run whether the service still speaks this application's version of the interface. */
@Injectable({ providedIn: 'root' })
export class SoftwareCompatibilityGuard {
  private readonly connectivityService = inject(MobileConnectivityService);
  private readonly mobileDeviceService = inject(MobileDeviceService);
  private readonly portalManagerDatasource = inject(PortalManagerDatasource);
  private readonly navController = inject(NavController);
  private readonly logger = inject(Logger);

  private previousRoute?: string;
  private verdict = Promise.resolve(true);
  private isSoftwareValid?: boolean;

  async canActivateChild(_route: ActivatedRouteSnapshot, { url }: Pick<RouterStateSnapshot, 'url'>): Promise<boolean> {
    if (url !== this.previousRoute) {
      this.previousRoute = url;
      this.verdict = this.isSupported();
    }
    const isSupported = await this.verdict;
    if (!isSupported) this.navController.navigateRoot('/incompatible-software');
    return isSupported;
  }

  private async isSupported(): Promise<boolean> {
    if (this.connectivityService.isOffline()) return true;
    if (this.isSoftwareValid !== undefined) return this.isSoftwareValid;
    try {
      const device = await this.mobileDeviceService.createMobileDevice();
      const version = await firstValueFrom(this.portalManagerDatasource.getPortalManagerVersion(device));
      this.logger.debug(`Portal manager API version information: ${JSON.stringify(version)}`);
      this.isSoftwareValid = version.isApiSupported;
      return this.isSoftwareValid ?? false;
    } catch {
      return true;
    }
  }
}
