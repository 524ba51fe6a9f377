import { SfpSupportLevelEnum } from './sfp-support-level-enum';

/** The keys of a port's record that describe its SFP module. */
export interface TransceiverReply {
  sfpVendor?: string;
  sfpType?: string;
  sfpSku?: string;
  sfpSkuDescription?: string;
  sfpSerialNumber?: string;
  sfp4x4Number?: string;
  sfpSupportLevel?: string;
}

/** The SFP module in a port. */
export class TransceiverSummary {
  readonly vendor: string;
  readonly type: string;
  readonly sku: string;
  readonly skuDescription: string;
  readonly serialNumber: string;
  readonly sfp4x4Number: string;
  readonly supportLevel?: SfpSupportLevelEnum;

  constructor(port: TransceiverReply) {
    this.vendor = port.sfpVendor ?? '';
    this.type = port.sfpType ?? '';
    this.sku = port.sfpSku ?? '';
    this.skuDescription = port.sfpSkuDescription ?? '';
    this.serialNumber = port.sfpSerialNumber ?? '';
    this.sfp4x4Number = port.sfp4x4Number ?? '';
    this.supportLevel = SfpSupportLevelEnum.fromApiId(port.sfpSupportLevel);
  }

  get isNotCompliant() {
    return this.supportLevel === SfpSupportLevelEnum.NOT_COMPLIANT;
  }

  get isPartiallyCompliant() {
    return this.supportLevel === SfpSupportLevelEnum.PARTIALLY_COMPLIANT;
  }

  /** Empty for an incompatible or faulty module, because its data can't be trusted. */
  get transceiverSummaryList(): string[] {
    if (this.isNotCompliant) return [];
    return [this.vendor, this.type, this.serialNumber, this.skuDescription || this.sku].filter(text => text);
  }
}
