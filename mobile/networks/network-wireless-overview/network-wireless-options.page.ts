import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { FormattedText, TEXT_BOLD_CLASS } from '@common/core/formatted-text';
import { BandEnum } from '@common/devices/band-enum';
import { CheckboxBlockComponent } from '@mobile/blocks/fields/checkbox-block.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { WIRELESS_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { NetworkService } from '@mobile/site/network.service';
import { WirelessNetworkService } from '@mobile/site/wireless-network.service';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { NetworkPartPageBase } from '../network-part-page-base';

/** The bands and radio options of a wireless network. Changes go into the copy that the editor saves. */
@Component({
  selector: 'app-network-wireless-options',
  imports: [PAGE_PARTS, CheckboxBlockComponent, FormsModule, ToggleBlockComponent],
  providers: [WIRELESS_NETWORK_EDITOR],
  styleUrl: '../network-editor.scss',
  templateUrl: './network-wireless-options.page.html',
})
export class NetworkWirelessOptionsPage extends NetworkPartPageBase {
  private readonly networkService = inject(NetworkService);
  private readonly service = inject(WirelessNetworkService);

  protected readonly headerOptions = this.service.getSubPageHeader('network-wireless-options.title');
  protected readonly network = this.service.network;
  protected readonly bands = BandEnum;
  protected readonly max6GhzNetworksReachedMessage = this.getMax6GhzNetworksReachedMessage();

  /** A warning if a setting that 6 GHz requires (Wi-Fi 6 or WPA3) is disabled. */
  protected get warning6GHz() {
    if (!this.capabilities.isWifi6ESupported) return '';
    if (!this.network.isHighEfficiency11axEnabled)
      return 'network-wireless-options.wifi6-must-be-enabled-to-use-6ghz-warning';
    return this.network.security.isWpa3Enabled ? '' : 'network-overview.warning-security-wpa3-wifi-6GHz';
  }

  protected get canEnableNetworkOn6GHz() {
    const { isHighEfficiency11axEnabled, security } = this.network;
    return (
      this.capabilities.isWifi6ESupported &&
      security.isWpa3Enabled &&
      isHighEfficiency11axEnabled &&
      !this.max6GhzNetworksReachedMessage
    );
  }

  /** Whether all access points that broadcast the network support the selected bands. */
  protected get isRadioBandMappingCompatible() {
    const { boundAccessPoints, isAvailableOn24GHzRadioBand, isAvailableOn5GHzRadioBand, isAvailableOn6GHzRadioBand } =
      this.network;
    const isOn = new Map([
      [BandEnum.BAND_2_4GHZ, isAvailableOn24GHzRadioBand],
      [BandEnum.BAND_5GHZ, isAvailableOn5GHzRadioBand],
      [BandEnum.BAND_6GHZ, isAvailableOn6GHzRadioBand],
    ]);
    const bands = [...isOn.keys()].filter(band => isOn.get(band));
    return boundAccessPoints.every(
      accessPoint => !accessPoint.isBoundToNetwork || accessPoint.isRadioBandMappingCompatible(bands),
    );
  }

  /** Wi-Fi 6 is required on a network that only uses 6 GHz. */
  protected get isWifi6ToggleDisabled() {
    const { isAvailableOn24GHzRadioBand, isAvailableOn5GHzRadioBand, isHighEfficiency11axEnabled } = this.network;
    return isHighEfficiency11axEnabled && !isAvailableOn24GHzRadioBand && !isAvailableOn5GHzRadioBand;
  }

  /**
   * Whether the checkbox is disabled. The user can't deselect the last band, or select 6 GHz if the network can't use
   * it.
   */
  protected isRadioBandCheckboxDisabled(band: BandEnum) {
    const {
      isAvailableOn24GHzRadioBand: isOn24GHz,
      isAvailableOn5GHzRadioBand: isOn5GHz,
      isAvailableOn6GHzRadioBand: isOn6GHz,
    } = this.network;
    const isUsableOn6GHz = isOn6GHz && this.canEnableNetworkOn6GHz;
    if (band === BandEnum.BAND_2_4GHZ) return isOn24GHz && !isOn5GHz && !isUsableOn6GHz;
    if (band === BandEnum.BAND_5GHZ) return isOn5GHz && !isOn24GHz && !isUsableOn6GHz;
    return isOn6GHz ? !isOn24GHz && !isOn5GHz : !this.canEnableNetworkOn6GHz;
  }

  protected onWifi6ToggleChanged(isOn: boolean) {
    if (!isOn) this.network.isAvailableOn6GHzRadioBand = false;
  }

  private getMax6GhzNetworksReachedMessage(): FormattedText | undefined {
    if (
      this.capabilities.canWirelessNetworkHave6GHz(
        this.service.network,
        this.networkService.getWirelessNetworkList() ?? [],
      )
    )
      return undefined;
    const maxCount = this.capabilities.maxWirelessNetworkAvailableOn6GHzCount;
    return {
      textTemplate: 'network-wireless-options.max-networks-on-6ghz-reached-warning',
      replace: { maxCount: { text: String(maxCount), className: TEXT_BOLD_CLASS } },
    };
  }
}
