import { Directive, inject } from '@angular/core';
import type { FormModelBase } from '@common/forms/form-model-base';
import type { PageFormEditionService } from '@common/forms/page-form-edition.service';
import { NavController } from '@ionic/angular/nav-controller';
import { SendAndLeaveService, Sending } from '@mobile/shell/send-and-leave.service';

/** Base of a page that edits a record in a form, and is done with it once the record is saved or deleted. */
@Directive()
export abstract class FormPageBase<M extends FormModelBase> {
  protected readonly navController = inject(NavController);
  protected readonly sendAndLeaveService = inject(SendAndLeaveService);

  /** Shared with the pages that edit a part of the record. */
  protected abstract readonly edition: PageFormEditionService<M>;
  /** Where the page leads when none lies below it. */
  protected abstract readonly parentAddress: string;

  /** After a failure the page stays with what was typed. */
  protected finish(sending: Omit<Sending, 'failure' | 'backTo'>, failure = 'network-overview.save-failed') {
    const entityName = this.edition.getEntityName();
    return this.sendAndLeaveService.sendAndLeave({
      message: 'global-common.loading',
      failure: { messageKey: failure, templateReplaceMapping: { entityName } },
      backTo: this.parentAddress,
      ...sending,
    });
  }
}
