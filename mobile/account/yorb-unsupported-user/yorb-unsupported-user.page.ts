import { Component, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { YorbAccountDatasource } from '@common/access/yorb-account.datasource';
import { ConfigService } from '@common/backend/config.service';
import { FormattedText, TEXT_BOLD_CLASS } from '@common/core/formatted-text';
import { NavController } from '@ionic/angular/nav-controller';
import { FormattedTextComponent } from '@mobile/blocks/formatted-text.component';
import { PhoneApp } from '@mobile/native/phone-app';
import { PlatformService } from '@mobile/shell/platform.service';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { ThemingService } from '@mobile/shell/theming.service';

import { PAGE_PARTS } from '../../blocks/page-parts';

const LEAVE_APPLICATION_PRIORITY = 10;

/** Tells users of a managing organisation with several customers to use the web portal instead. */
@Component({
  selector: 'app-yorb-unsupported-user',
  imports: [PAGE_PARTS, FormattedTextComponent],
  template: `
    <header id="yorb-unsupported-user-page-header">
      <app-header [headerOptions]="{ headerTitleKey: 'title.main', hideBackButton: true }" />
    </header>
    <ion-content id="yorb-unsupported-user-page-content">
      <app-page-header title="yorb.unsupported-mobile.title" />
      @if (organisation) {
        <p class="under-heading"><app-formatted-text [text]="organisation" /></p>
      }
      <p class="under-heading">{{ 'yorb.unsupported-mobile.description' | translate }}</p>
      <p class="under-heading">{{ 'yorb.unsupported-mobile.label-portal-redirect' | translate }}</p>
      <p class="under-heading text-bold word-wrap">{{ portalUrl() }}</p>
    </ion-content>
    <footer class="ion-padding-horizontal">
      <app-button-square
        type="primary"
        id="yorb-unsupported-user-sign-out-button"
        title="account-management.sign-out-link"
        (buttonClick)="signOut()"
      />
    </footer>
  `,
})
export class YorbUnsupportedUserPage {
  private readonly navController = inject(NavController);

  protected readonly portalUrl = toSignal(inject(ConfigService).getRestApiUrl());
  /** Undefined until it is loaded. The page works without it. */
  protected organisation?: FormattedText;

  constructor() {
    const platformService = inject(PlatformService);
    const phoneApp = inject(PhoneApp);
    inject(ThemingService).enableLightTheme();
    // This is the last page in the stack: the back button closes the application.
    injectScreenVisibility().whileVisible(() =>
      platformService
        .getPlatform()
        .backButton.subscribeWithPriority(LEAVE_APPLICATION_PRIORITY, () => void phoneApp.exit()),
    );
    inject(YorbAccountDatasource)
      .getOnce()
      .pipe(takeUntilDestroyed())
      .subscribe({
        next: container => {
          const { currentUserAccount, name } = container.getYorbAccount();
          const bold = (text = '') => ({ text, className: TEXT_BOLD_CLASS });
          this.organisation = {
            textTemplate: 'yorb.unsupported-mobile.label-organization',
            replace: { entityName: bold(currentUserAccount?.email), organizationName: bold(name) },
          };
        },
        error: () => undefined,
      });
  }

  protected signOut() {
    void this.navController.navigateRoot('/sign-out');
  }
}
