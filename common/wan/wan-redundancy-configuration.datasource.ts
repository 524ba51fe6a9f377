import { Injectable } from '@angular/core';
import { replyOf } from '@common/backend/replies';
import { RestDatasource } from '@common/backend/rest.datasource';
import { map } from 'rxjs';

import { WanRedundancyModeEnum } from './wan-redundancy-mode-enum';

interface WanRedundancyConfigurationReply {
  wanRedundancyMode?: string;
}

/** Whether the WANs of the site share the load, or one WAN replaces another that fails. */
export class WanRedundancyConfiguration {
  wanRedundancyMode: WanRedundancyModeEnum;

  constructor(reply?: WanRedundancyConfigurationReply) {
    this.wanRedundancyMode = WanRedundancyModeEnum.fromApiId(reply?.wanRedundancyMode);
  }

  prepareData() {
    return { wanRedundancyMode: this.wanRedundancyMode.getApiId() };
  }
}

export class WanRedundancyConfigurationRecord extends replyOf(
  'wanRedundancyConfiguration',
  (body?: WanRedundancyConfigurationReply) => new WanRedundancyConfiguration(body),
) {
  /** Compares `id` with the ID of the redundancy mode, because the configuration itself has no ID. */
  getEntity(id: string) {
    return this.wanRedundancyConfiguration.wanRedundancyMode.getId() === id
      ? this.wanRedundancyConfiguration
      : undefined;
  }
}

@Injectable({ providedIn: 'root' })
export class WanRedundancyConfigurationDatasource extends RestDatasource<WanRedundancyConfigurationRecord> {
  protected readonly resourcePath = 'wanRedundancyConfiguration';
  protected readonly objectType = WanRedundancyConfigurationRecord;
  protected override readonly toModel = (reply: WanRedundancyConfigurationReply) =>
    new WanRedundancyConfiguration(reply);

  typedUpdate(configuration: WanRedundancyConfiguration) {
    return this.update<WanRedundancyConfigurationReply>(configuration).pipe(map(this.toModel));
  }
}
