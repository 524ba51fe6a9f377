import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Hue in degrees, saturation and value from 0 to 1. */
interface Hsv {
  hue: number;
  saturation: number;
  value: number;
}

const KEYS: Partial<Record<string, [right: number, up: number]>> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, 1],
  ArrowDown: [0, -1],
};
const KEY_STEP = 0.02;

/** Shows a colour and lets the user pick another one. The page decides whether to accept the new colour. */
@Component({
  selector: 'app-color-picker',
  imports: [TranslatePipe],
  template: `
    <div class="swatch" [style.background-color]="color()"></div>
    <div
      #shades
      class="shades"
      role="slider"
      tabindex="0"
      [attr.aria-label]="label() | translate"
      [attr.aria-valuenow]="round(picked().value * 100)"
      [attr.aria-valuetext]="hex()"
      [style.--hue]="picked().hue"
      (click)="pickAt($event, shades)"
      (keydown)="step($event)"
    >
      <div
        #knob
        class="knob"
        [style.left.%]="picked().saturation * 100"
        [style.bottom.%]="picked().value * 100"
        [style.background-color]="hex()"
        (pointerdown)="knob.setPointerCapture($event.pointerId)"
        (pointermove)="knob.hasPointerCapture($event.pointerId) && pickAt($event, shades)"
      ></div>
    </div>
    <input
      type="range"
      min="0"
      max="359"
      step="any"
      [attr.aria-label]="'color-picker.hue' | translate"
      [value]="picked().hue"
      (pointerdown)="rememberColor()"
      (pointercancel)="restoreColor()"
      (input)="pick({ hue: +$any($event.target).value })"
    />
  `,
  styles: `
    :host {
      display: block;
      width: 300px;
      max-width: 100%;
    }
    .swatch {
      height: 48px;
      border: 1px solid var(--qv-border);
      border-radius: var(--qv-radius-m);
    }
    .shades {
      position: relative;
      height: 160px;
      margin-block: var(--qv-space-3);
      border-radius: var(--qv-radius-m);
      background:
        linear-gradient(to top, #000, transparent), linear-gradient(to right, #fff, transparent),
        hsl(var(--hue) 100% 50%);
      touch-action: pan-y;
    }
    .knob {
      position: absolute;
      width: 28px;
      height: 28px;
      margin: 0 0 -14px -14px;
      border: 3px solid #fff;
      border-radius: 50%;
      box-shadow: 0 0 0 1px #0008;
      touch-action: none;
    }
    /* enlarges the touch target */
    .knob::after {
      position: absolute;
      inset: -11px;
      content: '';
    }
    input {
      width: 100%;
      height: var(--qv-touch);
      margin: 0;
      background: none;
      appearance: none;
    }
    input::-webkit-slider-runnable-track {
      height: 16px;
      border-radius: 8px;
      background: linear-gradient(to right, #f00, #ff0, #0f0, #0ff, #00f, #f0f, #f00);
    }
    input::-webkit-slider-thumb {
      width: 28px;
      height: 28px;
      margin-top: -6px;
      border: 3px solid #fff;
      border-radius: 50%;
      background: transparent;
      box-shadow: 0 0 0 1px #0008;
      appearance: none;
    }
  `,
})
export class ColorPickerComponent {
  readonly color = input('#ffffff');
  /** Accessible name. */
  readonly label = input('');

  /** The picked colour in hexadecimal form. */
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix
  readonly onColorChanged = output<string>();

  /**
   * The colour as hue, saturation and value. After the user has picked a colour, keeps the picked values instead of
   * converting the colour back: grey has no hue and black has no saturation, so these values would be lost.
   */
  protected readonly picked = linkedSignal<string, Hsv>({
    source: this.color,
    computation: (color, former) =>
      former && toHex(former.value) === color.toLowerCase() ? former.value : toHsv(color),
  });
  protected readonly hex = computed(() => toHex(this.picked()));
  protected readonly round = Math.round;
  private beforeTouch = { color: '', picked: this.picked() };

  protected pickAt({ clientX, clientY }: MouseEvent, shades: HTMLElement) {
    const { left, bottom, width, height } = shades.getBoundingClientRect();
    this.pick({ saturation: (clientX - left) / width, value: (bottom - clientY) / height });
  }

  protected rememberColor() {
    this.beforeTouch = { color: this.color(), picked: this.picked() };
  }

  /** Restores the colour if the user scrolls. The browser has moved the slider as soon as the finger touched it. */
  protected restoreColor() {
    this.picked.set(this.beforeTouch.picked);
    this.onColorChanged.emit(this.beforeTouch.color);
  }

  protected step(event: KeyboardEvent) {
    const step = KEYS[event.key];
    if (!step) return;
    event.preventDefault();
    const { saturation, value } = this.picked();
    this.pick({ saturation: saturation + step[0] * KEY_STEP, value: value + step[1] * KEY_STEP });
  }

  protected pick(change: Partial<Hsv>) {
    const { hue, saturation, value } = { ...this.picked(), ...change };
    this.picked.set({ hue, saturation: clamp(saturation), value: clamp(value) });
    this.onColorChanged.emit(this.hex());
  }
}

const clamp = (number: number) => Math.min(Math.max(number, 0), 1);

function toHsv(color: string): Hsv {
  const digits = /^#?([\da-f]{3}|[\da-f]{6})$/i.exec(color)?.[1] ?? 'ffffff';
  const [red, green, blue] = (
    digits.length === 3 ? Array.from(digits, digit => digit + digit) : digits.match(/../g)!
  ).map(pair => parseInt(pair, 16) / 255);
  const value = Math.max(red, green, blue);
  const range = value - Math.min(red, green, blue);
  const hue = (getSector(red, green, blue) * 60) % 360;
  return { hue, saturation: value ? range / value : 0, value };
}

/** Returns the position on the colour wheel: 0 is red, 2 green and 4 blue. */
function getSector(red: number, green: number, blue: number) {
  const highest = Math.max(red, green, blue);
  const range = highest - Math.min(red, green, blue);
  if (!range) return 0;
  if (highest === red) return ((green - blue) / range + 6) % 6;
  if (highest === green) return (blue - red) / range + 2;
  return (red - green) / range + 4;
}

function toHex({ hue, saturation, value }: Hsv) {
  const part = (offset: number) => {
    const distance = (offset + hue / 60) % 6;
    return value - value * saturation * Math.max(0, Math.min(distance, 4 - distance, 1));
  };
  const toDigits = (share: number) => {
    const digits = Math.round(share * 255).toString(16);
    return digits.padStart(2, '0');
  };
  return `#${[5, 3, 1].map(offset => toDigits(part(offset))).join('')}`;
}
