import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** The large title within a page. */
@Component({
  selector: 'app-page-header',
  imports: [TranslatePipe],
  host: { '[attr.title]': 'null', '[class.has-icon]': 'iconClass()' },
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
      justify-content: center;
      gap: var(--qv-space-3);
      padding: var(--qv-space-4);
      text-align: center;
    }
    :host(.has-icon) {
      justify-content: flex-start;
      text-align: start;
    }
    i {
      flex: none;
      color: var(--qv-accent);
      font-size: 2rem;
    }
    h1 {
      min-width: 0;
      overflow-wrap: anywhere;
    }
  `,
})
export class PageHeaderComponent {
  readonly title = input('');
  readonly iconClass = input<string>();
  readonly centered = input<boolean>();

  protected readonly hasGlyph = computed(() => this.iconClass() && !this.iconClass()?.endsWith('.png'));
}
