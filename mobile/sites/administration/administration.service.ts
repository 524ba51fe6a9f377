import { inject, Injectable } from '@angular/core';
import { SecurityService } from '@common/backend/security.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { SiteAdministration } from '@common/sites/site-administration';

/** Passes the record of the administration page to the pages that open from it. */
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

  /** Identifies the current user and site, so that a record is never returned for another user or another site. */
  private get owner() {
    return `${this.securityService.getCurrentUser()} ${this.selectedSiteService.getSelectedId()}`;
  }
}
