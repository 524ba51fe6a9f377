import { readEach } from '@common/core/lists';
import { Alert, AlertRecord } from '@common/alerts/alert';
import { AlertTypeEnum } from '@common/alerts/alert-type-enum';
import { AlertSeverityEnum } from '@common/core/alert-severity-enum';
import { compareChain, naturalCompare } from '@common/core/comparators';
import { SvgIconName } from '@common/core/svg-icon-name';
import { TopologyNodeProblemEnum } from '@common/topology/topology-node-problem-enum';
import { ApiLinkType } from '@common/wire/devices';

import { DeviceBase, DeviceBaseReply } from './device-base';
import { DeviceConfigBase } from './device-config-base';
import { DeviceModelEnum } from './device-model-enum';
import { DeviceStatusInfo, DeviceStatusReply } from './device-status-info';
import { DeviceTypeEnum } from './device-type-enum';

export interface DeviceWithAlertsReply extends DeviceBaseReply, DeviceStatusReply {
  parentId?: string;
  hasExpectedLoop?: boolean;
  activeAlerts?: AlertRecord[];
}

export interface DeviceProblem {
  /** Translation key. */
  text: string;
  svgIcon?: SvgIconName;
  severity: AlertSeverityEnum;
}

/** A device or a stack of the site, with its alerts and problems. */
export abstract class DeviceWithAlerts extends DeviceBase {
  abstract readonly config: DeviceConfigBase;
  abstract readonly statusInfo: DeviceStatusInfo;
  readonly hasExpectedLoop: boolean;
  /** Sorted by severity, the most severe first. */
  readonly alerts: readonly Alert[];
  private readonly alertProblems: DeviceProblem[];

  constructor(reply: DeviceWithAlertsReply) {
    super({ ...reply, linkType: reply.parentId ? ApiLinkType.Wireless : ApiLinkType.Wired });
    this.hasExpectedLoop = reply.hasExpectedLoop ?? false;
    const alerts = readEach(reply.activeAlerts, alert => Alert.fromReply(alert)).filter(alert => !!alert);
    this.alertProblems = alerts.flatMap(problemsOf);
    this.alerts = alerts.sort(Alert.compareBySeverity);
  }

  static byNameComparator(this: void, a: DeviceWithAlerts, b: DeviceWithAlerts) {
    return naturalCompare(a.name, b.name);
  }

  static byStackMemberRoleComparator(this: void, a: DeviceWithAlerts, b: DeviceWithAlerts) {
    return a.deviceStackRole && b.deviceStackRole
      ? a.deviceStackRole.compareTo(b.deviceStackRole)
      : naturalCompare(a.name, b.name);
  }

  override get name() {
    return this.config.name;
  }

  get capabilities() {
    return this.config.capabilities;
  }

  get isKnown() {
    return this.model !== DeviceModelEnum.UNKNOWN;
  }

  get isStack() {
    return this.deviceType === DeviceTypeEnum.SWITCH_STACKING;
  }

  get isSwitchOrStack() {
    return this.isKnown && (this.isStack || this.deviceType === DeviceTypeEnum.SWITCH);
  }

  get isOverTheAirConnectivity() {
    return false;
  }

  get ethernetPortsCount() {
    return this.model.ethernetPortsCount;
  }

  get hasProblems() {
    return this.getProblems().length > 0;
  }

  get hasMultipleMostSevereAlert() {
    return this.alerts.length > 1 && this.alerts[0].severity === this.alerts[1].severity;
  }

  getMostSevereAlert(): Alert | undefined {
    return this.alerts[0];
  }

  getProblems(): DeviceProblem[] {
    const { hasDetectedLoop, hasDetectedLinkFlapping, hasBpduGuardDetected } = this.config;
    return [
      ...(hasDetectedLoop && !this.hasExpectedLoop ? [detected(TopologyNodeProblemEnum.LOOP_DETECTED)] : []),
      ...this.alertProblems,
      ...(hasDetectedLinkFlapping ? [detected(TopologyNodeProblemEnum.LINK_FLAPPING)] : []),
      ...(hasBpduGuardDetected ? [detected(TopologyNodeProblemEnum.BPDU_GUARD)] : []),
    ];
  }

  /** Adds the problem from an alert of the stack. The caller checks that the alert affects this device. */
  addProblemsOf(alert: Alert) {
    this.alertProblems.push(...problemsOf(alert));
  }

  /**
   * The order of the device list: by health (the worst first), state and name. While a device restarts or updates,
   * `InventoryService` keeps it at its previous position.
   */
  override compareTo(other: DeviceWithAlerts) {
    return compareChain([
      () => this.statusInfo.health.compareTo(other.statusInfo.health),
      () => this.statusInfo.operationalState.compareTo(other.statusInfo.operationalState),
      () => naturalCompare(this.name, other.name),
    ]);
  }
}

function detected(problem: TopologyNodeProblemEnum): DeviceProblem {
  return { text: problem.getStr(), severity: AlertSeverityEnum.MAJOR };
}

function problemsOf({ type, category, severity }: Alert): DeviceProblem[] {
  return AlertTypeEnum.getProblemAlertTypes()
    .filter(problem => problem === type || problem === category)
    .map(problem => ({ text: problem.getStrTopologyProblem() ?? '', svgIcon: problem.getSvgIconProblem(), severity }));
}
