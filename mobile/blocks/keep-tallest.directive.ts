import { afterNextRender, DestroyRef, Directive, ElementRef, inject } from '@angular/core';

/**
 * Keeps an element as high as its tallest content so far. Use it for content that changes when the user selects a tab:
 * otherwise, the rest of the page would move.
 */
@Directive({ selector: '[appKeepTallest]', host: { style: 'display: block' } })
export class KeepTallestDirective {
  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const destroyRef = inject(DestroyRef);
    let width = 0;
    let tallest = 0;
    afterNextRender(() => {
      const observer = new ResizeObserver(([{ contentRect }]) => {
        // after the phone is rotated, the content has other heights
        if (contentRect.width !== width) tallest = 0;
        width = contentRect.width;
        if (contentRect.height <= tallest) return;
        tallest = contentRect.height;
        nativeElement.style.minHeight = `${tallest}px`;
      });
      observer.observe(nativeElement);
      destroyRef.onDestroy(() => observer.disconnect());
    });
  }
}
