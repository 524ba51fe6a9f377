import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, input, OnInit } from '@angular/core';
import { ApplicationCategoryEnum } from '@common/applications/application-category-enum';
import { ApplicationContainerService } from '@common/applications/application-container.service';
import { ClientTrafficUsage, StatsDatasource, usageIn } from '@common/applications/stats.datasource';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { LongListComponent } from '@mobile/blocks/long-list.component';
import { PendingStateComponent } from '@mobile/blocks/pending-state.component';
import { injectScreenVisibility, LoadState } from '@mobile/shell/screen-visibility';
import { TranslatePipe } from '@ngx-translate/core';

const SUMMARY_SIZE = 5;

/** The clients that have used a category, sorted by traffic. */
@Component({
  selector: 'app-client-usage-list',
  imports: [LongListComponent, NgTemplateOutlet, PendingStateComponent, TranslatePipe],
  templateUrl: './client-usage-list.component.html',
  styleUrl: './client-usage-list.component.scss',
})
export class ClientUsageListComponent implements OnInit {
  private readonly screen = injectScreenVisibility();
  private readonly statsDatasource = inject(StatsDatasource);
  private readonly navController = inject(NavController);
  private readonly siteId = inject(SelectedSiteService).getSelectedId() ?? '';

  readonly applicationCategory = input.required<ApplicationCategoryEnum>();
  /** The name of a network, or `ALL_NETWORKS_FILTER`. */
  readonly networkId = input<string>(ApplicationContainerService.ALL_NETWORKS_FILTER);
  /** Shows only the first few clients, with a link to the full list. */
  readonly isSummary = input(false);

  protected clientUsage?: ClientTrafficUsage[];
  protected totalNbClientsWithUsage = 0;
  protected loadState?: LoadState;

  ngOnInit() {
    const options = usageIn(this.networkId(), String(this.applicationCategory().getId()));
    this.loadState = this.screen.read(
      this.statsDatasource,
      record => this.showUsage(record.getAsClientTrafficUsage()),
      options,
    );
  }

  protected open({ clientId }: ClientTrafficUsage) {
    void this.navController.navigateForward(sitePath(this.siteId, 'clients', 'client-overview', clientId));
  }

  protected showAll() {
    const state = { networkId: this.networkId(), applicationCategory: this.applicationCategory() };
    void this.navController.navigateForward(sitePath(this.siteId, 'applications', 'client-traffic-usage'), { state });
  }

  private showUsage(usage: ClientTrafficUsage[]) {
    usage.sort((a, b) => b.compareTo(a));
    this.totalNbClientsWithUsage = usage.length;
    this.clientUsage = this.isSummary() ? usage.slice(0, SUMMARY_SIZE) : usage;
  }
}
