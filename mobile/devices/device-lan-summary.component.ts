import { Component, computed, inject, input } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { IpSubnet } from '@common/core/ip-subnet';
import { isTruthy } from '@common/core/lists';
import { InventoryDevice } from '@common/devices/inventory-device';
import { ManagementNetwork } from '@common/networks/management-network.datasource';
import { WiredNetwork } from '@common/networks/wired-network';
import { IonRouterLinkWithHref } from '@ionic/angular/ion-router-link';
import { sitePath } from '@mobile/app/paths';
import { FontResizeTextComponent } from '@mobile/blocks/font-resize-text.component';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';
import { TranslatePipe } from '@ngx-translate/core';

interface LanLink {
  /** Translation key. */
  label: string;
  path: string;
  state?: object;
}

/** The LAN address of a device, with links to the pages where it can be changed. */
@Component({
  selector: 'app-device-lan-summary',
  imports: [FontResizeTextComponent, IonRouterLinkWithHref, RouterLink, TranslatePipe],
  template: `
    <div>{{ getDeviceLanIpAddress() }}</div>
    @for (link of links(); track link.label) {
      <a class="link-text" [routerLink]="link.address" [state]="link.state"
        ><app-font-resize-text [allowWrap]="true" [minFontSize]="12" [text]="link.label | translate"
      /></a>
    }
  `,
  styles: `
    :host,
    a {
      display: block;
    }
    a {
      padding-block: var(--qv-space-3);
      text-decoration: none;
    }
  `,
})
export class DeviceLanSummaryComponent {
  private readonly inventoryNavigationService = inject(InventoryNavigationService);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly router = inject(Router);

  readonly device = input.required<InventoryDevice>();
  readonly managementNetwork = input<ManagementNetwork>();
  readonly wiredNetworkList = input<WiredNetwork[]>();

  private readonly wiredMgmtNetwork = computed(() =>
    this.wiredNetworkList()?.findLast(({ isManagement }) => isManagement),
  );

  protected readonly getDeviceLanIpAddress = computed(() => {
    const {
      hasGatewayRole,
      gatewayLocalNetworkIpV4Address: network,
      gatewayLocalNetworkIpV4SubnetMask: netmask,
      ipAddress,
    } = this.device();
    if (!hasGatewayRole) return ipAddress.getCIDRAddressStr();
    const subnet = network && netmask ? { network, netmask } : this.managementNetwork()?.managementSubnet;
    return new IpSubnet(subnet?.network?.getIpAddress(), subnet?.netmask).getCIDRAddressStr();
  });

  protected readonly links = computed(() => {
    const links = [this.getAdvancedLanLink(), this.getIpAssignmentLink(), this.getIpReservationLink()].filter(isTruthy);
    return links.map(link => ({ ...link, address: this.router.parseUrl(link.path) }));
  });

  private getAdvancedLanLink(): LanLink | undefined {
    const { id, isKnown, statusInfo } = this.device();
    // only sites without a gateway have this page: hide the link until the capabilities say whether there is a gateway
    const isOffered = this.capabilitiesService.isKnown() && !this.capabilitiesService.isGatewayConfigurationSupported;
    if (!statusInfo.isUp || !isKnown || !isOffered) return undefined;
    return {
      label: 'device-details.connectivity.advanced-lan',
      path: `${this.inventoryNavigationService.getDeviceDetailsPath(id)}/lan-parameters`,
    };
  }

  private getIpAssignmentLink(): LanLink | undefined {
    const network = this.wiredMgmtNetwork();
    if (!this.device().hasGatewayRole || !network) return undefined;
    return {
      label: 'device-details.connectivity.ip-assignment',
      path: this.getIpAssignmentPath(network),
      state: { saveOnExit: true },
    };
  }

  private getIpReservationLink(): LanLink | undefined {
    const { hasGatewayRole, canReserveIpAddress, macAddress } = this.device();
    const network = this.wiredMgmtNetwork();
    const { isDhcpIpReservationSupported, isGatewayConfigurationSupported } = this.capabilitiesService;
    const isSupported = isGatewayConfigurationSupported && isDhcpIpReservationSupported;
    if (hasGatewayRole || !canReserveIpAddress || !isSupported || !network) return undefined;
    const path = `${this.getIpAssignmentPath(network)}/wired-network-edit-ip-reservation/${encodeURIComponent(macAddress.getValue())}`;
    return { label: 'device-details.connectivity.reserve-ip', path, state: { saveWithButton: true } };
  }

  private getIpAssignmentPath({ id }: WiredNetwork) {
    return sitePath(
      this.selectedSiteService.getSelectedId(),
      'network',
      NetworksRoutePathEnum.WIRED_OVERVIEW,
      id,
      'wired-network-ip-assignment',
    );
  }
}
