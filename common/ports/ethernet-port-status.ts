import { AppLocale } from '@common/core/app-locale';
import { isAbsent } from '@common/core/comparators';
import { DataSize } from '@common/core/data-size';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { PowerValue } from '@common/core/power-value';
import { ifPresent } from '@common/core/records';
import { Throughput } from '@common/core/throughput';
import { TranslateSingleton } from '@common/core/translate-singleton';
import { DeviceModelEnum } from '@common/devices/device-model-enum';
import { DeviceStackRoleEnum } from '@common/devices/device-stack-role-enum';
import { TopologyNodeProblemEnum } from '@common/topology/topology-node-problem-enum';
import { WanConfig } from '@common/wan/wan-config';
import { WanReply, WanStatus } from '@common/wan/wan-status';
import {
  ApiPoePseHardwareStatus,
  ApiPoePseStatus,
  ApiPortAuthenticationType,
  ApiPortCapability,
} from '@common/wire/ports';

import { EthernetDuplexEnum } from './ethernet-duplex-enum';
import { EthernetPortConfig, PortNetwork, PortSettingsReply } from './ethernet-port-config';
import { EthernetSpeedEnum } from './ethernet-speed-enum';
import { NetworkPersonalityEnum } from './network-personality-enum';
import { PoeClassEnum } from './poe-class-enum';
import { PoePowerManagementModeEnum } from './poe-power-management-mode-enum';
import { PoePriorityEnum } from './poe-priority-enum';
import { PoeTypeEnum } from './poe-type-enum';
import { PortAuthenticationTypeEnum } from './port-authentication-type-enum';
import { TransceiverReply, TransceiverSummary } from './transceiver-summary';

export interface EthernetPortReply extends PortSettingsReply, TransceiverReply {
  kind?: string;
  portNumber?: number;
  faceplatePortNumber?: number;
  trunkNumber?: number | null;
  personality?: string;
  isSfp?: boolean;
  maxSpeed?: string;
  capabilities?: Partial<Record<ApiPortCapability, boolean>>;
  isLinkUp?: boolean;
  speed?: string;
  duplex?: string;
  health?: string;
  downstreamThroughputInBitsPerSecond?: number;
  upstreamThroughputInBitsPerSecond?: number;
  downstreamDataTransferredInBytes?: number;
  upstreamDataTransferredInBytes?: number;
  isVoiceClientConnected?: boolean;
  directlyConnectedDeviceModel?: string;
  directlyConnectedStackId?: string;
  directlyConnectedStackMemberRole?: string;
  isLoopDetected?: boolean;
  isLinkFlappingDetected?: boolean;
  isBpduGuardDetected?: boolean;
  isDestinationMirroringPort?: boolean;
  scheduleDeactivated?: boolean;
  accessControlEnabled?: boolean;
  portControlType?: string;
  macAuthenticationEnabled?: boolean;
  isPoeSupported?: boolean;
  isProvidingPower?: boolean;
  isPowerCycling?: boolean;
  powerProvidedInMilliwatts?: number;
  powerRequestedInMilliwatts?: number;
  negotiatedPoeClass?: string;
  supportedPoeClass?: string;
  supportedPoeType?: string;
  poePseStatus?: string;
  poePseHardwareStatus?: string;
  usePoeSchedule?: boolean;
  poePowerManagementMode?: string;
  poePriority?: string;
  wan?: WanReply;
}

interface EthernetPortOptions {
  deviceModel?: DeviceModelEnum;
  /** The label printed on the device: a translation key or plain text. */
  portLabel?: string;
  defaultName?: string;
}

export interface PortIconInfo {
  icon: string;
  /** Translation key or translated text. */
  description: string;
}

const TEXTS = 'device-details.ethernet-ports';
const NO_ICON: PortIconInfo = { icon: '', description: '' };

/** Colours of the port labels, as printed on wall-mounted access points. */
const LABEL_COLORS: Partial<Record<string, string>> = { 'port-label-lan': '#2E7CBE', 'port-label-poe': '#FF3649' };

/** An Ethernet port: its settings, its current status, and the icons and texts for both. */
export class EthernetPortStatus extends EthernetPortConfig {
  readonly type = 'ethernet';
  readonly portNumber?: number;
  readonly faceplatePortNumber?: number;
  readonly personality: NetworkPersonalityEnum;
  readonly isSfp: boolean;
  readonly maxSpeed?: EthernetSpeedEnum;
  readonly capabilities: Partial<Record<ApiPortCapability, boolean>>;
  readonly deviceModel: DeviceModelEnum;
  readonly portLabel: string;
  trunkNumber?: number;

  readonly isLinkUp: boolean;
  readonly speed?: EthernetSpeedEnum;
  readonly duplex?: EthernetDuplexEnum;
  readonly clientHealth: HealthSeverityEnum;
  readonly downstreamThroughput?: Throughput;
  readonly upstreamThroughput?: Throughput;
  readonly downstreamDataTransferred?: DataSize;
  readonly upstreamDataTransferred?: DataSize;
  readonly isVoiceClientConnected: boolean;
  readonly directlyConnectedDeviceModel: DeviceModelEnum | null;
  readonly directlyConnectedStackId?: string;
  readonly directlyConnectedStackMemberRole?: DeviceStackRoleEnum;
  readonly transceiverSummary?: TransceiverSummary;
  readonly wan?: WanStatus;

  readonly isLoopDetected: boolean;
  readonly isLinkFlappingDetected: boolean;
  readonly isBpduGuardDetected: boolean;
  readonly isScheduleDeactivated: boolean;
  readonly isDestinationMirroringPort: boolean;

  readonly isPoeSupported: boolean;
  readonly isPoeActive: boolean;
  readonly isPowerCycling: boolean;
  readonly isPoeInFault: boolean;
  readonly isPoeDenied: boolean;
  readonly powerProvided?: PowerValue;
  readonly powerRequested?: PowerValue;
  readonly negotiatedPoeClass?: PoeClassEnum;
  readonly supportedPoeType?: PoeTypeEnum;
  readonly supportedPoeClass?: PoeClassEnum;
  usePoeSchedule: boolean;
  poePowerManagementMode: PoePowerManagementModeEnum;
  poePriority: PoePriorityEnum;

  /** `undefined` if this version of the application doesn't know the authentication type. */
  portAuthenticationType?: PortAuthenticationTypeEnum;
  isMacAuthenticationEnabled: boolean;

  constructor(
    private readonly reply: EthernetPortReply,
    { deviceModel = DeviceModelEnum.UNKNOWN, portLabel = '', defaultName }: EthernetPortOptions = {},
  ) {
    super(reply, defaultName);
    this.portNumber = reply.portNumber;
    this.faceplatePortNumber = reply.faceplatePortNumber ?? reply.portNumber;
    this.personality = NetworkPersonalityEnum.fromApiId(reply.personality);
    this.isSfp = reply.isSfp ?? false;
    this.maxSpeed = EthernetSpeedEnum.fromApiId(reply.maxSpeed);
    this.capabilities = reply.capabilities ?? {};
    this.deviceModel = deviceModel;
    this.portLabel = portLabel;
    this.trunkNumber = reply.trunkNumber ?? undefined;

    this.isLinkUp = reply.isLinkUp ?? false;
    this.speed = EthernetSpeedEnum.fromApiId(reply.speed);
    this.duplex = EthernetDuplexEnum.fromApiId(reply.duplex);
    this.clientHealth = HealthSeverityEnum.fromApiId(reply.health);
    this.downstreamThroughput = ifPresent(reply.downstreamThroughputInBitsPerSecond, bits => new Throughput(bits));
    this.upstreamThroughput = ifPresent(reply.upstreamThroughputInBitsPerSecond, bits => new Throughput(bits));
    this.downstreamDataTransferred = ifPresent(reply.downstreamDataTransferredInBytes, bytes => new DataSize(bytes));
    this.upstreamDataTransferred = ifPresent(reply.upstreamDataTransferredInBytes, bytes => new DataSize(bytes));
    this.isVoiceClientConnected = reply.isVoiceClientConnected ?? false;
    this.directlyConnectedDeviceModel =
      ifPresent(reply.directlyConnectedDeviceModel, model => DeviceModelEnum.fromApiId(model)) ?? null;
    this.directlyConnectedStackId = reply.directlyConnectedStackId;
    this.directlyConnectedStackMemberRole = DeviceStackRoleEnum.fromApiId(reply.directlyConnectedStackMemberRole);
    this.transceiverSummary = ifPresent(reply.sfpSupportLevel, () => new TransceiverSummary(reply));
    this.wan = ifPresent(reply.wan, wan => new WanStatus(wan));

    this.isLoopDetected = reply.isLoopDetected ?? false;
    this.isLinkFlappingDetected = reply.isLinkFlappingDetected ?? false;
    this.isBpduGuardDetected = reply.isBpduGuardDetected ?? false;
    this.isScheduleDeactivated = reply.scheduleDeactivated ?? false;
    this.isDestinationMirroringPort = reply.isDestinationMirroringPort ?? false;

    this.isPoeSupported = reply.isPoeSupported ?? false;
    this.isPoeActive = reply.isProvidingPower ?? false;
    this.isPowerCycling = reply.isPowerCycling ?? false;
    this.isPoeInFault =
      reply.poePseStatus === ApiPoePseStatus.Fault || reply.poePseStatus === ApiPoePseStatus.OtherFault;
    this.isPoeDenied = reply.poePseHardwareStatus === ApiPoePseHardwareStatus.OffDenied;
    if (this.isPoeActive) {
      this.powerProvided = ifPresent(reply.powerProvidedInMilliwatts, PowerValue.fromMilliwatt);
      this.powerRequested = ifPresent(reply.powerRequestedInMilliwatts, PowerValue.fromMilliwatt);
    }
    this.negotiatedPoeClass = PoeClassEnum.fromApiId(reply.negotiatedPoeClass);
    this.supportedPoeType = PoeTypeEnum.fromApiId(reply.supportedPoeType);
    this.supportedPoeClass = PoeClassEnum.fromApiId(reply.supportedPoeClass);
    this.usePoeSchedule = reply.usePoeSchedule ?? false;
    this.poePowerManagementMode = PoePowerManagementModeEnum.read(
      reply.poePowerManagementMode,
      PoePowerManagementModeEnum.USAGE_BASED,
    );
    this.poePriority = PoePriorityEnum.read(reply.poePriority, PoePriorityEnum.LOW);

    this.portAuthenticationType = reply.accessControlEnabled
      ? PortAuthenticationTypeEnum.fromApiId(reply.portControlType ?? ApiPortAuthenticationType.PortBased)
      : PortAuthenticationTypeEnum.NO_AUTHENTICATION;
    this.isMacAuthenticationEnabled = reply.macAuthenticationEnabled ?? false;
  }

  get hasTrunkAssigned() {
    return !isAbsent(this.trunkNumber);
  }

  get isAccessControlEnabled() {
    return (
      this.portAuthenticationType === PortAuthenticationTypeEnum.PORT_BASED ||
      this.portAuthenticationType === PortAuthenticationTypeEnum.CLIENT_BASED
    );
  }

  get supportsCustomNetworkMapping() {
    return !!this.capabilities.editableNetworkMapping;
  }

  get canRunCableTest() {
    return !!this.capabilities.cableTest;
  }

  get isPoeConfigurationOrScheduleSupported() {
    return !!(this.capabilities.editablePoeSchedule || this.capabilities.editablePoePowerManagement);
  }

  get isPoeScheduleOnlySupported() {
    return !!this.capabilities.editablePoeSchedule && !this.capabilities.editablePoePowerManagement;
  }

  get canEditAuthentication() {
    return this.canEditSecurity && !this.hasTrunkAssigned && !this.isDestinationMirroringPort;
  }

  get canUseAsPortMirroringDestination() {
    return (
      !this.isUplink && !this.isDirectlyConnectedToDevice && !this.isAccessControlEnabled && !this.hasTrunkAssigned
    );
  }

  /** Returns `false` for port 0 of an access point with a wireless uplink: this port only serves as a wired uplink. */
  canBeUsedAsDownlink(hasWirelessUplink = false) {
    return !(hasWirelessUplink && this.portNumber === 0);
  }

  canAssignWan(wan: WanConfig) {
    if (!this.capabilities.wan) return false;
    if (wan instanceof WanStatus && !wan.capabilities.portChangeable && wan.portNumber !== this.portNumber)
      return false;
    return !this.wan || this.wan.id === wan.id;
  }

  /** Returns the name of the connected device or, for a stack, the translation key of the member's role. */
  override getDirectlyConnectedDeviceName() {
    const role = this.directlyConnectedStackId ? this.directlyConnectedStackMemberRole : undefined;
    return role?.getStr() ?? super.getDirectlyConnectedDeviceName();
  }

  override getTaggingForNetwork(network?: PortNetwork) {
    return this.personality === NetworkPersonalityEnum.WAN ? undefined : super.getTaggingForNetwork(network);
  }

  /**
   * Returns the icon for the most important state of the port. The order of the checks is the order of importance:
   * problems first, then the uplink, then PoE.
   */
  getPortIconDescriptionInfo(useConnectedDeviceIcon = false, isPoweredThroughThisPort = false): PortIconInfo {
    if (this.isPoeInFault) return { icon: 'qv-poe-fault', description: `${TEXTS}.icon-labels.poe-fault` };
    if (this.transceiverSummary?.isNotCompliant || this.transceiverSummary?.isPartiallyCompliant) {
      return { icon: 'qv-alert', description: `${TEXTS}.icon-labels.transceiver-issue` };
    }
    if (this.isPoeDenied) return { icon: 'qv-poe-denied', description: `${TEXTS}.icon-labels.poe-denied` };
    if (this.isLoopDetected) return { icon: 'qv-loop', description: TopologyNodeProblemEnum.LOOP_DETECTED.getStr() };
    if (this.isLinkFlappingDetected)
      return { icon: 'qv-linkflap', description: TopologyNodeProblemEnum.LINK_FLAPPING.getStr() };
    if (this.isBpduGuardDetected)
      return { icon: 'qv-cluster', description: TopologyNodeProblemEnum.BPDU_GUARD.getStr() };
    if (!this.isLinkUp) return NO_ICON;
    if (this.isUplink)
      return {
        icon: isPoweredThroughThisPort ? 'qv-uplink-poe' : 'qv-cloud',
        description: `${TEXTS}.icon-labels.uplink`,
      };
    if (this.isPowerCycling) return { icon: 'qv-power-cycle', description: `${TEXTS}.icon-labels.poe-power-cycling` };
    if (!this.isPoeActive) return NO_ICON;
    const deviceIcon = useConnectedDeviceIcon && this.directlyConnectedDeviceModel?.getPoeDeviceIcon();
    return { icon: deviceIcon || 'qv-poe', description: this.getPoePowerFormattedText() };
  }

  /** For example "15.4 W / 30 W (Class 4)": provided power, requested power and class, as far as they are known. */
  getPoePowerFormattedText(): string {
    const known = this.negotiatedPoeClass === PoeClassEnum.UNKNOWN ? undefined : this.negotiatedPoeClass;
    const poeClass = known && TranslateSingleton.translateIfReady(known.getStr());
    if (!this.powerProvided) return poeClass || `${TEXTS}.icon-labels.poe`;
    const power = [this.powerProvided, this.powerRequested]
      .flatMap(value => value?.getFormattedStr() ?? [])
      .join(' / ');
    return poeClass ? AppLocale.inBrackets(poeClass, { before: power }) : power;
  }

  /** Returns the icon of the connected device or stack. */
  getAutoConfiguredIconInfo(isStackingPort = false): PortIconInfo {
    if (!this.isLinkUp) return NO_ICON;
    if (isStackingPort) return { icon: 'qv-switch-stacking', description: `${TEXTS}.autoconfigured-stack-description` };
    const description = `${TEXTS}.autoconfigured-device-description`;
    if (this.directlyConnectedStackId) return { icon: 'qv-switch-stacking', description };
    return this.directlyConnectedDeviceModel
      ? { icon: this.directlyConnectedDeviceModel.getIcon(), description }
      : NO_ICON;
  }

  getOtherIconInfo(isPoweredThroughThisPort = false, showSupportedTransceiver = true, showVoice = true): PortIconInfo {
    const transceiver = this.transceiverSummary;
    const transceiverInfo = {
      icon: transceiver?.supportLevel?.getIcon() ?? '',
      description: transceiver?.supportLevel?.getStr() ?? '',
    };
    if (transceiver?.isNotCompliant) return transceiverInfo;
    if (this.isDestinationMirroringPort) return { icon: 'qv-mirroring', description: `${TEXTS}.port-mirroring` };
    if (transceiver?.supportLevel && (transceiver.isPartiallyCompliant || showSupportedTransceiver))
      return transceiverInfo;
    if (this.isVoiceClientConnected && showVoice)
      return { icon: 'qv-phone', description: `${TEXTS}.voice-dedicated-port` };
    return isPoweredThroughThisPort ? { icon: 'qv-poe-powered', description: `${TEXTS}.powered-by-poe` } : NO_ICON;
  }

  getPortStatusClass(hasWirelessUplink = false) {
    if (this.isSuspended || this.isFaulty) return 'ethernet-port-suspended';
    if (!this.isSwitchedOn) return 'ethernet-port-inactive';
    if (!this.hasUsableLink || !this.canBeUsedAsDownlink(hasWirelessUplink)) return 'ethernet-port-disconnected';
    return this.clientHealth === HealthSeverityEnum.GOOD
      ? 'ethernet-port-speed-optimal'
      : 'ethernet-port-speed-non-optimal';
  }

  /** Returns translation keys and plain texts, to be displayed one after the other. */
  getPortStatusLabels(hasWirelessUplink = false): string[] {
    if (this.isFaulty) return [`${TEXTS}.state-labels.error`];
    if (!this.isSwitchedOn) return [`${TEXTS}.state-labels.inactive`];
    if (this.isSuspended) return [`${TEXTS}.state-labels.suspended`];
    if (!this.canBeUsedAsDownlink(hasWirelessUplink)) return [`${TEXTS}.state-labels.no-link-over-the-air`];
    return this.hasUsableLink ? this.getSpeedTextKeys() : [`${TEXTS}.state-labels.disconnected`];
  }

  getSpeedTextKeys(): string[] {
    const speed = this.speed ?? EthernetSpeedEnum.UNKNOWN;
    const duplex = this.getPortStatusDuplexLabel();
    return [speed.getStr(), speed.getUnit(), ...(duplex ? [' / ', duplex] : [])];
  }

  getPortStatusDuplexLabel() {
    if (!this.isLinkUp || !this.duplex) return '';
    return `${TEXTS}.state-labels.${this.duplex === EthernetDuplexEnum.HALF ? 'half' : 'full'}`;
  }

  getPortLabelColor() {
    const { labels } = this.deviceModel.getMemberItem().ethPortsTemplate;
    return LABEL_COLORS[labels?.[this.portNumber ?? 0]?.styleClass ?? ''] ?? '#000000';
  }

  /** Returns a copy for editing, with all changes made so far, including cleared values. */
  clone() {
    const { deviceModel, portLabel, defaultName } = this;
    return new EthernetPortStatus({ ...this.reply, ...this.prepareData() }, { deviceModel, portLabel, defaultName });
  }

  override prepareData(): EthernetPortReply {
    return {
      ...super.prepareData(),
      kind: this.reply.kind,
      portNumber: this.portNumber,
      trunkNumber: this.trunkNumber,
      ...this.prepareAccessControl(),
      usePoeSchedule: this.usePoeSchedule,
      ...(this.capabilities.editablePoePowerManagement && {
        poePowerManagementMode: this.poePowerManagementMode.getApiId() as string,
        poePriority: this.poePriority.getApiId() as string,
      }),
    };
  }

  /**
   * Returns the stored values if this version of the application doesn't know the authentication type. Otherwise,
   * saving another port would switch off the authentication of this port, because each save contains all ports.
   */
  private prepareAccessControl(): EthernetPortReply {
    if (!this.portAuthenticationType) {
      const { accessControlEnabled, portControlType, macAuthenticationEnabled } = this.reply;
      return { accessControlEnabled, portControlType, macAuthenticationEnabled };
    }
    return {
      accessControlEnabled: this.isAccessControlEnabled,
      ...(this.isAccessControlEnabled && { portControlType: this.portAuthenticationType.getApiId() as string }),
      ...(this.portAuthenticationType === PortAuthenticationTypeEnum.CLIENT_BASED && {
        macAuthenticationEnabled: this.isMacAuthenticationEnabled,
      }),
    };
  }

  private get isFaulty() {
    return this.isPoeInFault || !!this.transceiverSummary?.isNotCompliant;
  }

  /** Whether the device has disabled the port to protect the network. */
  private get isSuspended() {
    return this.isLoopDetected || this.isLinkFlappingDetected || this.isBpduGuardDetected;
  }

  private get isSwitchedOn() {
    return this.hasTrunkAssigned || (this.isActive && !this.isScheduleDeactivated);
  }

  private get hasUsableLink() {
    return this.isLinkUp && !this.isPoeDenied;
  }
}
