import { Component, ElementRef, inject, input, signal } from '@angular/core';
import { ClientListEntry } from '@common/clients/client-list-entry';
import { oncePageShows } from '@mobile/blocks/after-frame';
import { LongListComponent } from '@mobile/blocks/long-list.component';
import { SlidingRowComponent } from '@mobile/blocks/sliding-row.component';
import { ClientActionEnum, ClientListService } from '@mobile/site/client-list.service';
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

/** A list of clients, each of which slides open to what can be done with it. */
@Component({
  selector: 'app-client-rows',
  imports: [ClientListRowItemComponent, LongListComponent, SlidingRowComponent, TranslatePipe],
  template: `
    <app-long-list [items]="clients()" [rowHeight]="4.125">
      <ng-template let-client>
        <app-sliding-row role="listitem" [subject]="client.id">
          <app-client-list-row-item [client]="client" [(clientNavigationInProgress)]="isClientNavigationInProgress" />
          @if (isShown() && !client.isBlocked && !client.isPowerCycling) {
            @let actions = actionsOf()(client);
            @if (actions.length) {
              <div row-actions>
                @for (one of actions; track one.action) {
                  <button type="button" [class.danger]="one.isDanger" [attr.aria-label]="one.label | translate" (click)="perform(one, client)"><i aria-hidden="true" [class]="one.icon"></i></button>
                }
              </div>
            }
          }
        </app-sliding-row>
      </ng-template>
    </app-long-list>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }
  `,
})
export class ClientRowsComponent {
  private readonly clientListService = inject(ClientListService);

  readonly clients = input.required<ClientListEntry[]>();
  readonly actionsOf = input.required<(client: ClientListEntry) => ClientRowAction[]>();

  protected isClientNavigationInProgress = false;
  /** What a row slides open to is drawn after the rows. */
  protected readonly isShown = signal(false);

  constructor() {
    oncePageShows(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement, () => this.isShown.set(true));
  }

  protected perform({ action }: ClientRowAction, client: ClientListEntry) {
    SlidingRowComponent.close();
    // a failure has been told, and the list is read anew
    this.clientListService.performAction(action, client).subscribe({ error: () => undefined });
  }
}
