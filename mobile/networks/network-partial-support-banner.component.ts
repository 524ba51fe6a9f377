import { Component, computed, inject, input } from '@angular/core';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PartialSupportFormatter } from '@common/access/partial-support-formatter';
import { ApiSiteCapability } from '@common/wire/access';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';
import { TranslateService } from '@ngx-translate/core';

const TEXTS: Partial<Record<string, string>> = {
  [ApiSiteCapability.VoiceNetwork]: 'wired-network-common.banner-description-voice-network-partial-support',
  [ApiSiteCapability.NetworkSecurityProtections]:
    'wired-network-common.banner-description-security-protections-not-applicable',
};

/** Lists the devices of the site that don't support a feature of the network. */
@Component({
  selector: 'app-network-partial-support-banner',
  imports: [WarningRowComponent],
  template: `
    @if (text(); as text) {
      <app-warning-row [testId]="'partial-support-banner-' + siteCapability()" [text]="text" />
    }
  `,
})
export class NetworkPartialSupportBanner {
  private readonly formatter = new PartialSupportFormatter(inject(CapabilitiesService), inject(TranslateService));

  readonly siteCapability = input.required<string>();

  protected readonly text = computed(() =>
    this.formatter.getPartialSupportTextFormatted(TEXTS[this.siteCapability()] ?? '', this.siteCapability()),
  );
}
