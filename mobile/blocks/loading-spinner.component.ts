/*
 * Draws a ring that a CSS animation keeps turning, with a message below it unless `showMessage` is
 * false. The size name is looked up in a table of pixel values, and the format changes only the
 * colours of the ring.
 */
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Diameter and border in px. */
const SIZES: Partial<Record<string, [number, number]>> = {
  xxsmall: [12, 2],
  xsmall: [24, 2],
  small: [28, 3],
  xmedium: [36, 3],
  medium: [48, 4],
  large: [72, 6],
};
/**
 * Used for names that `SIZES` doesn't contain. It is larger than `large`, so a misspelt size shows
 * up as a 96 px ring, not as an error.
 */
const DEFAULT_SIZE = [96, 8];

@Component({
  selector: 'app-loading-spinner',
  imports: [TranslatePipe],
  host: { role: 'status' },
  template: `
    <div
      class="ring"
      [class.contrast]="format() === 'contrast'"
      [style.width.px]="ring()[0]"
      [style.height.px]="ring()[0]"
      [style.border-width.px]="ring()[1]"
    ></div>
    @if (showMessage()) {
      <div class="message">
        {{
          message() || ('global-common.text-with-ellipsis' | translate: { text: 'global-common.loading' | translate })
        }}
      </div>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      flex-direction: column;
      align-items: center;
      gap: var(--qv-space-3);
    }
    .ring {
      /* otherwise, a long message would squeeze the ring */
      flex: none;
      box-sizing: border-box;
      border: solid var(--qv-line);
      border-top-color: var(--qv-accent);
      border-radius: 50%;
      animation: turn 0.8s linear infinite;
    }
    .contrast {
      border-color: #fff;
      border-top-color: #8a999c;
    }
    .message {
      text-align: center;
    }
    @keyframes turn {
      to {
        transform: rotate(1turn);
      }
    }
  `,
})
export class LoadingSpinnerComponent {
  /**
   * Shown as it is, without translation. If it is undefined or empty, the translated loading text
   * takes its place.
   */
  readonly message = input<string>();
  readonly showMessage = input(true);
  readonly size = input('medium');
  readonly format = input<'standard' | 'contrast'>('standard');

  /**
   * The border counts towards the diameter because of `border-box`: `medium` is 48 px wide in all,
   * with 40 px inside its 4 px border.
   */
  protected readonly ring = computed(() => SIZES[this.size()] ?? DEFAULT_SIZE);
}
