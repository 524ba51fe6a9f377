import { Injectable } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';

import { SiteGraphTopology, SiteGraphTopologyReply } from './site-graph-topology';

export class SiteGraphTopologyRecord {
  /** None until the service has found out. */
  readonly siteGraphTopology: SiteGraphTopology | null;

  constructor(body: SiteGraphTopologyReply | null) {
    this.siteGraphTopology = body && new SiteGraphTopology(body);
  }
}

@Injectable({ providedIn: 'root' })
export class SiteTopologyDatasource extends RestDatasource<SiteGraphTopologyRecord> {
  protected readonly resourcePath = 'graphTopology';
  protected readonly objectType = SiteGraphTopologyRecord;
}
