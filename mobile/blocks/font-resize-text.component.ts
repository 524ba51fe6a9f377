import { afterNextRender, Component, computed, DestroyRef, ElementRef, inject, input, viewChild } from '@angular/core';
import { Logger } from '@common/core/logger';

import { getTextSize } from './text-size';

const SHORT_TEXT = 4;

/**
 * Shows a text on one line, and reduces the font size until the text fits. If the text would be smaller than
 * `minFontSize`, it ends with an ellipsis, or wraps if `allowWrap` is set.
 */
@Component({
  selector: 'app-font-resize-text',
  template: `
    <div #visible class="visible" [class.wrap]="isVeryLarge()">{{ text() }}</div>
    <div #natural class="natural" aria-hidden="true">{{ text() }}</div>
  `,
  styles: `
    :host {
      display: block;
      position: relative;
      min-width: 0;
      overflow: hidden;
    }
    .visible {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
    .visible.wrap {
      overflow-wrap: anywhere;
      white-space: normal;
    }
    .natural {
      position: absolute;
      top: 0;
      visibility: hidden;
      white-space: nowrap;
    }
  `,
})
export class FontResizeTextComponent {
  private readonly logger = inject(Logger);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly visible = viewChild.required<ElementRef<HTMLElement>>('visible');
  private readonly natural = viewChild.required<ElementRef<HTMLElement>>('natural');

  readonly text = input<string | null>();
  readonly allowWrap = input(false);
  readonly fixedHeight = input(false);
  /** Minimum font size in px. */
  readonly minFontSize = input(10);
  readonly doTrace = input(false);

  /** If the user has chosen very large text, texts wrap instead of shrinking. */
  protected readonly isVeryLarge = computed(() => getTextSize().isVeryLarge);

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const elements = [this.natural().nativeElement, this.host];
      const fit = () => this.fit();
      for (const element of elements) observeSize(element, fit);
      destroyRef.onDestroy(() => elements.forEach(element => sizeObserver?.unobserve(element)));
    });
  }

  private fit() {
    const visible = this.visible().nativeElement;
    const natural = this.natural().nativeElement;
    if (!natural.offsetWidth || !visible.clientWidth) return;
    visible.style.fontSize = '';
    visible.classList.toggle('wrap', this.isVeryLarge());
    if (this.isVeryLarge() || (this.text() ?? '').length < SHORT_TEXT) return;
    const size = parseFloat(getComputedStyle(natural).fontSize);
    if (this.fixedHeight() && !this.allowWrap()) visible.style.height ||= `${visible.offsetHeight}px`;

    // not rounded: a text that is a tenth of a pixel too long would end with an ellipsis
    const [textWidth, availableWidth] = [natural, visible].map(element => element.getBoundingClientRect().width);
    if (textWidth <= availableWidth) return;
    const fitting = Math.floor((size * availableWidth) / textWidth);
    this.trace(`${textWidth}px of text in ${availableWidth}px, from ${size}px to ${fitting}px`);
    if (fitting >= this.minFontSize() || !this.allowWrap())
      visible.style.fontSize = `${Math.max(fitting, this.minFontSize())}px`;
    else this.wrap(visible, natural, size);
  }

  /** Wraps the text, and reduces the font size until two lines are enough, but not below `minFontSize`. */
  private wrap(visible: HTMLElement, natural: HTMLElement, initialSize: number) {
    visible.classList.add('wrap');
    for (let size = initialSize; visible.offsetHeight > 2 * natural.offsetHeight && size > this.minFontSize(); size--) {
      visible.style.fontSize = `${size - 1}px`;
    }
    this.trace(`wrapped at ${visible.style.fontSize || 'its own size'}`);
  }

  private trace(message: string) {
    if (this.doTrace()) this.logger.debug(`font-resize: ${message}`);
  }
}

/**
 * Reports changes of a text or of its width, and when a hidden text becomes visible. All texts share one observer,
 * because lists contain many of them.
 */
let sizeObserver: ResizeObserver | undefined;
const callbacks = new WeakMap<Element, () => void>();

function observeSize(element: Element, callback: () => void) {
  sizeObserver ??= new ResizeObserver(entries =>
    new Set(entries.map(({ target }) => callbacks.get(target))).forEach(fit => fit?.()),
  );
  callbacks.set(element, callback);
  sizeObserver.observe(element);
}
