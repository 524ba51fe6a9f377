import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { GlobalCapabilitiesService } from '@common/access/global-capabilities.service';
import { SecurityService } from '@common/backend/security.service';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { SiteList } from '@common/sites/site-list';
import { ApiSitePermission } from '@common/wire/access';
import { IonButton } from '@ionic/angular/ion-button';
import { sitePath } from '@mobile/app/paths';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { MultiSiteHeaderComponent } from '@mobile/blocks/multi-site/multi-site-header.component';
import { MultiSiteListPageBase } from '@mobile/blocks/multi-site/multi-site-list-page-base';
import { SiteListItemComponent } from '@mobile/blocks/multi-site/site-list-item.component';
import { SubBannerComponent } from '@mobile/blocks/sub-banner.component';
import { PhoneApp } from '@mobile/native/phone-app';
import { PlatformService } from '@mobile/shell/platform.service';
import { combineLatest, startWith } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';

const LEAVE_APPLICATION_PRIORITY = 10;

@Component({
  selector: 'app-site-list',
  imports: [
    PAGE_PARTS,
    EmptyStateComponent,
    FormsModule,
    IonButton,
    MultiSiteHeaderComponent,
    SiteListItemComponent,
    SubBannerComponent,
  ],
  templateUrl: './site-list.page.html',
})
export class SiteListPage extends MultiSiteListPageBase {
  private readonly globalCapabilitiesService = inject(GlobalCapabilitiesService);
  private readonly platformService = inject(PlatformService);
  private readonly phoneApp = inject(PhoneApp);
  private readonly securityService = inject(SecurityService);
  private readonly logger = inject(Logger);

  protected readonly loadState = this.screen.watch(this.siteDatasource);
  private isConnecting = false;

  /** The user's e-mail address. This is a getter, because a phone that starts offline gets the address later. */
  protected get email() {
    return this.securityService.getCurrentUser();
  }

  setupNewSite() {
    this.navController.navigateForward('/create-site', { replaceUrl: true });
  }

  async connectToSite(siteId: string) {
    if (this.isConnecting) return;
    this.isConnecting = true;
    try {
      // resolves to `false` if the user goes back while the site opens: this isn't an error, so it isn't logged
      await this.navController.navigateForward(sitePath(siteId), { replaceUrl: true });
    } catch (error) {
      this.logger.error(`Failed moving to site ${siteId}: ${describeError(error)}`);
    } finally {
      this.isConnecting = false;
    }
  }

  protected initMultiSiteListPeriodical() {
    const running = this.platformService
      .getPlatform()
      .backButton.subscribeWithPriority(LEAVE_APPLICATION_PRIORITY, () => this.phoneApp.exit());
    // Shows the list without waiting for the capabilities, which only the menu needs.
    const capabilitiesRead = this.globalCapabilitiesService
      .isCapabilitiesInitializedObservable()
      .pipe(startWith(false));
    running.add(
      combineLatest([this.siteDatasource.getPeriodicallyNonNull(), capabilitiesRead]).subscribe(([sites]) =>
        this.show(sites),
      ),
    );
    return running;
  }

  private show(siteList: SiteList) {
    const sites = siteList.getSortedSiteList();
    this.multiSiteCapabilities = {
      hasMultiSiteView: siteList.hasAnyDomain(),
      canShowCreateDomain:
        this.globalCapabilitiesService.isSingleCustomerDomainsSupported &&
        siteList.hasMinimumSitesAvailableToCreateDomain(),
      canCloneSite: sites.some(site => site.hasPermission(ApiSitePermission.SitesExecuteCloneSite)),
    };
    this.multiSiteItems = sites.map(site => ({
      id: site.id,
      name: site.getName(),
      healthScore: site.healthScore,
      healthScoreTrend: site.healthScoreTrend,
      activeAlertsCounters: site.activeAlertsCounters,
    }));
    this.isLoading = false;
    if (sites.length === 1) {
      this.logger.debug(`Only one site (${sites[0].id}) - Launch directly`);
      this.connectToSite(sites[0].id);
    } else {
      this.sortListWithAppliedFilter();
    }
  }
}
