import { Component, ElementRef, inject, input, output, signal } from '@angular/core';
import type { Policy } from '@common/policies/policy';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';
import type { ReorderEndEventDetail } from '@ionic/core/components';
import { oncePageShows } from '@mobile/blocks/after-frame';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';

import type { PolicyDisplayItem } from './policy-list-page-base';

/** Policies in the order in which they count. A row is dragged by its handle, or moved with the arrow keys while that has the focus. */
@Component({
  selector: 'app-policy-list-content',
  imports: [EmptyStateComponent, IonItem, IonLabel, IonReorder, IonReorderGroup, TranslatePipe],
  template: `
    @if (rows().length) {
      <ion-reorder-group [disabled]="!canReorder()" (ionReorderEnd)="drop($event)">
        @for (row of rows(); track row.policy.id) {
          <ion-item [button]="!isOrderChanged()" [detail]="false" [attr.data-testid]="'policy-' + row.policy.id" (click)="open(row)">
            <span slot="start" class="priority">{{ row.priority }}</span>
            <ion-label>
              <div class="text-bold">{{ row.name }}</div>
              <p class="description-grayed">{{ row.description }}</p>
            </ion-label>
            @if (canReorder() && isShown()) {
              <ion-reorder
                slot="end"
                role="button"
                tabindex="0"
                [attr.aria-label]="'policies.reorder.handle' | translate: { name: row.name }"
                (click)="$event.stopPropagation()"
                (keydown.arrowup)="move($event, $index, -1)"
                (keydown.arrowdown)="move($event, $index, 1)"
              />
            }
          </ion-item>
        }
      </ion-reorder-group>
      <div class="for-screen-readers" role="status">{{ announcement() }}</div>
    } @else {
      <app-empty-state iconClass="qv-shield" title="policies.text-empty-list" />
    }
  `,
  styles: `
    .priority {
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
      margin-inline-end: calc(-1 * var(--qv-space-3));
    }
    .for-screen-readers {
      position: absolute;
      width: 1px;
      height: 1px;
      overflow: hidden;
      clip-path: inset(50%);
    }
  `,
})
export class PolicyListContentComponent {
  private readonly translateService = inject(TranslateService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly rows = input.required<PolicyDisplayItem[]>();
  readonly canReorder = input(false);
  /** Rows lead nowhere while a new order waits to be applied. */
  readonly isOrderChanged = input(false);

  readonly editPolicy = output<Policy>();
  readonly reordered = output<PolicyDisplayItem[]>();

  protected readonly announcement = signal('');
  /** The handles take longer to draw than the rows, and come after them. */
  protected readonly isShown = signal(false);

  constructor() {
    oncePageShows(this.host, () => this.isShown.set(true));
  }

  protected open({ policy }: PolicyDisplayItem) {
    if (!this.isOrderChanged()) this.editPolicy.emit(policy);
  }

  protected drop({ detail }: CustomEvent<ReorderEndEventDetail>) {
    const { from, to } = detail;
    // the rows are drawn anew in their order
    detail.complete(false);
    if (from !== to) this.reordered.emit(place(this.rows(), from, to));
  }

  protected move(event: Event, from: number, step: number) {
    event.preventDefault();
    event.stopPropagation();
    const to = from + step;
    if (to < 0 || to >= this.rows().length) return;
    const { name } = this.rows()[from];
    this.reordered.emit(place(this.rows(), from, to));
    this.announcement.set(this.translateService.instant('policies.reorder.place', { name, place: to + 1, count: this.rows().length }));
    // the row keeps its handle, but loses the focus as it moves
    setTimeout(() => this.host.querySelectorAll<HTMLElement>('ion-reorder')[to]?.focus());
  }
}

function place(rows: PolicyDisplayItem[], from: number, to: number) {
  const others = rows.toSpliced(from, 1);
  return others.toSpliced(to, 0, rows[from]);
}
