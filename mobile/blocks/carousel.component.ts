import { afterNextRender, Component, computed, ElementRef, input, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Pages side by side, to be swiped. Each element inside is a page. */
@Component({
  selector: 'app-carousel',
  imports: [TranslatePipe],
  template: `
    <div #track class="track"><ng-content /></div>
    @if (pages().length > 1) {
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
      display: block;
    }
    .track {
      display: flex;
      overflow-x: auto;
      overscroll-behavior-x: contain;
      scroll-snap-type: x mandatory;
      scrollbar-width: none;
    }
    .track > ::ng-deep * {
      box-sizing: border-box;
      flex: none;
      width: 100%;
      scroll-snap-align: start;
      scroll-snap-stop: always;
    }
    .dots {
      display: flex;
      justify-content: center;
    }
    button {
      display: grid;
      place-items: center;
      width: 32px;
      height: 32px;
      padding: 0;
      border: 0;
      background: none;
    }
    button::before {
      width: 8px;
      height: 8px;
      border-radius: var(--qv-radius-round);
      background: var(--qv-border);
      content: '';
      transition: width var(--qv-fast) var(--qv-ease);
    }
    [aria-current]::before {
      width: 20px;
      background: var(--qv-accent);
    }
  `,
})
export class CarouselComponent {
  readonly pageCount = input.required<number>();

  protected readonly pages = computed(() => Array.from({ length: this.pageCount() }, (_, index) => index));
  protected readonly page = signal(0);
  private readonly track = viewChild.required<ElementRef<HTMLElement>>('track');

  constructor() {
    // a listener of the template would have every screen checked with each pixel
    afterNextRender(() => this.track().nativeElement.addEventListener('scroll', () => this.onScroll(), { passive: true }));
  }

  protected show(page: number) {
    const { nativeElement } = this.track();
    nativeElement.scrollTo({ left: page * nativeElement.clientWidth, behavior: 'smooth' });
  }

  private onScroll() {
    const { scrollLeft, clientWidth } = this.track().nativeElement;
    if (clientWidth) this.page.set(Math.round(scrollLeft / clientWidth));
  }
}
