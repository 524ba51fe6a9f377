import { Component, inject, Injectable, OnDestroy, ProviderToken } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { InventoryFormatterService } from '@common/devices/inventory-formatter.service';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { AppUpdateService } from '@mobile/shell/app-update.service';

import { SITE_SERVICES, SiteInjectorHolder } from './site-injector-holder';

/** Keeps the services of the site until its screen is destroyed. */
@Injectable()
class SiteServices implements OnDestroy {
  private readonly site = inject(SiteInjectorHolder).show();

  get<T>(service: ProviderToken<T>): T {
    return this.site.injector.get(service);
  }

  ngOnDestroy() {
    this.site.leave();
  }
}

/**
 * Contains all pages of a site and provides the services that they share. `SiteSelectedGuard` keeps the site's record
 * up to date.
 */
@Component({
  selector: 'app-site',
  imports: [IonRouterOutlet],
  providers: [
    SiteServices,
    ...SITE_SERVICES.map(provide => ({ provide, useFactory: () => inject(SiteServices).get(provide) })),
  ],
  template: '<ion-router-outlet [swipeGesture]="false" />',
})
export class SitePage {
  constructor() {
    // inject the services now: later, `SiteInjectorHolder` may already return the services of another site
    inject(SiteServices);
    inject(InventoryFormatterService).initSiteSubscription().pipe(takeUntilDestroyed()).subscribe();
    inject(AppUpdateService).checkSiteAppUpdate();
  }
}
