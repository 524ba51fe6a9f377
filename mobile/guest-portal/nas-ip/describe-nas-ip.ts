import type { CapabilitiesService } from '@common/access/capabilities.service';
import { NasIpOriginModeEnum } from '@common/guest-portal/nas-ip-origin-mode-enum';
import type { NasIpSettings } from '@common/networks/nas-settings';

/** Returns the description of the source address of RADIUS requests: an IP address or a translation key. */
export function describeNasIp(
  capabilities: Pick<CapabilitiesService, 'isGatewayConfigurationSupported'>,
  settings?: NasIpSettings,
) {
  const isSingle = !capabilities.isGatewayConfigurationSupported && settings?.useNasIpAddress;
  return isSingle ? settings.nasIpAddress : NasIpOriginModeEnum.DEVICE_IP.getDescription();
}
