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

import { oncePageShows } from './after-frame';
import { getTextSize } from './text-size';

const BUFFER = 1_200;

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
  imports: [NgTemplateOutlet],
  host: {
    '[style.--row-height.px]': 'height()',
    '[style.--name-lines]': 'hasSecondLines() ? 3 : 1',
    '[class.huge]': 'hasSecondLines()',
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
      // its rows come and go, which must not move those in sight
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
  /** In rem, with one line for each text: it grows with them. */
  readonly rowHeight = input(0);

  /** Large letters leave too little room for a name beside its glyphs. */
  protected readonly hasSecondLines = computed(() => getTextSize().isHuge);
  /** In px. */
  protected readonly height = computed(
    () => (this.rowHeight() + (this.hasSecondLines() ? SECOND_LINES : 0)) * getTextSize().root,
  );

  protected readonly row = contentChild.required(TemplateRef);
  private readonly view = viewChild.required<ElementRef<HTMLElement>>('view');
  /** What is in sight, in px. Nothing is measured before the page shows: that would hold it up. Until then the upper half is enough. */
  private readonly sight = signal({ top: 0, height: screen.height / 2 });
  /** In px, above and below: at first only what is in sight is drawn. */
  private readonly buffer = signal(0);
  /** Whether its first rows have been seen. What else belongs to them can be drawn now. */
  readonly isSeen = computed(() => this.buffer() > 0);
  protected readonly first = computed(() =>
    Math.max(0, Math.floor((this.sight().top - this.buffer()) / this.height())),
  );
  protected readonly drawn = computed(() =>
    this.items().slice(
      this.first(),
      Math.ceil((this.sight().top + this.sight().height + this.buffer()) / this.height()),
    ),
  );
  /** The uppermost item in sight, and how far it has moved out. */
  private anchor?: { id: string; hidden: number };
  private observer?: ResizeObserver;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.observer?.disconnect());
    const zone = inject(NgZone);
    effect(() => {
      // a list can stand there before anybody knows what is in it
      if (!this.items().length) return;
      // once the list has its new length, before it is painted; within the zone each pixel of a scroll would have all screens checked
      zone.runOutsideAngular(
        () => void Promise.resolve().then(() => (this.observer ? this.keepPlace() : this.start())),
      );
    });
  }

  private start() {
    const { nativeElement } = this.view();
    nativeElement.addEventListener('scroll', () => this.onScroll(), { passive: true });
    // a page that comes back into view has its height again
    const observer = new ResizeObserver(() => {
      this.look();
      this.keepPlace();
    });
    this.observer = observer;
    oncePageShows(nativeElement, () => {
      this.buffer.set(BUFFER);
      observer.observe(nativeElement);
    });
  }

  private onScroll() {
    const { scrollTop, clientHeight } = this.view().nativeElement;
    if (!clientHeight) return;
    this.look();
    const item = this.items()[Math.floor(scrollTop / this.height())];
    // at its head a list shows what comes first, whatever that is by now
    this.anchor = scrollTop > 0 && item ? { id: item.id, hidden: scrollTop % this.height() } : undefined;
  }

  /** Draws other rows once half of those in reserve are used up. */
  private look() {
    const { scrollTop: top, clientHeight: height } = this.view().nativeElement;
    const known = this.sight();
    if (height && (height !== known.height || Math.abs(top - known.top) > this.buffer() / 2))
      this.sight.set({ top, height });
  }

  private keepPlace() {
    const { anchor } = this;
    const { nativeElement } = this.view();
    if (!anchor || !nativeElement.clientHeight) return;
    const index = this.items().findIndex(({ id }) => id === anchor.id);
    const place = index * this.height() + anchor.hidden;
    if (index < 0 || Math.abs(nativeElement.scrollTop - place) < 1) return;
    nativeElement.scrollTop = place;
    this.look();
  }
}
