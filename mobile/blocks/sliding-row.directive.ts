import { Directive, ElementRef, inject, OnDestroy } from '@angular/core';

/** The row whose actions are visible. Opening another row closes it. */
let openRow: Element | undefined;

/**
 * A row that the user can swipe to reveal its actions, the buttons in `[row-actions]`. It is a scroll container, so it
 * needs no gesture handler, and the buttons can be reached with the keyboard.
 */
@Directive({ selector: '[appSlidingRow]', host: { class: 'sliding-row' } })
export class SlidingRowDirective implements OnDestroy {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  ngOnDestroy() {
    if (openRow === this.host) openRow = undefined;
  }

  /** Closes the open row. */
  static close() {
    openRow?.scrollTo({ left: 0, behavior: 'smooth' });
  }
}

// One listener for all rows. A listener in the template would run change detection for each scroll event.
document.addEventListener(
  'scroll',
  ({ target }) => {
    if (!(target instanceof HTMLElement) || !target.classList.contains('sliding-row')) return;
    if (!target.scrollLeft) {
      if (openRow === target) openRow = undefined;
      target.style.removeProperty('--visible-width');
    } else if (openRow !== target) {
      // closes the previous row without an animation, because the scroll events of an animation would mark that row as
      // open again
      openRow?.scrollTo({ left: 0, behavior: 'instant' });
      openRow = target;
      // limits the name to the width that stays visible while the row is open: otherwise, only the end of a long name
      // would be visible
      const end = target.querySelector('.texts')?.getBoundingClientRect().right ?? 0;
      target.style.setProperty(
        '--visible-width',
        `${end + target.scrollLeft - target.getBoundingClientRect().left - (target.scrollWidth - target.clientWidth)}px`,
      );
    }
  },
  { capture: true, passive: true },
);
