import { Component, inject, input } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { NetworksRoutePathEnum } from '@mobile/site/route-paths';

import { LinkedWarningComponent } from './linked-warning.component';
import type { SecurityProtectionsBannerConfig } from './port-security-base';

/**
 * Warns that the security protections of a port only work if they are also enabled for its networks, with a link to
 * these networks.
 */
@Component({
  selector: 'app-virtual-port-security-protections-banner',
  imports: [LinkedWarningComponent],
  template: `
    @if (config().showSecurityProtectionsAllNetworksWarning) {
      <app-linked-warning
        padding="ion-padding-horizontal"
        linkId="security-protections-all-networks-activated-warning-link"
        before="port-details.security-protections.all-networks-activated-warning.before"
        link="port-details.security-protections.all-networks-activated-warning.middle"
        after="port-details.security-protections.all-networks-activated-warning.after"
        (follow)="goToNetworks()"
      />
    } @else if (config().assignedSpecificNetwork; as network) {
      <app-linked-warning
        padding="ion-padding-horizontal"
        linkId="security-protections-specific-networks-activated-warning-link"
        before="port-details.security-protections.specific-network-activated-warning.before"
        [link]="network.name"
        after="port-details.security-protections.specific-network-activated-warning.after"
        (follow)="goToNetwork(network.id)"
      />
    }
  `,
})
export class VirtualPortSecurityProtectionsBannerComponent {
  private readonly navController = inject(NavController);
  private readonly selectedSiteService = inject(SelectedSiteService);

  readonly config = input.required<SecurityProtectionsBannerConfig>();

  // Both links use `navigateForward`, which keeps the page of the port open, with its unsaved changes.

  protected goToNetworks() {
    void this.navController.navigateForward(`${this.networkPath}/${NetworksRoutePathEnum.LAN}`);
  }

  protected goToNetwork(id: string) {
    void this.navController.navigateForward(
      `${this.networkPath}/${NetworksRoutePathEnum.WIRED_OVERVIEW}/${encodeURIComponent(id)}`,
    );
  }

  private get networkPath() {
    return sitePath(this.selectedSiteService.getSelectedId(), 'network');
  }
}
