import { Injectable } from '@angular/core';
import { EntityContainer } from '@common/backend/entity-container';
import { Sendable } from '@common/backend/rest.datasource';
import { YorbRestDatasource } from '@common/backend/scoped.datasource';
import { readEach } from '@common/core/lists';
import { map, Observable, switchMap } from 'rxjs';

import { InventoryDeviceEntry, InventoryDeviceEntryReply } from './inventory-device-entry';
import { InventoryMetaData, InventoryMetaDataReply } from './inventory-meta-data';

interface InventoryTemplateReply {
  metaData?: InventoryMetaDataReply;
  elements?: InventoryDeviceEntryReply[];
}

export class InventoryTemplateContainer extends EntityContainer<InventoryDeviceEntry, InventoryMetaData> {
  protected initMetaData(body?: InventoryTemplateReply) {
    return new InventoryMetaData(body?.metaData);
  }

  protected initEntities(body?: InventoryTemplateReply) {
    return readEach(body?.elements, entry => new InventoryDeviceEntry(entry, this.metaData));
  }
}

/** The devices of the selected site template. */
@Injectable({ providedIn: 'root' })
export class YorbInventoryTemplateDatasource extends YorbRestDatasource<InventoryTemplateContainer> {
  protected readonly resourcePath = 'inventory';
  protected readonly objectType = InventoryTemplateContainer;
  protected override siteRelated = true;

  typedCreate(entry: Sendable) {
    return this.toEntry(this.create(entry));
  }

  typedUpdate({ config }: InventoryDeviceEntry) {
    return this.toEntry(this.update(config));
  }

  /** Adds the metadata of the inventory, because the response for a single device has no metadata. */
  private toEntry(reply: Observable<InventoryDeviceEntryReply>) {
    return reply.pipe(
      switchMap(entry => this.getOnceRecent().pipe(map(({ metaData }) => new InventoryDeviceEntry(entry, metaData)))),
    );
  }
}
