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

import { whenPageVisible } from './after-frame';

/**
 * Draws a part of a long page later than the rest, so that the page opens faster. The value is the number of frames to
 * wait after the page is visible.
 */
@Directive({ selector: '[appDelayFrames]' })
export class DelayFramesDirective implements OnInit {
  private readonly container = inject(ViewContainerRef);
  private readonly template = inject<TemplateRef<unknown>>(TemplateRef);
  private readonly injector = inject(Injector);
  private readonly zone = inject(NgZone);
  private isDestroyed = false;

  readonly appDelayFrames = input.required<number>();

  constructor() {
    inject(DestroyRef).onDestroy(() => (this.isDestroyed = true));
  }

  ngOnInit() {
    const node = this.container.element.nativeElement as Node;
    if (this.appDelayFrames())
      afterNextRender(() => whenPageVisible(node, () => this.wait(this.appDelayFrames())), { injector: this.injector });
    else this.draw();
  }

  private wait(frames: number) {
    if (this.isDestroyed) return;
    if (frames > 1) requestAnimationFrame(() => this.wait(frames - 1));
    // this method runs outside Angular's zone: without `zone.run()`, events of the new content wouldn't update the page
    else this.zone.run(() => this.draw());
  }

  private draw() {
    this.container.createEmbeddedView(this.template).markForCheck();
  }
}
