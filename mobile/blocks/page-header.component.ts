import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** The heading of a page, with an optional icon. */
@Component({
  selector: 'app-page-header',
  imports: [TranslatePipe],
  host: { '[attr.title]': 'null' },
  template: `
    @if (hasGlyph()) {
      <i aria-hidden="true" [class]="iconClass()"></i>
    }
    <h1>{{ title() | translate }}</h1>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--qv-space-3);
      padding: var(--qv-space-3) var(--qv-edge);
    }
    i {
      flex: none;
      color: var(--qv-muted);
      font-size: 2rem;
    }
    h1 {
      min-width: 0;
      line-height: 1.2;
    }
  `,
})
export class PageHeaderComponent {
  readonly title = input('');
  readonly iconClass = input<string>();

  protected readonly hasGlyph = computed(() => this.iconClass() && !this.iconClass()?.endsWith('.png'));
}
