import { Component, inject } from '@angular/core';
import { ApplicationCategoryEnum } from '@common/applications/application-category-enum';
import { ApplicationContainerService } from '@common/applications/application-container.service';
import { NavController } from '@ionic/angular/nav-controller';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { SubmitService } from '@mobile/shell/submit.service';
import { injectSitePath } from '@mobile/site/inject-site-path';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { ClientUsageListComponent } from '../client-usage-list.component';

export interface ClientTrafficUsageNavigationState {
  applicationCategory: ApplicationCategoryEnum;
  networkId: string;
}

/** All clients that have used an application category. */
@Component({
  selector: 'app-client-traffic-usage',
  imports: [PAGE_PARTS, ClientUsageListComponent],
  template: `
    <header id="clients-traffic-usage-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="clients-traffic-usage-page-content" [scrollY]="false">
      @if (category) {
        <div>
          <h2>
            {{ 'clients-traffic-usage.description.before' | translate }}
            <button
              type="button"
              id="clients-traffic-usage-page-content-app-category-btn"
              class="link-text"
              (click)="goBack()"
            >
              {{ category.getStr() | translate }}
            </button>
            {{ 'clients-traffic-usage.description.after' | translate }}
          </h2>
          <app-client-usage-list [applicationCategory]="category" [networkId]="networkId" />
        </div>
      }
    </ion-content>
  `,
  styles: `
    ion-content > div {
      display: flex;
      flex-direction: column;
      height: 100%;
    }
    h2 {
      padding: var(--qv-space-3) var(--qv-space-4);
    }
    button {
      margin-block: calc((1.25em - var(--qv-touch)) / 2);
    }
    app-client-usage-list {
      flex: 1;
      min-height: 0;
    }
  `,
})
export class ClientTrafficUsagePage {
  private readonly navController = inject(NavController);
  private readonly submitService = inject(SubmitService);
  private readonly state = injectNavigationState<ClientTrafficUsageNavigationState>();

  protected readonly headerOptions = {
    headerTitleKey: 'clients-traffic-usage.title',
    backButtonDefaultHref: injectSitePath('applications'),
  };
  /** Undefined if the page was opened by its URL. */
  protected readonly category = this.state.applicationCategory;
  protected readonly networkId = this.state.networkId ?? ApplicationContainerService.ALL_NETWORKS_FILTER;

  constructor() {
    if (!this.category) void this.navController.navigateRoot(this.headerOptions.backButtonDefaultHref);
  }

  protected goBack() {
    void this.submitService.leave(this.headerOptions.backButtonDefaultHref);
  }
}
