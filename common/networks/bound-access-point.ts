import { readName } from '@common/core/texts';
import { BandEnum } from '@common/devices/band-enum';
import { DeviceModelEnum } from '@common/devices/device-model-enum';
import type { InventoryDevice } from '@common/devices/inventory-device';
import { RadioBandMappingEnum } from '@common/devices/radio-band-mapping-enum';

export interface BoundAccessPointReply {
  isBoundToNetwork?: boolean;
  deviceId?: string;
  deviceName?: string;
  deviceModel?: string;
  radioBandMapping?: string;
  enabledRadioBands?: string[];
}

/**
 * An access point of the site, and whether it broadcasts a wireless network. Only `isBoundToNetwork` can be changed;
 * everything else is sent back unchanged.
 */
export class BoundAccessPoint {
  isBoundToNetwork?: boolean;
  readonly deviceId?: string;
  readonly deviceName?: string;
  readonly deviceModel: DeviceModelEnum;
  readonly radioBandMapping: RadioBandMappingEnum;
  readonly availableRadioBands: BandEnum[];

  constructor(private readonly reply: BoundAccessPointReply) {
    this.isBoundToNetwork = reply.isBoundToNetwork;
    this.deviceId = reply.deviceId;
    this.deviceName = readName(reply.deviceName);
    this.deviceModel = DeviceModelEnum.fromApiId(reply.deviceModel);
    this.radioBandMapping =
      RadioBandMappingEnum.fromApiId(reply.radioBandMapping) ?? RadioBandMappingEnum.BAND_2_4GHZ_AND_5GHZ;
    this.availableRadioBands = (reply.enabledRadioBands ?? []).flatMap(band => BandEnum.fromApiId(band) ?? []);
  }

  static fromDevice({ id, name, model, config }: InventoryDevice) {
    const mapping = config.radioBandMapping ?? RadioBandMappingEnum.BAND_2_4GHZ_AND_5GHZ;
    return new BoundAccessPoint({
      isBoundToNetwork: true,
      deviceId: id,
      deviceName: name,
      deviceModel: model.getApiId() as string | undefined,
      radioBandMapping: mapping.getApiId() as string,
    });
  }

  isRadioBandMappingCompatible(bands: readonly BandEnum[]) {
    return this.radioBandMapping.isRadioBandMappingCompatible(bands);
  }

  prepareData() {
    const { deviceId, deviceName, deviceModel, radioBandMapping, enabledRadioBands } = this.reply;
    return {
      isBoundToNetwork: this.isBoundToNetwork,
      deviceId,
      deviceName,
      deviceModel,
      radioBandMapping,
      enabledRadioBands: enabledRadioBands ?? [],
    };
  }
}
