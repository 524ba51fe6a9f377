import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';

import { SpanningTree, SpanningTreeReply } from './spanning-tree';

export class SpanningTreeRecord extends replyOf(
  'spanningTree',
  (body?: SpanningTreeReply) => new SpanningTree(body ?? {}),
) {}

/** The spanning tree settings of the site, which protect it from loops. */
@Injectable({ providedIn: 'root' })
export class SpanningTreeDatasource extends RestDatasource<SpanningTreeRecord> {
  protected readonly resourcePath = 'spanningTree';
  protected readonly objectType = SpanningTreeRecord;
  // has no `toModel`, because the model replaces a priority that can't be selected

  /** Recalculates the priorities of the switches from the base priority. */
  computeDevicesBridgePriority() {
    return this.executeAction(undefined, { action: 'computeDevicesBridgePriority' });
  }
}
