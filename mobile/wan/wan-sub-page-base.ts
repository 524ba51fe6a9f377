import { Directive, inject } from '@angular/core';
import { injectMainPage } from '@mobile/site/main-page';

import { NetworksListFormEditService } from './wan-editor';

/**
 * Base class of the sub-pages of the editor, which edit a part of its form. The first page of the editor creates and
 * saves the form.
 */
@Directive()
export abstract class WanSubPageBase {
  private readonly edition = inject(NetworksListFormEditService);
  protected readonly mainPage = injectMainPage(() => this.editForm);
  /** Undefined if the page was opened by its URL. */
  protected readonly editForm = this.edition.isInitialized ? this.edition.formEditable : undefined;
}
