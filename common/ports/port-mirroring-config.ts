import { PortMirroringDirectionTypeEnum } from './port-mirroring-direction-type-enum';
import { PortMirroringSourceTypeEnum } from './port-mirroring-source-type-enum';

export interface PortMirroringConfigReply {
  isEnabled?: boolean;
  destinationPortNumber?: number;
  sourceType?: string;
  sourceNetworkId?: string;
  sourcePortNumbers?: number[];
  directionType?: string;
}

/** Settings for copying the traffic of a network or of some ports to another port of the same switch or stack. */
export class PortMirroringConfig {
  static readonly MAX_SOURCE_MIRRORING_PORTS = 8;

  isEnabled: boolean;
  destinationPortNumber?: number;
  sourceType: PortMirroringSourceTypeEnum;
  sourceNetworkId?: string;
  sourcePortNumbers: number[];
  directionType: PortMirroringDirectionTypeEnum;

  constructor(reply?: PortMirroringConfigReply) {
    this.isEnabled = reply?.isEnabled === true;
    this.destinationPortNumber = reply?.destinationPortNumber ?? undefined;
    this.sourceType = reply
      ? PortMirroringSourceTypeEnum.read(reply.sourceType, PortMirroringSourceTypeEnum.NETWORK)
      : PortMirroringSourceTypeEnum.PORTS;
    this.sourceNetworkId = reply?.sourceNetworkId ?? undefined;
    this.sourcePortNumbers = [...(reply?.sourcePortNumbers ?? [])];
    this.directionType = PortMirroringDirectionTypeEnum.read(reply?.directionType, PortMirroringDirectionTypeEnum.BOTH);
  }

  isMirroringConfigValid() {
    if (this.destinationPortNumber === undefined) return false;
    if (this.sourceType.shown === PortMirroringSourceTypeEnum.NETWORK) return !!this.sourceNetworkId;
    return (
      this.sourcePortNumbers.length > 0 &&
      this.sourcePortNumbers.length <= PortMirroringConfig.MAX_SOURCE_MIRRORING_PORTS
    );
  }

  prepareData() {
    return {
      isEnabled: this.isEnabled,
      destinationPortNumber: this.destinationPortNumber,
      sourceType: this.sourceType.getApiId(),
      sourceNetworkId: this.sourceNetworkId,
      sourcePortNumbers: this.sourcePortNumbers,
      directionType: this.directionType.getApiId(),
    };
  }
}
