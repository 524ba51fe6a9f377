import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { BandEnum } from '@common/devices/band-enum';
import { RadioBandMappingEnum } from '@common/devices/radio-band-mapping-enum';
import { RadioBandSettings } from '@common/devices/radio-band-settings';
import { RadioConfiguration } from '@common/devices/radio-configuration';
import { RadioManagementDatasource } from '@common/devices/radio-management.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { sitePath } from '@mobile/app/paths';
import { askPopup } from '@mobile/blocks/ask-popup';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { reuseWhileSaving, SaveOnChange } from '@mobile/shell/save-on-change';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectPermission } from '@mobile/site/inject-permission';
import { TranslateService } from '@ngx-translate/core';
import { debounceTime, map } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { RadioWarningOptions } from '../radio-warning-options';
import { RadioBandSettingsComponent } from './radio-band-settings.component';
import { getRadioTitle, RADIO_BAND_MAPPING_ITEMS } from './radio-texts';

const SAVE_DELAY_MS = 1_000;

/** The radio settings for all access points of the site. */
@Component({
  selector: 'app-radio-management',
  imports: [PAGE_PARTS, FormsModule, RadioBandSettingsComponent, SelectBlockComponent],
  template: `
    <header id="radio-management-page-header"><app-header [headerOptions]="headerOptions" /></header>
    <ion-content id="radio-management-page-content">
      @let canEdit = canUpdate();
      @if (canEdit) {
        <app-warning-row iconType="alert" text="radio-management.change-warning" />
      }
      @if (radioManagement; as configuration) {
        @let canMapBands = capabilitiesService.isRadioBandMappingSupported;
        @if (canMapBands && configuration.has6EDeviceInSite && !configuration.has6GhzChannels) {
          <app-warning-row iconType="alert" text="radio-management.warning-no-6ghz-support" />
        }
        @if (canMapBands && configuration.has6GhzChannels) {
          <app-select-block
            id="radio-management-radio-band-mapping"
            class="ion-padding-horizontal"
            label="radio-management.radio-frequencies"
            [items]="mappingItems"
            [readonly]="!canEdit"
            [(ngModel)]="mapping"
            (valueChange)="chooseMapping($event)"
          />
          @if (mapping === mappingWithout5Ghz) {
            <app-warning-row
              [text]="
                capabilitiesService.isMesh6GhzSupported
                  ? 'radio-management.mesh-on-6ghz'
                  : 'radio-management.mesh-needs-5ghz'
              "
            />
          }
        }
        @for (band of bands; track band.band) {
          <app-section-separator [text]="getTitle(band.band)">
            @if (band.hasChannels) {
              <app-radio-band-settings
                [settings]="band.settings"
                [readonly]="!canEdit"
                [canShowTxPower]="capabilitiesService.isAdvancedRadioControlSupported"
                (changed)="saveBand(band.settings)"
              />
            } @else {
              <app-warning-row [options]="noChannelWarnings.get(band.band)" />
            }
          </app-section-separator>
        }
      } @else {
        <app-pending-state [loadState]="loadState" />
      }
    </ion-content>
  `,
})
export class RadioManagementPage {
  private readonly radioManagementDatasource = inject(RadioManagementDatasource);
  protected readonly canUpdate = injectPermission(ApiSitePermission.RadioManagementUpdateAll);
  private readonly popoverController = inject(PopoverController);
  protected readonly capabilitiesService = inject(CapabilitiesService);
  private readonly siteId = inject(SelectedSiteService).getSelectedId();

  protected readonly headerOptions = {
    headerTitleKey: 'radio-management.title',
    backButtonDefaultHref: sitePath(this.siteId, 'tabs', 'inventory', 'device-list'),
    hasAlertsButton: true,
  };
  protected readonly mappingItems = RADIO_BAND_MAPPING_ITEMS;
  protected readonly mappingWithout5Ghz = RadioBandMappingEnum.BAND_2_4GHZ_AND_6GHZ;
  protected readonly noChannelWarnings = RadioWarningOptions.getNoChannelAvailableWarningOptionsByBandMap(
    inject(TranslateService),
  );
  protected readonly getTitle = getRadioTitle;
  protected radioManagement?: RadioConfiguration;
  protected mapping?: RadioBandMappingEnum;
  protected bands: { band: BandEnum; hasChannels: boolean; settings: RadioBandSettings }[] = [];
  private readonly saving = reuseWhileSaving(
    'radio management',
    () =>
      new SaveOnChange<RadioConfiguration>(
        configuration =>
          this.radioManagementDatasource.update(configuration, { siteId: this.siteId }).pipe(map(() => undefined)),
        { rateLimit: debounceTime(SAVE_DELAY_MS) },
      ),
  );
  protected readonly loadState = injectScreenVisibility().readOnce(
    () => this.radioManagementDatasource.getOnce({ siteId: this.siteId }),
    ({ radioManagement }) => this.show(this.saving.value ?? copyToEdit(radioManagement)),
  );

  protected saveBand(settings: RadioBandSettings) {
    this.radioManagement!.setConfig(settings.band, settings.toConfig());
    this.saving.change(this.radioManagement!);
  }

  protected async chooseMapping(mapping: RadioBandMappingEnum) {
    const isConfirmed = mapping !== this.mappingWithout5Ghz || (await this.askAboutMesh());
    if (isConfirmed) {
      this.radioManagement!.radioBandMapping = mapping;
      this.saving.change(this.radioManagement!);
    } else this.mapping = this.radioManagement!.radioBandMapping;
  }

  private askAboutMesh() {
    const message = this.capabilitiesService.isMesh6GhzSupported
      ? 'radio-management.confirm-mesh-on-6ghz'
      : 'radio-management.confirm-mesh-needs-5ghz';
    return askPopup(this.popoverController, {
      title: 'radio-management.radio-frequencies',
      message,
      confirmKey: 'popup-confirm.button-confirm',
    });
  }

  private show(configuration: RadioConfiguration) {
    this.radioManagement = configuration;
    this.mapping = configuration.radioBandMapping;
    this.bands = BandEnum.members.flatMap(band => {
      const config = configuration.getConfig(band);
      if (!config || (band === BandEnum.BAND_6GHZ && !configuration.has6EDeviceInSite)) return [];
      const available = configuration.getAvailable(band);
      return {
        band,
        hasChannels: available.some(({ channels }) => channels?.length),
        settings: new RadioBandSettings(band, available, config),
      };
    });
  }
}
