import { Component, computed, inject, input, output, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { defaultEntityLabel } from '@common/core/texts';
import { BandEnum } from '@common/devices/band-enum';
import { ChannelWidthEnum } from '@common/devices/channel-width-enum';
import { ChannelChoice, RadioBandSettings } from '@common/devices/radio-band-settings';
import { RadioTxPowerConfigLevelEnum } from '@common/devices/radio-tx-power-config-level-enum';
import { InputSliderSelectComponent } from '@mobile/blocks/fields/input-slider-select.component';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';
import { TouchButtonComponent } from '@mobile/blocks/fields/touch-button.component';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

const { BAND_2_4GHZ, BAND_5GHZ, BAND_6GHZ } = BandEnum;
const { WIDTH_20MHZ, WIDTH_40MHZ, WIDTH_80MHZ, WIDTH_160MHZ } = ChannelWidthEnum;
const ERROR_VISIBLE_MS = 1_500;

/** Edits the channel width, the channels and the transmit power of one band. */
@Component({
  selector: 'app-radio-band-settings',
  imports: [FormsModule, InputSliderSelectComponent, RadioGroupBlockComponent, TouchButtonComponent, TranslatePipe],
  template: `
    @let band = settings();
    <h3 class="sub-heading">{{ 'radio-management.channel-width' | translate }}</h3>
    <app-radio-group-block
      [radioItems]="widthItems()"
      [readonly]="readonly()"
      [(ngModel)]="band.width"
      (radioChange)="changed.emit()"
    />
    <h3 class="sub-heading">{{ 'radio-management.channel-selection' | translate }}</h3>
    <div class="touches" role="group" [attr.aria-label]="'radio-management.channel-selection' | translate">
      @for (choice of band.getChannels(); track choice) {
        <app-touch-button
          [fid]="(channelIdPrefix() ?? bandId()) + '-channel-' + choice.channel"
          [value]="'' + choice.channel"
          [checked]="choice.isSelected"
          [readonly]="readonly()"
          (buttonClick)="toggle(choice)"
        />
      }
    </div>
    <p class="error under-heading" role="alert">
      @if (isErrorShown()) {
        {{ 'radio-management.channel-selection-validation-error' | translate }}
      }
    </p>
    @if (canShowTxPower()) {
      <app-input-slider-select
        [range]="true"
        [label]="'radio-management.transmit-power' | translate"
        [options]="band.txPowers"
        [translateFunc]="getTickText()"
        [readonly]="readonly()"
        [(ngModel)]="band.txPowerRange"
        (change)="changed.emit()"
      />
      <p class="description-grayed under-heading">{{ getDescription() }}</p>
    }
  `,
  styles: `
    .error {
      color: var(--qv-poor-text);
    }
    .error:empty {
      display: none;
    }
  `,
})
export class RadioBandSettingsComponent {
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly translateService = inject(TranslateService);

  readonly settings = input.required<RadioBandSettings>();
  readonly readonly = input(false);
  readonly canShowTxPower = input(true);
  /** The default is the band without its dot, such as "24ghz". */
  readonly channelIdPrefix = input<string>();

  readonly changed = output();

  protected readonly isErrorShown = signal(false);
  private errorTimer?: ReturnType<typeof setTimeout>;

  protected readonly bandId = computed(() => String(this.settings().band.getId()).replace('.', ''));
  protected readonly widthItems = computed(() => {
    if (!this.capabilitiesService.isKnown()) return [];
    const { band } = this.settings();
    const defaultWidth = this.getDefaultWidth(band);
    return ChannelWidthEnum.members
      .filter(width => this.settings().hasChannels(width) && this.isSupported(band, width))
      .map(width => ({
        id: `channel-${this.bandId()}-width-${width.getId()}-option`,
        value: width,
        label: width === defaultWidth ? defaultEntityLabel(this.translateService, width.getLabel()) : width.getLabel(),
      }));
  });

  protected readonly getTickText = computed(() => {
    const { band } = this.settings();
    return (level: RadioTxPowerConfigLevelEnum) => {
      const labels = new Map([
        [BAND_2_4GHZ, level.getLabel2Ghz()],
        [BAND_5GHZ, level.getLabel5Ghz()],
        [BAND_6GHZ, level.getLabel6Ghz()],
      ]);
      return this.translateService.instant(labels.get(band)!) as string;
    };
  });

  protected getDescription(): string {
    const [lowest, highest] = this.settings().txPowerRange.map(
      level => this.translateService.instant(level.getStr()) as string,
    );
    if (lowest === highest)
      return this.translateService.instant('radio-management.transmit-power-at', { txPowerValue: lowest });
    return this.translateService.instant('radio-management.transmit-power-between', {
      txPowerValueMin: lowest,
      txPowerValueMax: highest,
    });
  }

  protected toggle(choice: ChannelChoice) {
    if (this.settings().toggle(choice)) {
      this.changed.emit();
      return;
    }
    this.isErrorShown.set(true);
    clearTimeout(this.errorTimer);
    this.errorTimer = setTimeout(() => this.isErrorShown.set(false), ERROR_VISIBLE_MS);
  }

  private isSupported(band: BandEnum, width: ChannelWidthEnum) {
    const { isChannelBandwidth160MhzSupported, isChannelBandwidth160MhzOn6GhzSupported, isWifi6ESupported } =
      this.capabilitiesService;
    if (band === BAND_2_4GHZ) return width === WIDTH_20MHZ || width === WIDTH_40MHZ;
    if (band === BAND_5GHZ) return width !== WIDTH_160MHZ || isChannelBandwidth160MhzSupported;
    return (
      isWifi6ESupported &&
      (width === WIDTH_80MHZ || (width === WIDTH_160MHZ && isChannelBandwidth160MhzOn6GhzSupported))
    );
  }

  private getDefaultWidth(band: BandEnum) {
    if (band === BAND_2_4GHZ) return WIDTH_20MHZ;
    return band === BAND_6GHZ && this.capabilitiesService.isChannelBandwidth160MhzOn6GhzSupported
      ? WIDTH_160MHZ
      : WIDTH_80MHZ;
  }
}
