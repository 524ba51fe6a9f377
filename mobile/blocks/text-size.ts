import { type Signal, signal } from '@angular/core';

interface TextSize {
  /** Font size of the page, in px. */
  root: number;
  /** Whether the user has chosen very large text. */
  isVeryLarge: boolean;
}

let textSize: Signal<TextSize> | undefined;

/**
 * Returns the text size that the user has chosen. An observer updates it, because measuring at each call would force
 * the browser to recalculate the styles of the page.
 */
export function getTextSize(): TextSize {
  textSize ??= watchTextSize();
  return textSize();
}

function watchTextSize() {
  const probe = document.createElement('div');
  probe.textContent = '0';
  probe.style.cssText = 'position: absolute; visibility: hidden; width: max-content';
  probe.ariaHidden = 'true';
  document.documentElement.append(probe);
  const size = signal(measure(), { equal: (a, b) => a.root === b.root && a.isVeryLarge === b.isVeryLarge });
  new ResizeObserver(() => size.set(measure())).observe(probe);
  return size;
}

function measure(): TextSize {
  const root = parseFloat(getComputedStyle(document.documentElement).fontSize);
  const pen = document.createElement('canvas').getContext('2d');
  // Text is very large if a digit is wider than 1/50 of the screen. The digit is measured on a canvas. A canvas ignores
  // the text size that the user has chosen, so the width is multiplied by `root / 16`.
  return { root, isVeryLarge: Boolean(pen && (pen.measureText('0').width * root) / 16 > screen.width / 50) };
}
