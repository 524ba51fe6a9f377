import { inject, Injectable } from '@angular/core';
import { SecurityService } from '@common/backend/security.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { SiteAdministration } from '@common/sites/site-administration';

/** What the administration page has read, for the pages that it leads to, and the name that it could not save. */
@Injectable({ providedIn: 'root' })
export class AdministrationService {
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly securityService = inject(SecurityService);
  private administration?: { owner: string; record: SiteAdministration };
  private readonly unsavedNames = new Map<string, string>();

  setAdministration(record: SiteAdministration) {
    this.administration = { owner: this.owner, record };
  }

  getAdministration(): SiteAdministration | undefined {
    return this.administration?.owner === this.owner ? this.administration.record : undefined;
  }

  getUnsavedName(): string | undefined {
    return this.unsavedNames.get(this.owner);
  }

  /** Tells where to put the name if it can't be saved: by then another site may be open. */
  rememberUnsavedName(): (name?: string) => void {
    const { owner } = this;
    return name => {
      if (name === undefined) this.unsavedNames.delete(owner);
      else this.unsavedNames.set(owner, name);
    };
  }

  /** Nobody finds what another person typed, or read of another site. */
  private get owner() {
    return `${this.securityService.getCurrentUser()} ${this.selectedSiteService.getSelectedId()}`;
  }
}
