import { EntityBase } from '@common/core/entity-base';

import { DeviceConfigReply } from './device-config';
import { DeviceTypeVariantEnum } from './device-type-variant-enum';
import { InventoryMetaData } from './inventory-meta-data';
import { RadioOnlyDeviceConfig } from './radio-only-device-config';

export interface InventoryDeviceEntryReply extends DeviceConfigReply {
  deviceTypeVariant?: string;
}

/** A device of a site template. It has settings but no status. */
export class InventoryDeviceEntry extends EntityBase {
  readonly config: RadioOnlyDeviceConfig;
  readonly model: DeviceTypeVariantEnum;
  readonly statusInfo?: undefined;

  constructor(
    reply: InventoryDeviceEntryReply,
    readonly metaData: InventoryMetaData,
  ) {
    super();
    this.id = reply.id ?? '';
    this.config = new RadioOnlyDeviceConfig(reply);
    this.model = DeviceTypeVariantEnum.fromApiId(reply.deviceTypeVariant);
  }

  get name() {
    return this.config.name;
  }

  set name(name: string) {
    this.config.name = name;
  }

  get deviceType() {
    return this.model.getMemberItem().deviceType;
  }

  getName() {
    return this.name;
  }

  getDeviceTypeRole() {
    return this.deviceType;
  }

  getDeviceTypeVariant() {
    return this.metaData.availableDeviceTypeVariants.find(({ deviceTypeVariant }) => deviceTypeVariant === this.model);
  }
}
