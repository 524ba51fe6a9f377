import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { CustomerCountryDatasource } from '@common/account/customer-country.datasource';
import { MarketingFlags, MarketingFlagsDatasource } from '@common/account/marketing-flags.datasource';
import { UserProfile } from '@common/account/user-profile';
import { UsersDatasource } from '@common/account/users.datasource';
import { CountryEnum } from '@common/core/country-enum';
import { FormItemDef } from '@common/forms/form-item-def';
import { FormUtils } from '@common/forms/form-utils';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { TextWithLinksComponent, toTextLinks } from '@mobile/blocks/text-with-links.component';
import { PhoneBrowser } from '@mobile/native/phone-browser';
import { SavedAtOnce } from '@mobile/shell/saved-at-once';
import { injectShownScreen } from '@mobile/shell/shown-screen';
import { TranslateService } from '@ngx-translate/core';
import { forkJoin, map, Observable, of, switchMap } from 'rxjs';

import { PAGE_PARTS } from '../../../blocks/page-parts';

interface Choices {
  country?: CountryEnum;
  isPromotionAllowed: boolean;
}

/** Where the person lives, and whether they agreed to promotional e-mail. Every change is saved at once. */
@Component({
  selector: 'app-communication-preferences',
  imports: [PAGE_PARTS, FormsModule, SelectBlockComponent, TextWithLinksComponent, ToggleBlockComponent],
  templateUrl: './communication-preferences.page.html',
})
export class CommunicationPreferencesPage {
  private readonly marketingFlagsDatasource = inject(MarketingFlagsDatasource);
  private readonly phoneBrowser = inject(PhoneBrowser);
  private readonly translateService = inject(TranslateService);
  private readonly usersDatasource = inject(UsersDatasource);

  protected readonly privacyLinks = toTextLinks(
    this.translateService.instant('communication-preferences.links-privacy'),
    () => this.phoneBrowser.open(this.translateService.instant('oskarn-privacy-url')),
  );
  protected countries: FormItemDef<CountryEnum>[] = [];
  protected readonly choices = new SavedAtOnce<Choices>(choices => this.write(choices), {
    readAnew: () => this.readStored(),
  });
  private isPromotionAllowed = false;
  protected readonly reading = injectShownScreen().readOnce(
    () => this.readStored(this.marketingFlagsDatasource.getOnceRecent()),
    choices => (this.choices.stored = choices),
  );

  constructor() {
    inject(CustomerCountryDatasource)
      .getOnce()
      .subscribe({
        next: countries =>
          (this.countries = new FormUtils(this.translateService).toFormItemsDef(
            countries.getSupportedCountryCodesSorted(),
          )),
        error: () => undefined,
      });
  }

  protected choose(choice: Partial<Choices>) {
    this.choices.change({ ...this.choices.value!, ...choice });
  }

  private readStored(flags = this.marketingFlagsDatasource.getOnce()): Observable<Choices> {
    return forkJoin([this.usersDatasource.getOnce(), flags]).pipe(
      map(([{ user }, { marketingFlags }]) => this.toChoices(user, marketingFlags)),
    );
  }

  private write({ country, isPromotionAllowed }: Choices): Observable<Choices> {
    const flags = { promotionalOffersEmailEnabled: isPromotionAllowed };
    return this.usersDatasource
      .update({ countryCode: country && String(country.getApiId()) })
      .pipe(
        switchMap(user =>
          (isPromotionAllowed === this.isPromotionAllowed
            ? of(flags)
            : this.marketingFlagsDatasource.update(flags)
          ).pipe(map(stored => this.toChoices(user, stored))),
        ),
      );
  }

  private toChoices({ countryCode: country }: UserProfile, flags: MarketingFlags): Choices {
    this.isPromotionAllowed = flags.promotionalOffersEmailEnabled;
    return { country, isPromotionAllowed: this.isPromotionAllowed };
  }
}
