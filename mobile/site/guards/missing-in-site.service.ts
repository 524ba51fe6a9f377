import { inject, Injectable } from '@angular/core';
import { GuardResult, Router } from '@angular/router';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';

import { getNavigationOutcome, isGoingBack } from '../navigation-outcome';
import { SiteInjectorHolder } from '../site-injector-holder';

/** The result of a guard if the site has no such entity, or no longer. */
@Injectable({ providedIn: 'root' })
export class MissingInSiteService {
  private readonly siteInjectorHolder = inject(SiteInjectorHolder);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly router = inject(Router);
  private readonly navController = inject(NavController);

  /**
   * When the user goes back to a deleted entity, opens the list of such entities instead: otherwise they could go back
   * no further.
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
