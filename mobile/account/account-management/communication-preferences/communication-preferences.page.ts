import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { CustomerCountryDatasource } from '@common/account/customer-country.datasource';
import { MarketingFlags, MarketingFlagsDatasource } from '@common/account/marketing-flags.datasource';
import { UserProfile } from '@common/account/user-profile';
import { UsersDatasource } from '@common/account/users.datasource';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { CountryEnum } from '@common/core/country-enum';
import { FormItemDef } from '@common/forms/form-item-def';
import { FormUtils } from '@common/forms/form-utils';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonList } from '@ionic/angular/ion-list';
import { HeaderComponent } from '@mobile/blocks/header.component';
import { PendingStateComponent } from '@mobile/blocks/pending-state.component';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { TextWithLinksComponent, toTextLinks } from '@mobile/blocks/text-with-links.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { PhoneBrowser } from '@mobile/native/phone-browser';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { firstValueFrom, forkJoin } from 'rxjs';

/** Where the person lives, and whether they agreed to promotional e-mail. Every change is saved at once. */
@Component({
  selector: 'app-communication-preferences',
  imports: [
    FormsModule,
    HeaderComponent,
    IonContent,
    IonHeader,
    IonList,
    PendingStateComponent,
    SectionSeparatorComponent,
    SelectBlockComponent,
    TextWithLinksComponent,
    ToggleBlockComponent,
    TranslatePipe,
  ],
  templateUrl: './communication-preferences.page.html',
})
export class CommunicationPreferencesPage {
  private readonly marketingFlagsDatasource = inject(MarketingFlagsDatasource);
  private readonly phoneBrowser = inject(PhoneBrowser);
  private readonly translateService = inject(TranslateService);
  private readonly usersDatasource = inject(UsersDatasource);

  protected readonly privacyLinks = toTextLinks(this.translateService.instant('communication-preferences.links-privacy'), () =>
    this.phoneBrowser.open(this.translateService.instant('oskarn-privacy-url')),
  );
  protected countries: FormItemDef<CountryEnum>[] = [];
  /** As the service holds them. */
  protected user?: UserProfile;
  private flags = new MarketingFlags();
  protected hasFailed = false;
  protected country?: CountryEnum;
  protected isPromotionAllowed = false;
  private isSaving = false;

  constructor() {
    inject(CustomerCountryDatasource)
      .getOnce()
      .subscribe({
        next: countries => (this.countries = new FormUtils(this.translateService).toFormItemsDef(countries.getSupportedCountryCodesSorted())),
        error: () => undefined,
      });
    void this.read(this.marketingFlagsDatasource.getOnceRecent());
  }

  protected async read(flags = this.marketingFlagsDatasource.getOnce()) {
    this.hasFailed = false;
    try {
      const [{ user }, { marketingFlags }] = await firstValueFrom(forkJoin([this.usersDatasource.getOnce(), flags]));
      this.user = user;
      this.flags = marketingFlags;
    } catch {
      this.hasFailed = true;
    }
    this.showStored();
  }

  protected async save() {
    const isStored = this.country === this.user?.countryCode && this.isPromotionAllowed === this.flags.promotionalOffersEmailEnabled;
    if (this.isSaving || isStored) return;
    this.isSaving = true;
    try {
      await this.write();
    } catch {
      await new Promise(resolve => setTimeout(resolve, NotificationDisplayService.DATA_REFRESH_DELAY));
      // without a connection the reading takes long
      this.showStored();
      await this.read();
    } finally {
      this.isSaving = false;
    }
  }

  private showStored() {
    this.country = this.user?.countryCode;
    this.isPromotionAllowed = this.flags.promotionalOffersEmailEnabled;
  }

  /** Starts anew when something was changed meanwhile, so that the last choice holds. */
  private async write(): Promise<void> {
    const { country, isPromotionAllowed } = this;
    this.user = await firstValueFrom(this.usersDatasource.update({ countryCode: country && String(country.getApiId()) }));
    if (isPromotionAllowed !== this.flags.promotionalOffersEmailEnabled) {
      this.flags = await firstValueFrom(this.marketingFlagsDatasource.update({ promotionalOffersEmailEnabled: isPromotionAllowed }));
    }
    if (country !== this.country || isPromotionAllowed !== this.isPromotionAllowed) await this.write();
  }
}
