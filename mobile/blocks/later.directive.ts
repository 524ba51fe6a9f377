import {
  afterNextRender,
  DestroyRef,
  Directive,
  inject,
  Injector,
  input,
  NgZone,
  OnInit,
  TemplateRef,
  ViewContainerRef,
} from '@angular/core';

import { oncePageShows } from './after-frame';

/** Draws a part of a long screen so many frames after its beginning is in sight: each frame stays short, and the beginning is there at once. */
@Directive({ selector: '[appLater]' })
export class LaterDirective implements OnInit {
  private readonly container = inject(ViewContainerRef);
  private readonly template = inject<TemplateRef<unknown>>(TemplateRef);
  private readonly injector = inject(Injector);
  private readonly zone = inject(NgZone);
  private isDestroyed = false;

  readonly appLater = input.required<number>();

  constructor() {
    inject(DestroyRef).onDestroy(() => (this.isDestroyed = true));
  }

  ngOnInit() {
    const place = this.container.element.nativeElement as Node;
    if (this.appLater())
      afterNextRender(() => oncePageShows(place, () => this.wait(this.appLater())), { injector: this.injector });
    else this.draw();
  }

  private wait(frames: number) {
    if (this.isDestroyed) return;
    if (frames > 1) requestAnimationFrame(() => this.wait(frames - 1));
    // back in the zone, where a frame after drawing isn't: what a person taps in here has to be drawn too
    else this.zone.run(() => this.draw());
  }

  private draw() {
    this.container.createEmbeddedView(this.template).markForCheck();
  }
}
