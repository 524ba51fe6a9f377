import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { CheckboxListGroupComponent } from '@mobile/blocks/fields/checkbox-list-group.component';

import { POLICY_EDITOR } from '../../policy-editor';
import { PolicySubPageBase } from './policy-sub-page-base';
import { PolicySubPageComponent } from './sub-page.component';

/** Selects the application categories to which a rule applies. */
@Component({
  selector: 'app-policy-applications-config',
  imports: [CheckboxListGroupComponent, PolicySubPageComponent, ReactiveFormsModule],
  providers: [POLICY_EDITOR],
  template: `
    <app-policy-sub-page
      title="policies.section-condition.applications.title"
      [description]="'policies.section-condition.applications.description'"
      [backTo]="mainPage.address"
    >
      @if (
        getAccessConfigForm()?.formGroup?.controls?.applicationsFormGroup?.controls?.applicationCategories;
        as control
      ) {
        <app-checkbox-list-group
          [formControl]="control"
          [items]="getAccessConfigForm()!.applicationItems"
          [options]="{ showSelectAll: true }"
          [readonly]="editForm.isReadonly"
        />
      }
    </app-policy-sub-page>
  `,
})
export class PolicyApplicationsConfigComponent extends PolicySubPageBase {}
