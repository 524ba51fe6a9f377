import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { ClientDescription } from '@common/clients/client-description';
import { NavController } from '@ionic/angular/nav-controller';
import { EmptyStateComponent } from '@mobile/blocks/empty-state.component';
import { SlidingRowDirective } from '@mobile/blocks/sliding-row.directive';

import { PAGE_PARTS } from '../../../blocks/page-parts';
import { POLICY_EDITOR } from '../../policy-editor';
import { PolicySubPageEnum } from '../../policy-sub-page-enum';
import { PolicyClientsSubPageBase } from './policy-clients-sub-page-base';

/** The selected clients of a rule. */
@Component({
  selector: 'app-policy-specific-clients',
  imports: [PAGE_PARTS, EmptyStateComponent, SlidingRowDirective],
  providers: [POLICY_EDITOR],
  template: `
    <header>
      <app-header
        [headerOptions]="{ headerTitleKey: texts + '.title-specific-clients', backButtonDefaultHref: mainPage.address }"
      />
    </header>
    <ion-content>
      @let clients = getSelectedClients();
      @if (clients.length) {
        <p class="ion-padding-horizontal ion-padding-top">{{ texts + '.description-specific-clients' | translate }}</p>
        <ul role="list" class="rows">
          @for (client of clients; track client.id) {
            <li appSlidingRow>
              <div class="link-row">
                <i aria-hidden="true" class="qv-client"></i>
                <div class="texts">
                  <div>{{ client.getName() }}</div>
                </div>
              </div>
              @if (!editForm.isReadonly) {
                <div row-actions>
                  <button
                    type="button"
                    class="danger"
                    [attr.aria-label]="'inline-edit-list.delete' | translate: { item: client.getName() }"
                    (click)="onRemoveClient(client)"
                  >
                    <i aria-hidden="true" class="qv-trash"></i>
                  </button>
                </div>
              }
            </li>
          }
        </ul>
      } @else {
        <app-empty-state iconClass="qv-client" [title]="texts + '.text-empty-list'" />
      }
      @if (canAddClients()) {
        <button
          type="button"
          slot="fixed"
          class="add-button"
          data-testid="specific-clients-add"
          [attr.aria-label]="texts + '.label-add-clients' | translate"
          (click)="onAddClients()"
        >
          <i aria-hidden="true" class="qv-add"></i>
        </button>
      }
    </ion-content>
  `,
})
export class PolicySpecificClientsPage extends PolicyClientsSubPageBase {
  private readonly navController = inject(NavController);
  private readonly route = inject(ActivatedRoute);

  protected readonly texts = 'policies.section-condition.clients';

  protected canAddClients() {
    return !!this.editForm && !this.editForm.isReadonly && this.getUnselectedClients().length > 0;
  }

  protected onAddClients() {
    void this.navController.navigateForward(['..', PolicySubPageEnum.CLIENT_ACCESS_SPECIFIC_CLIENTS_ADD], {
      relativeTo: this.route,
    });
  }

  protected onRemoveClient(client: ClientDescription) {
    SlidingRowDirective.close();
    this.setClientsAsSelected(this.getSelectedClients().filter(({ id }) => id !== client.id));
  }
}
