import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { deepClone } from '@common/core/records';
import type { SharedServiceGroup } from '@common/networks/shared-service';
import { ApiSitePermission } from '@common/wire/access';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { SaveOnLeave } from '@mobile/shell/save-on-leave';
import { injectPermission } from '@mobile/site/inject-permission';
import { WIRED_NETWORK_EDITOR, WIRELESS_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { NetworkService } from '@mobile/site/network.service';
import { WiredNetworkService } from '@mobile/site/wired-network.service';
import { WirelessNetworkService } from '@mobile/site/wireless-network.service';

import { PAGE_PARTS } from '../blocks/page-parts';

/**
 * Shows the services in a network, for example printers, and selects which services of other networks its clients can
 * use. Changes are saved when the user leaves the page, independently of the editor of the network.
 */
@Component({
  selector: 'app-network-shared-services',
  imports: [PAGE_PARTS, ToggleBlockComponent],
  providers: [WIRED_NETWORK_EDITOR, WIRELESS_NETWORK_EDITOR],
  styleUrl: './network-editor.scss',
  template: `
    <header id="network-shared-services-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="network-shared-services-page-content">
      <app-section-separator text="network-shared-services.this-network.title">
        <p class="description-grayed">{{ 'network-shared-services.this-network.description' | translate }}</p>
        @for (group of currentNetworkSharedServices; track group.id) {
          <div class="plain-row">
            <i aria-hidden="true" [class]="group.serviceType?.getIcon()"></i>
            <div>{{ group.formattedName }}</div>
          </div>
        } @empty {
          <p>{{ 'network-shared-services.this-network.none' | translate }}</p>
        }
      </app-section-separator>
      @if (showOtherNetworks()) {
        <app-section-separator text="network-shared-services.other-networks.title">
          <p class="description-grayed">{{ 'network-shared-services.other-networks.description' | translate }}</p>
          @for (group of otherNetworkSharedServices; track group.id) {
            <app-toggle-block
              [label]="group.formattedName"
              [descriptiveLabel]="group.networkName"
              [readonly]="!canUpdate()"
              [checked]="group.isShared"
              (change)="group.isShared = $event"
            />
          } @empty {
            <p>{{ 'network-shared-services.other-networks.none' | translate }}</p>
          }
        </app-section-separator>
      }
    </ion-content>
  `,
})
export class NetworkSharedServicesPage {
  private readonly isSingleNetwork = inject(NetworkService).getWiredNetworkList()?.length === 1;
  private readonly networkBaseService = inject(ActivatedRoute).snapshot.data['isWired']
    ? inject(WiredNetworkService)
    : inject(WirelessNetworkService);
  protected readonly canUpdate = injectPermission(ApiSitePermission.NetworkExecuteUpdateSharedService);

  protected readonly headerOptions = this.networkBaseService.getSubPageHeader('network-shared-services.title');
  protected readonly currentNetworkSharedServices =
    this.networkBaseService.originalNetwork.currentNetworkSharedServices.toSorted((a, b) => a.compareByName(b));
  protected readonly otherNetworkSharedServices = deepClone(
    this.networkBaseService.originalNetwork.otherNetworkSharedServices,
  ).sort((a, b) => a.compareByName(b));
  /**
   * Saves the changes when the user leaves the page. Changes that are still being saved, or could not be saved, are
   * displayed again when the user returns.
   */
  private readonly saveOnLeave = new SaveOnLeave<SharedServiceGroup[]>(
    'network-shared-services.title',
    () => this.save(),
    this.networkBaseService.wiredNetworkId ?? '',
  );

  constructor() {
    for (const group of this.otherNetworkSharedServices)
      group.isShared = this.findUnsaved(group)?.isShared ?? group.isShared;
    const { latest, unsaved } = this.saveOnLeave;
    if (
      latest === unsaved.value &&
      this.networkBaseService.findSwitchedServices(this.otherNetworkSharedServices).length
    )
      this.saveOnLeave.reportUnsaved();
  }

  protected showOtherNetworks() {
    return !this.isSingleNetwork;
  }

  private save() {
    const services = this.otherNetworkSharedServices;
    const stored = this.networkBaseService.findSwitchedServices(services);
    // also sends services that the user has switched back to the stored state: an earlier request may still change them
    const switched = services.filter(group => stored.includes(group) || this.findUnsaved(group));
    if (switched.length)
      this.saveOnLeave.send(switched, this.networkBaseService.updateSharedServices(services, switched));
  }

  private findUnsaved({ id }: SharedServiceGroup) {
    return this.saveOnLeave.latest?.find(group => group.id === id);
  }
}
