import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { InlineEditListComponent } from '@mobile/blocks/fields/inline-edit-list.component';

import { POLICY_EDITOR } from '../../policy-editor';
import { PolicySubPageBase } from './policy-sub-page-base';
import { PolicySubPageComponent } from './sub-page.component';

/** Edits the external IP addresses to which a rule applies. */
@Component({
  selector: 'app-policy-remote-source-ip-addresses',
  imports: [InlineEditListComponent, PolicySubPageComponent, ReactiveFormsModule],
  providers: [POLICY_EDITOR],
  template: `
    <app-policy-sub-page
      title="policies.section-condition.traffic-control.title-ip-addresses"
      [description]="
        describe(actions.FORWARD, 'policies.section-condition.traffic-control.ip-addresses.description-port-forwarding')
      "
      [backTo]="mainPage.address"
    >
      @if (getRemoteSourcesForm()?.formGroup?.controls?.ipAddresses; as control) {
        <app-inline-edit-list
          inputmode="ip-address"
          placeholder="policies.section-condition.traffic-control.ip-addresses.placeholder"
          [formControl]="control"
          [listMaxSize]="editForm.maxFirewallAttributeItems"
          [readonly]="editForm.isReadonly"
        />
      }
    </app-policy-sub-page>
  `,
})
export class PolicyRemoteSourceIpAddressesPage extends PolicySubPageBase {}
