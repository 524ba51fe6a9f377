import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  computed,
  contentChild,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  NgZone,
  signal,
  TemplateRef,
  viewChild,
} from '@angular/core';

import { whenPageVisible } from './after-frame';
import { getTextSize } from './text-size';

const BUFFER = 1_200;

interface Item {
  id: string;
}

/** Additional height of a row in rem if the user has chosen very large text, because the texts then need more lines. */
const EXTRA_ROW_HEIGHT_REM = 2.625;

/**
 * A list of thousands of rows that draws only the visible rows. All rows have the same height. An `<ng-template>`
 * inside this component draws each item. If items are added or removed further up, the visible rows stay where they
 * are. The list has its own scroll bar, so the content of the page must not scroll.
 */
@Component({
  selector: 'app-long-list',
  imports: [NgTemplateOutlet],
  host: {
    '[style.--row-height.px]': 'height()',
    '[style.--name-lines]': 'hasLargeText() ? 3 : 1',
    '[class.huge]': 'hasLargeText()',
  },
  template: `
    <div #view class="view ion-content-scroll-host" role="list">
      <div
        role="presentation"
        [style.height.px]="items().length * height()"
        [style.padding-top.px]="(drawn().length && first()) * height()"
      >
        @for (item of drawn(); track item.id) {
          <ng-container [ngTemplateOutlet]="row()" [ngTemplateOutletContext]="{ $implicit: item }" />
        }
      </div>
    </div>
  `,
  styles: `
    :host,
    .view {
      display: block;
      height: 100%;
    }
    .view {
      overflow: hidden auto;
      // the component itself keeps the visible rows in place: the scroll anchoring of the browser would interfere
      overflow-anchor: none;
      contain: strict;
    }
    .view > div {
      box-sizing: border-box;
    }
  `,
})
export class LongListComponent {
  readonly items = input.required<readonly Item[]>();
  /** Height of a row in rem, with one line for each text. It grows with the text size. */
  readonly rowHeight = input(0);

  /** Whether the rows have additional lines, because the user has chosen very large text. */
  protected readonly hasLargeText = computed(() => getTextSize().isVeryLarge);
  /** Height of a row in px. */
  protected readonly height = computed(
    () => (this.rowHeight() + (this.hasLargeText() ? EXTRA_ROW_HEIGHT_REM : 0)) * getTextSize().root,
  );

  protected readonly row = contentChild.required(TemplateRef);
  private readonly view = viewChild.required<ElementRef<HTMLElement>>('view');
  /**
   * The visible part of the list, in px. An estimate until the page is visible, because measuring earlier would delay
   * the page.
   */
  private readonly visibleArea = signal({ top: 0, height: screen.height / 2 });
  /** Height in px that is also drawn above and below the visible part. 0 at first, so that the page opens faster. */
  private readonly buffer = signal(0);
  /**
   * True as soon as the first rows are visible. Then the rows can also draw their less important parts, such as hidden
   * buttons.
   */
  readonly isVisible = computed(() => this.buffer() > 0);
  protected readonly first = computed(() =>
    Math.max(0, Math.floor((this.visibleArea().top - this.buffer()) / this.height())),
  );
  protected readonly drawn = computed(() =>
    this.items().slice(
      this.first(),
      Math.ceil((this.visibleArea().top + this.visibleArea().height + this.buffer()) / this.height()),
    ),
  );
  /**
   * The first visible item, and how many px of it are scrolled out of view. Keeps the visible rows in place when items
   * are added or removed above them.
   */
  private anchor?: { id: string; hidden: number };
  private observer?: ResizeObserver;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.observer?.disconnect());
    const zone = inject(NgZone);
    effect(() => {
      // the list can be created before its items are loaded
      if (!this.items().length) return;
      // outside Angular's zone, because the scroll listener of `start()` would otherwise run change detection for each
      // event
      zone.runOutsideAngular(
        // waits for a microtask: the list then has its new length, but isn't painted yet
        () => void Promise.resolve().then(() => (this.observer ? this.restorePosition() : this.start())),
      );
    });
  }

  private start() {
    const { nativeElement } = this.view();
    nativeElement.addEventListener('scroll', () => this.onScroll(), { passive: true });
    // measures again when the page becomes visible, because a hidden page has no height
    const observer = new ResizeObserver(() => {
      this.updateVisibleArea();
      this.restorePosition();
    });
    this.observer = observer;
    whenPageVisible(nativeElement, () => {
      this.buffer.set(BUFFER);
      observer.observe(nativeElement);
    });
  }

  private onScroll() {
    const { scrollTop, clientHeight } = this.view().nativeElement;
    if (!clientHeight) return;
    this.updateVisibleArea();
    const item = this.items()[Math.floor(scrollTop / this.height())];
    // at the top, there is no anchor, so that the user sees items that are added there
    this.anchor = scrollTop > 0 && item ? { id: item.id, hidden: scrollTop % this.height() } : undefined;
  }

  /** Updates the drawn rows if the height of the view has changed or the user has scrolled through half the buffer. */
  private updateVisibleArea() {
    const { scrollTop: top, clientHeight: height } = this.view().nativeElement;
    const previous = this.visibleArea();
    if (height && (height !== previous.height || Math.abs(top - previous.top) > this.buffer() / 2))
      this.visibleArea.set({ top, height });
  }

  private restorePosition() {
    const { anchor } = this;
    const { nativeElement } = this.view();
    if (!anchor || !nativeElement.clientHeight) return;
    const index = this.items().findIndex(({ id }) => id === anchor.id);
    const position = index * this.height() + anchor.hidden;
    if (index < 0 || Math.abs(nativeElement.scrollTop - position) < 1) return;
    nativeElement.scrollTop = position;
    this.updateVisibleArea();
  }
}
