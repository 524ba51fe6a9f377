import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { ClientListEntry } from '@common/clients/client-list-entry';
import { LongListComponent } from '@mobile/blocks/long-list.component';
import { SlidingRowDirective } from '@mobile/blocks/sliding-row.directive';
import { ClientActionEnum, ClientListService } from '@mobile/site/client-list.service';
import { getNavigationOutcome } from '@mobile/shell/navigation-outcome';
import { TranslatePipe } from '@ngx-translate/core';

import { ClientListRowItemComponent } from './client-list-row-item.component';

export interface ClientRowAction {
  action: ClientActionEnum;
  icon: string;
  /** A translation key. */
  label: string;
  /** True if the action blocks the client. */
  isDanger?: boolean;
}

/**
 * A list of clients whose rows slide open to show actions. Pages create this component while the clients are still
 * loading, so that the rows appear sooner. An empty list is hidden.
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
          @if (list.isVisible()) {
            @let actions = actionsOf()(client);
            @if (actions.length) {
              <div row-actions>
                @for (one of actions; track one.action) {
                  <button
                    type="button"
                    [class.danger]="one.isDanger"
                    [attr.aria-label]="
                      'global-common.action-for' | translate: { action: one.label | translate, name: client.name }
                    "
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

  /**
   * Disables all rows until the navigation has ended. Waits for the router and not for an event of the tapped row,
   * because a poll may remove this row in the meantime.
   */
  protected onNavigation(isInProgress: boolean) {
    this.isClientNavigationInProgress = isInProgress;
    if (isInProgress) getNavigationOutcome(this.router).subscribe(() => (this.isClientNavigationInProgress = false));
  }

  protected perform({ action }: ClientRowAction, client: ClientListEntry) {
    SlidingRowDirective.close();
    // the error message is already displayed, and the list is reloaded
    this.clientListService.performAction(action, client).subscribe({ error: () => undefined });
  }
}
