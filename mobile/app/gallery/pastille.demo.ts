import { Component } from '@angular/core';
import { PastilleColorStyleEnum, PastilleComponent } from '@mobile/blocks/pastille.component';

@Component({
  selector: 'app-pastille-demo',
  imports: [PastilleComponent],
  host: { style: 'display: grid; grid-template-columns: repeat(3, 1fr)' },
  template: `
    <app-pastille icon="qv-device-switch-found" />
    <app-pastille icon="qv-device-ap" [colorStyle]="light" />
    @for (animation of animations; track animation) {
      <app-pastille icon="qv-client-search" [animation]="animation" />
    }
  `,
})
export default class PastilleDemo {
  protected readonly light = PastilleColorStyleEnum.LIGHT_THEME;
  protected readonly animations = [
    'animateGrowPulse',
    'animateGrowPulseSmall',
    'animatePulse',
    'animatePulseAmber',
    'animatePulseBlue',
    'animatePulseGreenQuick',
  ];
}
