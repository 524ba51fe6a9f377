import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { SelectedAccountDetailsService } from '@common/account/selected-account-details.service';
import { UserProfile } from '@common/account/user-profile';
import { UsersDatasource } from '@common/account/users.datasource';
import { TranslationService } from '@common/backend/translation.service';
import { PreferredLanguageEnum } from '@common/core/preferred-language-enum';
import { FormUtils } from '@common/forms/form-utils';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { SaveOnChange } from '@mobile/shell/save-on-change';
import { TranslateService } from '@ngx-translate/core';
import { catchError, map, Observable, of, switchMap, tap } from 'rxjs';

import { PAGE_PARTS } from '../../../blocks/page-parts';

@Component({
  selector: 'app-profile',
  imports: [PAGE_PARTS, FormsModule, SelectBlockComponent, StaticFieldComponent],
  template: `
    <header>
      <app-header [headerOptions]="{ headerTitleKey: 'profile.title', backButtonDefaultHref: '/account-management' }" />
    </header>
    <ion-content>
      @if (user) {
        <app-section-separator text="profile.label-identification" />
        <app-static-field label="profile.label-email" [text]="user.email" />
        <app-section-separator text="profile.label-preferences" />
        <app-select-block
          label="profile.label-language"
          [items]="languages"
          [ngModel]="language.value"
          (valueChange)="language.change($event)"
        />
      }
    </ion-content>
  `,
})
export class ProfilePage {
  private readonly selectedAccountDetailsService = inject(SelectedAccountDetailsService);
  private readonly translationService = inject(TranslationService);
  private readonly usersDatasource = inject(UsersDatasource);

  protected user?: UserProfile;
  protected readonly language = new SaveOnChange<PreferredLanguageEnum | undefined>(language => this.save(language!), {
    // Called after a failed save: displays the texts in the saved language. Example: the user chooses French, then
    // German. `save` doesn't display French if German is already chosen. If German can't be saved, this displays
    // French.
    reload: (): Observable<PreferredLanguageEnum | undefined> => this.apply(this.language.value),
  });
  protected readonly languages = new FormUtils(inject(TranslateService)).toFormItemsDef(PreferredLanguageEnum.members);

  constructor() {
    this.selectedAccountDetailsService
      .getSelectedObservable()
      .pipe(takeUntilDestroyed())
      .subscribe(user => {
        this.user = user;
        this.language.stored = user?.preferredLanguage;
      });
  }

  /** Saves the language in the user's account, for all their phones, then applies it on this phone. */
  private save(language: PreferredLanguageEnum): Observable<PreferredLanguageEnum | undefined> {
    return this.usersDatasource.update({ preferredLanguage: String(language.getApiId()) }).pipe(
      tap(user => this.selectedAccountDetailsService.setSelected(user)),
      // don't apply a language that the user has already replaced with another choice
      switchMap(() => (language === this.language.value ? this.apply(language) : of(language))),
      tap(() => this.usersDatasource.forceRefresh()),
    );
  }

  /** Loads the texts of the language and displays them. If they can't be loaded, the old texts stay. */
  private apply(language?: PreferredLanguageEnum): Observable<PreferredLanguageEnum | undefined> {
    if (!language?.shown) return of(language);
    return this.translationService.setTranslation(language.shown).pipe(
      catchError(() => of(undefined)),
      map(() => language),
    );
  }
}
