import { Component, inject, Injectable } from '@angular/core';
import { DependenciesService } from '@common/forms/dependencies.service';
import { EditionStateService } from '@common/forms/edition-state.service';
import { PageFormEditionService } from '@common/forms/page-form-edition.service';
import { ProtocolPortSelectionForm } from '@common/policies/forms/protocol-port-selection-form';
import type { ProtocolPortRange } from '@common/policies/protocol-port-range';
import { NavController } from '@ionic/angular/nav-controller';

import { PAGE_PARTS } from '../../../blocks/page-parts';
import { POLICY_EDITOR } from '../../policy-editor';
import { ProtocolPortSelectionComponent } from '../protocol-port-selection.component';
import { PolicySubPageBase } from './policy-sub-page-base';

/** Manages the small form of this page. Its result is added to the form of the policy. */
@Injectable()
class ProtocolPortRangeFormEditionService extends PageFormEditionService<ProtocolPortSelectionForm> {}

/** Adds a protocol with its ports to a rule. */
@Component({
  selector: 'app-policy-destination-protocol-port-ranges',
  imports: [PAGE_PARTS, ProtocolPortSelectionComponent],
  providers: [POLICY_EDITOR, EditionStateService, ProtocolPortRangeFormEditionService],
  template: `
    <header>
      <app-header
        [headerOptions]="{
          headerTitleKey: 'policies.section-options.title-add-protocol',
          backButtonDefaultHref: mainPage.address,
        }"
        [formGroup]="form.formGroup"
        (applyChanges)="edition.onFormSubmit()"
      />
    </header>
    <ion-content>
      <p class="ion-padding-horizontal ion-padding-top">{{ 'policies.section-options.description' | translate }}</p>
      <app-protocol-port-selection
        portSelectionLabel="policies.section-options.label-port-selection"
        startPortLabel="policies.section-options.label-start-port"
        endPortLabel="policies.section-options.label-end-port"
        [editForm]="form"
      />
    </ion-content>
  `,
})
export class PolicyDestinationProtocolPortRangesPage extends PolicySubPageBase {
  private readonly navController = inject(NavController);
  protected readonly edition = inject(ProtocolPortRangeFormEditionService);
  protected readonly form = this.edition.init(new ProtocolPortSelectionForm(inject(DependenciesService)));

  constructor() {
    super();
    this.form.isReadonly = !!this.editForm?.isReadonly;
    this.form.saveChanges = range => void this.add(range);
  }

  /** Adds the ports to the rule, unless they are already in its list. */
  private async add(range: ProtocolPortRange) {
    const control =
      this.getAccessConfigForm()?.formGroup.controls.destinationPortsFormGroup?.controls.destinationProtocolPortRanges;
    if (control && !control.value.some(existing => existing.isSameAs(range))) {
      control.markAsDirty();
      control.setValue([...control.value, range]);
    }
    if (!(await this.navController.pop())) this.mainPage.open();
  }
}
