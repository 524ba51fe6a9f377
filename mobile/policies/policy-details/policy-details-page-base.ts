import { DestroyRef, Directive, inject, OnDestroy, OnInit } from '@angular/core';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { SelectedPolicyService } from '@common/backend/selected-entities';
import { DependenciesService } from '@common/forms/dependencies.service';
import { PoliciesDatasource } from '@common/policies/policies.datasource';
import type { Policy } from '@common/policies/policy';
import type { PolicyContainer } from '@common/policies/policy-container';
import { PolicyDisplayText } from '@common/policies/policy-display-text';
import { askPopup } from '@mobile/blocks/ask-popup';
import type { HeaderOptions } from '@mobile/blocks/header.component';
import { DeletedElsewhere } from '@mobile/shell/deleted-elsewhere';
import { PopoverController } from '@mobile/shell/popover-controller';
import { SubmitService } from '@mobile/shell/submit.service';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { TranslateService } from '@ngx-translate/core';

import { PolicyEditForm } from '../policy-edit-form';
import { PolicyFormEditService } from '../policy-editor';

/** Base of the detail pages for policies of a site and of a domain. */
@Directive()
export abstract class PolicyDetailsPageBase implements OnInit, OnDestroy {
  protected readonly edition = inject(PolicyFormEditService);
  protected readonly dependenciesService = inject(DependenciesService);
  protected readonly selectedPolicyService =
    inject<SelectedPolicyService<Policy, PolicyContainer>>(SelectedPolicyService);
  protected readonly policiesDatasource = inject(PoliciesDatasource);
  protected readonly translateService = inject(TranslateService);
  private readonly popoverController = inject(PopoverController);
  private readonly submitService = inject(SubmitService);
  private readonly deletedElsewhere = new DeletedElsewhere();
  private readonly destroyRef = inject(DestroyRef);
  protected readonly screen = injectScreenVisibility();

  /** The URL for the back button if there is no previous page. */
  protected abstract readonly parentAddress: string;
  protected abstract canUpdate(): boolean;
  protected abstract canDelete(): boolean;
  /** Emits when the permissions of the user are loaded, and when they change. */
  protected abstract readonly permissionsLoaded: { subscribe(read: () => void): { unsubscribe(): void } };

  protected headerOptions: HeaderOptions = {};

  ngOnInit() {
    // only while the page is visible: if the user opens another site, the service emits the policies of that site
    this.screen.whileVisible(() =>
      this.selectedPolicyService.getContainerNonNullObservable().subscribe(container => this.show(container)),
    );
    const subscription = this.permissionsLoaded.subscribe(() => this.applyPermissions());
    this.destroyRef.onDestroy(() => subscription.unsubscribe());
  }

  ngOnDestroy() {
    this.edition.reset();
    this.selectedPolicyService.clear();
  }

  protected newPolicyForm(policiesContainer: PolicyContainer, editedPolicy: Policy) {
    return new PolicyEditForm(this.dependenciesService, { policiesContainer, editedPolicy });
  }

  private show(container: PolicyContainer) {
    const policy = this.selectedPolicyService.getSelected();
    if (!policy) return;
    this.deletedElsewhere.check({
      isListed: !!container.getEntity(policy.id),
      name: PolicyDisplayText.getName(policy, this.translateService),
      hasChanges: !!this.edition.formGroup?.dirty,
      backTo: this.parentAddress,
    });
    if (this.edition.isInitialized) this.edition.resetFormGroupOnDataRefresh(container);
    else this.edition.init(this.newPolicyForm(container, policy)).saveChanges = changed => this.save(changed);
    this.applyPermissions();
  }

  private save(changed: PolicyContainer) {
    const request = this.edition.handleUpdate(this.policiesDatasource.typedUpdate(changed));
    void this.submitService.submitAndGoBack({
      request,
      name: this.edition.getEntityName(),
      backTo: this.parentAddress,
    });
  }

  private applyPermissions() {
    this.edition.formEditable?.setReadonly(!this.canUpdate());
    const deletion = {
      id: 'delete',
      label: this.translateService.instant('policies.details.button-delete') as string,
      onClick: () => this.onDelete(),
    };
    this.headerOptions = {
      headerTitleKey: 'policies.details.title',
      hasAlertsButton: true,
      backButtonDefaultHref: this.parentAddress,
      moreMenuOptions: { canShowOptions: this.canDelete(), menuItems: [deletion] },
    };
  }

  private async onDelete() {
    const policy = this.selectedPolicyService.getSelected();
    if (!policy) return;
    const texts = 'policies.details.delete-policy-dialog';
    const policyName = PolicyDisplayText.getName(policy, this.translateService);
    const isConfirmed = await askPopup(this.popoverController, {
      title: `${texts}.title`,
      message: {
        textTemplate: `${texts}.description`,
        replace: { policyName: { text: policyName, isEntityName: true } },
      },
      confirmKey: `${texts}.accept-button`,
      confirmId: 'button-confirm',
      cancelId: 'button-cancel',
      isFinal: true,
    });
    if (isConfirmed) await this.performDelete(policy);
  }

  private async performDelete({ id }: Policy) {
    const container = copyToEdit(this.edition.formEditable.policiesContainer);
    container.policies = container.policies.filter(policy => policy.id !== id);
    await this.submitService.submitAndGoBack({
      request: this.edition.handleDelete(this.policiesDatasource.typedUpdate(container)),
      reload: () => this.policiesDatasource.forceRefreshObservable(),
      name: this.edition.getEntityName(),
      failure: 'network-overview.delete-failed',
      backTo: this.parentAddress,
    });
  }
}
