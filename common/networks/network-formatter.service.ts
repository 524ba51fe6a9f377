import { inject, Injectable } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { AppLocale } from '@common/core/app-locale';
import { ReplacePipe } from '@common/core/replace.pipe';
import { TranslateService } from '@ngx-translate/core';

import { NetworkTypeEnum } from './network-type-enum';
import { WiredNetworkTypeEnum } from './wired-network-type-enum';

interface FormattedNetwork {
  vlanId?: number | null;
  name?: string;
  isManagement?: boolean;
  type?: WiredNetworkTypeEnum;
}

/** Formats the names of wired networks for display, for example "(VLAN 20) Office". */
@Injectable({ providedIn: 'root' })
export class NetworkFormatterService {
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly translateService = inject(TranslateService);
  private readonly replacePipe = new ReplacePipe();

  /** Returns the name and VLAN of a network, or only its VLAN if the site hides its wired networks. */
  getFormattedWiredNetworkName(network: FormattedNetwork, withType = true, scope: 'site' | 'domain' = 'site'): string {
    const { vlanId, name: networkName } = network;
    if (scope === 'site' && !this.capabilitiesService.shouldShowWiredNetworks) {
      return this.translate('device-details.ethernet-ports.selected-network-vlan-only', { vlanId });
    }
    const name = this.translate('device-details.ethernet-ports.selected-network-vlan', { vlanId, networkName });
    const type = withType ? this.getWiredNetworkType(network) : '';
    return type ? AppLocale.inBrackets(type, { before: name }) : name;
  }

  getWiredNetworkType({ isManagement, type }: FormattedNetwork): string {
    if (!this.capabilitiesService.shouldShowWiredNetworks) return '';
    if (isManagement) return this.translate(NetworkTypeEnum.DEFAULT.getStr());
    return type === WiredNetworkTypeEnum.VOICE || type === WiredNetworkTypeEnum.GUEST
      ? this.translate(type.getStr())
      : '';
  }

  private translate(key: string, replacements: Record<string, unknown> = {}): string {
    return this.replacePipe.transform(this.translateService.instant(key) as string, replacements);
  }
}
