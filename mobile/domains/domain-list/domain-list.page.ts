import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { AppLocale } from '@common/core/app-locale';
import { DomainContainer } from '@common/domains/domain-container';
import { IonContent } from '@ionic/angular/ion-content';
import { MultiSiteHeaderComponent, MultiSiteTabEnum } from '@mobile/blocks/multi-site/multi-site-header.component';
import { MultiSiteListPageBase } from '@mobile/blocks/multi-site/multi-site-list-page-base';
import { SiteListItemComponent } from '@mobile/blocks/multi-site/site-list-item.component';
import { PendingStateComponent } from '@mobile/blocks/pending-state.component';
import { SubBannerComponent } from '@mobile/blocks/sub-banner.component';

@Component({
  selector: 'app-domain-list',
  imports: [
    FormsModule,
    IonContent,
    MultiSiteHeaderComponent,
    PendingStateComponent,
    SiteListItemComponent,
    SubBannerComponent,
  ],
  template: `
    <app-multi-site-header
      [selectedTabId]="selectedTabId"
      [multiSiteCapabilities]="multiSiteCapabilities"
      (menuItemSelected)="onMenuSelected($event)"
    />
    <ion-content>
      @if (isLoading) {
        <app-pending-state [loadState]="loadState" />
      } @else {
        <app-sub-banner
          [label]="selectedFilterLabel"
          selectTitle="site-list.title-sorting"
          [selectItems]="filterList"
          [ngModel]="selectedFilter"
          (valueChange)="onFilterChanged($event)"
        />
        <ul role="list" class="rows">
          @for (domain of multiSiteItems; track domain.id) {
            <li>
              <button type="button" class="link-row" (click)="open(domain.id)">
                <app-site-list-item [rowItem]="domain" />
              </button>
            </li>
          }
        </ul>
      }
    </ion-content>
  `,
})
export class DomainListPage extends MultiSiteListPageBase {
  override readonly selectedTabId = MultiSiteTabEnum.DOMAINS;
  protected readonly loadState = this.screen.watch(this.domainDatasource);

  protected open(id: string) {
    void this.navController.navigateForward(['/domain-list', id]);
  }

  protected initMultiSiteListPeriodical() {
    // when the user returns after deleting a domain, the old rows still contain it, and nothing is cached
    this.isLoading = true;
    return this.domainDatasource.getPeriodicallyNonNull().subscribe(domains => this.show(domains));
  }

  private show(domains: DomainContainer) {
    // the last domain has been deleted: leave this page, because its tab no longer exists
    if (!domains.hasDomains) return void this.navController.navigateRoot('/site-list');
    this.multiSiteCapabilities = { hasMultiSiteView: true, canShowCreateDomain: true, canCloneSite: true };
    this.multiSiteItems = domains.getSortedEntities().map(domain => ({
      id: domain.id,
      name: AppLocale.inBrackets(String(domain.getSiteCount()), { before: domain.getName() }),
      healthScore: domain.healthScore,
      activeAlertsCounters: domain.activeAlertsCounters,
    }));
    this.isLoading = false;
    if (this.multiSiteItems.length > 1) this.sortListWithAppliedFilter();
  }
}
