import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';

import { SiteGraphTopology, SiteGraphTopologyReply } from './site-graph-topology';

export class SiteGraphTopologyRecord {
  private graph?: SiteGraphTopology;

  constructor(private readonly body: SiteGraphTopologyReply | null) {}

  /**
   * Null until the service has determined the topology. Created on first access, because most responses are never
   * displayed.
   */
  get siteGraphTopology(): SiteGraphTopology | null {
    return this.body && (this.graph ??= new SiteGraphTopology(this.body));
  }
}

@Injectable({ providedIn: 'root' })
export class SiteTopologyDatasource extends RestDatasource<SiteGraphTopologyRecord> {
  protected readonly resourcePath = 'graphTopology';
  protected readonly objectType = SiteGraphTopologyRecord;
  protected override readonly isLarge = true;
}
