import { Directive, inject } from '@angular/core';
import { injectMainPage } from '@mobile/site/main-page';

import { NetworksListFormEditService } from './wan-editor';

/**
 * Base class of the sub-pages of the editor. Each sub-page edits a part of the form, which the first page creates and
 * saves.
 */
@Directive()
export abstract class WanSubPageBase {
  private readonly edition = inject(NetworksListFormEditService);
  protected readonly mainPage = injectMainPage(() => this.editForm);
  /** Undefined if the page was opened by its URL. */
  protected readonly editForm = this.edition.isInitialized ? this.edition.formEditable : undefined;
}
