import { Directive, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { DependenciesService } from '@common/forms/dependencies.service';
import { PoliciesDatasource } from '@common/policies/policies.datasource';
import type { PolicyContainer } from '@common/policies/policy-container';
import { NavController } from '@ionic/angular/nav-controller';
import { showPopup } from '@mobile/blocks/popups.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { SubmitService } from '@mobile/shell/submit.service';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { EMPTY } from 'rxjs';

import { PolicyEditForm } from '../policy-edit-form';
import { PolicyFormEditService } from '../policy-editor';

/** Base of the steps of creating a policy. They share one form, which the first step creates. */
@Directive()
export abstract class PolicyCreatePageBase {
  protected readonly edition = inject(PolicyFormEditService);
  protected readonly route = inject(ActivatedRoute);
  private readonly dependenciesService = inject(DependenciesService);
  private readonly policiesDatasource = inject(PoliciesDatasource);
  private readonly popoverController = inject(PopoverController);
  private readonly navController = inject(NavController);
  private readonly submitService = inject(SubmitService);

  protected readonly parentAddress = injectSitePath('tabs', 'policies');
  protected readonly loadState = injectScreenVisibility().readOnce(
    () => (this.edition.isInitialized ? EMPTY : this.policiesDatasource.getOnceRecent()),
    container => this.initForm(container),
  );

  protected goTo(step: string) {
    void this.navController.navigateForward(['..', step], { relativeTo: this.route });
  }

  protected onCancel() {
    if (!this.edition.formGroup?.dirty) {
      void this.goBackToPolicies();
      return;
    }
    const texts = 'policies.create.confirmation-cancel';
    void showPopup(this.popoverController, {
      title: `${texts}.title`,
      message: `${texts}.description`,
      buttonItems: [
        { id: 'button-cancel', text: `${texts}.button-cancel` },
        { id: 'button-confirm', text: `${texts}.button-confirm`, handler: () => void this.goBackToPolicies() },
      ],
    });
  }

  protected goBackToPolicies() {
    return this.navController.navigateBack(this.parentAddress);
  }

  private initForm(policiesContainer: PolicyContainer) {
    // do nothing if another step has created the form in the meantime
    if (this.edition.isInitialized) return;
    this.edition.init(new PolicyEditForm(this.dependenciesService, { policiesContainer })).saveChanges = changed =>
      void this.create(changed);
  }

  private create(changed: PolicyContainer) {
    return this.submitService.submitAndGoBack({
      request: this.edition.handleCreate(this.policiesDatasource.typedUpdate(changed)),
      reload: () => this.policiesDatasource.forceRefreshObservable(),
      name: this.edition.getEntityName(),
      leave: () => this.goBackToPolicies(),
    });
  }
}
