import { EnumBase } from '@common/core/enum-base';
import { ApiDeviceIgnoredReason } from '@common/wire/devices';

/** Why a detected device can't be added. */
export class DeviceIgnoredReasonEnum extends EnumBase {
  static readonly members: DeviceIgnoredReasonEnum[] = [];
  static readonly DEVICE_NOT_FOUND = this.addMember({
    apiId: ApiDeviceIgnoredReason.DeviceNotFound,
    str: 'device-ignored-reason-enum.DEVICE_NOT_FOUND.str',
  });
  static readonly DEVICE_ALREADY_IN_A_SITE = this.addMember({
    apiId: ApiDeviceIgnoredReason.DeviceAlreadyInASite,
    str: 'device-ignored-reason-enum.DEVICE_ALREADY_IN_A_SITE.str',
  });
  static readonly DEVICE_SEEN_ON_A_SITE_NETWORK = this.addMember({
    apiId: ApiDeviceIgnoredReason.DeviceSeenOnAnotherSiteNetwork,
    str: 'device-ignored-reason-enum.DEVICE_SEEN_ON_A_SITE_NETWORK.str',
  });
  static readonly DEVICE_DOES_NOT_SUPPORT_REGULATORY_DOMAIN = this.addMember({
    apiId: ApiDeviceIgnoredReason.DeviceDoesNotSupportSiteRegulatoryDomain,
    str: 'device-ignored-reason-enum.DEVICE_DOES_NOT_SUPPORT_REGULATORY_DOMAIN.str',
  });
  static readonly DEVICE_SEEN_ON_GATEWAY_UPLINK = this.addMember({
    apiId: ApiDeviceIgnoredReason.DeviceSeenOnGatewayUplink,
    str: 'device-ignored-reason-enum.DEVICE_SEEN_ON_GATEWAY_UPLINK.str',
  });
  static readonly DEVICE_UNSUPPORTED_MODEL = this.addMember({
    apiId: ApiDeviceIgnoredReason.DeviceUnsupportedModel,
    str: 'device-ignored-reason-enum.DEVICE_UNSUPPORTED_MODEL.str',
  });
  static readonly DEVICE_INCOMPATIBLE_PROVISIONED_VLAN = this.addMember({
    apiId: ApiDeviceIgnoredReason.DeviceIncompatibleProvisionedVlan,
    str: 'device-ignored-reason-enum.DEVICE_INCOMPATIBLE_PROVISIONED_VLAN.str',
  });
  static readonly DEVICE_PROVISIONED_VLAN_ALREADY_IN_USE = this.addMember({
    apiId: ApiDeviceIgnoredReason.DeviceProvisionedVlanAlreadyInUse,
    str: 'device-ignored-reason-enum.DEVICE_PROVISIONED_VLAN_ALREADY_IN_USE.str',
  });
  static readonly MULTIPLE_GATEWAY_DETECTED = this.addMember({
    apiId: ApiDeviceIgnoredReason.DeviceMultipleAdvancedGateways,
    str: 'device-ignored-reason-enum.MULTIPLE_GATEWAY_DETECTED.str',
  });
  /**
   * The device is a second Wi-Fi router. The service reports `MULTIPLE_GATEWAY_DETECTED` for it, and
   * `IgnoredPotentialDevice` converts the reason.
   */
  static readonly MULTIPLE_WIFI_ROUTER_DETECTED = this.addMember({
    id: 'multipleWifiRouterDetected',
    str: 'device-ignored-reason-enum.MULTIPLE_WIFI_ROUTER_DETECTED.str',
  });

  static override fromApiId(apiId?: string) {
    return (apiId && this.findByApiId(apiId)) || this.DEVICE_NOT_FOUND;
  }
}
