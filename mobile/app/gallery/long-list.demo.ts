import { Component } from '@angular/core';
import { LongListComponent } from '@mobile/blocks/long-list.component';
import { SlidingRowDirective } from '@mobile/blocks/sliding-row.directive';

@Component({
  selector: 'app-long-list-demo',
  imports: [LongListComponent, SlidingRowDirective],
  template: `
    <app-long-list style="height: 14rem" [items]="rooms" [rowHeight]="3.5">
      <ng-template let-room>
        <div role="listitem" appSlidingRow>
          <button type="button" class="list-row">
            <span class="texts"
              ><span class="name">{{ $any(room).name }}</span></span
            >
          </button>
          <div row-actions>
            <button type="button" aria-label="Watch"><i aria-hidden="true" class="qv-client-watchlist"></i></button>
            <button type="button" class="danger" aria-label="Block">
              <i aria-hidden="true" class="qv-client-blocked"></i>
            </button>
          </div>
        </div>
      </ng-template>
    </app-long-list>
  `,
})
export default class LongListDemo {
  protected readonly rooms = Array.from({ length: 2000 }, (_, index) => ({
    id: String(index),
    name: `Room ${index + 1}`,
  }));
}
