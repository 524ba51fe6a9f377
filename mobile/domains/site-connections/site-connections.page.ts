import { Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { SelectedDomainService } from '@common/backend/selected-entities';
import { compareNullsLast, naturalCompare, numericCompare } from '@common/core/comparators';
import { Domain } from '@common/domains/domain';
import { DomainContainer } from '@common/domains/domain-container';
import { ConnectedSite } from '@common/domains/domain-details';
import { DomainDetailsDatasource } from '@common/domains/domain-details.datasource';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { SiteListSortItemEnum } from '@mobile/blocks/multi-site/site-list-sort-item-enum';
import { SubBannerComponent } from '@mobile/blocks/sub-banner.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { NavigationService } from '@mobile/site/navigation.service';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { mayAddSite } from './add-site/may-add-site';
import { SiteConnectionsHeaderComponent, SiteConnectionsTabEnum } from './site-connections-header.component';

const byHealth = (a: ConnectedSite, b: ConnectedSite) =>
  compareNullsLast(a.connection.health.getSortRank(), b.connection.health.getSortRank(), numericCompare);
const byName = (a: ConnectedSite, b: ConnectedSite) => naturalCompare(a.site.name, b.site.name);

/** The sites that are connected to the main site, and the health of their connections. */
@Component({
  selector: 'app-domain-site-connections',
  imports: [
    PAGE_PARTS,
    EmptyStateComponent,
    FormsModule,
    IonSpinner,
    SiteConnectionsHeaderComponent,
    SubBannerComponent,
  ],
  template: `
    @let texts = 'yorb.customers.customer.domains.domain.site-connections';
    <app-site-connections-header id="domain-site-connections-page-header" [selectedTabId]="tab" />
    <ion-content id="domain-site-connections-page-content">
      @if (connections(); as sites) {
        @if (sites.length) {
          <app-sub-banner
            [label]="filterLabel"
            selectTitle="site-list.title-sorting"
            [selectItems]="filterList"
            [ngModel]="selectedFilter"
            (valueChange)="sortBy($event)"
          />
          <ul role="list" class="rows">
            @for (connected of sites; track connected.id) {
              @let connection = connected.connection;
              <li>
                <button type="button" class="link-row" (click)="open(connected)">
                  <div>
                    <div class="text-bold">{{ connected.site.name }}</div>
                    @if (connection.connectionDuration; as duration) {
                      <p class="description-grayed">
                        {{
                          texts + '.text-connection-duration'
                            | translate
                              : {
                                  connectionStatus: connection.state.getStr() | translate,
                                  duration: duration.getFormattedStrEx(true),
                                }
                        }}
                      </p>
                    }
                  </div>
                  <i
                    [class]="connection.health.getIconClassWithColor()"
                    role="img"
                    [attr.aria-label]="connection.health.getStr() | translate"
                  ></i>
                  @if (connection.state.isTransientState()) {
                    <ion-spinner [attr.aria-label]="connection.state.getStr() | translate" />
                  } @else {
                    <i
                      role="img"
                      [attr.aria-label]="connection.state.getStr() | translate"
                      [class]="connection.state.getIcon()"
                    ></i>
                  }
                </button>
              </li>
            }
          </ul>
        } @else {
          <app-empty-state iconClass="qv-cloud" [title]="texts + '.text-empty-list'" />
        }
        @if (canAddSite) {
          <button
            type="button"
            slot="fixed"
            class="add-button"
            data-testid="add-site-connection-button"
            [attr.aria-label]="texts + '.add-site-connection.title' | translate"
            (click)="addSite()"
          >
            <i aria-hidden="true" class="qv-add"></i>
          </button>
        }
      } @else {
        <app-pending-state [loadState]="loadState" />
      }
    </ion-content>
  `,
})
export class DomainSiteConnectionsPage {
  private readonly domainDetailsDatasource = inject(DomainDetailsDatasource);
  private readonly selectedDomainService =
    inject<SelectedDomainService<Domain, DomainContainer>>(SelectedDomainService);
  private readonly navigationService = inject(NavigationService);

  protected readonly tab = SiteConnectionsTabEnum.OVERVIEW;
  protected readonly filterList = SiteListSortItemEnum.members.map(order => ({
    id: String(order.getId()),
    value: order.getStr(),
  }));
  protected readonly connections = signal<ConnectedSite[] | undefined>(undefined);
  protected selectedFilter = String(SiteListSortItemEnum.POOR_HEALTH_SCORE.getId());
  private domains?: DomainContainer;
  private readonly screen = injectScreenVisibility();
  protected readonly loadState = this.screen.watch(this.domainDetailsDatasource);

  constructor() {
    this.screen.whileVisible(() =>
      this.domainDetailsDatasource
        .getDomainSiteConnectionsPeriodical()
        .subscribe(sites => this.connections.set(this.sort(sites))),
    );
    this.screen.whileVisible(() =>
      this.selectedDomainService.getContainerNonNullObservable().subscribe(domains => (this.domains = domains)),
    );
  }

  protected get filterLabel() {
    return SiteListSortItemEnum.fromId(this.selectedFilter).getStr();
  }

  /**
   * Whether the user can connect another site. Checked before the wizard opens: otherwise, the server would refuse the
   * site only at the end of the wizard.
   */
  protected get canAddSite() {
    return mayAddSite(this.selectedDomainService.getSelected(), this.domains);
  }

  protected sortBy(filter: string) {
    this.selectedFilter = filter;
    this.connections.update(sites => sites && this.sort(sites));
  }

  protected open({ id }: ConnectedSite) {
    void this.navigationService.fromDomainNavigateTo('site-connections', id);
  }

  protected addSite() {
    void this.navigationService.fromDomainNavigateTo(
      'site-connections',
      'add-site-connection',
      'domain-connected-site',
    );
  }

  private sort(sites: ConnectedSite[]) {
    return sites.toSorted(SiteListSortItemEnum.fromId(this.selectedFilter).getOrder(byHealth, byName));
  }
}
