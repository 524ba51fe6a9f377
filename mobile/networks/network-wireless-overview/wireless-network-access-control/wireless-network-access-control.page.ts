import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { NetworkTypeEnum } from '@common/networks/network-type-enum';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { WIRELESS_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { WirelessNetworkService } from '@mobile/site/wireless-network.service';
import { merge } from 'rxjs';

import { PAGE_PARTS } from '../../../blocks/page-parts';
import { NetworkAccessControlForm } from '../../network-access-control/network-access-control-form';
import { NetworkAccessControlPageBase } from '../../network-access-control/network-access-control-page-base';
import { NetworkAccessControlComponent } from '../../network-access-control/network-access-control.component';

/** The access restrictions of a wireless network, and its allow list of clients. */
@Component({
  selector: 'app-wireless-network-access-control',
  imports: [
    PAGE_PARTS,
    LinkItemBlockComponent,
    NetworkAccessControlComponent,
    ReactiveFormsModule,
    ToggleBlockComponent,
  ],
  providers: [WIRELESS_NETWORK_EDITOR],
  template: `
    <header id="network-access-control-page-header">
      <app-header [headerOptions]="headerOptions" [formGroup]="form.group" />
    </header>
    <ion-content id="network-access-control-page-content">
      <app-network-access-control [page]="this" [readonly]="readonly" />
      @if (network.allowList) {
        <app-section-separator text="network-access-control.allow-clients.title">
          <app-toggle-block
            data-testid="networks-access-control-allowed-list"
            label="network-access-control.allow-clients.label-use-allow-list"
            descriptiveLabel="network-access-control.allow-clients.description-use-allow-list"
            [readonly]="readonly"
            [formControl]="isAllowListEnabled"
          />
          @if (isAllowListEnabled.value) {
            @if (service.originalNetwork.canEditAllowListClient(network)) {
              <app-link-item-block
                label="network-access-control.allow-clients.link-edit-allowed-client-list"
                [anchorProps]="listAnchor"
              />
            } @else {
              <app-warning-row
                iconType="alert"
                text="network-access-control.allow-clients.warning-network-edit-allow-list"
              />
            }
          }
        </app-section-separator>
      }
    </ion-content>
  `,
})
export class WirelessNetworkAccessControlPage extends NetworkAccessControlPageBase {
  protected readonly service = inject(WirelessNetworkService);

  protected readonly headerOptions = {
    ...this.service.getSubPageHeader('network-access-control.title'),
    closeTestId: 'discard-button',
    isSubPage: true,
  };
  protected readonly network = this.service.network;
  protected readonly listAnchor = { routerLink: ['network-allowed-client-list'], relativeTo: inject(ActivatedRoute) };
  readonly accessControlRadioItems = this.getRadioItems('wireless', this.network.type === NetworkTypeEnum.GUEST);
  readonly form = new NetworkAccessControlForm(this.network, this.isInternetRequired, this.hasGateway);
  protected readonly isAllowListEnabled = new FormControl(!!this.network.allowList?.isAllowListEnabled, {
    nonNullable: true,
  });

  constructor() {
    super();
    this.start(this.network);
    this.bindAllowListToggle();
  }

  /**
   * Writes the toggle of the allow list into the network while the rest of the form is valid. While the form is
   * invalid, the network gets back the previous value.
   */
  private bindAllowListToggle() {
    const {
      form: { group },
      isAllowListEnabled,
      network,
    } = this;
    const initial = isAllowListEnabled.value;
    merge(group.valueChanges, isAllowListEnabled.valueChanges)
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        // reads `network.allowList` each time, because the sub-pages can replace the list
        if (network.allowList) network.allowList.isAllowListEnabled = group.valid ? isAllowListEnabled.value : initial;
      });
  }
}
