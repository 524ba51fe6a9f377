import { Component, inject, OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { ExtendAllowListSearchService } from '@common/networks/extend-allow-list-search.service';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { PhoneScreen } from '@mobile/native/phone-screen';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';

import { ButtonSquareComponent } from '../button-square.component';
import { CheckboxBlockComponent } from '../fields/checkbox-block.component';
import { PageHeaderComponent } from '../page-header.component';
import { PastilleComponent } from '../pastille.component';
import { WarningRowComponent } from '../warning-row.component';

/**
 * Searches for clients to add to an allow list. Fills the page below its header. The page provides
 * `ExtendAllowListSearchService`. After the user has added clients, the component navigates to the parent route, which
 * shows the allow list.
 */
@Component({
  selector: 'app-extend-allow-list-search',
  imports: [
    ButtonSquareComponent,
    CheckboxBlockComponent,
    FormsModule,
    IonContent,
    PageHeaderComponent,
    PastilleComponent,
    WarningRowComponent,
  ],
  host: { style: 'display: contents' },
  template: `
    @let clients = service.clients;
    <ion-content>
      <app-page-header iconClass="qv-client-search" [title]="service.getHeaderTitle()" />
      <p class="ion-padding-horizontal" role="status">{{ service.getDescriptionText() }}</p>
      @if (service.pastilleIcon) {
        <app-pastille [icon]="service.pastilleIcon" [animation]="service.pastilleAnimation" />
      }
      @for (client of clients; track client.id) {
        <app-checkbox-block
          [attr.data-testid]="'detected-entity-checkbox-' + client.id"
          [label]="client.clientName"
          [checkboxOptions]="{ isCheckboxAfterLabel: true, iconClass: client.getIcon() }"
          [disabled]="service.isCheckboxDisabled(client.id)"
          [ngModel]="service.isSelected(client.id)"
          (ngModelChange)="service.onAvailableClientSelect(client.id, $event)"
        />
      }
      @if (service.maxAllowedClientWarning) {
        <app-warning-row iconType="alert" [text]="service.maxAllowedClientWarning" />
      }
    </ion-content>
    <footer class="ion-padding-horizontal">
      @if (clients.length) {
        <app-button-square
          data-testid="extend-allow-list-search-add-clients"
          type="primary"
          [title]="service.getAddButtonTitle()"
          [disabled]="service.isAddButtonDisabled()"
          (buttonClick)="service.onAddClients()"
        />
      } @else if (!service.isSearching) {
        <app-button-square
          data-testid="extend-allow-list-search-again"
          type="primary"
          title="global-common.button-search-again"
          (buttonClick)="service.onSearchAgain()"
        />
      }
      @if (service.isSearching) {
        <app-button-square
          data-testid="extend-allow-list-search-cancel"
          [type]="clients.length ? 'secondary' : 'primary'"
          title="global-common.button-cancel-search"
          (buttonClick)="cancel()"
        />
      }
    </footer>
  `,
})
export class ExtendAllowListSearchComponent implements OnInit {
  protected readonly service = inject(ExtendAllowListSearchService);
  private readonly navController = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  private readonly phoneScreen = inject(PhoneScreen);
  private readonly screen = injectScreenVisibility();

  ngOnInit() {
    this.service.onNextStep = () => {
      if (this.screen.isVisible) this.openAllowList();
    };
    // a sleeping phone can't end the search, so the network or port would stay open to every client
    this.service.onSearch = () => {
      void this.phoneScreen.keepAwake();
      return () => void this.phoneScreen.allowSleep();
    };
    this.service.init();
    this.screen.whileVisible(() => this.service.run());
  }

  protected async cancel() {
    // after a reload, there is no previous page
    if (!(await this.navController.pop())) this.openAllowList();
  }

  private openAllowList() {
    void this.navController.navigateBack(['..'], { relativeTo: this.route });
  }
}
