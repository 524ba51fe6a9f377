import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { InlineEditListComponent } from '@mobile/blocks/fields/inline-edit-list.component';

import { POLICY_EDITOR } from '../../policy-editor';
import { PolicySubPageBase } from './policy-sub-page-base';
import { PolicySubPageComponent } from './sub-page.component';

/** Edits the destination IP addresses of a rule. */
@Component({
  selector: 'app-policy-destination-ip-addresses',
  imports: [InlineEditListComponent, PolicySubPageComponent, ReactiveFormsModule],
  providers: [POLICY_EDITOR],
  template: `
    <app-policy-sub-page
      title="policies.section-condition.traffic-control.add-ip-addresses.title"
      [description]="describe(actions.BLOCK, 'policies.section-condition.traffic-control.add-ip-addresses.description')"
      [backTo]="mainPage.address"
    >
      @if (getAccessConfigForm()?.formGroup?.controls?.destinationsFormGroup?.controls?.ipAddresses; as control) {
        <app-inline-edit-list
          inputmode="ip-address"
          placeholder="policies.section-condition.traffic-control.add-ip-addresses.placeholder"
          [formControl]="control"
          [listMaxSize]="editForm.maxFirewallAttributeItems"
          [readonly]="editForm.isReadonly"
        />
      }
    </app-policy-sub-page>
  `,
})
export class PolicyDestinationIpAddressesPage extends PolicySubPageBase {}
