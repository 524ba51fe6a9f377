import { type Signal, signal } from '@angular/core';

interface TextSize {
  /** Of the page's own font, in px. */
  root: number;
  /** Whoever has enlarged the font wants it large. */
  isHuge: boolean;
}

let textSize: Signal<TextSize> | undefined;

/** How large the person wants texts. Followed from the first question on: to measure it each time would have all of the page styled for the answer. */
export function getTextSize(): TextSize {
  textSize ??= followTextSize();
  return textSize();
}

function followTextSize() {
  const probe = document.createElement('div');
  probe.textContent = '0';
  probe.style.cssText = 'position: absolute; visibility: hidden; width: max-content';
  probe.ariaHidden = 'true';
  document.documentElement.append(probe);
  const size = signal(measure(), { equal: (a, b) => a.root === b.root && a.isHuge === b.isHuge });
  new ResizeObserver(() => size.set(measure())).observe(probe);
  return size;
}

function measure(): TextSize {
  const root = parseFloat(getComputedStyle(document.documentElement).fontSize);
  const pen = document.createElement('canvas').getContext('2d');
  // an iPhone enlarges the page's own font only, of which the canvas knows nothing
  return { root, isHuge: Boolean(pen && (pen.measureText('0').width * root) / 16 > screen.width / 50) };
}
