import { Component, inject, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { SelectedAccountDetailsService } from '@common/account/selected-account-details.service';
import { UsersDatasource } from '@common/account/users.datasource';
import { TranslationService } from '@common/backend/translation.service';
import { PreferredLanguageEnum } from '@common/core/preferred-language-enum';
import { FormUtils } from '@common/forms/form-utils';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';

import { PAGE_PARTS } from '../../../blocks/page-parts';

@Component({
  selector: 'app-profile',
  imports: [PAGE_PARTS, FormsModule, SelectBlockComponent, StaticFieldComponent],
  template: `
    <header>
      <app-header [headerOptions]="{ headerTitleKey: 'profile.title', backButtonDefaultHref: '/account-management' }" />
    </header>
    <ion-content>
      @if (user(); as user) {
        <app-section-separator text="profile.label-identification" />
        <app-static-field label="profile.label-email" [text]="user.email" />
        <app-section-separator text="profile.label-preferences" />
        <app-select-block
          label="profile.label-language"
          [items]="languages"
          [ngModel]="language()"
          (valueChange)="choose($event)"
        />
      }
    </ion-content>
  `,
})
export class ProfilePage {
  private readonly selectedAccountDetailsService = inject(SelectedAccountDetailsService);
  private readonly translationService = inject(TranslationService);
  private readonly usersDatasource = inject(UsersDatasource);

  protected readonly user = toSignal(this.selectedAccountDetailsService.getSelectedObservable());
  /** The chosen one until it is known whether it holds. */
  protected readonly language = linkedSignal(() => this.user()?.preferredLanguage);
  protected readonly languages = new FormUtils(inject(TranslateService)).toFormItemsDef(PreferredLanguageEnum.members);

  /** The choice holds at once, on every phone of the person. */
  protected async choose(language: PreferredLanguageEnum) {
    this.language.set(language);
    try {
      this.selectedAccountDetailsService.setSelected(
        await firstValueFrom(this.usersDatasource.update({ preferredLanguage: String(language.getApiId()) })),
      );
      await firstValueFrom(this.translationService.setTranslation(language));
      this.usersDatasource.forceRefresh();
    } catch {
      // whoever sent the request has told of it
      this.language.set(this.user()?.preferredLanguage);
    }
  }
}
