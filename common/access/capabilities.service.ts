import { inject, Injectable, signal } from '@angular/core';
import { RestDatasource } from '@common/backend/rest.datasource';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { describeError } from '@common/core/describe-error';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { YorbInventoryTemplateDatasource } from '@common/devices/yorb-inventory-template.datasource';
import { WiredNetworkTypeEnum } from '@common/networks/wired-network-type-enum';
import { ApiSiteCapability } from '@common/wire/access';
import { combineLatest, concat, defaultIfEmpty, EMPTY, filter, map, of, retry, switchMap, tap, timer } from 'rxjs';

import { CapabilitiesServiceBase } from './capabilities-service-base';
import { CapabilitiesDatasource, SiteCapabilitiesResponse } from './capabilities.datasource';
import { CompatibilitySeverityEnum } from './compatibility-severity-enum';
import { NetworkTopologyEnum } from './network-topology-enum';
import { SiteDevices } from './site-devices';

interface WiredNetwork {
  isRestrictedAccess?: boolean;
}

interface WirelessNetwork {
  id?: string;
  isAvailableOn6GHzRadioBand?: boolean;
}

interface WirelessContainer {
  getWirelessBssCount(): number;
  getWireless(): readonly { id?: string; bssCount: number }[];
}

interface SiteAccess {
  capabilities: readonly string[];
  reply: SiteCapabilitiesResponse;
  devices: SiteDevices;
}

/** The number of BSSs that an Enhanced Open (OWE) network uses. A site can have up to `maxWirelessBssCount` BSSs. */
const OWE_BSS_COUNT = 2;
const RETRIES = 5;
/** Another name of the capability `VelkoManagementVlanTagging`. The service can use either name. */
const MANAGEMENT_VLAN_TAGGING = 'razaz-management-vlan-tagging';

const UNKNOWN_DEVICES = new SiteDevices();

/** Features that the devices of the selected site support, and limits such as the number of networks. */
@Injectable({ providedIn: 'root' })
export class CapabilitiesService extends CapabilitiesServiceBase<SiteAccess> {
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly capabilitiesDatasource = inject(CapabilitiesDatasource);
  private readonly inventoryDatasource = inject(InventoryDatasource);
  private readonly yorbInventoryTemplateDatasource = inject(YorbInventoryTemplateDatasource);
  private readonly reply = signal(new SiteCapabilitiesResponse({ maxDevicesNumber: 0 }));
  private readonly devices = signal(UNKNOWN_DEVICES);
  private isReading = false;

  get isGatewayConfigurationSupported() {
    return this.hasCapability(ApiSiteCapability.GatewayConfiguration);
  }
  get isAdvancedGatewayConfigurationSupported() {
    return this.hasCapability(ApiSiteCapability.AdvancedGateway);
  }
  get isApplicationBlockingSupported() {
    return this.hasCapability(ApiSiteCapability.ApplicationBlocking);
  }
  get isExtendedCaptivePortalSupported() {
    return this.hasCapability(ApiSiteCapability.ExtendedCaptivePortal);
  }
  get isNetworkRadioConfigurationSupported() {
    return this.hasCapability(ApiSiteCapability.NetworkRadioConfiguration);
  }
  get isDPITogglingSupported() {
    return this.hasCapability(ApiSiteCapability.DpiToggle);
  }
  get isExtendOutdoorMeshSupported() {
    return this.hasCapability(ApiSiteCapability.ExtendNetworkOutdoor);
  }
  get isLEDModeSupported() {
    return this.hasCapability(ApiSiteCapability.LedMode);
  }
  get isRadioManagementSupported() {
    return this.hasCapability(ApiSiteCapability.RadioManagement);
  }
  get isRadiusServerByHostnameSupported() {
    return this.hasCapability(ApiSiteCapability.RadiusServerByHostname);
  }
  get isRstpSupported() {
    return this.hasCapability(ApiSiteCapability.Rstp);
  }
  get isLocatorLedSupported() {
    return this.hasCapability(ApiSiteCapability.LocatorLed);
  }
  get isSharedServicesSupported() {
    return this.hasCapability(ApiSiteCapability.SharedServices);
  }
  get isVizuzovoSupported() {
    return this.hasCapability(ApiSiteCapability.Vizuzovo);
  }
  get isInternalCaptivePortalRedirectSupported() {
    return this.hasCapability(ApiSiteCapability.InternalCaptivePortalRedirect);
  }
  get isHighEfficiency11axSupported() {
    return this.hasCapability(ApiSiteCapability.HighEfficiency11Ax);
  }
  get isHighEfficiency11axOfdmaSupported() {
    return this.hasCapability(ApiSiteCapability.HighEfficiency11AxOfdma);
  }
  get isNetworkSecurityProtectionsSupported() {
    return this.hasCapability(ApiSiteCapability.NetworkSecurityProtections);
  }
  get isWiredNetworkAclSupported() {
    return this.hasCapability(ApiSiteCapability.WiredNetworkAcl);
  }
  get isPerNetworkBandwidthLimitSupported() {
    return this.hasCapability(ApiSiteCapability.PerNetworkBandwidthLimit);
  }
  get isPoeScheduleSupported() {
    return this.hasCapability(ApiSiteCapability.PoeSchedule);
  }
  get isDnsServersSupported() {
    return this.hasCapability(ApiSiteCapability.DnsServers);
  }
  get isVoiceNetworkSupported() {
    return this.hasCapability(ApiSiteCapability.VoiceNetwork);
  }
  get isAdvancedRadioControlSupported() {
    return this.hasCapability(ApiSiteCapability.AdvancedRadioControl);
  }
  get isDhcpIpReservationSupported() {
    return this.hasCapability(ApiSiteCapability.DhcpIpReservations);
  }
  get isNetworkDiagnosticsSupported() {
    return this.hasCapability(ApiSiteCapability.NetworkDiagnostics);
  }
  get isOutdoorRegulatoryInstallation() {
    return this.hasCapability(ApiSiteCapability.OutdoorRegulatoryInstallation);
  }
  get canDisableRstp() {
    return this.hasCapability(ApiSiteCapability.CanDisableRstp);
  }
  get isChannelBandwidth160MhzSupported() {
    return this.hasCapability(ApiSiteCapability.ChannelBandwidth160Mhz);
  }
  get isMulticastOptimizationSupported() {
    return this.hasCapability(ApiSiteCapability.MulticastOptimizations);
  }
  get isWifi6ESupported() {
    return this.hasCapability(ApiSiteCapability.Wifi6E);
  }
  get isMesh6GhzSupported() {
    return this.hasCapability(ApiSiteCapability.Mesh6Ghz);
  }
  get isChannelBandwidth160MhzOn6GhzSupported() {
    return this.hasCapability(ApiSiteCapability.ChannelBandwidth160MhzOn6Ghz);
  }
  get isRadioBandMappingSupported() {
    return this.hasCapability(ApiSiteCapability.RadioBandMapping);
  }
  get isPoliciesSupported() {
    return this.hasCapability(ApiSiteCapability.Policies);
  }
  get isUserRolesSupported() {
    return this.hasCapability(ApiSiteCapability.UserRoles);
  }
  get isDeviceWebUiTokenSupported() {
    return this.hasCapability(ApiSiteCapability.DeviceWebUiToken);
  }
  get isRadiusMessageAuthenticatorRequired() {
    return this.hasCapability(ApiSiteCapability.RadiusMessageAuthenticatorRequired);
  }
  get isUserEventsSupported() {
    return this.hasCapability(ApiSiteCapability.UserEvents);
  }
  get isCaptivePortalSupported() {
    return this.hasCapability(ApiSiteCapability.CaptivePortal);
  }
  get isWiredGuestPortalSupported() {
    return this.hasCapability(ApiSiteCapability.WiredGuestPortal);
  }
  get isManagementVlanTaggingSupported() {
    return (
      this.hasCapability(ApiSiteCapability.VelkoManagementVlanTagging) || this.hasCapability(MANAGEMENT_VLAN_TAGGING)
    );
  }
  get isNetworkDomainNameSuffixSupported() {
    return this.isAdvancedGatewayConfigurationSupported;
  }

  // The service omits a limit, or sends 0, if the default applies.
  get maxWatchlistClientNumber() {
    return this.reply().maxWatchlistClientNumber || 512;
  }
  get maxWirelessNetworkCount() {
    return this.reply().maxWirelessNetworkCount || 8;
  }
  get maxWirelessBssCount() {
    return this.reply().maxWirelessBssCount || 14;
  }
  get maxWiredNetworkCount() {
    return this.reply().maxWiredNetworkCount || 22;
  }
  get maxRestrictedWiredNetworkCount() {
    return this.reply().maxRestrictedWiredNetworkCount || 8;
  }
  get maxNetworkOrClientBandwidthLimitInMbps() {
    return this.reply().maxNetworkOrClientBandwidthLimitInMbps || 64;
  }
  get maxGuestPortalAllowedDomainsCount() {
    return this.reply().maxGuestPortalAllowedDomainsCount || 32;
  }
  get maxDhcpIpReservationsCount() {
    return this.reply().maxDhcpIpReservationCount || 32;
  }
  get maxWirelessNetworkAvailableOn6GHzCount() {
    return this.reply().maxWirelessNetworkAvailableOn6GHzCount || 2;
  }
  get maxUserAccountCount() {
    return this.reply().maxUserAccountCount || 5;
  }
  get maxDevicesNumber() {
    return this.reply().maxDevicesNumber || 55;
  }
  get maxNetworkCount() {
    return this.maxWiredNetworkCount + this.maxWirelessNetworkCount;
  }

  get isMaximumDeviceSupportedReached() {
    return this.devices().count >= this.maxDevicesNumber;
  }
  get configuredGatewayDeviceId() {
    return (this.isGatewayConfigurationSupported && this.devices().gateway?.id) || '';
  }

  get shouldShowWiredNetworks() {
    return this.reply().shouldShowWiredNetworks;
  }
  get shouldShowWirelessNetworks() {
    return this.reply().shouldShowWirelessNetworks;
  }

  get isSiteCompatible() {
    return this.reply().siteCompatibilitySeverity === CompatibilitySeverityEnum.COMPATIBLE;
  }
  get isSitePartiallyCompatible() {
    return this.reply().siteCompatibilitySeverity === CompatibilitySeverityEnum.PARTIALLY_COMPATIBLE;
  }
  get isSiteIncompatible() {
    return this.reply().siteCompatibilitySeverity === CompatibilitySeverityEnum.INCOMPATIBLE;
  }

  get networkTopology() {
    return NetworkTopologyEnum.of(this.shouldShowWiredNetworks, this.shouldShowWirelessNetworks);
  }
  get isSiteWiredOnly() {
    return this.networkTopology === NetworkTopologyEnum.WIRED;
  }
  get isSiteWirelessOnly() {
    return this.networkTopology === NetworkTopologyEnum.WIRELESS;
  }
  get isSiteWirelessAndWired() {
    return this.networkTopology === NetworkTopologyEnum.WIRELESS_AND_WIRED;
  }
  get isSiteGatewayWirelessOnly() {
    return this.isGatewayConfigurationSupported && this.isSiteWirelessOnly;
  }

  get isNasIpAddressAssignmentSupported() {
    return (
      this.shouldShowWirelessNetworks &&
      (!this.isGatewayConfigurationSupported || this.isAdvancedGatewayConfigurationSupported)
    );
  }

  get isSharedServiceGlobalConfigurationSupported() {
    return this.shouldShowWirelessNetworks && this.isVizuzovoSupported;
  }

  /** Refreshes periodically: the service reports new devices and their features with a delay. */
  protected override start() {
    super.start();
    this.subscriptions.add(
      timer(RestDatasource.defaultPeriodMs, RestDatasource.defaultPeriodMs)
        .pipe(
          switchMap(() => RestDatasource.appIsPaused),
          // refresh only what has loaded, and not during a request: the refresh would cancel the request, so a slow
          // request would never finish
          filter(isPaused => !isPaused && this.isInitialized.value && !this.isReading),
        )
        .subscribe(() => this.forceRefresh()),
    );
    // when a screen has polled the devices, use that response at once
    this.subscriptions.add(
      this.inventoryDatasource
        .getLastKnownDataObservable()
        .subscribe(inventory => inventory && this.devices.set(new SiteDevices(inventory.getSortedEntities()))),
    );
  }

  /** Whether some devices of the site lack a capability that the site has. */
  hasPartialDeviceSupport(capability: string) {
    return this.getUnsupportedDeviceFamilies(capability).size > 0;
  }

  getUnsupportedDeviceFamilies(capability: string) {
    return this.devices().getUnsupportedFamilies(capability);
  }

  override resetMapping() {
    super.resetMapping();
    this.devices.set(UNKNOWN_DEVICES);
  }

  getWiredNetworkAvailableTypes(): WiredNetworkTypeEnum[] {
    return [
      WiredNetworkTypeEnum.EMPLOYEE,
      ...(this.isAdvancedGatewayConfigurationSupported ? [WiredNetworkTypeEnum.GUEST] : []),
      ...(this.isVoiceNetworkSupported ? [WiredNetworkTypeEnum.VOICE] : []),
    ];
  }

  canRestrictWiredNetwork(network: WiredNetwork, wiredNetworks: readonly WiredNetwork[]): boolean {
    if (!this.isWiredNetworkAclSupported) return false;
    return (
      network.isRestrictedAccess ||
      wiredNetworks.filter(one => one.isRestrictedAccess).length < this.maxRestrictedWiredNetworkCount
    );
  }

  canWirelessNetworkHave6GHz(network: WirelessNetwork, wirelessNetworks: readonly WirelessNetwork[]): boolean {
    const others = wirelessNetworks.filter(
      ({ id, isAvailableOn6GHzRadioBand }) => isAvailableOn6GHzRadioBand && id !== network.id,
    );
    return others.length < this.maxWirelessNetworkAvailableOn6GHzCount;
  }

  canEnableOwe(container: WirelessContainer, network: WirelessNetwork): boolean {
    const own = container.getWireless().find(({ id }) => id === network.id)?.bssCount ?? 0;
    return container.getWirelessBssCount() - own + OWE_BSS_COUNT <= this.maxWirelessBssCount;
  }

  protected watchSubject() {
    return this.selectedSiteService.getSelectedOnIdChange().pipe(
      tap(() => this.devices.set(UNKNOWN_DEVICES)),
      map(site => !!site?.id),
    );
  }

  protected read() {
    const inventory = this.selectedSiteService.getSelected()?.isTemplate
      ? this.yorbInventoryTemplateDatasource
      : this.inventoryDatasource;
    const devices = this.devices();
    // the user waits only for the first response
    const options = { isBackground: true, ...(this.isKnown() && { retryCount: 0 }) };
    const capabilitiesRequest = this.capabilitiesDatasource.getOnce(options);
    const inventoryRequest = inventory.getOncePolled(options);
    // if the devices aren't known yet, emit the capabilities without waiting for the list of devices: it is large, and
    // few properties need it
    const withoutDevices = devices === UNKNOWN_DEVICES ? of(undefined) : EMPTY;
    return combineLatest([
      capabilitiesRequest,
      concat(withoutDevices, inventoryRequest).pipe(defaultIfEmpty(undefined)),
    ]).pipe(
      tap({
        error: (error: unknown) =>
          this.logger.error(`Failed to initialized capabilities with error: ${describeError(error)}`),
      }),
      retry(RETRIES),
      map(([reply, container]) => ({
        capabilities: reply.capabilities,
        reply,
        devices: container ? new SiteDevices(container.getSortedEntities()) : devices,
      })),
      tap({ subscribe: () => (this.isReading = true), finalize: () => (this.isReading = false) }),
    );
  }

  protected override fill(access: SiteAccess) {
    super.fill(access);
    this.reply.set(access.reply);
    this.devices.set(access.devices);
  }
}
