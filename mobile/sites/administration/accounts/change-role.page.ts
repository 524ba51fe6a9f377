import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { UserSiteRoleEnum } from '@common/core/user-site-role-enum';
import { SiteAccount } from '@common/sites/site-account';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';
import { FormattedTextComponent } from '@mobile/blocks/formatted-text.component';

import { SiteAccountFrameComponent } from './account-frame.component';
import { AccountPageBase } from './account-page-base';

const TEXTS = 'administration-change-role';

@Component({
  selector: 'app-administration-change-role',
  imports: [FormattedTextComponent, FormsModule, RadioGroupBlockComponent, SiteAccountFrameComponent],
  template: `
    <app-site-account-frame
      name="administration-change-role"
      title="administration-change-role.title-regular"
      action="administration-change-role.button-change-role"
      [isDisabled]="!account || isSaving"
      (apply)="changeRole()"
      (leave)="leave()"
    >
      <app-formatted-text [text]="description" />
      <app-radio-group-block label="administration-add-account.label-role" [radioItems]="roles" [(ngModel)]="role" />
    </app-site-account-frame>
  `,
})
export class AdministrationChangeRolePage extends AccountPageBase {
  private readonly capabilitiesService = inject(CapabilitiesService);

  protected readonly description = this.describe(`${TEXTS}.text`);
  protected readonly roles = UserSiteRoleEnum.members.map(role => ({
    id: String(role.getApiId()),
    value: role,
    label: role.getStr(),
  }));
  protected role = UserSiteRoleEnum.ADMINISTRATOR;

  protected isOffered({ canChangeRole }: SiteAccount) {
    return canChangeRole && this.capabilitiesService.isUserRolesSupported;
  }

  protected override take(account?: SiteAccount) {
    this.role = account?.roleOnSite ?? this.role;
    super.take(account);
  }

  protected changeRole() {
    if (this.account && !this.isSaving)
      void this.send(this.administrationDatasource.changeRole(this.account.id, this.role), 'Failed to change role.');
  }
}
