import { Component, ElementRef, inject, input, output, signal } from '@angular/core';
import type { Policy } from '@common/policies/policy';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';
import type { ReorderEndEventDetail } from '@ionic/core/components';
import { whenPageVisible } from '@mobile/blocks/after-frame';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

import type { PolicyDisplayItem } from './policy-list-page-base';

/**
 * The policies in order of precedence. The user can move a row by dragging its handle, or with the arrow keys while the
 * handle has the focus.
 */
@Component({
  selector: 'app-policy-list-content',
  imports: [EmptyStateComponent, IonReorder, IonReorderGroup, TranslatePipe],
  template: `
    @if (rows().length) {
      <ion-reorder-group [disabled]="!canReorder()" (ionReorderEnd)="drop($event)">
        @for (row of rows(); track row.policy.id) {
          <div class="row" [attr.data-testid]="'policy-' + row.policy.id">
            <button type="button" [disabled]="isOrderChanged()" (click)="editPolicy.emit(row.policy)">
              <span class="priority">{{ row.priority }}</span>
              <span class="texts">
                <span class="text-bold">{{ row.name }}</span>
                <span class="description-grayed">{{ row.description }}</span>
              </span>
            </button>
            @if (canReorder() && hasHandles()) {
              <ion-reorder
                role="button"
                tabindex="0"
                [attr.aria-label]="'policies.reorder.handle' | translate: { name: row.name }"
                (keydown.arrowup)="move($event, $index, -1)"
                (keydown.arrowdown)="move($event, $index, 1)"
              />
            }
          </div>
        }
      </ion-reorder-group>
      <div class="for-screen-readers" role="status">{{ announcement() }}</div>
    } @else {
      <app-empty-state iconClass="qv-shield" title="policies.text-empty-list" />
    }
  `,
  styles: `
    .row {
      display: flex;
      align-items: center;
      position: relative;
      background: var(--qv-surface);
      // The separator starts where the text starts.
      &::after {
        position: absolute;
        inset: auto 0 0 calc(var(--qv-edge) + 1.75rem + var(--qv-space-3));
        border-bottom: 1px solid var(--qv-line);
        content: '';
      }
    }
    button {
      display: flex;
      flex: 1;
      align-items: center;
      min-width: 0;
      padding: 11px var(--qv-edge);
      text-align: start;
      hyphens: auto;
      overflow-wrap: break-word;
      &:active {
        background: var(--qv-accent-wash);
      }
      &:focus-visible {
        outline-offset: -2px;
      }
    }
    .texts {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 2px;
      min-width: 0;
    }
    .priority {
      flex: none;
      width: 1.75rem;
      margin-inline-end: var(--qv-space-3);
      color: var(--qv-muted);
      font-size: var(--qv-text-title);
      font-weight: var(--qv-bold);
      text-align: center;
    }
    ion-reorder {
      display: grid;
      place-items: center;
      width: var(--qv-touch);
      height: var(--qv-touch);
      margin-inline: calc(-1 * var(--qv-space-2)) 4px;
      &::part(icon) {
        // the icon grows with the text size, the button doesn't
        max-width: var(--qv-touch);
        opacity: 1;
        color: var(--qv-muted);
      }
    }
  `,
})
export class PolicyListContentComponent {
  private readonly translateService = inject(TranslateService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly rows = input.required<PolicyDisplayItem[]>();
  readonly canReorder = input(false);
  /** Whether the user has moved rows. The rows are disabled until the new order is saved or discarded. */
  readonly isOrderChanged = input(false);

  readonly editPolicy = output<Policy>();
  readonly reordered = output<PolicyDisplayItem[]>();

  protected readonly announcement = signal('');
  /** Renders the drag handles after the first frame, because they take longer than the rows. */
  protected readonly hasHandles = signal(false);

  constructor() {
    whenPageVisible(this.host, () => this.hasHandles.set(true));
  }

  protected drop({ detail }: CustomEvent<ReorderEndEventDetail>) {
    const { from, to } = detail;
    // `false` keeps Ionic from moving the element: Angular renders the rows in their new order
    detail.complete(false);
    if (from !== to) this.reordered.emit(moveRow(this.rows(), from, to));
  }

  protected move(event: Event, from: number, step: number) {
    event.preventDefault();
    event.stopPropagation();
    const to = from + step;
    if (to < 0 || to >= this.rows().length) return;
    const { name } = this.rows()[from];
    this.reordered.emit(moveRow(this.rows(), from, to));
    this.announcement.set(
      this.translateService.instant('policies.reorder.place', { name, place: to + 1, count: this.rows().length }),
    );
    // restores the focus, which the handle loses when its row moves
    setTimeout(() => this.host.querySelectorAll<HTMLElement>('ion-reorder')[to]?.focus());
  }
}

function moveRow(rows: PolicyDisplayItem[], from: number, to: number) {
  const others = rows.toSpliced(from, 1);
  return others.toSpliced(to, 0, rows[from]);
}
