/*
 * Lets the user choose between all clients and specific ones, and leaves the choice of the
 * specific clients to a sub-page. The radio group reports a change to the inherited chooseType,
 * which keeps the update of value in the base class. For a specific selection, the link row shows
 * how many clients are selected and its own alert when there are none. The warning about missing
 * clients depends on the client list of the policies container, not on the selection, so it can
 * appear with either choice.
 */
import { Component, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { ClientDescription } from '@common/clients/client-description';
import { NetworkSelectionControl } from '@common/policies/forms/network-selection-control';
import type { ClientsSelection } from '@common/policies/clients-selection';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';

import type { PolicyEditForm } from '../policy-edit-form';
import { PolicySubPageEnum } from '../policy-sub-page-enum';
import { RuleListLinkComponent } from './rule-list-link.component';

/**
 * Prefix of the translation keys: texts + '.title' becomes
 * 'policies.section-condition.clients.title'.
 */
const TEXTS = 'policies.section-condition.clients';

/**
 * Selects the clients to which a rule applies: all clients, or specific ones, which are selected on a separate page.
 */
@Component({
  selector: 'app-policy-condition-clients',
  imports: [FormsModule, RadioGroupBlockComponent, RuleListLinkComponent, WarningRowComponent],
  template: `
    <app-radio-group-block
      [label]="texts + '.title'"
      [boldLabel]="true"
      [radioItems]="selectionTypeItems()"
      [readonly]="editForm().isReadonly"
      [ngModel]="value?.selection"
      (radioChange)="chooseType($event)"
    />
    @if (!editForm().policiesContainer.policiesCommon.clients.length) {
      <app-warning-row [text]="texts + '.text-no-clients'" />
    }
    @if (value?.selection === specific) {
      <app-rule-list-link
        iconName="qv-client"
        [label]="texts + '.title-specific-clients'"
        [countText]="texts + '.description-label.partially-selected'"
        [emptyText]="texts + '.text-required'"
        [list]="value!.specificEntities"
        [path]="path"
      />
    }
  `,
})
export class PolicyConditionClientsComponent extends NetworkSelectionControl<ClientDescription, ClientsSelection> {
  readonly editForm = input.required<PolicyEditForm>();

  protected readonly entitiesType = () => 'clients';
  /**
   * A template can read only members of its class, so the module constant is exposed here.
   */
  protected readonly texts = TEXTS;
  protected readonly path = PolicySubPageEnum.CLIENT_ACCESS_SPECIFIC_CLIENTS;
}
