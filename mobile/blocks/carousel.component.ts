import {
  afterNextRender,
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  model,
  NgZone,
  output,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * Pages that the user swipes through. Each child element is a page. `--page-width` and `--page-gap` can leave a part of
 * the next page visible.
 */
@Component({
  selector: 'app-carousel',
  imports: [TranslatePipe],
  template: `
    <div #track class="track"><ng-content /></div>
    @if (hasDots() && pages().length > 1) {
      <div class="dots">
        @for (index of pages(); track index) {
          <button
            type="button"
            [attr.aria-label]="'global-common.carousel-page' | translate: { page: index + 1, count: pages().length }"
            [attr.aria-current]="index === page() || null"
            (click)="show(index)"
          ></button>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
    }
    .track {
      display: flex;
      flex: 1 1 auto;
      gap: var(--page-gap, 0);
      min-height: 0;
      overflow-x: auto;
      overscroll-behavior-x: contain;
      scroll-snap-type: x mandatory;
      scrollbar-width: none;
    }
    .track > ::ng-deep * {
      box-sizing: border-box;
      flex: none;
      width: var(--page-width, 100%);
      scroll-snap-align: start;
      scroll-snap-stop: always;
    }
    .dots {
      display: var(--dots, flex);
      justify-content: center;
    }
    button {
      display: grid;
      place-items: center;
      min-width: 36px;
      height: 44px;
    }
    button::before {
      box-sizing: border-box;
      width: 10px;
      height: 10px;
      border: 2px solid var(--qv-border);
      border-radius: var(--qv-radius-round);
      content: '';
      transition: width var(--qv-fast) var(--qv-ease);
    }
    [aria-current]::before {
      width: 26px;
      border-color: var(--qv-accent);
      background: var(--qv-accent);
    }
  `,
})
export class CarouselComponent {
  readonly pageCount = input.required<number>();

  /** Whether to show a dot for each page. False if there can be many pages. */
  readonly hasDots = input(true);
  /** Index of the visible page. Setting the index shows that page without an animation. */
  readonly page = model(0);
  /**
   * Emits the visible page after a swipe has ended. The parent can add and remove pages then, but not during a swipe.
   */
  readonly swipeEnd = output<number>();

  protected readonly pages = computed(() => Array.from({ length: this.pageCount() }, (_, index) => index));
  private readonly zone = inject(NgZone);
  private readonly track = viewChild.required<ElementRef<HTMLElement>>('track');

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const { nativeElement } = this.track();
      // a listener in the template would run change detection for each scroll event
      nativeElement.addEventListener('scroll', () => this.onScroll(), { passive: true });
      // restores the scroll position after the width has changed, or after the page was hidden
      const observer = new ResizeObserver(() => this.restorePosition());
      observer.observe(nativeElement);
      destroyRef.onDestroy(() => observer.disconnect());
    });
    let isDrawn = false;
    afterRenderEffect(() => {
      this.pageCount();
      this.page();
      // skips the first run: the `ResizeObserver` already sets the initial position
      if (isDrawn) this.restorePosition();
      isDrawn = true;
    });
  }

  /** Scrolls to a page with an animation. */
  show(page: number) {
    const { nativeElement } = this.track();
    nativeElement.scrollTo({ left: page * this.pageWidth, behavior: 'smooth' });
  }

  /** Whether a swipe is in progress. Adding or removing pages would interrupt it. */
  get isMoving() {
    return !this.getPosition().isAligned;
  }

  /**
   * Distance between two pages, not rounded: many phones are 411.43 px wide, and the rounding errors of several pages
   * would add up.
   */
  private get pageWidth() {
    const { nativeElement } = this.track();
    const [first, second] = nativeElement.children;
    return second
      ? Math.abs(second.getBoundingClientRect().left - first.getBoundingClientRect().left)
      : nativeElement.clientWidth;
  }

  private restorePosition() {
    const { nativeElement } = this.track();
    const { pageWidth } = this;
    // does nothing if `page` is already the closest page: setting the position would interrupt a swipe
    if (!pageWidth || Math.round(nativeElement.scrollLeft / pageWidth) === this.page()) return;
    nativeElement.scrollTo({ left: this.page() * pageWidth, behavior: 'instant' });
  }

  private getPosition() {
    const { pageWidth } = this;
    const { scrollLeft, scrollWidth, clientWidth } = this.track().nativeElement;
    const page = Math.round(scrollLeft / pageWidth);
    return {
      page,
      // at the end of the track, the last page is aligned even if it doesn't reach the left edge
      isAligned: Math.abs(scrollLeft - page * pageWidth) <= 1 || scrollLeft + clientWidth >= scrollWidth - 1,
    };
  }

  private onScroll() {
    if (!this.pageWidth) return;
    const { page, isAligned } = this.getPosition();
    // update the parent before `swipeEnd`: if the parent then sets the previous index again, Angular notices the change
    if (page !== this.page()) this.zone.run(() => this.page.set(page));
    if (isAligned) this.zone.run(() => this.swipeEnd.emit(page));
  }
}
