import { sharedByPages } from './shared-by-pages';
import { WiredNetworkService } from './wired-network.service';
import { WirelessNetworkService } from './wireless-network.service';

// Each open editor has its own service: "View network" on the page of a new network opens a second editor above the
// first.

export const WIRED_NETWORK_EDITOR = sharedByPages(WiredNetworkService);
export const WIRELESS_NETWORK_EDITOR = sharedByPages(WirelessNetworkService);
