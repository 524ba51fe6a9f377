import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { ClientDescription } from '@common/clients/client-description';
import { NavController } from '@ionic/angular/nav-controller';
import { CheckboxBlockComponent } from '@mobile/blocks/fields/checkbox-block.component';
import { LongListComponent } from '@mobile/blocks/long-list.component';

import { PAGE_PARTS } from '../../../blocks/page-parts';
import { POLICY_EDITOR } from '../../policy-editor';
import { PolicyClientsSubPageBase } from './policy-clients-sub-page-base';

/** Adds clients to a rule. */
@Component({
  selector: 'app-policy-specific-clients-add',
  imports: [PAGE_PARTS, CheckboxBlockComponent, FormsModule, LongListComponent],
  providers: [POLICY_EDITOR],
  template: `
    <header>
      <app-header
        [headerOptions]="{
          headerTitleKey: texts + '.title-specific-clients',
          backButtonDefaultHref: mainPage.address,
          hasAlertsButton: true,
        }"
      />
    </header>
    <ion-content [scrollY]="false">
      <div class="page">
        <p class="ion-padding-horizontal ion-padding-top">{{ texts + '.description-add-clients' | translate }}</p>
        <app-long-list [items]="connectedClients" [rowHeight]="3.5">
          <ng-template let-client>
            @let isSelected = selectedClients.includes(client);
            <div role="listitem" class="row">
              <app-checkbox-block
                [label]="client.getName()"
                [checkboxOptions]="checkboxOptions"
                [disabled]="!isSelected && !canAddClients()"
                [ngModel]="isSelected"
                (valueChange)="select(client, $event)"
              />
            </div>
          </ng-template>
        </app-long-list>
      </div>
    </ion-content>
    <footer class="ion-padding-horizontal">
      @if (!canAddClients() && connectedClients.length > selectedClients.length) {
        <app-warning-row
          iconType="alert"
          [text]="{
            textTemplate: texts + '.description-maximum-reached',
            replace: { maximum: { text: '' + editForm.maxFirewallAttributeItems, isEntityName: true } },
          }"
        />
      }
      <app-button-square
        type="primary"
        [title]="texts + '.label-add-clients'"
        [disabled]="!selectedClients.length"
        (buttonClick)="onAddClients()"
      />
      <app-button-square title="global-common.cancel" (buttonClick)="leave()" />
    </footer>
  `,
  styles: `
    .page {
      display: flex;
      flex-direction: column;
      height: 100%;
    }
    app-long-list {
      flex: 1;
      min-height: 0;
    }
    .row {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      align-items: center;
      height: var(--row-height);
      overflow: hidden;
      overflow-wrap: anywhere;
    }
  `,
})
export class PolicySpecificClientsAddPage extends PolicyClientsSubPageBase {
  private readonly navController = inject(NavController);

  protected readonly texts = 'policies.section-condition.clients';
  protected readonly checkboxOptions = { isCheckboxAfterLabel: true, iconClass: 'qv-client' };
  protected readonly connectedClients = this.getUnselectedClients();
  /** The selected clients, in the order in which the user selected them. */
  protected selectedClients: ClientDescription[] = [];

  protected canAddClients() {
    return (
      !!this.editForm &&
      this.getSelectedClients().length + this.selectedClients.length < this.editForm.maxFirewallAttributeItems
    );
  }

  protected select(client: ClientDescription, isSelected: boolean) {
    const others = this.selectedClients.filter(other => other !== client);
    this.selectedClients = isSelected ? [...others, client] : others;
  }

  protected onAddClients() {
    this.setClientsAsSelected([...this.getSelectedClients(), ...this.selectedClients]);
    void this.leave();
  }

  protected async leave() {
    if (!(await this.navController.pop())) this.mainPage.open();
  }
}
