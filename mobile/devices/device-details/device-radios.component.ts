import { Component, inject, input } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { ListFilter } from '@common/core/list-filter';
import { PluralService, selectPlural } from '@common/core/plural.service';
import { ReplacePipe } from '@common/core/replace.pipe';
import { InventoryDevice } from '@common/devices/inventory-device';
import { RadioBandMappingEnum } from '@common/devices/radio-band-mapping-enum';
import { RadioConfiguration } from '@common/devices/radio-configuration';
import { RadioData } from '@common/devices/radio-data';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { LinkItem, LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';
import { ClientListService } from '@mobile/site/client-list.service';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

import { RadioWarningOptions } from '../radio-warning-options';

const LABEL = 'clients-list.label-filter-device';

/** A short summary of each radio of an access point. */
@Component({
  selector: 'app-device-radios',
  imports: [LinkItemBlockComponent, TranslatePipe, WarningRowComponent],
  templateUrl: './device-radios.component.html',
  styleUrl: './device-radios.component.scss',
})
export class DeviceRadiosComponent {
  private readonly pluralService = inject(PluralService);
  private readonly translateService = inject(TranslateService);
  private readonly clientListService = inject(ClientListService);
  private readonly navController = inject(NavController);
  private readonly siteId = inject(SelectedSiteService).getSelectedId() ?? '';
  private readonly clientListPath = sitePath(this.siteId, 'clients', 'client-list');

  private readonly replacePipe = new ReplacePipe();

  readonly device = input.required<InventoryDevice>();
  /** The radio settings of the site. They decide which bands the radios use, unless the device has its own setting. */
  readonly siteRadioManagement = input<RadioConfiguration>();
  readonly radioLinkItems = input<LinkItem[]>([]);

  protected readonly noChannelsWarningOptionsByBandMap =
    RadioWarningOptions.getNoChannelAvailableWarningOptionsByBandMap(this.translateService);
  protected readonly radioDisabledWarningOptions = RadioWarningOptions.getRadioDisabledWarningOptions(this.siteId);

  protected getConfigurableRadios(): RadioData[] {
    const { config } = this.device();
    const mapping = this.getEffectiveRadioBandMapping();
    return config.radiosData.filter(({ band }) => band && config.canConfigureRadio(band, mapping));
  }

  protected getClientsText(count: number) {
    const textOf = (part: string) =>
      selectPlural(this.pluralService.createPluralMapping(`device-details.radio.clients.${part}`), count);
    return { before: textOf('before'), after: textOf('after') };
  }

  protected canShowClients({ clientCount, id }: RadioData) {
    return clientCount > 0 && !!id;
  }

  protected gotoClientList(device: InventoryDevice, radio: RadioData) {
    const texts = { radioBand: this.translateService.instant(radio.band?.getStr() ?? ''), deviceName: device.name };
    const label = this.replacePipe.transform(this.translateService.instant(LABEL) as string, texts);
    this.clientListService.setFiltering({
      filter: new ListFilter(({ radioId }) => radioId === radio.id, LABEL),
      label,
      radio,
    });
    void this.navController.navigateForward(this.clientListPath);
  }

  private getEffectiveRadioBandMapping(): RadioBandMappingEnum | undefined {
    const { useDeviceRadioBandMapping, radioBandMapping } = this.device().config;
    return (useDeviceRadioBandMapping && radioBandMapping) || this.siteRadioManagement()?.radioBandMapping;
  }
}
