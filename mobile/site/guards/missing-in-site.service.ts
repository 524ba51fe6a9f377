import { inject, Injectable } from '@angular/core';
import { GuardResult, Router } from '@angular/router';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { getNavigationOutcome, isGoingBack } from '@mobile/shell/navigation-outcome';

import { SiteInjectorHolder } from '../site-injector-holder';

/** Denies the navigation to an entity that the site doesn't have, or no longer has. */
@Injectable({ providedIn: 'root' })
export class MissingInSiteService {
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly router = inject(Router);
  private readonly navController = inject(NavController);

  /**
   * Denies the navigation. If the user was going back, also opens the list of such entities: otherwise, every further
   * tap on Back would lead to the missing entity again.
   */
  denyNavigation(listPath: string, leave = (siteId: string) => this.goToList(siteId, listPath)): GuardResult {
    if (!isGoingBack(this.router, this.navController)) return this.siteInjectorHolder.denyNavigation();
    const siteId = this.selectedSiteService.getSelectedId() ?? '';
    getNavigationOutcome(this.router).subscribe(() => leave(siteId));
    return false;
  }

  private goToList(siteId: string, listPath: string) {
    void this.navController.navigateBack(sitePath(siteId, ...listPath.split('/')));
  }
}
