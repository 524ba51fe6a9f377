import { Component, signal } from '@angular/core';
import type { SvgIconName } from '@common/core/svg-icon-name';
import { SvgIconComponent } from '@common/blocks/svg-icon.component';

import { GalleryFrameComponent } from './gallery-frame.component';

const FAMILIES =
  'badges business chart compliance controls core device document emoji floorplan form health illustrations location logos misc navigation office platform port priority severity site social sort status technology ui_controls user';

/** All glyphs of the icon font, and all pictures that enumerations use. */
@Component({
  selector: 'app-gallery-icons',
  imports: [GalleryFrameComponent, SvgIconComponent],
  template: `
    <app-gallery-frame [other]="['Blocks', '/gallery']">
      <h2>{{ glyphs().length }} glyphs</h2>
      <div class="grid">
        @for (glyph of glyphs(); track glyph) {
          <figure>
            <i aria-hidden="true" [class]="glyph"></i>
            <figcaption>{{ glyph }}</figcaption>
          </figure>
        }
      </div>
      <h2>{{ pictures().length }} pictures, each also as dark_…</h2>
      <div class="grid">
        @for (picture of pictures(); track picture) {
          <figure>
            <lib-svg-icon [name]="picture" />
            <figcaption>{{ picture }}</figcaption>
          </figure>
        }
      </div>
    </app-gallery-frame>
  `,
  styles: `
    h2 {
      padding: var(--qv-space-4);
    }
    .grid {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(76px, 1fr));
      gap: var(--qv-space-3) var(--qv-space-1);
      padding: var(--qv-space-2);
    }
    figure {
      margin: 0;
      text-align: center;
    }
    i {
      font-size: 2rem;
    }
    figcaption {
      margin-top: var(--qv-space-1);
      color: var(--qv-muted);
      font-size: 0.625rem;
      overflow-wrap: anywhere;
    }
  `,
})
export default class IconsPage {
  protected readonly glyphs = signal<string[]>([]);
  protected readonly pictures = signal<SvgIconName[]>([]);

  constructor() {
    void this.read();
  }

  private async read() {
    const [styles, ...sprites] = await Promise.all(
      ['fonts/icons.css', ...FAMILIES.split(' ').map(family => `icons/${family}.svg`)].map(async file =>
        (await fetch(`assets/${file}`)).text(),
      ),
    );
    this.glyphs.set([...styles.matchAll(/\.(qv-[\w-]+)::/g)].map(([, name]) => name));
    this.pictures.set(
      sprites.flatMap(sprite => [...sprite.matchAll(/<symbol id="(\w+)"/g)].map(([, name]) => name as SvgIconName)),
    );
  }
}
