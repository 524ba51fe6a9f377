import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { LinkEnum } from '@common/core/link-enum';
import { deepClone } from '@common/core/records';
import { BandEnum } from '@common/devices/band-enum';
import type { InventoryDevice } from '@common/devices/inventory-device';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { RadioBandMappingEnum } from '@common/devices/radio-band-mapping-enum';
import { RadioBandSettings } from '@common/devices/radio-band-settings';
import { RadioConfiguration } from '@common/devices/radio-configuration';
import { RadioData } from '@common/devices/radio-data';
import { RadioManagementDatasource } from '@common/devices/radio-management.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { reuseWhileSaving, SaveOnChange } from '@mobile/shell/save-on-change';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectPermission } from '@mobile/site/inject-permission';
import { InventoryNavigationService } from '@mobile/site/inventory-navigation.service';
import { InventoryService } from '@mobile/site/inventory.service';
import { TranslateService } from '@ngx-translate/core';
import { debounceTime, map } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { RadioWarningOptions } from '../radio-warning-options';
import { RadioBandSettingsComponent } from './radio-band-settings.component';
import { getRadioTitle, RADIO_BAND_MAPPING_ITEMS } from './radio-texts';

const SAVE_DELAY_MS = 1_000;

interface ShownRadio {
  band: BandEnum;
  radio: RadioData;
  settings: RadioBandSettings;
}

/** Edits the radio settings of an access point. Each radio uses the settings of the site or its own. */
@Component({
  selector: 'app-radio-details',
  imports: [PAGE_PARTS, FormsModule, RadioBandSettingsComponent, SelectBlockComponent, ToggleBlockComponent],
  templateUrl: './radio-details.page.html',
})
export class RadioDetailsPage {
  private readonly inventoryDatasource = inject(InventoryDatasource);
  private readonly radioManagementDatasource = inject(RadioManagementDatasource);
  protected readonly canUpdate = injectPermission(ApiSitePermission.InventoryUpdateAll);
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly siteId = inject(SelectedSiteService).getSelectedId();

  private readonly selectedDevice = inject(InventoryService).getCurrentDevice()!;
  private readonly saving = reuseWhileSaving(
    `radios of ${this.selectedDevice.id}`,
    () =>
      new SaveOnChange<InventoryDevice>(
        device => this.inventoryDatasource.update(device, { siteId: this.siteId }).pipe(map(() => undefined)),
        { rateLimit: debounceTime(SAVE_DELAY_MS) },
      ),
  );
  /** An editable copy of the device that the guard of the route has selected, or the copy that is still being saved. */
  protected readonly device = this.saving.value ?? copyToEdit(this.selectedDevice);
  protected readonly headerOptions = {
    headerTitleKey: 'radio-management.radio-details-title',
    backButtonDefaultHref: inject(InventoryNavigationService).getDeviceDetailsPath(this.device.id),
    hasAlertsButton: true,
  };
  protected readonly mappingItems = RADIO_BAND_MAPPING_ITEMS;
  protected readonly mappingWithout5Ghz = RadioBandMappingEnum.BAND_2_4GHZ_AND_6GHZ;
  protected readonly noChannelWarnings = RadioWarningOptions.getNoChannelAvailableWarningOptionsByBandMap(
    inject(TranslateService),
  );
  protected readonly unusedWarning = RadioWarningOptions.getRadioDisabledWarningOptions(this.siteId ?? '');
  protected readonly getTitle = getRadioTitle;
  protected readonly hasWirelessUplink = this.device.linkType === LinkEnum.WIRELESS;
  protected site?: RadioConfiguration;
  protected mapping?: RadioBandMappingEnum;
  private radios: ShownRadio[] = [];
  protected readonly loadState = injectScreenVisibility().readOnce(
    () => this.radioManagementDatasource.getOnce({ siteId: this.siteId }),
    ({ radioManagement }) => this.show(radioManagement),
  );

  /** Returns the radios that the current band mapping uses. */
  protected getRadios() {
    const { config } = this.device;
    const mapping = (config.useDeviceRadioBandMapping && config.radioBandMapping) || this.site?.radioBandMapping;
    return this.radios.filter(({ band }) => config.canConfigureRadio(band, mapping));
  }

  /** Whether the device may use this band for its own wireless uplink. */
  protected isLink(band: BandEnum) {
    return this.hasWirelessUplink && band !== BandEnum.BAND_2_4GHZ;
  }

  protected getMeshInformation() {
    if (!this.capabilitiesService.isMesh6GhzSupported)
      return 'device-details.radio.radio-5ghz-required-for-mesh-warning';
    return this.hasWirelessUplink ? 'radio-management.mesh-on-6ghz' : 'device-details.radio.wired-mesh-information';
  }

  protected save() {
    this.saving.change(this.device);
  }

  protected useOwnMapping(isOwn: boolean) {
    this.device.config.useDeviceRadioBandMapping = isOwn;
    if (isOwn) this.device.config.radioBandMapping = this.mapping;
    this.save();
  }

  protected chooseMapping(mapping: RadioBandMappingEnum) {
    this.device.config.radioBandMapping = mapping;
    this.save();
  }

  protected useOwnSettings(shown: ShownRadio, isOwn: boolean) {
    // the device's own settings start as a copy of the displayed settings
    if (isOwn) this.saveOwnSettings(shown);
    else this.save();
  }

  protected saveOwnSettings({ radio, settings }: ShownRadio) {
    radio.radioManagementConfig = settings.toConfig();
    this.save();
  }

  private show(site: RadioConfiguration) {
    const { config } = this.device;
    this.site = site;
    this.mapping = config.radioBandMapping ?? site.radioBandMapping;
    this.radios = config.radiosData.flatMap(radio => {
      if (!radio.band) return [];
      const ofSite = site.getConfig(radio.band);
      // fills in missing values from the settings of the site, but only in a clone: the device must not store these
      // values until the user changes something
      const shown = deepClone(radio.radioManagementConfig) ?? ofSite;
      if (shown && ofSite && shown !== ofSite) shown.replaceNullValues(ofSite);
      return {
        band: radio.band,
        radio,
        settings: new RadioBandSettings(radio.band, radio.drtRadioAvailableChannels, shown),
      };
    });
  }
}
