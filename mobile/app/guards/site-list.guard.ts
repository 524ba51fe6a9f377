import { inject, Injectable } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { UsersDatasource } from '@common/account/users.datasource';
import { SelectedAccountDetailsService } from '@common/account/selected-account-details.service';
import { Logger } from '@common/core/logger';
import { SiteDatasource } from '@common/sites/site.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { hasScreen } from '@mobile/app/paths';
import { firstValueFrom, forkJoin } from 'rxjs';

/** Whoever has exactly one site goes straight into it. */
@Injectable({ providedIn: 'root' })
export class SiteListGuard {
  private readonly siteDatasource = inject(SiteDatasource);
  private readonly usersDatasource = inject(UsersDatasource);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly selectedAccountDetailsService = inject(SelectedAccountDetailsService);
  private readonly navController = inject(NavController);
  private readonly logger = inject(Logger);

  async canActivate(): Promise<boolean> {
    return this.showSiteList().catch(() => true);
  }

  private async showSiteList(): Promise<boolean> {
    const { sites, users } = await firstValueFrom(forkJoin({ sites: this.siteDatasource.getOnceRecent(), users: this.usersDatasource.getOnceRecent() }));
    this.selectedAccountDetailsService.setSelected(users.user);
    const site = sites.getFirstSite();
    if (sites.getNbOfSites() !== 1 || !site || !hasScreen(`/site/${site.id}`)) {
      this.logger.debug(`${sites.getNbOfSites()} site found.`);
      this.selectedSiteService.clearSelected();
      return true;
    }
    this.logger.debug('One site found, moving to home page');
    this.selectedSiteService.setSelected(site);
    this.navController.navigateRoot(['/site', site.id]);
    return false;
  }
}
