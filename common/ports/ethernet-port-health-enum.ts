import { EnumBase } from '@common/core/enum-base';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { HealthIcons } from '@common/core/svg-icon-name';

const INACTIVE_PORT = 'port_status_state_disabled';
const INACTIVE_CLASS = 'ethernet-port-inactive';
const DISCONNECTED = 'device-details.ethernet-ports.state-labels.disconnected';

export class EthernetPortHealthEnum extends EnumBase {
  static readonly members: EthernetPortHealthEnum[] = [];
  static readonly INACTIVE_MESH_UPLINK = this.addMember({
    id: 'inactive-mesh-uplink',
    str: DISCONNECTED,
    ...healthStyleOf('UNKNOWN'),
    sortRank: 1,
  });
  static readonly SCHEDULE_DEACTIVATED = this.addMember({
    id: 'schedule-deactivated',
    str: 'device-details.ethernet-ports.poe-schedule-inactive',
    svgIconMap: HealthIcons.UNKNOWN,
    colorClass: INACTIVE_CLASS,
    sortRank: 2,
  });
  static readonly INACTIVE = this.addMember({
    id: 'inactive',
    str: 'device-details.ethernet-ports.state-labels.inactive',
    svgIconMap: { xsmall: INACTIVE_PORT, small: INACTIVE_PORT, medium: INACTIVE_PORT, large: INACTIVE_PORT },
    colorClass: INACTIVE_CLASS,
    sortRank: 3,
  });
  static readonly POOR = this.addMember({
    id: 'poor',
    str: HealthSeverityEnum.POOR.getStr(),
    ...healthStyleOf('POOR'),
    sortRank: 4,
  });
  static readonly FAIR = this.addMember({
    id: 'fair',
    str: HealthSeverityEnum.FAIR.getStr(),
    ...healthStyleOf('FAIR'),
    sortRank: 5,
  });
  static readonly GOOD = this.addMember({
    id: 'good',
    str: HealthSeverityEnum.GOOD.getStr(),
    ...healthStyleOf('GOOD'),
    sortRank: 6,
  });
  static readonly DISCONNECTED = this.addMember({
    id: 'disconnected',
    str: DISCONNECTED,
    ...healthStyleOf('UNKNOWN'),
    sortRank: 7,
  });
  static readonly UNKNOWN = this.addMember({
    id: 'unknown',
    str: 'global-common.unknown',
    ...healthStyleOf('UNKNOWN'),
    sortRank: 8,
  });
}

function healthStyleOf(level: keyof typeof HealthIcons) {
  return { svgIconMap: HealthIcons[level], colorClass: `eth-port-health-${level.toLowerCase()}` };
}
