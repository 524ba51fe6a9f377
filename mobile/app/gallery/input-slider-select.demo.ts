import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { InputSliderSelectComponent } from '@mobile/blocks/fields/input-slider-select.component';

const LABELS = ['Niedrig', '', '', 'Mittel', '', 'Hoch', '', 'Sehr hoch', '', 'Maximum'];

@Component({
  selector: 'app-input-slider-select-demo',
  imports: [FormsModule, InputSliderSelectComponent],
  host: { style: 'display: block' },
  template: `
    <app-input-slider-select
      label="Without texts"
      [options]="limits"
      [translateFunc]="mbps"
      [showTicks]="false"
      [showTicksValues]="false"
      [(ngModel)]="limit"
    />
    <app-input-slider-select
      label="Installationsverzögerung"
      [options]="days"
      [translateFunc]="weeks"
      [showTicks]="false"
      [(ngModel)]="delay"
    />
    <app-input-slider-select
      label="Two handles, some texts"
      [range]="true"
      [options]="steps"
      [translateFunc]="level"
      [(ngModel)]="power"
    />
    <app-input-slider-select
      label="Read-only"
      [readonly]="true"
      [range]="true"
      [options]="steps"
      [translateFunc]="level"
      [(ngModel)]="power"
    />
    <app-input-slider-select [options]="['A', 'B', 'C']" [width]="200" />
  `,
})
export default class InputSliderSelectDemo {
  protected readonly limits = [1, 2, 3, 5, 10, 25, 50, 100, 250, 500, 750, 1000];
  protected readonly days = [0, 7, 14, 21, 28];
  protected readonly steps = [...LABELS.keys()];
  protected readonly mbps = (limit: number) => `${limit} Mbps`;
  protected readonly weeks = (days: number) =>
    ['Keine Verzögerung', '1 Woche', '2 Wochen', '3 Wochen', '4 Wochen'][days / 7];
  protected readonly level = (step: number) => LABELS[step];
  protected limit = 25;
  protected delay = 14;
  protected power = [3, 9];
}
