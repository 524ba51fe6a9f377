import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';

import { IpSubnetInlineEditListComponent } from '../ip-subnet-inline-edit-list.component';
import { POLICY_EDITOR } from '../../policy-editor';
import { PolicySubPageBase } from './policy-sub-page-base';
import { PolicySubPageComponent } from './sub-page.component';

/** Edits the external subnets to which a rule applies. */
@Component({
  selector: 'app-policy-remote-source-ip-subnets',
  imports: [IpSubnetInlineEditListComponent, PolicySubPageComponent, ReactiveFormsModule],
  providers: [POLICY_EDITOR],
  template: `
    <app-policy-sub-page
      title="policies.section-condition.traffic-control.title-ip-subnets"
      [description]="
        describe(actions.FORWARD, 'policies.section-condition.traffic-control.ip-subnets.description-port-forwarding')
      "
      [backTo]="mainPage.address"
    >
      @if (getRemoteSourcesForm()?.formGroup?.controls?.ipSubnets; as control) {
        <app-policy-ip-subnet-inline-edit-list
          [formControl]="control"
          [listMaxSize]="editForm.maxFirewallAttributeItems"
          [readonly]="editForm.isReadonly"
        />
      }
    </app-policy-sub-page>
  `,
})
export class PolicySourceIpSubnetsPage extends PolicySubPageBase {}
