import { Component, inject, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { BandwidthUsageEnum } from '@common/networks/bandwidth-usage-enum';
import { InputSliderSelectComponent } from '@mobile/blocks/fields/input-slider-select.component';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

/** A slider for a limit in Mbps. A stored value between the default steps becomes an additional step. */
@Component({
  selector: 'app-input-slider-bandwidth-usage',
  imports: [FormsModule, InputSliderSelectComponent, TranslatePipe],
  template: `
    <app-input-slider-select
      class="ion-padding-horizontal"
      [label]="label() | translate"
      [options]="options"
      [translateFunc]="formatBandwidthLabelCb"
      [showTicks]="false"
      [showTicksValues]="false"
      [readonly]="readonly()"
      [ngModel]="value"
      (change)="choose($event)"
    />
  `,
})
export class BandwidthUsageSlider extends ValueAccessorBase<number> {
  private readonly translateService = inject(TranslateService);

  readonly label = input('');
  readonly readonly = input(false);

  private readonly defaultSteps = BandwidthUsageEnum.getStepValues(
    inject(CapabilitiesService).maxNetworkOrClientBandwidthLimitInMbps,
  );
  protected options = this.defaultSteps;

  override writeValue(value: number | undefined) {
    const others = [this.value, value].filter(one => !!one && !this.defaultSteps.includes(one)) as number[];
    this.options = [...new Set([...this.defaultSteps, ...others])].sort((a, b) => a - b);
    super.writeValue(value);
  }

  /** The slider has a single handle, but its type allows for two. */
  protected choose(value: number | number[]) {
    this.value = [value].flat()[0];
  }

  protected readonly formatBandwidthLabelCb = (mbps: number): string => {
    const step = BandwidthUsageEnum.fromValue(mbps);
    return step
      ? this.translateService.instant(step.getStr())
      : `${mbps} ${this.translateService.instant('network-bandwidth-usage.bandwidth-limit-unit')}`;
  };
}
