import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { BandwidthLimitModeEnum } from '@common/networks/bandwidth-limit-mode-enum';
import { BandwidthUsageEnum } from '@common/networks/bandwidth-usage-enum';
import { RadioGroupBlockComponent, RadioItem } from '@mobile/blocks/fields/radio-group-block.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { WIRELESS_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { WirelessNetworkService } from '@mobile/site/wireless-network.service';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { NetworkPartPageBase } from '../network-part-page-base';
import { BandwidthUsageSlider } from './bandwidth-usage-slider.component';

type Limit =
  | 'perClientDownstreamBandwidthUsageLimit'
  | 'perClientUpstreamBandwidthUsageLimit'
  | 'perNetworkDownstreamBandwidthLimitInMbps'
  | 'perNetworkUpstreamBandwidthLimitInMbps';

const PER_CLIENT: Limit[] = ['perClientDownstreamBandwidthUsageLimit', 'perClientUpstreamBandwidthUsageLimit'];
const PER_NETWORK: Limit[] = ['perNetworkDownstreamBandwidthLimitInMbps', 'perNetworkUpstreamBandwidthLimitInMbps'];

/** The bandwidth limits for the clients of a wireless network. Changes go into the copy that the editor saves. */
@Component({
  selector: 'app-bandwidth-usage',
  imports: [PAGE_PARTS, BandwidthUsageSlider, FormsModule, RadioGroupBlockComponent, ToggleBlockComponent],
  providers: [WIRELESS_NETWORK_EDITOR],
  template: `
    <header id="bandwidth-usage-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="bandwidth-usage-page-content">
      <app-toggle-block
        id="networks-options-bandwidth-limiting-toggle"
        data-testid="networks-options-bandwidth-limiting-toggle"
        label="network-bandwidth-usage.toggle-title"
        descriptiveLabel="network-bandwidth-usage.toggle-description"
        [readonly]="readonly"
        [checked]="network.isBandwidthLimitEnabled"
        (change)="onBandwidthLimitingEnabledChanged($event)"
      />
      @if (network.isBandwidthLimitEnabled) {
        <app-radio-group-block
          label="network-bandwidth-usage.bandwidth-limit-mode-radio-title"
          [boldLabel]="true"
          [radioItems]="bandwidthLimitModeRadioItems"
          [readonly]="readonly"
          [ngModel]="network.bandwidthLimitMode"
          (radioChange)="onBandwidthLimitModeChanged($event)"
        >
          <ng-template>
            @for (limit of limits; track limit) {
              <app-input-slider-bandwidth-usage
                [label]="$first ? 'global-common.download' : 'global-common.upload'"
                [readonly]="readonly"
                [ngModel]="getBandwidthValue(limit)"
                (ngModelChange)="network[limit] = $event"
              />
            }
          </ng-template>
        </app-radio-group-block>
      }
    </ion-content>
  `,
})
export class BandwidthUsagePage extends NetworkPartPageBase {
  private readonly service = inject(WirelessNetworkService);

  protected readonly headerOptions = this.service.getSubPageHeader('network-bandwidth-usage.page-title');
  protected readonly network = this.service.network;
  protected readonly bandwidthLimitModeRadioItems: RadioItem<BandwidthLimitModeEnum>[] = [
    BandwidthLimitModeEnum.PER_CLIENT,
    BandwidthLimitModeEnum.PER_NETWORK,
  ].map(mode => ({
    value: mode,
    id: mode.getId()!,
    label: mode.getStr(),
    descriptiveLabel: mode.getDescription(),
  }));

  protected get limits() {
    return this.network.bandwidthLimitMode === BandwidthLimitModeEnum.PER_CLIENT ? PER_CLIENT : PER_NETWORK;
  }

  /** Returns the value for the slider. A limit that is missing or too high is replaced with the maximum of the site. */
  protected getBandwidthValue(limit: Limit) {
    const max = BandwidthUsageEnum.getMaxConfigurableValue(this.capabilities.maxNetworkOrClientBandwidthLimitInMbps);
    return Math.min(this.network[limit] ?? max, max);
  }

  protected onBandwidthLimitingEnabledChanged(isEnabled: boolean) {
    this.network.isBandwidthLimitEnabled = isEnabled;
    this.setShownLimits();
  }

  protected onBandwidthLimitModeChanged(mode: BandwidthLimitModeEnum) {
    this.network.bandwidthLimitMode = mode;
    this.setShownLimits();
  }

  /**
   * Writes the displayed limits into the network, including defaults that the user hasn't changed. Does nothing if
   * limits are disabled.
   */
  private setShownLimits() {
    if (this.network.isBandwidthLimitEnabled)
      for (const limit of this.limits) this.network[limit] = this.getBandwidthValue(limit);
  }
}
