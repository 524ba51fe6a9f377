import { Component, inject } from '@angular/core';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { AppUpdateService } from '@mobile/shell/app-update.service';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { ThemingService } from '@mobile/shell/theming.service';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';

const ACTIONS = [
  { label: 'site-list.more-actions.account-management', route: '/account-management' },
  { label: 'site-list.more-actions.create-site', route: '/create-site' },
  { label: 'site-list.more-actions.sign-out', route: '/sign-out' },
  { label: 'site-list.more-actions.help', route: '/help/help-and-support' },
];

/** Tells the user that this version of the application is too old for the server or for the chosen site. */
@Component({
  selector: 'app-incompatible-software',
  imports: [PAGE_PARTS],
  templateUrl: './incompatible-software.page.html',
  styleUrl: './incompatible-software.page.scss',
})
export class IncompatibleSoftwarePage {
  protected readonly appUpdateService = inject(AppUpdateService);
  private readonly themingService = inject(ThemingService);
  private readonly translateService = inject(TranslateService);
  /**
   * Whether the page is about a site. Passed in the navigation state, because the site is no longer selected when this
   * page opens.
   */
  private readonly isAboutSite = !!injectNavigationState<{ isAboutSite: boolean }>().isAboutSite;

  protected readonly texts = this.isAboutSite ? 'incompatible-site' : 'incompatible-software';
  protected readonly storeImage = this.appUpdateService.getAppStoreImage();
  protected readonly headerOptions: HeaderOptions = {
    headerTitleKey: 'title.main',
    backButtonDefaultHref: '/site-list',
    moreMenuOptions: {
      canShowOptions: this.isAboutSite,
      menuItems: ACTIONS.map(({ label, route }, index) => ({
        id: String(index),
        label: this.translateService.instant(label),
        route,
      })),
    },
  };

  constructor() {
    void this.appUpdateService.performImmediateUpdateAttempt();
  }

  ionViewWillEnter() {
    this.themingService.enableLightTheme();
  }
}
