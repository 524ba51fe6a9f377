import { ApplicationCategoryEnum } from '@common/applications/application-category-enum';
import { ClientDescription } from '@common/clients/client-description';
import { compareByName } from '@common/core/comparators';
import { readEach } from '@common/core/lists';
import { WirelessNetworkDescription } from '@common/networks/network-description';
import { SiteWiredNetworkDescription } from '@common/networks/site-wired-network-description';
import { Schedule, ScheduleReply } from '@common/schedules/schedule';
import { SiteDescription } from '@common/sites/site-description';

import { PolicyCapabilities, PolicyCapabilitiesReply } from './policy-capabilities';

type RecordOf<Model extends new (record: never) => unknown> = ConstructorParameters<Model>[0];

export interface PoliciesCommonReply {
  clients?: RecordOf<typeof ClientDescription>[];
  networks?: RecordOf<typeof WirelessNetworkDescription>[];
  wiredNetworks?: RecordOf<typeof SiteWiredNetworkDescription>[];
  schedules?: ScheduleReply[];
  sites?: RecordOf<typeof SiteDescription>[];
  blockableApplicationCategories?: string[];
  capabilities?: PolicyCapabilitiesReply;
}

interface PotentialDomainReply {
  mainSiteNetworks?: RecordOf<typeof SiteWiredNetworkDescription>[];
  connectedSiteNetworks?: RecordOf<typeof SiteWiredNetworkDescription>[];
}

/**
 * Data that all policies of a site or domain share: the entities that policies can refer to (such as clients and
 * networks), and the options that the service supports.
 */
export class PoliciesCommonData {
  readonly clients: ClientDescription[];
  readonly wirelessNetworks: WirelessNetworkDescription[];
  readonly wiredNetworks: SiteWiredNetworkDescription[];
  readonly schedules: Schedule[];
  readonly sites: SiteDescription[];
  readonly blockableApplicationCategories: ApplicationCategoryEnum[];
  readonly capabilities: PolicyCapabilities;

  constructor(reply: PoliciesCommonReply = {}) {
    this.clients = readEach(reply.clients, client => new ClientDescription(client));
    this.wirelessNetworks = readEach(reply.networks, network => new WirelessNetworkDescription(network)).sort(
      compareByName,
    );
    this.wiredNetworks = readEach(reply.wiredNetworks, network => new SiteWiredNetworkDescription(network)).sort(
      compareByName,
    );
    this.schedules = readEach(reply.schedules, schedule => new Schedule({ schedule }));
    this.sites = readEach(reply.sites, site => new SiteDescription(site));
    this.blockableApplicationCategories = (reply.blockableApplicationCategories ?? []).flatMap(
      category => ApplicationCategoryEnum.fromApiId(category) ?? [],
    );
    this.capabilities = new PolicyCapabilities(reply.capabilities);
  }

  /** Creates the data for two sites that the user is about to connect. It contains only their wired networks. */
  static fromPotentialDomainWiredNetworksApi({ mainSiteNetworks, connectedSiteNetworks }: PotentialDomainReply) {
    return new PoliciesCommonData({
      wiredNetworks: mainSiteNetworks && connectedSiteNetworks ? [...mainSiteNetworks, ...connectedSiteNetworks] : [],
    });
  }
}
