import { Component, input } from '@angular/core';

/** Three pulsing dots that indicate activity. */
@Component({
  selector: 'lib-animated-dots',
  host: { 'aria-hidden': 'true', '[class.once]': '!restart()' },
  template: '<i></i><i></i><i></i>',
  styles: `
    :host {
      display: inline-flex;
      gap: 4px;
    }
    i {
      width: 8px;
      height: 8px;
      border-radius: 50%;
      background: currentColor;
      animation: pulse 840ms ease-in-out infinite backwards;
    }
    i:nth-child(2) {
      animation-delay: 140ms;
    }
    i:nth-child(3) {
      animation-delay: 280ms;
    }
    :host(.once) i {
      animation-iteration-count: 1;
      animation-fill-mode: both;
    }
    @keyframes pulse {
      0%,
      67%,
      100% {
        transform: scale(0);
      }
      33% {
        transform: scale(1);
      }
    }
  `,
})
export class AnimatedDotsComponent {
  readonly restart = input(true);
}
