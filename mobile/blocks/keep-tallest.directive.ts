import { afterNextRender, DestroyRef, Directive, ElementRef, inject } from '@angular/core';

/** For what changes below a row of tabs: it keeps the height of its tallest view, so that the tabs don't run from the thumb. */
@Directive({ selector: '[appKeepTallest]', host: { style: 'display: block' } })
export class KeepTallestDirective {
  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const destroyRef = inject(DestroyRef);
    let width = 0;
    let tallest = 0;
    afterNextRender(() => {
      const observer = new ResizeObserver(([{ contentRect }]) => {
        // turned on its side, everything has another height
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
