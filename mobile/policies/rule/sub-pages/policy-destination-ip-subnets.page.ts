import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';

import { IpSubnetInlineEditListComponent } from '../ip-subnet-inline-edit-list.component';
import { POLICY_EDITOR } from '../../policy-editor';
import { PolicySubPageBase } from './policy-sub-page-base';
import { PolicySubPageComponent } from './sub-page.component';

/** Edits the destination subnets of a rule. */
@Component({
  selector: 'app-policy-destination-ip-subnets',
  imports: [IpSubnetInlineEditListComponent, PolicySubPageComponent, ReactiveFormsModule],
  providers: [POLICY_EDITOR],
  template: `
    <app-policy-sub-page
      title="policies.section-condition.traffic-control.add-ip-subnets.title"
      [description]="describe(actions.BLOCK, 'policies.section-condition.traffic-control.add-ip-subnets.description')"
      [backTo]="mainPage.address"
    >
      @if (getAccessConfigForm()?.formGroup?.controls?.destinationsFormGroup?.controls?.ipSubnets; as control) {
        <app-policy-ip-subnet-inline-edit-list
          [formControl]="control"
          [listMaxSize]="editForm.maxFirewallAttributeItems"
          [readonly]="editForm.isReadonly"
        />
      }
    </app-policy-sub-page>
  `,
})
export class PolicyDestinationIpSubnetsPage extends PolicySubPageBase {}
