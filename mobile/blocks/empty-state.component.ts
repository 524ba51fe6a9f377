import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Fills a screen that has nothing to list, and says why. What can be done about it is placed inside. */
@Component({
  selector: 'app-empty-state',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <i [class]="iconClass()" aria-hidden="true"></i>
    <h2>{{ title() | translate }}</h2>
    <p class="description-grayed">{{ description() | translate }}</p>
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      box-sizing: border-box;
      min-height: 100%;
      padding: var(--qv-space-6) var(--qv-space-5);
      text-align: center;
    }
    i {
      margin-bottom: var(--qv-space-4);
      color: var(--qv-muted);
      font-size: 4rem;
    }
    p {
      max-width: 22rem;
      margin-block: var(--qv-space-2) var(--qv-space-5);
      overflow-wrap: anywhere;
    }
  `,
})
export class EmptyStateComponent {
  readonly iconClass = input.required<string>();
  readonly title = input.required<string>();
  readonly description = input('');
}
