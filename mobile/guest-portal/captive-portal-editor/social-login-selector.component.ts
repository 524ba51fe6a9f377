import { Component, computed, input } from '@angular/core';
import { SvgIconComponent } from '@common/blocks/svg-icon.component';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import { SocialLoginEnum } from '@common/guest-portal/social-login-enum';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';

/** The social logins that guests can use on an external portal. */
@Component({
  selector: 'app-social-login-selector',
  imports: [SvgIconComponent, ToggleBlockComponent],
  template: `
    @for (login of availableSocialLogins(); track login) {
      <div class="login">
        <lib-svg-icon [name]="login.getSvgIcon()!" />
        <app-toggle-block
          [id]="'social-login-selector-' + login.getId() + '-toggle'"
          [label]="login.getStr()"
          [readonly]="readonly()"
          [checked]="!!value?.includes(login)"
          (change)="onSocialLoginStateChange(login, $event)"
        />
      </div>
    }
  `,
  styles: `
    .login {
      display: flex;
      align-items: center;
      padding-inline-start: var(--qv-space-4);
    }
    app-toggle-block {
      flex: 1;
    }
  `,
})
export class SocialLoginSelectorComponent extends ValueAccessorBase<SocialLoginEnum[]> {
  readonly showAsianSocialLogins = input(false);
  readonly readonly = input(false);

  protected readonly availableSocialLogins = computed(() =>
    SocialLoginEnum.getAvailableSocialLogins(this.showAsianSocialLogins()),
  );

  protected onSocialLoginStateChange(login: SocialLoginEnum, isOn: boolean) {
    this.value = this.availableSocialLogins().filter(one => (one === login ? isOn : this.value?.includes(one)));
  }
}
