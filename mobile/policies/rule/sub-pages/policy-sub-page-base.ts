import { Directive, inject } from '@angular/core';
import { PolicyActionEnum } from '@common/policies/policy-action-enum';
import { injectMainPage } from '@mobile/site/main-page';

import { PolicyFormEditService } from '../../policy-editor';

/** Base of the pages that edit a part of the rule, in the form of the page that opened them, which saves it. */
@Directive()
export abstract class PolicySubPageBase {
  protected readonly editForm = inject(PolicyFormEditService).formEditable;
  protected readonly mainPage = injectMainPage();

  constructor() {
    // whoever comes by the address has no form open yet
    if (!this.editForm) this.mainPage.open();
  }

  protected getAccessConfigForm() {
    return this.editForm?.getSelectedPolicyAccessControlConfigForm();
  }

  protected getRemoteSourcesForm() {
    return (this.getAccessConfigForm() ?? this.editForm?.getSelectedForwardingConfigForm())?.remoteSourcesForm;
  }

  /** What is listed is open to a forwarded port only where the rule forwards one, and is prevented only where it blocks. */
  protected describe(action: PolicyActionEnum, text: string) {
    return this.editForm?.action === action ? text : '';
  }

  protected readonly actions = PolicyActionEnum;
}
