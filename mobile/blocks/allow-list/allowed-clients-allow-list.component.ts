import { Component, inject, viewChild } from '@angular/core';
import type { AllowListClient } from '@common/networks/allow-list';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { TranslatePipe } from '@ngx-translate/core';

import { EmptyStateComponent } from '../empty-state.component';
import { AllowedClientsAllowListBaseService } from './allowed-clients-allow-list-base.service';

/** The clients that a network or a port lets in, all of a page below its header. The page provides `AllowedClientsAllowListBaseService`. */
@Component({
  selector: 'app-allowed-clients-allow-list',
  imports: [EmptyStateComponent, IonContent, IonFab, IonFabButton, IonItem, IonItemOption, IonItemOptions, IonItemSliding, IonLabel, IonList, TranslatePipe],
  host: { style: 'display: contents' },
  template: `
    <ion-content>
      @if (service.allowList?.allowedClients?.length) {
        <ion-list>
          @for (client of service.allowList?.allowedClients; track client.id) {
            <ion-item-sliding [disabled]="!service.hasSlidableItems">
              <ion-item>
                <i slot="start" aria-hidden="true" [class]="client.getIcon()"></i>
                <ion-label class="word-wrap">{{ client.clientName }}</ion-label>
              </ion-item>
              <ion-item-options>
                <ion-item-option color="danger" [attr.aria-label]="'allow-list.remove' | translate: { name: client.clientName }" (click)="remove(client)">
                  <i slot="icon-only" aria-hidden="true" class="qv-trash"></i>
                </ion-item-option>
              </ion-item-options>
            </ion-item-sliding>
          }
        </ion-list>
      } @else {
        <app-empty-state iconClass="qv-client" [title]="service.getNoEntries()" />
      }
      @if (service.canAddNewClients) {
        <ion-fab slot="fixed" vertical="bottom" horizontal="end">
          <ion-fab-button [attr.aria-label]="service.getAddTitle() | translate" (click)="service.goToExtendAllowList()"><i aria-hidden="true" class="qv-add"></i></ion-fab-button>
        </ion-fab>
      }
    </ion-content>
  `,
  styles: `
    /* The last row can be read above the button. */
    ion-list:has(+ ion-fab) {
      padding-bottom: 88px;
    }
    .qv-trash,
    .qv-add {
      font-size: 1.5rem;
    }
  `,
})
export class AllowedClientsAllowListComponent {
  protected readonly service = inject(AllowedClientsAllowListBaseService);
  private readonly list = viewChild(IonList);

  protected async remove(client: AllowListClient) {
    await this.list()?.closeSlidingItems();
    this.service.onRemoveAllowedClient(client);
  }
}
