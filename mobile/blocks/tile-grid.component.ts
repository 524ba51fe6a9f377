import { Component, input } from '@angular/core';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { TranslatePipe } from '@ngx-translate/core';

export interface TileItem<T = unknown> {
  /** Element id. */
  id: string;
  value: T;
  /** Translation key. */
  label: string;
  icon: string;
}

@Component({
  selector: 'app-tile',
  imports: [TranslatePipe],
  template: `
    @let tile = tileContent();
    <button type="button" [id]="tile.id" [attr.aria-pressed]="selected()">
      <i aria-hidden="true" [class]="tile.icon"></i>
      <span>{{ tile.label | translate }}</span>
      @if (selected()) {
        <i aria-hidden="true" class="badge qv-checkmark"></i>
      }
    </button>
  `,
  styleUrl: './tile.component.scss',
})
export class TileComponent {
  readonly tileContent = input.required<TileItem>();
  readonly selected = input(false);
}

/** Large tiles, of which the user selects one. */
@Component({
  selector: 'app-tile-grid',
  imports: [TileComponent],
  template: `
    @for (tile of tiles(); track tile.id) {
      <app-tile
        [tileContent]="tile"
        [selected]="tile.value === value"
        [inert]="isControlDisabled()"
        (click)="value = tile.value"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(8.5rem, 100%), 1fr));
      gap: var(--qv-space-4);
      padding: var(--qv-space-2) var(--qv-edge);
    }
    [inert] {
      opacity: 0.5;
    }
  `,
})
export class TileGridComponent<T = unknown> extends ValueAccessorBase<T> {
  readonly tiles = input<TileItem<T>[]>([]);
}
