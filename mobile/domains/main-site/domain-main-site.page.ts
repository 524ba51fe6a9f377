import { Component, inject, signal } from '@angular/core';
import { DomainDetails, DomainSite } from '@common/domains/domain-details';
import { DomainDetailsDatasource } from '@common/domains/domain-details.datasource';
import { sitePath } from '@mobile/app/paths';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';

import { PAGE_PARTS } from '../../blocks/page-parts';
import {
  SiteConnectionsHeaderComponent,
  SiteConnectionsTabEnum,
} from '../site-connections/site-connections-header.component';

/** The main site, to which the other sites of the domain are connected. */
@Component({
  selector: 'app-domain-main-site',
  imports: [PAGE_PARTS, SiteConnectionsHeaderComponent, StaticFieldComponent],
  template: `
    <app-site-connections-header [selectedTabId]="tab" />
    <ion-content>
      @if (details()?.getMainSite(); as site) {
        <app-section-separator text="domains.main-site.identification.title" />
        <app-static-field
          label="domains.main-site.identification.label-site"
          [items]="[{ text: site.name, anchorProps: { routerLink: [getSitePath(site)], replacesAllPages: true } }]"
        />
        <app-section-separator text="domains.main-site.connectivity.title" />
        <app-static-field label="domains.main-site.connectivity.label-wan-ip" [text]="site.wanIpAddress.toString()" />
        <app-static-field
          label="domains.main-site.connectivity.label-subnet-mask"
          [text]="site.wanSubnetMask?.getId()?.toString() ?? ''"
        />
        <app-static-field
          label="domains.main-site.connectivity.label-public-ip"
          [text]="site.publicIpAddress?.toString() ?? ''"
        />
      } @else if (!details()) {
        <app-pending-state [loadState]="loadState" />
      }
    </ion-content>
  `,
})
export class DomainMainSitePage {
  private readonly domainDetailsDatasource = inject(DomainDetailsDatasource);

  protected readonly tab = SiteConnectionsTabEnum.MAIN_SITE;
  protected readonly details = signal<DomainDetails | undefined>(undefined);
  protected readonly loadState = injectScreenVisibility().read(this.domainDetailsDatasource, details =>
    this.details.set(details),
  );

  protected getSitePath({ id }: DomainSite) {
    return sitePath(id);
  }
}
