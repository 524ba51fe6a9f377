import { Component, inject } from '@angular/core';
import { PartialSupportFormatter } from '@common/access/partial-support-formatter';
import { ApiSiteCapability } from '@common/wire/access';
import { WIRED_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { NetworkService } from '@mobile/site/network.service';
import { WiredNetworkService } from '@mobile/site/wired-network.service';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { NetworkAccessControlForm } from '../network-access-control/network-access-control-form';
import { NetworkAccessControlPageBase } from '../network-access-control/network-access-control-page-base';
import { NetworkAccessControlComponent } from '../network-access-control/network-access-control.component';

@Component({
  selector: 'app-wired-network-access-control',
  imports: [PAGE_PARTS, NetworkAccessControlComponent],
  providers: [WIRED_NETWORK_EDITOR],
  template: `
    <header id="network-access-control-page-header">
      <app-header [headerOptions]="headerOptions" [formGroup]="form.group" />
    </header>
    <ion-content id="network-access-control-page-content">
      <app-network-access-control [page]="this" [readonly]="readonly" />
    </ion-content>
  `,
})
export class WiredNetworkAccessControlPage extends NetworkAccessControlPageBase {
  private readonly service = inject(WiredNetworkService);
  private readonly canRestrictWiredNetwork = this.capabilities.canRestrictWiredNetwork(
    this.service.network,
    inject(NetworkService).getWiredNetworkList() ?? [],
  );

  protected readonly headerOptions = {
    ...this.service.getSubPageHeader('network-access-control.title'),
    closeTestId: 'discard-button',
    isSubPage: true,
  };
  override readonly isInternetRequired = !this.hasGateway;
  override readonly disabledReason = this.canRestrictWiredNetwork
    ? ''
    : 'network-access-control.maximum-restricted-wired-network-reached';
  private readonly formatter = new PartialSupportFormatter(this.capabilities, inject(TranslateService));
  readonly accessControlRadioItems = this.getRadioItems('wired', false, !this.canRestrictWiredNetwork);
  readonly form = new NetworkAccessControlForm(this.service.network, this.isInternetRequired, this.hasGateway);

  override get featurePartiallySupportedText() {
    return this.formatter.getPartialSupportText(
      'wired-network-common.banner-description-feature-not-applicable-to',
      ApiSiteCapability.WiredNetworkAcl,
    );
  }

  constructor() {
    super();
    this.start(this.service.network);
  }
}
