import { inject, Injectable } from '@angular/core';
import { SecurityService } from '@common/backend/security.service';
import { NavController } from '@ionic/angular/nav-controller';
import { MobileConnectivityService } from '@mobile/shell/mobile-connectivity.service';
import { firstValueFrom } from 'rxjs';

/** Redirects signed-in users from the welcome and sign-in screens. */
@Injectable({ providedIn: 'root' })
export class SignedOutGuard {
  private readonly connectivityService = inject(MobileConnectivityService);
  private readonly securityService = inject(SecurityService);
  private readonly navController = inject(NavController);

  async canActivate(): Promise<boolean> {
    if (this.connectivityService.isOffline()) return true;
    if (!(await firstValueFrom(this.securityService.getRefreshToken()))) return true;
    this.navController.navigateRoot('/site-list');
    return false;
  }
}
