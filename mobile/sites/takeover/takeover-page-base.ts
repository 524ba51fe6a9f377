import { Directive, inject } from '@angular/core';
import { CombinedAlertDatasource } from '@common/alerts/combined-alert.datasource';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { YorbTakeoverDatasource } from '@common/sites/yorb-takeover.datasource';
import { YorbTakeoverService } from '@common/sites/yorb-takeover.service';
import { NavController } from '@ionic/angular/nav-controller';
import { injectShownScreen } from '@mobile/shell/shown-screen';
import { firstValueFrom, Observable } from 'rxjs';
import { ThemingService } from '@mobile/shell/theming.service';

/** What the pages have in common that answer a managing organisation. */
@Directive()
export abstract class TakeoverPageBase {
  protected readonly yorbTakeoverDatasource = inject(YorbTakeoverDatasource);
  protected readonly yorbTakeoverService = inject(YorbTakeoverService);
  protected readonly navController = inject(NavController);
  private readonly combinedAlertDatasource = inject(CombinedAlertDatasource);
  private readonly logger = inject(Logger);
  private readonly screen = injectShownScreen();

  protected readonly headerOptions = { headerTitleKey: 'msp-takeover.title', backButtonDefaultHref: '/site-list' };
  protected isSaving = false;

  constructor() {
    inject(ThemingService).enableLightTheme();
  }

  /** Once the answer is there the alert goes, and nothing is left to do here. */
  protected async answer(request: Observable<unknown>) {
    if (this.isSaving) return;
    this.isSaving = true;
    try {
      await firstValueFrom(request, { defaultValue: undefined });
      this.combinedAlertDatasource.forceRefresh();
      if (this.screen.isShown) await this.navController.navigateRoot('/site-list');
    } catch (error) {
      this.logger.error(`The takeover request could not be answered: ${describeError(error)}`);
    } finally {
      this.isSaving = false;
    }
  }
}
