import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';

import { SiteGraphTopology, SiteGraphTopologyReply } from './site-graph-topology';

export class SiteGraphTopologyRecord {
  private graph?: SiteGraphTopology;

  constructor(private readonly body: SiteGraphTopologyReply | null) {}

  /** None until the service has found out. Built when first asked for: it is read far more often than it is shown. */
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
