import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Fills a screen that has nothing to list, and explains why. Buttons for possible actions go inside. */
@Component({
  selector: 'app-empty-state',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[attr.title]': 'null' },
  template: `
    <i [class]="iconClass()" aria-hidden="true"></i>
    <h2>{{ title() | translate }}</h2>
    @if (description()) {
      <p>{{ description() | translate }}</p>
    }
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      gap: var(--qv-space-4);
      box-sizing: border-box;
      min-height: 100%;
      padding: var(--qv-space-6) var(--qv-space-6) 20%;
      text-align: center;
    }
    i {
      display: grid;
      place-items: center;
      width: 112px;
      height: 112px;
      border-radius: 50%;
      background: var(--qv-well);
      color: var(--qv-muted);
      font-size: 3.5rem;
    }
    h2,
    p {
      max-width: 22rem;
    }
    p {
      margin: 0;
      color: var(--qv-muted);
      overflow-wrap: anywhere;
    }
  `,
})
export class EmptyStateComponent {
  readonly iconClass = input.required<string>();
  readonly title = input.required<string>();
  readonly description = input('');
}
