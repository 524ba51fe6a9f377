import { CdkFixedSizeVirtualScroll, CdkVirtualForOf, CdkVirtualScrollViewport } from '@angular/cdk/scrolling';
import { NgTemplateOutlet } from '@angular/common';
import { afterNextRender, Component, contentChild, DestroyRef, effect, inject, input, TemplateRef, signal, viewChild } from '@angular/core';

import { oncePageShows } from './after-frame';
import { getTextSize } from './text-size';

const BUFFER = 900;

interface Item {
  id: string;
}

/** Of a name and of its detail, in rem. */
const SECOND_LINES = 2.625;

/**
 * Thousands of rows, of which only those in sight are drawn, all of one height. The template inside draws an item. While items
 * come and go above, whoever reads further down stays where they are. The page's content doesn't scroll by itself.
 */
@Component({
  selector: 'app-long-list',
  imports: [CdkFixedSizeVirtualScroll, CdkVirtualForOf, CdkVirtualScrollViewport, NgTemplateOutlet],
  host: { '[style.--row-height.px]': 'rowHeight()', '[style.--name-lines]': 'lines === 1 ? 1 : 3' },
  template: `
    <cdk-virtual-scroll-viewport class="ion-content-scroll-host" role="list" [itemSize]="rowHeight()" [minBufferPx]="buffer()" [maxBufferPx]="1.5 * buffer()">
      <ng-container *cdkVirtualFor="let item of items(); trackBy: idOf"><ng-container [ngTemplateOutlet]="row()" [ngTemplateOutletContext]="{ $implicit: item }" /></ng-container>
    </cdk-virtual-scroll-viewport>
  `,
  styles: `
    :host,
    cdk-virtual-scroll-viewport {
      display: block;
      height: 100%;
    }
    // No wider than the page, or the rows would have nothing to slide in.
    :host ::ng-deep .cdk-virtual-scroll-content-wrapper {
      width: 100%;
    }
  `,
})
export class LongListComponent {
  readonly items = input.required<readonly Item[]>();
  /** In rem, with one line for each text: it grows with them. */
  readonly rowHeight = input(0, { transform: (rem: number) => (rem + (this.lines - 1) * SECOND_LINES) * getTextSize().root });

  /** Large letters leave too little room for a name beside its glyphs. */
  protected readonly lines = getTextSize().isHuge ? 2 : 1;

  /** In px, above and below: at first only what is in sight is drawn. */
  protected readonly buffer = signal(0);
  protected readonly row = contentChild.required(TemplateRef);
  private readonly viewport = viewChild.required(CdkVirtualScrollViewport);
  /** The uppermost item in sight, and how far it has moved out. */
  private anchor?: { id: string; hidden: number };

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const { nativeElement } = this.viewport().elementRef;
      nativeElement.addEventListener('scroll', () => this.setAnchor(), { passive: true });
      // a page that comes back into view has its height again
      const observer = new ResizeObserver(() => {
        if (!nativeElement.clientHeight) return;
        this.viewport().checkViewportSize();
        this.keepPlace();
      });
      observer.observe(nativeElement);
      oncePageShows(nativeElement, () => this.buffer.set(BUFFER));
      destroyRef.onDestroy(() => observer.disconnect());
    });
    effect(() => {
      this.items();
      // once the list has its new length, before it is painted
      void Promise.resolve().then(() => this.keepPlace());
    });
  }

  protected readonly idOf = (_: number, { id }: Item) => id;

  private setAnchor() {
    const { scrollTop, clientHeight } = this.viewport().elementRef.nativeElement;
    if (!clientHeight) return;
    const item = this.items()[Math.floor(scrollTop / this.rowHeight())];
    // at its head a list shows what comes first, whatever that is by now
    this.anchor = scrollTop > 0 && item ? { id: item.id, hidden: scrollTop % this.rowHeight() } : undefined;
  }

  private keepPlace() {
    const { anchor } = this;
    const { nativeElement } = this.viewport().elementRef;
    if (!anchor || !nativeElement.clientHeight) return;
    const index = this.items().findIndex(({ id }) => id === anchor.id);
    const place = index * this.rowHeight() + anchor.hidden;
    if (index >= 0 && Math.abs(nativeElement.scrollTop - place) >= 1) this.viewport().scrollToOffset(place);
  }
}
