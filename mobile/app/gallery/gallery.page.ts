import { NgComponentOutlet } from '@angular/common';
import { Component, inject, signal, Type } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

import { DEMOS } from './demos';
import { GalleryFrameComponent } from './gallery-frame.component';

/** Shows the components of `DEMOS`. `?block=header` shows only those whose name contains "header". */
@Component({
  selector: 'app-gallery',
  imports: [GalleryFrameComponent, NgComponentOutlet],
  template: `
    <app-gallery-frame [other]="['Icons', '/gallery/icons']">
      @for (demo of demos(); track demo.name) {
        <section>
          <h2>{{ demo.name }}</h2>
          <ng-container *ngComponentOutlet="demo.component" />
        </section>
      }
    </app-gallery-frame>
  `,
  styles: `
    section {
      padding-bottom: var(--qv-space-5);
      border-bottom: 1px dashed var(--qv-border);
    }
    h2 {
      padding: var(--qv-space-4);
      color: var(--qv-muted);
      font: 0.75rem monospace;
    }
  `,
})
export default class GalleryPage {
  protected readonly demos = signal<{ name: string; component: Type<unknown> }[]>([]);

  constructor() {
    const wanted = inject(ActivatedRoute).snapshot.queryParamMap.get('block') ?? '';
    void this.load(wanted);
  }

  private async load(wanted: string) {
    const chosen = Object.entries(DEMOS).filter(([name]) => name.includes(wanted));
    this.demos.set(
      await Promise.all(chosen.map(async ([name, load]) => ({ name, component: (await load()).default }))),
    );
  }
}
