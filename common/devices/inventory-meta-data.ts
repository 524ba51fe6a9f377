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

/** A device type for site templates, with the models that can be used for it in a site. */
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

/** Which devices can be added to a site template: each type once, and only one gateway. */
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
