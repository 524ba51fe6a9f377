import { Component } from '@angular/core';
import { SiteAccount } from '@common/sites/site-account';
import { FormattedTextComponent } from '@mobile/blocks/formatted-text.component';

import { SiteAccountFrameComponent } from './account-frame.component';
import { AccountPageBase } from './account-page-base';

const TEXTS = 'administration-remove-access';

@Component({
  selector: 'app-administration-remove-access',
  imports: [FormattedTextComponent, SiteAccountFrameComponent],
  template: `
    <app-site-account-frame
      name="administration-remove-access"
      title="administration-remove-access.title-regular"
      action="administration-remove-access.button-remove-access"
      [isDisabled]="!account || isSaving"
      (apply)="confirm()"
      (leave)="leave()"
    >
      <app-formatted-text [text]="description" />
    </app-site-account-frame>
  `,
})
export class AdministrationRemoveAccessPage extends AccountPageBase {
  protected readonly description = this.describe(`${TEXTS}.text`);

  protected isOffered({ canRemove }: SiteAccount) {
    return canRemove;
  }

  protected confirm() {
    void this.confirmForOwnAccount(TEXTS, 'popup-confirm-remove-access-button', 'popup-confirm.button-remove', () =>
      this.send(
        this.administrationDatasource.revokeAccount(this.email),
        'Failed to remove access.',
        this.account?.isCurrentUser,
      ),
    );
  }
}
