import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { TileGridComponent } from '@mobile/blocks/tile-grid.component';

import { POLICY_EDITOR } from '../policy-editor';
import { PolicyCreatePageBase } from './policy-create-page-base';
import { PolicyCreateStepEnum } from './policy-create-step-enum';
import { PolicyCreateStepComponent } from './step.component';

/** The first step of creating a policy: its type. */
@Component({
  selector: 'app-policy-type',
  imports: [
    PolicyCreateStepComponent,
    RadioGroupBlockComponent,
    ReactiveFormsModule,
    StaticFieldComponent,
    TileGridComponent,
  ],
  providers: [POLICY_EDITOR],
  template: `
    <app-policy-create-step
      title="policies.create.type.title"
      [backTo]="hasContinued ? '' : parentAddress"
      [isReady]="edition.isInitialized"
      [loadState]="loadState"
      [canContinue]="edition.isInitialized && edition.formEditable.typeItems.length > 0"
      (next)="onContinue()"
      (cancelled)="onCancel()"
    >
      @if (edition.isInitialized) {
        @let form = edition.formEditable;
        @let controls = form.formGroup.controls.stepTypeFormGroup.controls;
        <app-tile-grid [formControl]="controls.category" [tiles]="form.categoryItems" />
        @if (form.typeItems.length > 1) {
          <app-radio-group-block
            label="policies.section-identification.label-type"
            [boldLabel]="true"
            [formControl]="controls.policyType"
            [radioItems]="form.typeItems"
          />
        } @else {
          <app-static-field label="policies.section-identification.label-type" [text]="form.policyType.getStr()" />
        }
      }
    </app-policy-create-step>
  `,
})
export class PolicyTypePage extends PolicyCreatePageBase {
  /**
   * Whether the user has continued to the next step. The page then has no back button, only the cancel button, which
   * asks before it discards any input.
   */
  protected hasContinued = false;

  protected onContinue() {
    this.hasContinued = true;
    this.goTo(PolicyCreateStepEnum.RULE);
  }
}
