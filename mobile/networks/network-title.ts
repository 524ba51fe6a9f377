import { inject } from '@angular/core';
import { ActivatedRouteSnapshot } from '@angular/router';
import { NetworkTypeEnum } from '@common/networks/network-type-enum';
import type { WiredNetworkEntity } from '@common/networks/wired-network-entity';
import { WiredNetworkTypeEnum } from '@common/networks/wired-network-type-enum';
import type { WirelessNetwork } from '@common/networks/wireless-network';
import { NetworkService } from '@mobile/site/network.service';
import { SiteInjectorHolder } from '@mobile/site/site-injector-holder';

const NARROW_PX = 380;

const getTitle = (kind: 'main' | 'guest' | 'voice') =>
  `network-overview.title-${kind}-${window.innerWidth < NARROW_PX ? 'short' : 'long'}`;

export function getWiredNetworkTitle({ type }: Pick<WiredNetworkEntity, 'type'>) {
  if (type === WiredNetworkTypeEnum.GUEST) return getTitle('guest');
  return getTitle(type === WiredNetworkTypeEnum.VOICE ? 'voice' : 'main');
}

export const getWirelessNetworkTitle = ({ type }: Pick<WirelessNetwork, 'type'>) =>
  getTitle(type.shown === NetworkTypeEnum.MAIN ? 'main' : 'guest');

/** Returns the title that the header shows until the page of the network has been created. */
export function findNetworkTitle({ params }: ActivatedRouteSnapshot) {
  const networkService = inject(SiteInjectorHolder).injector.get(NetworkService);
  const isMatch = ({ id }: { id?: string }) => id === params['networkId'];
  const wired = networkService.getWiredNetworkList()?.find(isMatch);
  const wireless = networkService.getWirelessNetworkList()?.find(isMatch);
  if (wired) return getWiredNetworkTitle(wired);
  return wireless ? getWirelessNetworkTitle(wireless) : 'networks-list.title';
}
