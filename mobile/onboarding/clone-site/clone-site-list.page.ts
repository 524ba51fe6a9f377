import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { Site } from '@common/sites/site';
import { SiteDatasource } from '@common/sites/site.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { NavController } from '@ionic/angular/nav-controller';
import { RadioGroupBlockComponent, RadioItem } from '@mobile/blocks/fields/radio-group-block.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { askToCancel } from '../wizard/create-site-content.component';

/** Selects the site to clone. */
@Component({
  selector: 'app-clone-site-list',
  imports: [PAGE_PARTS, FormsModule, RadioGroupBlockComponent],
  template: `
    <header id="clone-site-page-header">
      <app-header [headerOptions]="{ headerTitleKey: 'site-cloning.title', backButtonDefaultHref: '/site-list' }" />
    </header>
    <ion-content id="clone-site-page-content">
      <app-page-header title="site-cloning.description" />
      <app-radio-group-block [radioItems]="radioItems" [(ngModel)]="siteId" />
    </ion-content>
    <footer>
      <app-button-square
        type="primary"
        title="global-common.continue"
        [disabled]="!siteId"
        (buttonClick)="onContinue()"
      />
      <app-button-square title="site-cloning.label-button-cancel" (buttonClick)="cancel()" />
    </footer>
  `,
})
export class CloneSiteListPage {
  private readonly siteDatasource = inject(SiteDatasource);
  private readonly navController = inject(NavController);
  private readonly popoverController = inject(PopoverController);

  protected radioItems: RadioItem<string>[] = [];
  protected siteId = '';
  private sites: Site[] = [];
  private isCancelling = false;

  constructor() {
    injectScreenVisibility().read(this.siteDatasource, list => {
      this.sites = list.getSortedSiteList().filter(site => site.hasPermission(ApiSitePermission.SitesExecuteCloneSite));
      this.radioItems = this.sites.map(site => ({
        id: site.id,
        value: site.id,
        label: site.getName(),
        descriptiveLabel: site.location.getAddress(),
      }));
    });
  }

  protected onContinue() {
    const site = this.sites.find(({ id }) => id === this.siteId);
    if (site)
      void this.navController.navigateForward('/clone-site/site-identification', { replaceUrl: true, state: { site } });
  }

  protected cancel() {
    if (this.isCancelling) return;
    void askToCancel(this.popoverController, 'site-cloning', () => {
      this.isCancelling = true;
      void this.navController.navigateRoot('/site-list').finally(() => (this.isCancelling = false));
    });
  }
}
