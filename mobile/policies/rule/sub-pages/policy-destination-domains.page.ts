/*
 * Edits the destination domains of a rule as an inline list on its own page. The list is bound to
 * the domains control in the destinations group of the access configuration, and it is left out
 * when any step on the way to that control is missing. The size limit and the read-only state come
 * from the edit form, whereas the checks of a single entry come from CustomValidators.
 */
import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import { InlineEditListComponent } from '@mobile/blocks/fields/inline-edit-list.component';

import { POLICY_EDITOR } from '../../policy-editor';
import { PolicySubPageBase } from './policy-sub-page-base';
import { PolicySubPageComponent } from './sub-page.component';

/** Edits the destination domains of a rule. */
@Component({
  selector: 'app-policy-destination-domains',
  imports: [InlineEditListComponent, PolicySubPageComponent, ReactiveFormsModule],
  providers: [POLICY_EDITOR],
  template: `
    <app-policy-sub-page
      title="policies.section-condition.traffic-control.add-destination-domains.title"
      [description]="
        describe(actions.BLOCK, 'policies.section-condition.traffic-control.add-destination-domains.description')
      "
      [backTo]="mainPage.address"
    >
      @if (getAccessConfigForm()?.formGroup?.controls?.destinationsFormGroup?.controls?.domains; as control) {
        <app-inline-edit-list
          inputmode="text"
          placeholder="policies.section-condition.traffic-control.add-destination-domains.placeholder"
          [formControl]="control"
          [listMaxSize]="editForm.maxFirewallAttributeItems"
          [readonly]="editForm.isReadonly"
          [itemValueMaxLength]="maxLength"
          [validatorFn]="isDomain"
        />
      }
    </app-policy-sub-page>
  `,
})
export class PolicyDestinationDomainsPage extends PolicySubPageBase {
  /**
   * Limits the length of one domain; maxFirewallAttributeItems limits the number of domains.
   */
  protected readonly maxLength = CustomValidators.DOMAIN_NAME_MAX_LENGTH;
  /**
   * The function itself is handed to the list, which applies it to the entries.
   */
  protected readonly isDomain = CustomValidators.validateDomainName;
}
