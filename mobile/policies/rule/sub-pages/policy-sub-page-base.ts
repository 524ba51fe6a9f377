import { Directive, inject } from '@angular/core';
import { PolicyActionEnum } from '@common/policies/policy-action-enum';
import { injectMainPage } from '@mobile/site/main-page';

import { PolicyFormEditService } from '../../policy-editor';

/** Base class of the pages that edit a part of a rule. The page that shows the whole rule saves the changes. */
@Directive()
export abstract class PolicySubPageBase {
  protected readonly editForm = inject(PolicyFormEditService).formEditable;
  protected readonly mainPage = injectMainPage();

  constructor() {
    // there is no form if the user opened the page by its URL
    if (!this.editForm) this.mainPage.open();
  }

  protected getAccessConfigForm() {
    return this.editForm?.getSelectedPolicyAccessControlConfigForm();
  }

  protected getRemoteSourcesForm() {
    return (this.getAccessConfigForm() ?? this.editForm?.getSelectedForwardingConfigForm())?.remoteSourcesForm;
  }

  /** Returns the text if the policy has the given action, otherwise an empty text. */
  protected describe(action: PolicyActionEnum, text: string) {
    return this.editForm?.action === action ? text : '';
  }

  protected readonly actions = PolicyActionEnum;
}
