import { Component, computed, inject } from '@angular/core';
import { UsersDatasource } from '@common/account/users.datasource';
import { NavController } from '@ionic/angular/nav-controller';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { MoreMenuItem } from '@mobile/blocks/more-menu-pop-over.component';
import { PastilleComponent } from '@mobile/blocks/pastille.component';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../../blocks/page-parts';
import { AccountFrameComponent } from '../../account-frame.component';
import { MfaStateService } from './mfa-state.service';
import { SECURITY_ADDRESS, SECURITY_HEADER } from './security-address';

enum SecurityActionEnum {
  DISABLE_MFA,
  CHANGE_RECOVERY_EMAIL,
}

/** Shows whether multi-factor authentication is enabled, and links to the pages that change it. */
@Component({
  selector: 'app-security',
  imports: [PAGE_PARTS, AccountFrameComponent, PastilleComponent],
  template: `
    <app-account-frame name="security-page" [headerOptions]="headerOptions()">
      <app-page-header title="account-security.header" />
      <p class="description">
        {{
          (isMfaEnabled()
            ? 'account-security.authentication.description'
            : 'account-security.authentication.description-enable'
          ) | translate
        }}
      </p>
      <app-pastille [icon]="isMfaEnabled() ? 'qv-old-lock' : 'qv-old-unlock'" />
      @if (!isMfaEnabled()) {
        <p class="description">{{ 'account-security.authentication.description-authenticator' | translate }}</p>
        <app-button-square
          page-foot
          type="primary"
          title="account-security.authentication.button-label"
          (buttonClick)="setUp()"
        />
      }
    </app-account-frame>
  `,
})
export class SecurityPage {
  private readonly navController = inject(NavController);
  private readonly translateService = inject(TranslateService);
  private readonly usersDatasource = inject(UsersDatasource);

  protected readonly isMfaEnabled = inject(MfaStateService).isEnabled;
  protected readonly headerOptions = computed(() => this.headerWith(this.isMfaEnabled() ? this.getActions() : []));

  constructor() {
    injectScreenVisibility().readOnEntry(
      () => this.usersDatasource.getOnce(),
      ({ user }) => this.isMfaEnabled.set(user.isMfaEnabled),
    );
  }

  protected setUp() {
    void this.navController.navigateForward(`${SECURITY_ADDRESS}/validate-password`);
  }

  private headerWith(menuItems: MoreMenuItem[]): HeaderOptions {
    return {
      ...SECURITY_HEADER,
      backButtonDefaultHref: '/account-management',
      moreMenuOptions: { canShowOptions: true, menuItems },
    };
  }

  private getActions(): MoreMenuItem[] {
    const action = (id: SecurityActionEnum, label: string, path: string) => ({
      id: String(id),
      label: this.translateService.instant(label) as string,
      route: `${SECURITY_ADDRESS}/${path}`,
    });
    return [
      action(
        SecurityActionEnum.CHANGE_RECOVERY_EMAIL,
        'account-security.option-menu.change-recovery-email',
        'change-recovery-email-address',
      ),
      action(SecurityActionEnum.DISABLE_MFA, 'account-security.option-menu.disable-mfa', 'disable-mfa'),
    ];
  }
}
