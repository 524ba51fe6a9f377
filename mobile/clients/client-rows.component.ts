import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { ClientListEntry } from '@common/clients/client-list-entry';
import { LongListComponent } from '@mobile/blocks/long-list.component';
import { SlidingRowDirective } from '@mobile/blocks/sliding-row.directive';
import { ClientActionEnum, ClientListService } from '@mobile/site/client-list.service';
import { getNavigationOutcome } from '@mobile/site/navigation-outcome';
import { TranslatePipe } from '@ngx-translate/core';

import { ClientListRowItemComponent } from './client-list-row-item.component';

export interface ClientRowAction {
  action: ClientActionEnum;
  icon: string;
  /** A key. */
  label: string;
  /** Shuts somebody out. */
  isDanger?: boolean;
}

/**
 * A list of clients, each of which slides open to what can be done with it. It stands in its page before the clients are known, so
 * that only their rows are left to draw when they come.
 */
@Component({
  selector: 'app-client-rows',
  host: { style: 'height: 100%', '[style.display]': "clients().length ? 'block' : 'none'" },
  imports: [ClientListRowItemComponent, LongListComponent, SlidingRowDirective, TranslatePipe],
  template: `
    <app-long-list #list [items]="clients()" [rowHeight]="4.125">
      <ng-template let-client>
        <div role="listitem" appSlidingRow>
          <app-client-list-row-item
            [client]="client"
            [clientNavigationInProgress]="isClientNavigationInProgress"
            (clientNavigationInProgressChange)="onNavigation($event)"
          />
          @if (list.isSeen()) {
            @let actions = actionsOf()(client);
            @if (actions.length) {
              <div row-actions>
                @for (one of actions; track one.action) {
                  <button
                    type="button"
                    [class.danger]="one.isDanger"
                    [attr.aria-label]="one.label | translate"
                    (click)="perform(one, client)"
                  >
                    <i aria-hidden="true" [class]="one.icon"></i>
                  </button>
                }
              </div>
            }
          }
        </div>
      </ng-template>
    </app-long-list>
  `,
})
export class ClientRowsComponent {
  private readonly clientListService = inject(ClientListService);
  private readonly router = inject(Router);

  readonly clients = input.required<ClientListEntry[]>();
  readonly actionsOf = input.required<(client: ClientListEntry) => ClientRowAction[]>();

  protected isClientNavigationInProgress = false;

  /** The row that was tapped can be gone before its navigation is over. */
  protected onNavigation(isInProgress: boolean) {
    this.isClientNavigationInProgress = isInProgress;
    if (isInProgress) getNavigationOutcome(this.router).subscribe(() => (this.isClientNavigationInProgress = false));
  }

  protected perform({ action }: ClientRowAction, client: ClientListEntry) {
    SlidingRowDirective.close();
    // a failure has been told, and the list is read anew
    this.clientListService.performAction(action, client).subscribe({ error: () => undefined });
  }
}
