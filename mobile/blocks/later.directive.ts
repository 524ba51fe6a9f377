import { afterNextRender, DestroyRef, Directive, inject, input, TemplateRef, ViewContainerRef } from '@angular/core';

/** Draws a part of a long screen so many frames after its beginning: each frame stays short, and the beginning is there at once. */
@Directive({ selector: '[appLater]' })
export class LaterDirective {
  readonly appLater = input.required<number>();

  constructor() {
    const container = inject(ViewContainerRef);
    const template = inject<TemplateRef<unknown>>(TemplateRef);
    let isDestroyed = false;
    const wait = (frames: number) =>
      requestAnimationFrame(() => {
        if (isDestroyed) return;
        if (frames > 1) wait(frames - 1);
        else container.createEmbeddedView(template).markForCheck();
      });
    afterNextRender(() => wait(this.appLater()));
    inject(DestroyRef).onDestroy(() => (isDestroyed = true));
  }
}
