import { Component, inject, input } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { PluralService, selectPlural } from '@common/core/plural.service';
import { InventoryDevice } from '@common/devices/inventory-device';
import { RadioBandMappingEnum } from '@common/devices/radio-band-mapping-enum';
import { RadioConfiguration } from '@common/devices/radio-configuration';
import { RadioData } from '@common/devices/radio-data';
import { LinkItem, LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

import { RadioWarningOptions } from '../radio-warning-options';

/** What each radio of an access point does, in a few words. */
@Component({
  selector: 'app-device-radios',
  imports: [LinkItemBlockComponent, TranslatePipe, WarningRowComponent],
  templateUrl: './device-radios.component.html',
  styleUrl: './device-radios.component.scss',
})
export class DeviceRadiosComponent {
  private readonly pluralService = inject(PluralService);

  readonly device = input.required<InventoryDevice>();
  /** Which bands the radios of the site serve, where a device doesn't decide that itself. */
  readonly siteRadioManagement = input<RadioConfiguration>();
  readonly radioLinkItems = input<LinkItem[]>([]);

  protected readonly noChannelsWarningOptionsByBandMap = RadioWarningOptions.getNoChannelAvailableWarningOptionsByBandMap(inject(TranslateService));
  protected readonly radioDisabledWarningOptions = RadioWarningOptions.getRadioDisabledWarningOptions(inject(SelectedSiteService).getSelectedId() ?? '');
  private readonly radioBeforeMapping = this.pluralService.createPluralMapping('device-details.radio.clients.before');
  private readonly radioAfterMapping = this.pluralService.createPluralMapping('device-details.radio.clients.after');

  protected getConfigurableRadios(): RadioData[] {
    const { config } = this.device();
    const mapping = this.getEffectiveRadioBandMapping();
    return config.radiosData.filter(({ band }) => band && config.canConfigureRadio(band, mapping));
  }

  protected getClientsText(count: number) {
    return { before: selectPlural(this.radioBeforeMapping, count), after: selectPlural(this.radioAfterMapping, count) };
  }

  private getEffectiveRadioBandMapping(): RadioBandMappingEnum | undefined {
    const { useDeviceRadioBandMapping, radioBandMapping } = this.device().config;
    return (useDeviceRadioBandMapping && radioBandMapping) || this.siteRadioManagement()?.radioBandMapping;
  }
}
