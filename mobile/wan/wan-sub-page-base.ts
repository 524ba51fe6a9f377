import { Directive, inject } from '@angular/core';
import { injectMainPage } from '@mobile/site/main-page';

import { NetworksListFormEditService } from './wan-editor';

/** A page for a part of the form that the first page of the editor has made, and saves. */
@Directive()
export abstract class WanSubPageBase {
  private readonly edition = inject(NetworksListFormEditService);
  protected readonly mainPage = injectMainPage(() => this.editForm);
  /** None where the page was opened by its address. */
  protected readonly editForm = this.edition.isInitialized ? this.edition.formEditable : undefined;
}
