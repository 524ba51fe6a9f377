interface TextSize {
  /** Of the page's own font, in px. */
  root: number;
  /** Whoever has enlarged the font wants it large. */
  isHuge: boolean;
}

let textSize: TextSize | undefined;

/** How large the person wants texts. Followed from the first question on: to measure it each time would have all of the page styled for the answer. */
export function getTextSize(): TextSize {
  if (!textSize) {
    const probe = document.createElement('div');
    probe.textContent = '0';
    probe.style.cssText = 'position: absolute; visibility: hidden; width: max-content';
    probe.ariaHidden = 'true';
    document.documentElement.append(probe);
    new ResizeObserver(() => (textSize = measure())).observe(probe);
    textSize = measure();
  }
  return textSize;
}

function measure(): TextSize {
  const root = parseFloat(getComputedStyle(document.documentElement).fontSize);
  const pen = document.createElement('canvas').getContext('2d');
  // an iPhone enlarges the page's own font only, of which the canvas knows nothing
  return { root, isHuge: Boolean(pen && (pen.measureText('0').width * root) / 16 > screen.width / 50) };
}
