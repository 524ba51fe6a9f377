import { Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { UserSiteRoleEnum } from '@common/core/user-site-role-enum';
import { SiteAccount } from '@common/sites/site-account';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { FormattedTextComponent } from '@mobile/blocks/formatted-text.component';
import { TranslatePipe } from '@ngx-translate/core';

import { SiteAccountFrameComponent } from './account-frame.component';
import { AccountPageBase } from './account-page-base';
import { EmailEntry } from './email-entry';

const TEXTS = 'administration-transfer-access';

@Component({
  selector: 'app-administration-transfer-access',
  imports: [
    FormattedTextComponent,
    InputFieldComponent,
    ReactiveFormsModule,
    SiteAccountFrameComponent,
    StaticFieldComponent,
    TranslatePipe,
  ],
  template: `
    <app-site-account-frame
      name="administration-transfer-access"
      title="administration-transfer-access.title-regular"
      action="administration-transfer-access.button-transfer-access"
      [isDisabled]="!account || isSaving || !newEmail.canBeSent"
      (apply)="confirm()"
      (leave)="leave()"
    >
      <app-formatted-text [text]="description" />
      <form (submit)="$event.preventDefault(); emailField.setFocus()">
        <button type="submit" hidden></button>
        <app-input-field
          #emailField
          id="email-input-field"
          label="administration-transfer-access.label-email"
          inputmode="email"
          [maxCount]="newEmail.maxLength"
          [errorMsg]="newEmail.errorKey | translate: { minLength: newEmail.minLength }"
          [formControl]="newEmail.control"
        />
      </form>
      <app-static-field label="administration-transfer-access.label-role" [text]="role.getStr() | translate" />
    </app-site-account-frame>
  `,
})
export class AdministrationTransferAccessPage extends AccountPageBase {
  protected readonly description = this.describe(`${TEXTS}.text`);
  protected readonly newEmail = new EmailEntry();

  protected get role() {
    return this.account?.roleOnSite ?? UserSiteRoleEnum.ADMINISTRATOR;
  }

  protected isOffered({ canTransfer }: SiteAccount) {
    return canTransfer;
  }

  protected confirm() {
    if (this.newEmail.canBeSent)
      void this.confirmForOwnAccount(
        TEXTS,
        'popup-confirm-transfer-account-button',
        'popup-confirm.button-transfer',
        () => this.transfer(),
      );
  }

  private async transfer() {
    const receiver = this.newEmail.value;
    this.newEmail.control.updateValueAndValidity();
    const isDone = await this.send(
      this.administrationDatasource.transferAccount(this.email, receiver),
      `Failed to transfer access to account: ${receiver}.`,
      this.account?.isCurrentUser,
    );
    if (!isDone) this.newEmail.fail(`${TEXTS}.error-transfer-access`);
  }
}
