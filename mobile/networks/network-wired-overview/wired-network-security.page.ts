import { Component, computed, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PartialSupportFormatter } from '@common/access/partial-support-formatter';
import { ApiSiteCapability, ApiSitePermission } from '@common/wire/access';
import { askPopup } from '@mobile/blocks/ask-popup';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { injectPermission } from '@mobile/site/inject-permission';
import { WIRED_NETWORK_EDITOR } from '@mobile/site/network-editors';
import { WiredNetworkService } from '@mobile/site/wired-network.service';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../blocks/page-parts';

/** Protects a wired network against DHCP and ARP attacks. The editor saves the setting. */
@Component({
  selector: 'app-wired-network-security',
  imports: [PAGE_PARTS, FormsModule, ToggleBlockComponent],
  providers: [WIRED_NETWORK_EDITOR],
  template: `
    <header><app-header [headerOptions]="headerOptions" /></header>
    <ion-content>
      <app-toggle-block
        label="wired-network-security.protections-title"
        [descriptiveLabel]="
          isNetworkSecurityProtectionsEnabled
            ? 'wired-network-security.text-description-enabled'
            : 'wired-network-security.text-description-disabled'
        "
        [descriptiveEmphasisLabel]="featurePartiallySupportedText()"
        [readonly]="!canUpdate()"
        [(ngModel)]="isNetworkSecurityProtectionsEnabled"
        (change)="onNetworkSecurityProtectionsChanged()"
      />
    </ion-content>
  `,
})
export class WiredNetworkSecurityPage {
  private readonly popoverController = inject(PopoverController);
  private readonly service = inject(WiredNetworkService);

  protected readonly canUpdate = injectPermission(ApiSitePermission.NetworkUpdateAll);
  protected readonly headerOptions = this.service.getSubPageHeader('wired-network-security.title');
  private readonly formatter = new PartialSupportFormatter(inject(CapabilitiesService), inject(TranslateService));
  protected readonly featurePartiallySupportedText = computed(() =>
    this.formatter.getPartialSupportText(
      'wired-network-common.feature-not-applicable-to',
      ApiSiteCapability.NetworkSecurityProtections,
    ),
  );
  private readonly wasEnabled = this.service.network.shouldApplyNetworkSecurityProtections;
  isNetworkSecurityProtectionsEnabled = this.wasEnabled;

  /**
   * Asks for confirmation before enabling the protections: clients can lose their connection if the ports to
   * infrastructure and DHCP servers are protected. Doesn't ask if they were enabled when the user opened the page.
   */
  async onNetworkSecurityProtectionsChanged() {
    const { network } = this.service;
    if (this.isNetworkSecurityProtectionsEnabled && !this.wasEnabled) {
      const message = {
        textTemplate: 'wired-network-security.popup-confirm.message',
        rowSeparator: 'paragraph' as const,
      };
      this.isNetworkSecurityProtectionsEnabled = await askPopup(this.popoverController, {
        message,
        confirmKey: 'popup-confirm.button-enable',
      });
    }
    network.shouldApplyNetworkSecurityProtections = this.isNetworkSecurityProtectionsEnabled;
  }
}
