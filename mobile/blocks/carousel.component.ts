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

/** Pages side by side, to be swiped. Each element inside is a page; `--page-width` and `--page-gap` let the next one look in. */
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

  /** Where there can be many pages, the screen tells in another way that there are more. */
  readonly hasDots = input(true);
  /** The one on show. A screen that sets it is there at once. */
  readonly page = model(0);
  /** No swipe is under way: pages may be added and taken away. */
  readonly settled = output<number>();

  protected readonly pages = computed(() => Array.from({ length: this.pageCount() }, (_, index) => index));
  private readonly zone = inject(NgZone);
  private readonly track = viewChild.required<ElementRef<HTMLElement>>('track');

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const { nativeElement } = this.track();
      // a listener of the template would have every screen checked with each pixel
      nativeElement.addEventListener('scroll', () => this.onScroll(), { passive: true });
      // another width moves the pages, and so does a screen that comes back into view
      const observer = new ResizeObserver(() => this.keepPlace());
      observer.observe(nativeElement);
      destroyRef.onDestroy(() => observer.disconnect());
    });
    let isDrawn = false;
    afterRenderEffect(() => {
      this.pageCount();
      this.page();
      // the observer sees to the first place, before anything is painted, without a layout of its own
      if (isDrawn) this.keepPlace();
      isDrawn = true;
    });
  }

  /** Leads to a page in the way of a swipe. */
  show(page: number) {
    const { nativeElement } = this.track();
    nativeElement.scrollTo({ left: page * this.pageWidth, behavior: 'smooth' });
  }

  /** While a swipe is under way, pages that come or go would end it. */
  get isMoving() {
    return !this.getPlace().isAtRest;
  }

  /**
   * From one page to the next, with its fraction: many phones are 411.43 px wide, and some pages on a whole pixel each would
   * add up. The last page may come to rest before its place: it ends with the track.
   */
  private get pageWidth() {
    const { nativeElement } = this.track();
    const [first, second] = nativeElement.children;
    return second
      ? Math.abs(second.getBoundingClientRect().left - first.getBoundingClientRect().left)
      : nativeElement.clientWidth;
  }

  private keepPlace() {
    const { nativeElement } = this.track();
    const { pageWidth } = this;
    // halfway through a swipe the page changes, which must not end the swipe
    if (!pageWidth || Math.round(nativeElement.scrollLeft / pageWidth) === this.page()) return;
    nativeElement.scrollTo({ left: this.page() * pageWidth, behavior: 'instant' });
  }

  private getPlace() {
    const { pageWidth } = this;
    const { scrollLeft, scrollWidth, clientWidth } = this.track().nativeElement;
    const page = Math.round(scrollLeft / pageWidth);
    return {
      page,
      isAtRest: Math.abs(scrollLeft - page * pageWidth) <= 1 || scrollLeft + clientWidth >= scrollWidth - 1,
    };
  }

  private onScroll() {
    if (!this.pageWidth) return;
    const { page, isAtRest } = this.getPlace();
    this.page.set(page);
    if (isAtRest) this.zone.run(() => this.settled.emit(page));
  }
}
