import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ApiSitePermission } from '@common/wire/access';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { injectPermission } from '@mobile/site/inject-permission';
import { WIRED_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { WiredNetworkService } from '@mobile/site/wired-network.service';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** The multicast options of a wired network. The editor saves them. */
@Component({
  selector: 'app-wired-network-options',
  imports: [PAGE_PARTS, FormsModule, ToggleBlockComponent],
  providers: [WIRED_NETWORK_EDITOR],
  template: `
    <header><app-header [headerOptions]="headerOptions" /></header>
    <ion-content>
      <app-toggle-block
        label="network-overview.multicast-optimizations.label"
        descriptiveLabel="network-overview.multicast-optimizations.description"
        [readonly]="!canUpdate()"
        [(ngModel)]="network.isIgmpSnoopingEnabled"
      />
    </ion-content>
  `,
})
export class WiredNetworkOptionsPage {
  private readonly service = inject(WiredNetworkService);

  protected readonly canUpdate = injectPermission(ApiSitePermission.NetworkUpdateAll);
  protected readonly headerOptions = this.service.getSubPageHeader('network-overview.link-wired-options.title');
  protected readonly network = this.service.network;
}
