import { DeviceFamilyEnum } from '@common/devices/device-family-enum';
import { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryDeviceEntry } from '@common/devices/inventory-device-entry';
import { ApiSiteCapability } from '@common/wire/access';
import { ApiDeviceCapability } from '@common/wire/devices';

/**
 * Features that a site can have although some of its devices lack them. Each entry has the capability of the site, the
 * capability of a device, and whether only switches need the feature.
 */
const PARTIALLY_SUPPORTED: readonly [string, ApiDeviceCapability, { switchesOnly: boolean }][] = [
  [ApiSiteCapability.NetworkSecurityProtections, 'networkSecurityProtections', { switchesOnly: true }],
  [ApiSiteCapability.VoiceNetwork, 'voiceNetwork', { switchesOnly: true }],
  [ApiSiteCapability.WiredNetworkAcl, 'wiredNetworkAcl', { switchesOnly: true }],
  [ApiSiteCapability.RadiusNasIdentifier, 'radiusNasIdentifier', { switchesOnly: false }],
  [ApiSiteCapability.RadiusNasIpAddress, 'radiusNasIpAddress', { switchesOnly: false }],
];

/**
 * Summary of a site's devices: their number, the gateway, and the families that lack a feature. Devices that are being
 * removed aren't counted.
 */
export class SiteDevices {
  readonly count: number;
  readonly gateway?: InventoryDevice | InventoryDeviceEntry;
  private readonly unsupportedFamilies: ReadonlyMap<string, ReadonlySet<DeviceFamilyEnum>>;

  constructor(devices: readonly (InventoryDevice | InventoryDeviceEntry)[] = []) {
    const staying = devices.filter(({ statusInfo }) => !statusInfo?.isDeleting);
    const known = staying.filter(({ model }) => model.deviceFamily !== DeviceFamilyEnum.UNKNOWN);
    this.count = staying.length;
    this.gateway = devices.find(({ config }) => config.hasGatewayRole);
    this.unsupportedFamilies = new Map(
      PARTIALLY_SUPPORTED.map(([siteCapability, flag, { switchesOnly }]) => {
        const lacking = known.filter(
          ({ config: { capabilities } }) => !capabilities.has[flag] && (capabilities.has.switching || !switchesOnly),
        );
        return [siteCapability, new Set(lacking.map(({ model }) => model.deviceFamily))];
      }),
    );
  }

  getUnsupportedFamilies(siteCapability: string): ReadonlySet<DeviceFamilyEnum> {
    return this.unsupportedFamilies.get(siteCapability) ?? new Set();
  }
}
