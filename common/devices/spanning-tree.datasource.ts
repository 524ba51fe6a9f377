import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';

import { SpanningTree, SpanningTreeReply } from './spanning-tree';

export class SpanningTreeRecord extends replyOf(
  'spanningTree',
  (body?: SpanningTreeReply) => new SpanningTree(body ?? {}),
) {}

/** The loop protection of the site. */
@Injectable({ providedIn: 'root' })
export class SpanningTreeDatasource extends RestDatasource<SpanningTreeRecord> {
  protected readonly resourcePath = 'spanningTree';
  protected readonly objectType = SpanningTreeRecord;

  /** Gives the switches their priorities anew, from the base. */
  computeDevicesBridgePriority() {
    return this.executeAction(undefined, { action: 'computeDevicesBridgePriority' });
  }
}
