import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ApiSitePermission } from '@common/wire/access';
import { IonContent } from '@ionic/angular/ion-content';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { HeaderComponent } from '@mobile/blocks/header.component';
import { injectPermission } from '@mobile/site/inject-permission';
import { WIRED_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { WiredNetworkService } from '@mobile/site/wired-network.service';

/** How a wired network treats what is sent to many. It is saved with the network. */
@Component({
  selector: 'app-wired-network-options',
  imports: [FormsModule, HeaderComponent, IonContent, ToggleBlockComponent],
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
