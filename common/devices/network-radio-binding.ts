import { readName } from '@common/core/texts';

import { BandEnum } from './band-enum';
import { RadioBandMappingEnum } from './radio-band-mapping-enum';

export interface NetworkRadioBindingReply {
  isBoundToAP?: boolean;
  networkId?: string;
  networkName?: string;
  enabledRadioBands?: string[];
}

/** Whether an access point broadcasts a wireless network. */
export class NetworkRadioBinding {
  isBoundToAP: boolean;
  readonly networkId: string;
  readonly networkName: string;
  readonly availableRadioBands: BandEnum[];

  constructor(reply: NetworkRadioBindingReply) {
    this.isBoundToAP = reply.isBoundToAP === true;
    this.networkId = reply.networkId ?? '';
    this.networkName = readName(reply.networkName) ?? '';
    this.availableRadioBands = (reply.enabledRadioBands ?? []).flatMap(band => BandEnum.fromApiId(band) ?? []);
  }

  isRadioBandMappingCompatible(mapping: RadioBandMappingEnum) {
    return mapping.isRadioBandMappingCompatible(this.availableRadioBands);
  }

  prepareData() {
    return { isBoundToAP: this.isBoundToAP, networkId: this.networkId, networkName: this.networkName };
  }
}
