import { ApiDeviceCapability } from '@common/wire/devices';

export type DeviceFlags = Readonly<Partial<Record<ApiDeviceCapability, boolean>>>;

/**
 * Callbacks that return `false` if the state of the device currently rules out a capability. They run on each access,
 * because the state isn't set yet when the capabilities are created.
 */
export interface CapabilitiesOverrides {
  canConfigureStaticRouting?: () => boolean;
  canShowPortMirroring?: () => boolean;
  canShowNetworkDiagnostics?: (isForStack: boolean) => boolean;
  canShowCableTest?: () => boolean;
}

/** The features that a device supports in its current state. */
export class DeviceCapabilities {
  constructor(
    readonly has: DeviceFlags = {},
    private readonly overrides: CapabilitiesOverrides = {},
  ) {}

  get canConfigureStaticRouting() {
    return (
      !this.has.advancedGateway && !!this.has.staticRouting && (this.overrides.canConfigureStaticRouting?.() ?? true)
    );
  }

  get canShowPortMirroring() {
    return !!this.has.portMirroring && (this.overrides.canShowPortMirroring?.() ?? true);
  }

  get canShowCableTest() {
    return !!this.has.cableTest && (this.overrides.canShowCableTest?.() ?? true);
  }

  canShowNetworkDiagnostics(isForStack = false) {
    return !!this.has.networkDiagnostics && (this.overrides.canShowNetworkDiagnostics?.(isForStack) ?? true);
  }

  get hasPortSecuritySupport() {
    return !!(this.has.networkSecurityProtections || this.has.bpduGuard);
  }

  get hasWiredAuthenticationSupport() {
    return !!(this.has.wiredClientBasedAuthentication || this.has.wiredPortBasedAuthentication);
  }

  get hasWiredPortBaseAuthenticationSupportOnly() {
    return !!this.has.wiredPortBasedAuthentication && !this.has.wiredClientBasedAuthentication;
  }

  get hasWiredAuthenticationFullSupport() {
    return !!(this.has.wiredClientBasedAuthentication && this.has.wiredPortBasedAuthentication);
  }
}
