import { DeviceFamilyEnum } from '@common/devices/device-family-enum';
import { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryDeviceEntry } from '@common/devices/inventory-device-entry';
import { ApiSiteCapability } from '@common/wire/access';
import { ApiDeviceCapability } from '@common/wire/devices';

/** Features that a site can have while some of its devices lack them. The first ones concern switches only. */
const PARTLY_SUPPORTED: readonly [string, ApiDeviceCapability, { ofSwitches: boolean }][] = [
  [ApiSiteCapability.NetworkSecurityProtections, 'networkSecurityProtections', { ofSwitches: true }],
  [ApiSiteCapability.VoiceNetwork, 'voiceNetwork', { ofSwitches: true }],
  [ApiSiteCapability.WiredNetworkAcl, 'wiredNetworkAcl', { ofSwitches: true }],
  [ApiSiteCapability.RadiusNasIdentifier, 'radiusNasIdentifier', { ofSwitches: false }],
  [ApiSiteCapability.RadiusNasIpAddress, 'radiusNasIpAddress', { ofSwitches: false }],
];

/** What the devices of a site mean for its features. Those that are being removed don't count. */
export class SiteDevices {
  readonly count: number;
  readonly gateway?: InventoryDevice | InventoryDeviceEntry;
  private readonly familiesWithout: ReadonlyMap<string, ReadonlySet<DeviceFamilyEnum>>;

  constructor(devices: readonly (InventoryDevice | InventoryDeviceEntry)[] = []) {
    const staying = devices.filter(({ statusInfo }) => !statusInfo?.isDeleting);
    const known = staying.filter(({ model }) => model.deviceFamily !== DeviceFamilyEnum.UNKNOWN);
    this.count = staying.length;
    this.gateway = devices.find(({ config }) => config.hasGatewayRole);
    this.familiesWithout = new Map(
      PARTLY_SUPPORTED.map(([siteCapability, flag, { ofSwitches }]) => {
        const lacking = known.filter(
          ({ config: { capabilities } }) => !capabilities.has[flag] && (capabilities.has.switching || !ofSwitches),
        );
        return [siteCapability, new Set(lacking.map(({ model }) => model.deviceFamily))];
      }),
    );
  }

  getFamiliesWithout(siteCapability: string): ReadonlySet<DeviceFamilyEnum> {
    return this.familiesWithout.get(siteCapability) ?? new Set();
  }
}
