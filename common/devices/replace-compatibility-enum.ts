import { CompatibilitySeverityEnum } from '@common/access/compatibility-severity-enum';
import { EnumBase, EnumRecord } from '@common/core/enum-base';
import { ApiReplaceCompatibility } from '@common/wire/devices';

interface ReplaceCompatibilityRecord extends EnumRecord {
  severity: CompatibilitySeverityEnum;
}

const { COMPATIBLE, PARTIALLY_COMPATIBLE, INCOMPATIBLE } = CompatibilitySeverityEnum;

/** Whether a device can replace another one: either `COMPATIBLE` or a problem, such as missing PoE. */
export class ReplaceCompatibilityEnum extends EnumBase<ReplaceCompatibilityRecord> {
  static readonly members: ReplaceCompatibilityEnum[] = [];
  static readonly COMPATIBLE = this.addMember({ apiId: ApiReplaceCompatibility.Compatible, severity: COMPATIBLE });
  static readonly POE_NOT_SUPPORTED = this.addMember({
    apiId: ApiReplaceCompatibility.PoeNotSupported,
    severity: PARTIALLY_COMPATIBLE,
  });
  static readonly NO_WIRED_PORTS = this.addMember({
    apiId: ApiReplaceCompatibility.NoWiredPorts,
    severity: PARTIALLY_COMPATIBLE,
  });
  static readonly NBR_OF_LINK_AGGREGATION_EXCEEDED = this.addMember({
    apiId: ApiReplaceCompatibility.NbrOfLinkAggregationExceeded,
    severity: PARTIALLY_COMPATIBLE,
  });
  static readonly PORT_PER_LINK_AGGREGATION_EXCEEDED = this.addMember({
    apiId: ApiReplaceCompatibility.PortPerLinkAggregationExceeded,
    severity: PARTIALLY_COMPATIBLE,
  });
  static readonly INVALID_DEVICE_TYPE = this.addMember({
    apiId: ApiReplaceCompatibility.InvalidDeviceType,
    severity: INCOMPATIBLE,
  });
  static readonly INVALID_REGULATORY_DOMAIN = this.addMember({
    apiId: ApiReplaceCompatibility.InvalidRegulatoryDomain,
    severity: INCOMPATIBLE,
  });
  static readonly UNKNOWN_INCOMPATIBILITY = this.addMember({ id: 'UnknownIncompatibility', severity: INCOMPATIBLE });

  /**
   * If `apiId` is missing or unknown, `severity` decides: returns `UNKNOWN_INCOMPATIBILITY` for an incompatible device,
   * otherwise `COMPATIBLE`.
   */
  static override fromApiId(apiId?: string, severity?: CompatibilitySeverityEnum) {
    const known = apiId ? this.findByApiId(apiId) : undefined;
    return known ?? (severity === INCOMPATIBLE ? this.UNKNOWN_INCOMPATIBILITY : this.COMPATIBLE);
  }

  getSeverity() {
    return this.memberItem.severity;
  }
}
