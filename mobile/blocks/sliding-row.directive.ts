import { Directive, ElementRef, inject, OnDestroy } from '@angular/core';

/** One at a time. */
let openRow: Element | undefined;

/**
 * A row of a list that slides open to its actions: the buttons in `[row-actions]`. It moves as any scroller does, so that a
 * long list needs no gesture of its own for each row, and whoever comes by keyboard finds the buttons too.
 */
@Directive({ selector: '[appSlidingRow]', host: { class: 'sliding-row' } })
export class SlidingRowDirective implements OnDestroy {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  ngOnDestroy() {
    if (openRow === this.host) openRow = undefined;
  }

  /** Whichever is open. */
  static close() {
    openRow?.scrollTo({ left: 0, behavior: 'smooth' });
  }
}

// One listener for all rows. One of a template would have every screen checked with each pixel.
document.addEventListener(
  'scroll',
  ({ target }) => {
    if (!(target instanceof HTMLElement) || !target.classList.contains('sliding-row')) return;
    if (!target.scrollLeft) {
      if (openRow === target) openRow = undefined;
      target.style.removeProperty('--in-sight');
    } else if (openRow !== target) {
      // at once: a row that is still closing would count as opened
      openRow?.scrollTo({ left: 0, behavior: 'instant' });
      openRow = target;
      // a long name would show its end
      const end = target.querySelector('.texts')?.getBoundingClientRect().right ?? 0;
      target.style.setProperty(
        '--in-sight',
        `${end + target.scrollLeft - target.getBoundingClientRect().left - (target.scrollWidth - target.clientWidth)}px`,
      );
    }
  },
  { capture: true, passive: true },
);
