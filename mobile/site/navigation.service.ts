import { inject, Injectable } from '@angular/core';
import { SelectedDomainService, SelectedSiteService } from '@common/backend/selected-entities';
import { NavController } from '@ionic/angular/nav-controller';
import { hasScreen } from '@mobile/app/paths';

/** Opens the screen of an entity under the selected site or domain. */
@Injectable({ providedIn: 'root' })
export class NavigationService {
  private readonly navController = inject(NavController);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly selectedDomainService = inject(SelectedDomainService);

  get siteId() {
    return this.selectedSiteService.getSelectedId();
  }

  get domainId() {
    return this.selectedDomainService.getSelectedId();
  }

  navigateToAlerts() {
    if (this.siteId) this.forward('site', this.siteId, 'alerts-list');
    else if (this.domainId) this.forward('domain-list', this.domainId, 'alerts-list');
  }

  navigateToAlertDetails(alertId: string) {
    if (this.siteId) this.forward('site', this.siteId, 'alert-details', alertId);
  }

  /** The router encodes each segment. */
  private forward(...segments: string[]) {
    if (hasScreen(segments.map(encodeURIComponent).join('/'))) void this.navController.navigateForward(['/', ...segments]);
  }
}
