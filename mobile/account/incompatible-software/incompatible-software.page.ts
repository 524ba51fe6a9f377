import { Component, inject } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { IonContent } from '@ionic/angular/ion-content';
import { HeaderComponent, HeaderOptions } from '@mobile/blocks/header.component';
import { PageHeaderComponent } from '@mobile/blocks/page-header.component';
import { AppUpdateService } from '@mobile/shell/app-update.service';
import { ThemingService } from '@mobile/shell/theming.service';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

const ACTIONS = [
  { label: 'site-list.more-actions.account-management', route: '/account-management' },
  { label: 'site-list.more-actions.create-site', route: '/create-site' },
  { label: 'site-list.more-actions.sign-out', route: '/sign-out' },
  { label: 'site-list.more-actions.help', route: '/help/help-and-support' },
];

/** This version is too old: for the service as a whole, or for the site that was chosen. */
@Component({
  selector: 'app-incompatible-software',
  imports: [HeaderComponent, IonContent, PageHeaderComponent, TranslatePipe],
  templateUrl: './incompatible-software.page.html',
  styleUrl: './incompatible-software.page.scss',
})
export class IncompatibleSoftwarePage {
  protected readonly appUpdateService = inject(AppUpdateService);
  private readonly themingService = inject(ThemingService);
  private readonly translateService = inject(TranslateService);
  private readonly isSiteSelected = !!inject(SelectedSiteService).getSelected();

  protected readonly texts = this.isSiteSelected ? 'incompatible-site' : 'incompatible-software';
  protected readonly storeImage = this.appUpdateService.getAppStoreImage();
  protected readonly headerOptions: HeaderOptions = {
    headerTitleKey: 'title.main',
    backButtonDefaultHref: '/site-list',
    moreMenuOptions: {
      canShowOptions: this.isSiteSelected,
      menuItems: ACTIONS.map(({ label, route }, index) => ({ id: String(index), label: this.translateService.instant(label), route })),
    },
  };

  constructor() {
    void this.appUpdateService.performImmediateUpdateAttempt();
  }

  ionViewWillEnter() {
    this.themingService.enableLightTheme();
  }
}
