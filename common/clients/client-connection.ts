import { ApplicationCategoryEnum } from '@common/applications/application-category-enum';
import { ApplicationCategoryUsage } from '@common/applications/application-category-usage';
import { ApplicationUsage, ApplicationUsageReply } from '@common/applications/application-usage';
import { DataSize } from '@common/core/data-size';
import { Duration } from '@common/core/duration';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { readEach } from '@common/core/lists';
import { ifPresent } from '@common/core/records';
import { readName } from '@common/core/texts';
import { Throughput } from '@common/core/throughput';
import { BandEnum } from '@common/devices/band-enum';
import { SignalQualityEnum } from '@common/devices/signal-quality-enum';
import { SignalToNoiseRatio } from '@common/devices/signal-to-noise-ratio';
import { WirelessSecurityEnum } from '@common/networks/wireless-security-enum';
import { EthernetDuplexEnum } from '@common/ports/ethernet-duplex-enum';
import { EthernetSpeedEnum } from '@common/ports/ethernet-speed-enum';

import { ClientTrafficReply, getTopApplicationCategory, WirelessClientReply } from './client-list-entry';
import { ClientTypeEnum } from './client-type-enum';
import { WirelessAuthenticationTypeEnum } from './wireless-authentication-type-enum';
import { WirelessProtocolEnum } from './wireless-protocol-enum';

interface CategoryUsageReply {
  applicationCategory?: string;
  downstreamDataTransferredInBytes?: number;
  upstreamDataTransferredInBytes?: number;
  isBlockable?: boolean;
  topApplications?: ApplicationUsageReply[];
}

export interface ClientConnectionReply extends ClientTrafficReply, WirelessClientReply {
  networkId?: string;
  networkName?: string;
  networkIpAddress?: string;
  hostName?: string;
  dnsDomainSuffix?: string;
  health?: string;
  canReserveIpAddress?: boolean;
  applicationCategoryUsage?: CategoryUsageReply[];
  wirelessProtocol?: string;
  wirelessSecurity?: string;
  authenticationType?: string;
  downstreamSpeedInMegabitsPerSecond?: number;
  upstreamSpeedInMegabitsPerSecond?: number;
  isBridged?: boolean;
  portNumber?: number;
  portName?: string;
  trunkNumber?: number;
  trunkName?: string;
  isPoweredByPort?: boolean;
  isPowerCycling?: boolean;
  duplex?: string;
  portSpeed?: string;
  portMaxSpeed?: string;
}

/** One connection of a client, either wireless or through a switch port. */
export class ClientConnection {
  readonly duration?: Duration;
  readonly deviceName?: string;
  readonly deviceId?: string;
  readonly networkName?: string;
  readonly networkId?: string;
  readonly hostname: string;
  readonly dnsDomainSuffix: string;
  readonly health: HealthSeverityEnum;
  readonly canReserveIpAddress: boolean;
  readonly downloadThroughput: Throughput;
  readonly uploadThroughput: Throughput;
  readonly totalDataDownloaded: DataSize;
  readonly totalDataUploaded: DataSize;
  readonly totalDataTransferred: DataSize;
  /** Most used category first. */
  readonly applicationUsageSortedList: ApplicationCategoryUsage[];
  readonly topApplicationCategory: ApplicationCategoryEnum;

  // wireless connections only
  readonly radioId?: string;
  readonly band?: BandEnum;
  readonly wirelessProtocol?: WirelessProtocolEnum;
  readonly wirelessSecurity?: WirelessSecurityEnum;
  readonly authenticationType?: WirelessAuthenticationTypeEnum;
  /** Translation key. */
  readonly wirelessSecurityLabelKey?: string;
  readonly signalQuality?: SignalQualityEnum;
  readonly signalToNoiseRatio?: SignalToNoiseRatio;
  readonly downloadSpeed?: Throughput;
  readonly uploadSpeed?: Throughput;
  readonly isWirelessDefaultWiredNetwork?: boolean;
  /** The wired network to which the wireless network is assigned. */
  readonly wirelessUnderlyingWiredNetworkId?: string;
  readonly wirelessUnderlyingWiredNetworkName?: string;
  readonly isBridged?: boolean;

  // wired connections only
  readonly networkIpAddress?: string;
  readonly portNumber?: number;
  readonly portName?: string;
  readonly trunkNumber?: number;
  readonly trunkName?: string;
  readonly isPoweredByPort: boolean = false;
  readonly isPowerCycling: boolean = false;
  readonly duplex?: EthernetDuplexEnum;
  readonly portSpeed?: EthernetSpeedEnum;
  readonly portMaxSpeed?: EthernetSpeedEnum;

  constructor(
    reply: ClientConnectionReply,
    readonly clientType?: ClientTypeEnum,
  ) {
    const isWired = clientType === ClientTypeEnum.WIRED;
    const [down, up] = [reply.downstreamDataTransferredInBytes ?? 0, reply.upstreamDataTransferredInBytes ?? 0];
    this.duration = ifPresent(
      reply.stateDurationInSeconds ?? reply.connectionDurationInSeconds,
      seconds => new Duration(seconds),
    );
    this.deviceName = readName(reply.deviceName);
    this.deviceId = reply.deviceId;
    this.networkName = readName(reply.wirelessNetworkName) ?? reply.networkName;
    this.networkId = reply.networkId ?? reply.wirelessNetworkId;
    this.hostname = readName(reply.hostName) ?? '';
    this.dnsDomainSuffix = reply.dnsDomainSuffix ?? '';
    this.health = HealthSeverityEnum.fromApiId(reply.health);
    this.canReserveIpAddress = reply.canReserveIpAddress ?? false;
    this.downloadThroughput = new Throughput(reply.downstreamThroughputInBitsPerSecond ?? 0);
    this.uploadThroughput = new Throughput(reply.upstreamThroughputInBitsPerSecond ?? 0);
    this.totalDataDownloaded = new DataSize(down);
    this.totalDataUploaded = new DataSize(up);
    this.totalDataTransferred = new DataSize(down + up);
    this.applicationUsageSortedList = (reply.applicationCategoryUsage ?? [])
      .map(usage => toCategoryUsage(usage, down + up))
      .sort((a, b) => b.getDataTransferred().compareTo(a.getDataTransferred()));
    this.topApplicationCategory = getTopApplicationCategory(isWired, reply.topApplicationCategory);

    if (isWired) {
      this.networkIpAddress = reply.networkIpAddress;
      this.portNumber = reply.portNumber;
      this.portName = readName(reply.portName);
      this.trunkNumber = reply.trunkNumber;
      this.trunkName = readName(reply.trunkName);
      this.isPoweredByPort = reply.isPoweredByPort ?? false;
      this.isPowerCycling = reply.isPowerCycling ?? false;
      this.duplex = EthernetDuplexEnum.fromApiId(reply.duplex);
      this.portSpeed = EthernetSpeedEnum.fromApiId(reply.portSpeed);
      this.portMaxSpeed = EthernetSpeedEnum.fromApiId(reply.portMaxSpeed);
    } else {
      this.radioId = reply.wirelessRadioId;
      this.band = BandEnum.fromApiId(reply.wirelessBand);
      this.wirelessProtocol = WirelessProtocolEnum.fromApiId(reply.wirelessProtocol);
      this.wirelessSecurity = WirelessSecurityEnum.fromApiId(reply.wirelessSecurity);
      this.authenticationType = WirelessAuthenticationTypeEnum.fromApiId(reply.authenticationType);
      this.wirelessSecurityLabelKey = getSecurityLabelKey(this.wirelessSecurity, this.authenticationType);
      this.signalQuality = SignalQualityEnum.fromApiId(reply.signalQuality) ?? SignalQualityEnum.GOOD;
      this.signalToNoiseRatio = new SignalToNoiseRatio(reply.snrInDb);
      this.downloadSpeed = Throughput.fromMbps(reply.downstreamSpeedInMegabitsPerSecond ?? 0);
      this.uploadSpeed = Throughput.fromMbps(reply.upstreamSpeedInMegabitsPerSecond ?? 0);
      this.isWirelessDefaultWiredNetwork = reply.isDefaultWiredNetwork;
      this.wirelessUnderlyingWiredNetworkId = reply.wiredNetworkId;
      this.wirelessUnderlyingWiredNetworkName = readName(reply.wiredNetworkName);
      this.isBridged = reply.isBridged;
    }
  }

  get hasNonDefaultUnderlyingWiredNetwork() {
    return (
      !this.isWirelessDefaultWiredNetwork &&
      !!this.wirelessUnderlyingWiredNetworkId &&
      !!this.wirelessUnderlyingWiredNetworkName
    );
  }
}

function toCategoryUsage(usage: CategoryUsageReply, total: number) {
  const category = usage.applicationCategory ? ApplicationCategoryEnum.fromApiId(usage.applicationCategory) : undefined;
  const applications = readEach(usage.topApplications, application => new ApplicationUsage(application));
  const [down, up] = [usage.downstreamDataTransferredInBytes ?? 0, usage.upstreamDataTransferredInBytes ?? 0];
  return new ApplicationCategoryUsage(category, down, up, total, new Map(), usage.isBlockable ?? false, applications);
}

function getSecurityLabelKey(security?: WirelessSecurityEnum, authentication?: WirelessAuthenticationTypeEnum) {
  if (!security || !authentication) return undefined;
  const isEnterprise = authentication === WirelessAuthenticationTypeEnum.STA_AUTH_802_1X;
  switch (security) {
    case WirelessSecurityEnum.WPA2:
      return isEnterprise
        ? 'client-overview.wireless-security.wpa2-8021x'
        : 'client-overview.wireless-security.wpa2-psk';
    case WirelessSecurityEnum.WPA3:
      return isEnterprise
        ? 'client-overview.wireless-security.wpa3-8021x'
        : 'client-overview.wireless-security.wpa3-psk';
    case WirelessSecurityEnum.OWE:
      return 'client-overview.wireless-security.owe';
    default:
      return 'client-overview.wireless-security.open';
  }
}
