import { Directive, ElementRef, inject, OnDestroy } from '@angular/core';

/** Only one row is open at a time. */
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
      target.style.removeProperty('--in-sight');
    } else if (openRow !== target) {
      // without an animation, whose scroll events would mark the row as open again
      openRow?.scrollTo({ left: 0, behavior: 'instant' });
      openRow = target;
      // sets the visible width for the name: otherwise, a long name would show only its end
      const end = target.querySelector('.texts')?.getBoundingClientRect().right ?? 0;
      target.style.setProperty(
        '--in-sight',
        `${end + target.scrollLeft - target.getBoundingClientRect().left - (target.scrollWidth - target.clientWidth)}px`,
      );
    }
  },
  { capture: true, passive: true },
);
