import { inject, Injectable } from '@angular/core';
import { SecurityService } from '@common/backend/security.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { SiteAdministration } from '@common/sites/site-administration';

/** What the administration page has read, for the pages that it leads to. */
@Injectable({ providedIn: 'root' })
export class AdministrationService {
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly securityService = inject(SecurityService);
  private administration?: { owner: string; record: SiteAdministration };

  setAdministration(record: SiteAdministration) {
    this.administration = { owner: this.owner, record };
  }

  getAdministration(): SiteAdministration | undefined {
    return this.administration?.owner === this.owner ? this.administration.record : undefined;
  }

  /** Nobody finds what another person has read, or what was read of another site. */
  private get owner() {
    return `${this.securityService.getCurrentUser()} ${this.selectedSiteService.getSelectedId()}`;
  }
}
