import { DeviceFamilyEnum } from './device-family-enum';
import { DeviceModelEnum } from './device-model-enum';
import { DeviceTypeVariantEnum } from './device-type-variant-enum';

interface AvailableDeviceTypeVariantReply {
  deviceTypeVariant?: string;
  compatibleDeviceModels?: string[];
}

export interface InventoryMetaDataReply {
  maxLengthOfDeviceTemplateNames?: number;
  availableDeviceTypeVariants?: AvailableDeviceTypeVariantReply[];
}

/** A kind of device that a site template may hold, with the models that can take its place on a site. */
export class AvailableDeviceTypeVariant {
  readonly deviceTypeVariant: DeviceTypeVariantEnum;
  readonly compatibleDeviceModels: DeviceModelEnum[];

  constructor(reply: AvailableDeviceTypeVariantReply) {
    this.deviceTypeVariant = DeviceTypeVariantEnum.fromApiId(reply.deviceTypeVariant);
    this.compatibleDeviceModels = (reply.compatibleDeviceModels ?? [])
      .map(model => DeviceModelEnum.fromApiId(model))
      .filter(model => model !== DeviceModelEnum.UNKNOWN);
  }
}

interface TemplateDevice {
  model: DeviceTypeVariantEnum;
}

/** What the inventory of a site template may hold: each kind of device once, and one gateway. */
export class InventoryMetaData {
  readonly maxLengthOfDeviceTemplateNames?: number;
  readonly availableDeviceTypeVariants: AvailableDeviceTypeVariant[];

  constructor(reply: InventoryMetaDataReply = {}) {
    this.maxLengthOfDeviceTemplateNames = reply.maxLengthOfDeviceTemplateNames;
    this.availableDeviceTypeVariants = (reply.availableDeviceTypeVariants ?? [])
      .map(variant => new AvailableDeviceTypeVariant(variant))
      .filter(variant => variant.deviceTypeVariant !== DeviceTypeVariantEnum.UNKNOWN);
  }

  getPotentialDeviceTypeVariantTypes(entries: readonly TemplateDevice[]) {
    const isGateway = (variant: DeviceTypeVariantEnum) => variant.deviceFamily === DeviceFamilyEnum.GATEWAYS;
    const hasGateway = entries.some(entry => isGateway(entry.model));
    return this.availableDeviceTypeVariants.filter(
      ({ deviceTypeVariant }) =>
        !entries.some(entry => entry.model === deviceTypeVariant) && !(hasGateway && isGateway(deviceTypeVariant)),
    );
  }

  canAddNewEntities(entries: readonly TemplateDevice[]) {
    return this.getPotentialDeviceTypeVariantTypes(entries).length > 0;
  }

  getMaxElements(entries: readonly TemplateDevice[]) {
    return this.getPotentialDeviceTypeVariantTypes(entries).length + entries.length;
  }
}
