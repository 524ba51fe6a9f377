import { IpSubnet } from '@common/core/ip-subnet';
import { readEach } from '@common/core/lists';
import { NetmaskEnum } from '@common/core/netmask-enum';
import { NetworkPersonalityEnum } from '@common/ports/network-personality-enum';
import { PortMirroringConfig, PortMirroringConfigReply } from '@common/ports/port-mirroring-config';
import { IpAddressAssignment } from '@common/wan/ip-address-assignment';
import { IpAssignmentSchemeEnum } from '@common/wan/ip-assignment-scheme-enum';
import { StaticIpConfig } from '@common/wan/static-ip-config';
import { WanRedundancyModeEnum } from '@common/wan/wan-redundancy-mode-enum';

import { AccessPointLightsEnum } from './access-point-lights-enum';
import { BandEnum } from './band-enum';
import { DeviceFlags } from './device-capabilities';
import { DeviceConfigBase, DeviceConfigBaseReply, DeviceParts } from './device-config-base';
import { DeviceRoleEnum } from './device-role-enum';
import { NetworkRadioBinding, NetworkRadioBindingReply } from './network-radio-binding';
import { RadioBandMappingEnum } from './radio-band-mapping-enum';
import { RadioData, RadioManagementBandReply, RadioReply } from './radio-data';

/** The address in the settings. The device may currently use a different address. */
interface ManagementIpAddressBody {
  ipAssignmentScheme?: string;
  staticIpAddress?: string;
  staticIpAddressPrefixLength?: number;
  gatewayIpAddress?: string;
  dnsIpAddress?: string;
  secondaryDnsIpAddress?: string;
}

export interface DeviceConfigReply extends DeviceConfigBaseReply {
  capabilities?: DeviceFlags;
  deviceRole?: string;
  useDeviceRadioBandMapping?: boolean;
  radioBandMapping?: string;
  globalRadioBandMapping?: string;
  radioManagementBands?: Record<string, RadioManagementBandReply>;
  radios?: RadioReply[];
  portMirroringConfig?: PortMirroringConfigReply;
  ledMode?: string;
  wirelessNetworks?: NetworkRadioBindingReply[];
  isWanLoadBalancingEnabled?: boolean;
  managementIpAddress?: ManagementIpAddressBody;
}

/** The settings of a device in a site or in a site template. */
export abstract class DeviceConfig extends DeviceConfigBase {
  readonly role: DeviceRoleEnum;
  useDeviceRadioBandMapping: boolean;
  radioBandMapping?: RadioBandMappingEnum;
  readonly globalRadioBandMapping?: RadioBandMappingEnum;
  portMirroringConfig: PortMirroringConfig;
  ledMode: AccessPointLightsEnum;
  wirelessNetworks: NetworkRadioBinding[];
  wanRedundancyMode: WanRedundancyModeEnum;
  ipAddressAssignment: IpAddressAssignment;

  constructor(reply: DeviceConfigReply, parts: Omit<DeviceParts, 'makeRadios'> = {}) {
    const findRadio = (band: string) => reply.radios?.find(radio => radio.band === band);
    const makeRadios = () =>
      Object.entries(reply.radioManagementBands ?? {}).map(
        ([band, settings]) => new RadioData(band, settings ?? {}, findRadio(band)),
      );
    super(reply, { flags: reply.capabilities ?? {}, ...parts, makeRadios });
    this.role = DeviceRoleEnum.fromApiId(reply.deviceRole);
    this.useDeviceRadioBandMapping = reply.useDeviceRadioBandMapping ?? false;
    this.radioBandMapping = RadioBandMappingEnum.fromApiId(reply.radioBandMapping);
    this.globalRadioBandMapping = RadioBandMappingEnum.fromApiId(reply.globalRadioBandMapping);
    this.portMirroringConfig = new PortMirroringConfig(
      this.capabilities.has.portMirroring ? reply.portMirroringConfig : undefined,
    );
    this.ledMode = AccessPointLightsEnum.read(reply.ledMode);
    this.wirelessNetworks = readEach(reply.wirelessNetworks, network => new NetworkRadioBinding(network));
    this.wanRedundancyMode = WanRedundancyModeEnum.fromApi(reply.isWanLoadBalancingEnabled);
    this.ipAddressAssignment = this.getIpAddressAssignment(reply.managementIpAddress ?? {});
  }

  get hasActivePortMirroring() {
    return this.portMirroringConfig.isEnabled;
  }

  get hasGatewayRole() {
    return this.role === DeviceRoleEnum.GATEWAY;
  }

  get effectiveRadioBandMapping() {
    return this.useDeviceRadioBandMapping ? this.radioBandMapping : this.globalRadioBandMapping;
  }

  get radio2_4GHz() {
    return this.getRadio(BandEnum.BAND_2_4GHZ);
  }

  get radio5GHz() {
    return this.getRadio(BandEnum.BAND_5GHZ);
  }

  get radio6GHz() {
    return this.getRadio(BandEnum.BAND_6GHZ);
  }

  get showNo6GhzSupportWarning() {
    return !!this.capabilities.has.wifi6E && !this.radio6GHz;
  }

  get canConfigureRadioBandMapping() {
    return !!this.capabilities.has.radioBandMapping && !!this.radio6GHz;
  }

  get wanPort() {
    return this.ethernetPorts.find(port => port.personality === NetworkPersonalityEnum.WAN) ?? null;
  }

  getRadio(band?: BandEnum) {
    return this.capabilities.has.wireless ? this.radiosData.find(radio => radio.band === band) : undefined;
  }

  isRadioBroadcastingOfNetworksEnabled(band: BandEnum) {
    return this.getRadio(band)?.isBroadcastingOfNetworksEnabled ?? false;
  }

  canConfigureRadio(band: BandEnum, mapping?: RadioBandMappingEnum) {
    if (band === BandEnum.BAND_6GHZ && !this.capabilities.has.wifi6E) return false;
    if (!this.getRadio(band)) return false;
    return !this.capabilities.has.radioBandMapping || !!mapping?.isAvailableOnRadioBand(band);
  }

  prepareRadioManagementBands() {
    return Object.fromEntries(
      this.radiosData.flatMap(radio => (radio.band ? [[radio.band.getApiId(), radio.prepareData()]] : [])),
    );
  }

  prepareManagementIpAddress(): ManagementIpAddressBody {
    const { ipAssignmentScheme, staticIpConfig } = this.ipAddressAssignment;
    return {
      ipAssignmentScheme: ipAssignmentScheme.getApiId() as string,
      staticIpAddress: staticIpConfig.ipAddress?.toString(),
      staticIpAddressPrefixLength: staticIpConfig.netmask.getValue(),
      gatewayIpAddress: staticIpConfig.ipGateway?.toString(),
      dnsIpAddress: staticIpConfig.primaryDns?.toString(),
      secondaryDnsIpAddress: staticIpConfig.secondaryDns?.toString() || undefined,
    };
  }

  override prepareData(): object {
    return {
      ...super.prepareData(),
      ledMode: this.ledMode.getApiId(),
      wirelessNetworks: this.wirelessNetworks.map(network => network.prepareData()),
      isWanLoadBalancingEnabled: this.wanRedundancyMode.isWanLoadBalancingEnabled,
      useDeviceRadioBandMapping: this.useDeviceRadioBandMapping,
      radioManagementBands: this.prepareRadioManagementBands(),
      radioBandMapping: this.radioBandMapping?.getApiId(),
      ...(this.capabilities.has.portMirroring && { portMirroringConfig: this.portMirroringConfig.prepareData() }),
      ...(!this.hasGatewayRole && { managementIpAddress: this.prepareManagementIpAddress() }),
    };
  }

  private getIpAddressAssignment(body: ManagementIpAddressBody) {
    const netmask = NetmaskEnum.fromValue(body.staticIpAddressPrefixLength) ?? NetmaskEnum.defaultValue;
    return new IpAddressAssignment({
      ipAssignmentScheme: IpAssignmentSchemeEnum.read(body.ipAssignmentScheme),
      staticIpConfig: new StaticIpConfig({
        netmask,
        ipAddress: new IpSubnet(body.staticIpAddress, netmask),
        ipGateway: new IpSubnet(body.gatewayIpAddress, netmask),
        primaryDns: new IpSubnet(body.dnsIpAddress),
        secondaryDns: new IpSubnet(body.secondaryDnsIpAddress),
      }),
    });
  }
}
