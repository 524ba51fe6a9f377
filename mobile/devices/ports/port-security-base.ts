import { Directive, inject } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import type { DeviceOrStack } from '@common/devices/combined-inventory';
import type { WiredNetwork } from '@common/networks/wired-network';
import type { EthernetPortConfig, PortNetworkMapping } from '@common/ports/ethernet-port-config';
import { NetworkService } from '@mobile/site/network.service';

/** Which warning to show if the security protections of a port have no effect. */
export interface SecurityProtectionsBannerConfig {
  showSecurityProtectionsAllNetworksWarning?: boolean;
  showSecurityProtectionsSpecificNetworkWarning?: boolean;
  assignedSpecificNetwork?: WiredNetwork;
}

export type PortSecurity = Pick<
  EthernetPortConfig,
  'isUntrustedProtectionsEnabled' | 'isProtectedPortEnabled' | 'isBpduGuardEnabled'
>;

/** Base class that determines which security settings the device of a port supports, and whether to show a warning. */
@Directive()
export abstract class PortSecurityBase {
  protected readonly capabilities = inject(CapabilitiesService);
  protected readonly networkService = inject(NetworkService);

  securityProtectionsBannerConfig?: SecurityProtectionsBannerConfig;

  /** For a link aggregation of a stack, this is the stack. Otherwise, it is the device. */
  abstract get deviceEntity(): DeviceOrStack;
  abstract get virtualPort(): EthernetPortConfig;

  get canConfigurePortSecurity() {
    return (
      this.deviceEntity.capabilities.hasPortSecuritySupport &&
      this.capabilities.isNetworkSecurityProtectionsSupported &&
      this.virtualPort.canEditSecurity
    );
  }

  get supportsSecurityProtections() {
    return !!this.deviceEntity.capabilities.has.networkSecurityProtections;
  }

  get supportPortIsolation() {
    return !!this.deviceEntity.capabilities.has.protectedPort;
  }

  get supportsBpduGuardProtections() {
    return !!this.deviceEntity.capabilities.has.bpduGuard;
  }

  updatePortSecurity(port: EthernetPortConfig, chosen: PortSecurity) {
    if (this.supportsSecurityProtections) port.isUntrustedProtectionsEnabled = chosen.isUntrustedProtectionsEnabled;
    if (this.supportPortIsolation) port.isProtectedPortEnabled = chosen.isProtectedPortEnabled;
    if (this.supportsBpduGuardProtections) port.isBpduGuardEnabled = chosen.isBpduGuardEnabled;
  }

  /** Warns if the protections of a port have no effect because none of its networks has them enabled. */
  computeSecurityProtectionsAllNetworksWarning(isProtected: boolean, mapping: PortNetworkMapping) {
    this.securityProtectionsBannerConfig = undefined;
    const container = this.networkService.getCachedWiredNetworkContainer();
    if (!isProtected || !this.supportsSecurityProtections || !container) return;
    const { assignedActiveNetworks, hasAnyNetworkWithUntrustedProtection } =
      container.findAssignedNetworksWithoutSecurityProtections(mapping);
    if (hasAnyNetworkWithUntrustedProtection) return;
    const [assignedSpecificNetwork, ...others] = assignedActiveNetworks;
    this.securityProtectionsBannerConfig =
      assignedSpecificNetwork && !others.length
        ? { showSecurityProtectionsSpecificNetworkWarning: true, assignedSpecificNetwork }
        : { showSecurityProtectionsAllNetworksWarning: true };
  }
}
