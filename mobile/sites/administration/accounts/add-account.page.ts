import { Component, inject } from '@angular/core';
import { FormsModule, ReactiveFormsModule } from '@angular/forms';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { describeError } from '@common/core/describe-error';
import { ENTITY_NAME_CLASS, FormattedText, TEXT_BOLD_CLASS } from '@common/core/formatted-text';
import { Logger } from '@common/core/logger';
import { UserSiteRoleEnum } from '@common/core/user-site-role-enum';
import { AdministrationDatasource } from '@common/sites/administration.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';
import { FormattedTextComponent } from '@mobile/blocks/formatted-text.component';
import { PageHeaderComponent } from '@mobile/blocks/page-header.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';

import { SiteAccountFrameComponent } from './account-frame.component';
import { EmailEntry } from './email-entry';

const TEXTS = 'administration-add-account';

/** Gives another account access to the site. */
@Component({
  selector: 'app-administration-add-account',
  imports: [
    FormattedTextComponent,
    FormsModule,
    InputFieldComponent,
    PageHeaderComponent,
    RadioGroupBlockComponent,
    ReactiveFormsModule,
    SiteAccountFrameComponent,
    TranslatePipe,
  ],
  template: `
    <app-site-account-frame
      name="administration-add-account"
      title="administration-add-account.title-regular"
      action="administration-add-account.button-add-account"
      [canCancel]="false"
      [isDisabled]="!email.canBeSent || isSaving"
      (apply)="addAccount()"
    >
      <app-page-header title="administration-add-account.header-title" />
      <app-formatted-text [text]="description" />
      <form (submit)="$event.preventDefault(); email.control.invalid && emailField.setFocus()">
        <button type="submit" hidden></button>
        <app-input-field
          #emailField
          id="email-input-field"
          label="administration-add-account.label-email"
          inputmode="email"
          [maxCount]="email.maxLength"
          [errorMsg]="email.errorKey | translate: { minLength: email.minLength }"
          [formControl]="email.control"
        />
      </form>
      @if (hasRoles) {
        <app-radio-group-block label="administration-add-account.label-role" [radioItems]="roles" [(ngModel)]="role" />
      }
    </app-site-account-frame>
  `,
})
export class AdministrationAddAccountPage {
  private readonly administrationDatasource = inject(AdministrationDatasource);
  private readonly navController = inject(NavController);
  private readonly logger = inject(Logger);
  private readonly screen = injectScreenVisibility();
  private readonly site = inject(SelectedSiteService).getSelected();

  protected readonly hasRoles = inject(CapabilitiesService).isUserRolesSupported;
  protected readonly roles = UserSiteRoleEnum.members.map(role => ({
    id: String(role.getApiId()),
    value: String(role.getApiId()),
    label: role.getStr(),
  }));
  protected readonly email = new EmailEntry();
  protected readonly description: FormattedText = {
    textTemplate: `${TEXTS}.${this.hasRoles ? 'text' : 'text-no-user-role'}`,
    replace: { site: { text: String(this.site ?? ''), className: `${ENTITY_NAME_CLASS} ${TEXT_BOLD_CLASS}` } },
  };
  protected role = String(UserSiteRoleEnum.ADMINISTRATOR.getApiId());
  protected isSaving = false;

  protected async addAccount() {
    if (!this.email.canBeSent || this.isSaving) return;
    const email = this.email.value;
    this.email.control.updateValueAndValidity();
    this.isSaving = true;
    try {
      await firstValueFrom(this.administrationDatasource.addAccount(email, this.role), { defaultValue: undefined });
      if (this.screen.isVisible) await this.navController.navigateBack(sitePath(this.site?.id, 'administration'));
    } catch (error) {
      this.logger.error(`Failed to add account. Error: ${describeError(error)}`);
      this.email.fail(`${TEXTS}.error-add-account`);
    } finally {
      this.isSaving = false;
    }
  }
}
