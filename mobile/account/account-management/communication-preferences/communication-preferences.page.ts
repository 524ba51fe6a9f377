import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { CustomerCountryDatasource } from '@common/account/customer-country.datasource';
import { MarketingFlagsDatasource } from '@common/account/marketing-flags.datasource';
import { UsersDatasource } from '@common/account/users.datasource';
import { CountryEnum } from '@common/core/country-enum';
import { FormItemDef } from '@common/forms/form-item-def';
import { FormUtils } from '@common/forms/form-utils';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { TextWithLinksComponent, toTextLinks } from '@mobile/blocks/text-with-links.component';
import { PhoneBrowser } from '@mobile/native/phone-browser';
import { reuseWhileSaving, SaveOnChange } from '@mobile/shell/save-on-change';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { TranslateService } from '@ngx-translate/core';
import { forkJoin, map, tap } from 'rxjs';

import { PAGE_PARTS } from '../../../blocks/page-parts';

/** The user's country and their consent to promotional e-mail. Saves each change immediately. */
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
  protected readonly country = reuseWhileSaving(
    'country',
    () =>
      new SaveOnChange<CountryEnum | undefined>(country =>
        this.usersDatasource
          .update({ countryCode: country && String(country.getApiId()) })
          .pipe(map(({ countryCode }) => countryCode)),
      ),
  );
  protected readonly isPromotionAllowed = reuseWhileSaving(
    'promotional offers',
    () =>
      new SaveOnChange<boolean>(promotionalOffersEmailEnabled =>
        this.marketingFlagsDatasource
          .update({ promotionalOffersEmailEnabled })
          .pipe(map(flags => flags.promotionalOffersEmailEnabled)),
      ),
  );
  protected isRead = false;
  protected readonly loadState = injectScreenVisibility().readOnce(
    () =>
      // store each response at once: if it waited for the other one, a save could end meanwhile and make it outdated
      forkJoin([
        this.usersDatasource.getOnce().pipe(tap(({ user }) => (this.country.stored = user.countryCode))),
        this.marketingFlagsDatasource
          .getOnceRecent()
          .pipe(tap(reply => (this.isPromotionAllowed.stored = reply.marketingFlags.promotionalOffersEmailEnabled))),
      ]),
    () => (this.isRead = true),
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
}
