import { ChangeDetectionStrategy, Component, ElementRef, inject, input, OnChanges } from '@angular/core';

/** One at a time. */
let openRow: Element | undefined;

/**
 * A row of a list that slides open to its actions: the buttons in `[row-actions]`. It moves as any scroller does, so that a
 * long list needs no gesture of its own for each row, and whoever comes by keyboard finds the buttons too.
 */
@Component({
  selector: 'app-sliding-row',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ng-content />
    <ng-content select="[row-actions]" />
  `,
  styles: `
    :host {
      display: flex;
    }
    // With nothing to slide open to it is no scroller: that takes the browser much longer to draw.
    :host:has(> [row-actions]) {
      overflow: auto hidden;
      overscroll-behavior-x: contain;
      scroll-snap-type: x mandatory;
      scrollbar-width: none;
    }
    :host::-webkit-scrollbar {
      display: none;
    }
    :host ::ng-deep > :first-child {
      flex: none;
      box-sizing: border-box;
      width: 100%;
      scroll-snap-align: start;
    }
    :host ::ng-deep > [row-actions] {
      display: flex;
      flex: none;
      scroll-snap-align: end;
      > button {
        width: 64px;
        padding: 0;
        border: 0;
        border-inline-start: 1px solid var(--qv-surface);
        background: var(--qv-muted);
        color: var(--qv-surface);
        font-size: 1.625rem;
      }
      > button.danger {
        background: var(--qv-poor-text);
      }
      > button:focus-visible {
        outline-offset: -4px;
        outline-color: currentColor;
      }
    }
  `,
})
export class SlidingRowComponent implements OnChanges {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** What the row is about. A list that draws only what is in sight shows one thing after the other in the same row. */
  readonly subject = input<unknown>();

  constructor() {
    // a listener of the template would have every screen checked with each pixel
    this.host.addEventListener('scroll', () => this.onScroll(), { passive: true });
  }

  ngOnChanges() {
    if (openRow === this.host) this.host.scrollLeft = 0;
  }

  /** Whichever is open. */
  static close() {
    openRow?.scrollTo({ left: 0, behavior: 'smooth' });
  }

  private onScroll() {
    if (!this.host.scrollLeft) {
      if (openRow === this.host) openRow = undefined;
    } else if (openRow !== this.host) {
      SlidingRowComponent.close();
      openRow = this.host;
    }
  }
}
