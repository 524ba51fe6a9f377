import { Component, inject } from '@angular/core';
import type { AllowListClient } from '@common/networks/allow-list';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';

import { EmptyStateComponent } from '../empty-state.component';
import { SlidingRowDirective } from '../sliding-row.directive';
import { AllowedClientsAllowListBaseService } from './allowed-clients-allow-list-base.service';

/**
 * The clients that a network or a port allows. Fills the page below its header. The page provides
 * `AllowedClientsAllowListBaseService`.
 */
@Component({
  selector: 'app-allowed-clients-allow-list',
  imports: [EmptyStateComponent, IonContent, SlidingRowDirective, TranslatePipe],
  host: { style: 'display: contents' },
  template: `
    <ion-content>
      @if (service.allowList?.allowedClients?.length) {
        <ul role="list" class="rows">
          @for (client of service.allowList?.allowedClients; track client.id) {
            <li appSlidingRow>
              <div class="link-row" [attr.data-testid]="'detected-entity-item-' + client.id">
                <i aria-hidden="true" [class]="client.getIcon()"></i>
                <div class="texts">
                  <div>{{ client.clientName }}</div>
                </div>
              </div>
              @if (service.hasSlidableItems) {
                <div row-actions>
                  <button
                    type="button"
                    class="danger"
                    [attr.aria-label]="'allow-list.remove' | translate: { name: client.clientName }"
                    (click)="remove(client)"
                  >
                    <i aria-hidden="true" class="qv-trash"></i>
                  </button>
                </div>
              }
            </li>
          }
        </ul>
      } @else {
        <app-empty-state iconClass="qv-client" [title]="service.getNoEntries()" />
      }
      @if (service.canAddNewClients) {
        <button
          type="button"
          slot="fixed"
          class="add-button"
          data-testid="extend-allow-list-fab-button"
          [attr.aria-label]="service.getAddTitle() | translate"
          (click)="service.goToExtendAllowList()"
        >
          <i aria-hidden="true" class="qv-add"></i>
        </button>
      }
    </ion-content>
  `,
  styles: `
    .qv-add {
      font-size: 1.5rem;
    }
  `,
})
export class AllowedClientsAllowListComponent {
  protected readonly service = inject(AllowedClientsAllowListBaseService);

  protected remove(client: AllowListClient) {
    SlidingRowDirective.close();
    this.service.onRemoveAllowedClient(client);
  }
}
