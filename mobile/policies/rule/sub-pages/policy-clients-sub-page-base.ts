/*
 * Reads and replaces the client selection of the edited rule for the pages that extend it.
 */
import { Directive } from '@angular/core';
import type { ClientDescription } from '@common/clients/client-description';
import { ClientsSelection } from '@common/policies/clients-selection';
import { EntitiesSelectionEnum } from '@common/policies/entities-selection-enum';

import { PolicySubPageBase } from './policy-sub-page-base';

/** Base of the pages that edit the selected clients of a rule. */
@Directive()
export abstract class PolicyClientsSubPageBase extends PolicySubPageBase {
  /**
   * Undefined when the rule has no access configuration form; the methods below then return empty
   * lists or do nothing.
   */
  protected get formControl() {
    return this.getAccessConfigForm()?.formGroup.controls.sourcesFormGroup.controls.clientsSelection;
  }

  protected getSelectedClients() {
    return this.formControl?.value.getSpecificSelection() ?? [];
  }

  /**
   * Compares by id, so separate objects for one client still match. The strict comparison with
   * false also excludes a missing control.
   */
  protected getUnselectedClients() {
    const selected = new Set(this.getSelectedClients().map(({ id }) => id));
    const clients =
      this.formControl?.value.isAll() === false ? this.editForm.policiesContainer.policiesCommon.clients : [];
    return clients.filter(({ id }) => !selected.has(id));
  }

  /**
   * Replaces the whole selection; it doesn't add to it. The new ClientsSelection instance keeps
   * methods such as isAll, which a plain object would lack.
   */
  protected setClientsAsSelected(specificEntities: ClientDescription[]) {
    this.formControl?.markAsDirty();
    this.formControl?.setValue(
      Object.assign(new ClientsSelection(), { selection: EntitiesSelectionEnum.SPECIFIC, specificEntities }),
    );
  }
}
