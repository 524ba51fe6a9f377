import { ApplicationCategoryEnum } from '@common/applications/application-category-enum';
import { ClientDescription } from '@common/clients/client-description';
import { compareByName } from '@common/core/comparators';
import type { NamedRecord } from '@common/core/named-entity';
import { WirelessNetworkDescription } from '@common/networks/network-description';
import { SiteWiredNetworkDescription } from '@common/networks/site-wired-network-description';
import { Schedule, ScheduleReply } from '@common/schedules/schedule';
import { SiteDescription } from '@common/sites/site-description';

import { PolicyCapabilities, PolicyCapabilitiesReply } from './policy-capabilities';

type WiredNetworkReply = ConstructorParameters<typeof SiteWiredNetworkDescription>[0];

export interface PoliciesCommonReply {
  clients?: ConstructorParameters<typeof ClientDescription>[0][];
  networks?: NamedRecord[];
  wiredNetworks?: WiredNetworkReply[];
  schedules?: ScheduleReply[];
  sites?: ConstructorParameters<typeof SiteDescription>[0][];
  blockableApplicationCategories?: string[];
  capabilities?: PolicyCapabilitiesReply;
}

/** What the policies of a list refer to, and what they may refer to. */
export class PoliciesCommonData {
  readonly clients: ClientDescription[];
  readonly wirelessNetworks: WirelessNetworkDescription[];
  readonly wiredNetworks: SiteWiredNetworkDescription[];
  readonly schedules: Schedule[];
  readonly sites: SiteDescription[];
  readonly blockableApplicationCategories: ApplicationCategoryEnum[];
  readonly capabilities: PolicyCapabilities;

  constructor(reply: PoliciesCommonReply = {}) {
    this.clients = (reply.clients ?? []).map(client => new ClientDescription(client));
    this.wirelessNetworks = (reply.networks ?? []).map(network => new WirelessNetworkDescription(network)).sort(compareByName);
    this.wiredNetworks = (reply.wiredNetworks ?? []).map(network => new SiteWiredNetworkDescription(network)).sort(compareByName);
    this.schedules = (reply.schedules ?? []).map(schedule => new Schedule({ schedule }));
    this.sites = (reply.sites ?? []).map(site => new SiteDescription(site));
    this.blockableApplicationCategories = (reply.blockableApplicationCategories ?? []).flatMap(category => ApplicationCategoryEnum.fromApiId(category) ?? []);
    this.capabilities = new PolicyCapabilities(reply.capabilities);
  }

  /** For two sites that are about to be joined: they have nothing but their wired networks in common. */
  static fromPotentialDomainWiredNetworksApi({ mainSiteNetworks, connectedSiteNetworks }: { mainSiteNetworks?: WiredNetworkReply[]; connectedSiteNetworks?: WiredNetworkReply[] }) {
    return new PoliciesCommonData({ wiredNetworks: mainSiteNetworks && connectedSiteNetworks ? [...mainSiteNetworks, ...connectedSiteNetworks] : [] });
  }
}
