import { isAbsent } from '@common/core/comparators';
import { readName } from '@common/core/texts';
import { EthernetPortStatus } from '@common/ports/ethernet-port-status';
import { NetworkPersonalityEnum } from '@common/ports/network-personality-enum';
import { TrunkPortReply } from '@common/ports/trunk-port';
import { TrunkPortCollection } from '@common/ports/trunk-port-collection';

import { CapabilitiesOverrides, DeviceCapabilities, DeviceFlags } from './device-capabilities';
import { RadioData } from './radio-data';

export interface DeviceConfigBaseReply {
  kind?: string;
  id?: string;
  name?: string;
  defaultName?: string;
  isRouter?: boolean;
  routerDeviceId?: string;
  isJumboFrameEnabled?: boolean;
  trunkPorts?: TrunkPortReply[];
}

export interface DeviceParts {
  /**
   * Creates the ports when they are first needed: a poll returns hundreds of ports, most of which are never displayed.
   */
  makeEthernetPorts?: () => EthernetPortStatus[];
  makeRadios?: () => RadioData[];
  flags?: DeviceFlags;
}

/** The settings that devices, stacks and the devices of site templates share. */
export abstract class DeviceConfigBase {
  readonly id: string;
  name: string;
  readonly defaultName: string;
  isRouter: boolean;
  /** ID of the device that routes between the networks of the site, if there is one. */
  readonly routerDeviceId?: string;
  isJumboFrameEnabled: boolean;
  readonly capabilities: DeviceCapabilities;
  abstract isLocatorLedActive: boolean;

  private readonly isTemplate: boolean;
  private readonly makeEthernetPorts: () => EthernetPortStatus[];
  private readonly makeRadios: () => RadioData[];
  private readonly trunkPortReplies: readonly TrunkPortReply[];
  private cachedEthernetPorts?: EthernetPortStatus[];
  private cachedRadios?: readonly RadioData[];
  private cachedTrunkPorts?: TrunkPortCollection;
  private cachedLanPorts?: EthernetPortStatus[];

  constructor(
    reply: DeviceConfigBaseReply,
    { makeEthernetPorts = () => [], makeRadios = () => [], flags }: DeviceParts,
  ) {
    this.isTemplate = DeviceConfigBase.isInstanceOfDeviceTemplate(reply);
    const deviceReply = this.isTemplate ? {} : reply;
    this.id = reply.id ?? '';
    this.name = readName(reply.name) ?? '';
    this.defaultName = readName(deviceReply.defaultName) ?? '';
    this.isRouter = deviceReply.isRouter ?? false;
    this.routerDeviceId = deviceReply.routerDeviceId;
    this.isJumboFrameEnabled = reply.isJumboFrameEnabled ?? false;
    this.makeEthernetPorts = makeEthernetPorts;
    this.makeRadios = makeRadios;
    this.trunkPortReplies = reply.trunkPorts ?? [];
    this.capabilities = new DeviceCapabilities(flags, this.getCapabilitiesOverrides());
  }

  static isInstanceOfDeviceTemplate({ kind }: { kind?: string }) {
    return kind === 'deviceTemplateSummary';
  }

  get ethernetPorts() {
    return (this.cachedEthernetPorts ??= this.makeEthernetPorts());
  }

  get radiosData() {
    return (this.cachedRadios ??= this.makeRadios());
  }

  get trunkPorts() {
    return (this.cachedTrunkPorts ??= new TrunkPortCollection(this.trunkPortReplies, this.ethernetPorts));
  }

  get hasAdvancedOptionsEnabled() {
    return this.isRouter || this.isJumboFrameEnabled;
  }

  get hasRadios() {
    return this.radiosData.length > 0;
  }

  get hasEthernetPorts() {
    return this.ethernetPorts.length > 0;
  }

  get hasDetectedLoop() {
    return this.ethernetPorts.some(port => port.isLoopDetected);
  }

  get hasDetectedLinkFlapping() {
    return this.ethernetPorts.some(port => port.isLinkFlappingDetected);
  }

  get hasBpduGuardDetected() {
    return this.ethernetPorts.some(port => port.isBpduGuardDetected);
  }

  get isPoeSupported() {
    return this.ethernetPorts.some(port => port.isPoeSupported);
  }

  /** Cached, because the template of the ports panel reads the list on each change detection. */
  get lanPorts() {
    return (this.cachedLanPorts ??= this.ethernetPorts.filter(port => port.personality === NetworkPersonalityEnum.LAN));
  }

  findEthernetPort(portNumber?: number | null) {
    return isAbsent(portNumber) ? undefined : this.ethernetPorts.find(port => port.portNumber === portNumber);
  }

  setEthernetPort(port: EthernetPortStatus) {
    const index = this.ethernetPorts.findIndex(({ portNumber }) => portNumber === port.portNumber);
    if (index >= 0) this.ethernetPorts[index] = port;
    this.cachedLanPorts = undefined;
  }

  /** Returns the port with the lowest number. Only this port can supply the device with power (PoE). */
  findFirstPort(): EthernetPortStatus | undefined {
    return this.ethernetPorts.reduce<EthernetPortStatus | undefined>(
      (first, port) => (first && (first.portNumber ?? 0) <= (port.portNumber ?? 0) ? first : port),
      undefined,
    );
  }

  findFirstEthPortFromTrunk(trunkNumber?: number | null) {
    return isAbsent(trunkNumber) ? undefined : this.ethernetPorts.find(port => port.trunkNumber === trunkNumber);
  }

  getTrunkPortMembers(trunkNumber?: number | null) {
    return isAbsent(trunkNumber)
      ? []
      : this.ethernetPorts.filter(port => port.trunkNumber === trunkNumber).map(port => port.portNumber);
  }

  /**
   * Returns an empty name if the user hasn't changed the default name. For an empty name, the service uses the default
   * name, even if the default changes later.
   */
  getNameToSave() {
    return this.name === this.defaultName ? '' : this.name;
  }

  prepareData(): object {
    return {
      trunkPorts: this.trunkPorts.prepareData(),
      isJumboFrameEnabled: this.isJumboFrameEnabled,
      name: this.getNameToSave(),
      ...(!this.isTemplate && { isRouter: this.isRouter }),
    };
  }

  protected getCapabilitiesOverrides(): CapabilitiesOverrides {
    return { canConfigureStaticRouting: () => !this.routerDeviceId || this.routerDeviceId === this.id };
  }
}
