import { Component, inject, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { NetworkTopologyEnum } from '@common/access/network-topology-enum';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { NavController } from '@ionic/angular/nav-controller';
import { RadioGroupBlockComponent, RadioItem } from '@mobile/blocks/fields/radio-group-block.component';
import { showPopup } from '@mobile/blocks/popups.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { NetworkService } from '@mobile/site/network.service';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * Selects whether a new network is wired or wireless. If the site can't have more networks of one type, the user can't
 * choose, and a tap on that type explains why.
 */
@Component({
  selector: 'app-network-type',
  imports: [FormsModule, RadioGroupBlockComponent, TranslatePipe],
  template: `
    @let isWiredFull = networkService.maxNumberOfWiredNetworksReached;
    @let isWirelessFull = networkService.maxNumberOfWirelessNetworksReached;
    @if (isWiredFull || isWirelessFull) {
      <h2>{{ 'network-overview.title-network-select' | translate }}</h2>
      @for (item of networkTopologyItems; track item.id) {
        @if (item.value === wired ? isWiredFull : isWirelessFull) {
          <button
            type="button"
            class="plain-row"
            [attr.data-testid]="'network-type-full-' + item.id"
            (click)="explain(item.value)"
          >
            <div class="full">{{ item.label | translate }}</div>
            <i aria-hidden="true" class="qv-help-circled"></i>
          </button>
        } @else {
          <div class="plain-row">
            <div class="available">{{ item.label | translate }}</div>
          </div>
        }
      }
    } @else {
      <app-radio-group-block
        label="network-overview.title-network-select"
        [boldLabel]="true"
        [radioItems]="networkTopologyItems"
        [ngModel]="selectedNetworkType()"
        (radioChange)="onNetworkSelectChange($event)"
      />
    }
  `,
  styles: `
    h2 {
      margin: var(--qv-space-3) var(--qv-space-4) var(--qv-space-1);
    }
    .full,
    i {
      color: var(--qv-muted);
    }
    .available {
      font-weight: var(--qv-bold);
    }
  `,
})
export class NetworkTypeComponent {
  private readonly navController = inject(NavController);
  private readonly popoverController = inject(PopoverController);
  private readonly selectedSiteService = inject(SelectedSiteService);
  protected readonly networkService = inject(NetworkService);

  /** The type that the current editor creates. */
  readonly selectedNetworkType = input.required<NetworkTopologyEnum>();
  readonly networkId = input('');

  protected readonly wired = NetworkTopologyEnum.WIRED;
  protected readonly networkTopologyItems: RadioItem<NetworkTopologyEnum>[] = [
    { value: NetworkTopologyEnum.WIRED, id: 'wiredOnly', label: 'network-overview.label-select-wired' },
    { value: NetworkTopologyEnum.WIRELESS, id: 'wirelessOnly', label: 'network-overview.label-select-wireless' },
  ];

  /**
   * Opens the editor for the other type in place of the current editor, so that "Back" still leads to the previous
   * page.
   */
  onNetworkSelectChange(type: NetworkTopologyEnum) {
    const editor =
      type === NetworkTopologyEnum.WIRED
        ? NetworksRoutePathEnum.WIRED_OVERVIEW
        : NetworksRoutePathEnum.WIRELESS_OVERVIEW;
    const path = ['/site', this.selectedSiteService.getSelectedId(), 'network', editor, this.networkId()].filter(
      Boolean,
    );
    void this.navController.navigateForward(path, { animated: false, replaceUrl: true });
  }

  protected explain(type: NetworkTopologyEnum) {
    const message =
      type === NetworkTopologyEnum.WIRED
        ? 'network-overview.max-wired-networks-reached-message'
        : 'network-overview.max-wireless-networks-reached-message';
    void showPopup(this.popoverController, { message, buttonItems: [{ text: 'popup-confirm.button-ok' }] });
  }
}
