import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';
import { readEach } from '@common/core/lists';
import { PoliciesCommonData } from '@common/policies/policies-common-data';
import { map, Observable, tap } from 'rxjs';

import { SiteWiredNetworkDescription } from './site-wired-network-description';

interface PotentialDomainWiredNetworkReply extends NonNullable<
  ConstructorParameters<typeof SiteWiredNetworkDescription>[0]
> {
  kind?: string;
}

interface PotentialDomainWiredNetworksReply {
  mainSiteNetworks?: PotentialDomainWiredNetworkReply[];
  connectedSiteNetworks?: PotentialDomainWiredNetworkReply[];
}

/**
 * For a new domain, set `mainSiteId` and `connectedSiteIds`. To connect another site to an existing domain, set
 * `domainId` and `connectedSiteIds`.
 */
export interface PotentialDomainNetworksRequest {
  domainId?: string;
  mainSiteId?: string;
  connectedSiteIds?: string[];
}

/** A wired network that could become part of a domain, and whether the user has selected it. */
export class PotentialDomainWiredNetwork extends SiteWiredNetworkDescription {
  readonly kind?: string;
  enabled = false;

  constructor(reply: PotentialDomainWiredNetworkReply) {
    super(reply);
    this.kind = reply.kind;
  }
}

export class PotentialDomainWiredNetworks {
  readonly mainSiteNetworks: PotentialDomainWiredNetwork[];
  readonly connectedSiteNetworks: PotentialDomainWiredNetwork[];
  readonly policiesCommonWithWiredNetworks: PoliciesCommonData;

  constructor(reply?: PotentialDomainWiredNetworksReply | null) {
    this.mainSiteNetworks = readEach(reply?.mainSiteNetworks, network => new PotentialDomainWiredNetwork(network));
    this.connectedSiteNetworks = readEach(
      reply?.connectedSiteNetworks,
      network => new PotentialDomainWiredNetwork(network),
    );
    this.policiesCommonWithWiredNetworks = PoliciesCommonData.fromPotentialDomainWiredNetworksApi(reply ?? {});
  }
}

/** Checks which wired networks of several sites can reach each other in a domain. */
@Injectable({ providedIn: 'root' })
export class PotentialDomainNetworksDatasource extends RestDatasource<PotentialDomainWiredNetworks> {
  protected readonly resourcePath = 'potentialDomain/wiredNetworks';
  protected readonly objectType = PotentialDomainWiredNetworks;
  protected override siteRelated = false;

  /** The caller has to tell the user about errors. */
  getPotentialWiredNetworks({
    domainId,
    mainSiteId,
    connectedSiteIds,
  }: PotentialDomainNetworksRequest): Observable<PotentialDomainWiredNetworks> {
    return this.executeAction<PotentialDomainWiredNetworksReply>(
      { prepareData: () => ({ domainId, mainSiteId, connectedSiteIds }) },
      { kind: 'query', processError: () => false },
    ).pipe(
      tap(() => this.emptyCache()),
      map(reply => new PotentialDomainWiredNetworks(reply)),
    );
  }
}
