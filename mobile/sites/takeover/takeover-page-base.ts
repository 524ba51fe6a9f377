import { Directive, inject } from '@angular/core';
import { CombinedAlertDatasource } from '@common/alerts/combined-alert.datasource';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { entityDeletedMessage, NotificationDisplayService } from '@common/backend/notification-display.service';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { YorbTakeoverDatasource } from '@common/sites/yorb-takeover.datasource';
import { YorbTakeoverService } from '@common/sites/yorb-takeover.service';
import { NavController } from '@ionic/angular/nav-controller';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { ThemingService } from '@mobile/shell/theming.service';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom, Observable } from 'rxjs';

/** The base class of pages that respond to a takeover request. */
@Directive()
export abstract class TakeoverPageBase {
  protected readonly yorbTakeoverDatasource = inject(YorbTakeoverDatasource);
  protected readonly yorbTakeoverService = inject(YorbTakeoverService);
  protected readonly navController = inject(NavController);
  private readonly combinedAlertDatasource = inject(CombinedAlertDatasource);
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly translateService = inject(TranslateService);
  private readonly logger = inject(Logger);
  private readonly screen = injectScreenVisibility();

  protected readonly headerOptions = { headerTitleKey: 'msp-takeover.title', backButtonDefaultHref: '/site-list' };
  protected isSaving = false;

  constructor() {
    inject(ThemingService).enableLightTheme();
  }

  /** Sends the response and leaves the page, also if the takeover request no longer exists. */
  protected async answer(request: Observable<unknown>) {
    if (this.isSaving) return;
    this.isSaving = true;
    try {
      await firstValueFrom(request, { defaultValue: undefined });
      await this.leave();
    } catch (error) {
      this.logger.error(`Failed to respond to the takeover request: ${describeError(error)}`);
      if (!ConnectivityIssueService.isNotFoundError(error)) return;
      const title = this.translateService.instant(this.headerOptions.headerTitleKey) as string;
      this.notificationDisplayService.showNotification(entityDeletedMessage(title));
      await this.leave();
    } finally {
      this.isSaving = false;
    }
  }

  private async leave() {
    this.combinedAlertDatasource.forceRefresh();
    if (this.screen.isVisible) await this.navController.navigateRoot('/site-list');
  }
}
