import { Directive, inject, OnInit } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { describeError } from '@common/core/describe-error';
import { ENTITY_NAME_CLASS, FormattedText, TEXT_BOLD_CLASS } from '@common/core/formatted-text';
import { Logger } from '@common/core/logger';
import { AdministrationDatasource } from '@common/sites/administration.datasource';
import { SiteAccount } from '@common/sites/site-account';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { injectCloseEntity } from '@mobile/blocks/multi-site/close-entity';
import { SiteAdministrationConfirmationComponent } from '@mobile/blocks/site-administration-confirmation.component';
import { injectNavigationState } from '@mobile/shell/navigation-state';
import { PopoverController } from '@mobile/shell/popover-controller';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { firstValueFrom, Observable } from 'rxjs';

import { AdministrationService } from '../administration.service';

/** The base class of pages that change the access of an account. The URL contains the account's e-mail address. */
@Directive()
export abstract class AccountPageBase implements OnInit {
  protected readonly administrationDatasource = inject(AdministrationDatasource);
  private readonly administrationService = inject(AdministrationService);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly popoverController = inject(PopoverController);
  private readonly navController = inject(NavController);
  private readonly logger = inject(Logger);
  private readonly screen = injectScreenVisibility();
  private readonly closeEntity = injectCloseEntity();
  private readonly siteId = this.selectedSiteService.getSelectedId();
  private readonly siteName =
    injectNavigationState<{ siteName: string }>().siteName ?? String(this.selectedSiteService.getSelected() ?? '');

  protected readonly email = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  protected account?: SiteAccount;
  protected isSaving = false;

  /** Whether the user may perform the page's action on this account. */
  protected abstract isOffered(account: SiteAccount): boolean;

  ngOnInit() {
    const cached = this.administrationService.getAdministration()?.findAccount(this.email);
    if (cached) {
      this.take(cached);
    } else {
      this.administrationDatasource.getOnce({ handleError: true }).subscribe({
        next: container => this.take(container.getAdministration().findAccount(this.email)),
        error: () => void this.leave(),
      });
    }
  }

  protected take(account?: SiteAccount) {
    if (account && this.isOffered(account)) this.account = account;
    else void this.leave();
  }

  protected describe(textTemplate: string): FormattedText {
    const name = (text: string) => ({ text, className: `${ENTITY_NAME_CLASS} ${TEXT_BOLD_CLASS}` });
    return { textTemplate, replace: { email: name(this.email), site: name(this.siteName) } };
  }

  /** Before users give up their own access, asks them to type a code. For other accounts, calls `run` at once. */
  protected async confirmForOwnAccount(texts: string, buttonIdPrefix: string, confirmKey: string, run: () => unknown) {
    if (!this.account || this.isSaving) return;
    if (!this.account.isCurrentUser) return void run();
    const buttonItems = [
      { id: `${buttonIdPrefix}-cancel`, text: 'popup-confirm.button-cancel' },
      // `-transfer` also if the user removes the access: automated tests look for this ID
      { id: `${buttonIdPrefix}-transfer`, text: confirmKey, isEnabled: false, handler: () => void run() },
    ];
    const popover = await this.popoverController.create(
      SiteAdministrationConfirmationComponent.withPopoverContent({
        title: `${texts}.popup-confirm.title`,
        message: `${texts}.popup-confirm.text`,
        buttonItems,
      }),
    );
    await popover.present();
  }

  /**
   * Sends the request, then leaves the page. Ignores a 404, because another user has then already removed the account.
   * Returns false after any other error.
   */
  protected async send(request: Observable<unknown>, failure: string, removesOwnAccess = false): Promise<boolean> {
    this.isSaving = true;
    try {
      await firstValueFrom(removesOwnAccess ? request.pipe(this.selectedSiteService.suppressEntityLost()) : request);
    } catch (error) {
      this.logger.error(`${failure} Error: ${describeError(error)}`);
      if (!ConnectivityIssueService.isNotFoundError(error)) return false;
    } finally {
      this.isSaving = false;
    }
    if (removesOwnAccess)
      await this.closeEntity({
        id: this.siteId,
        selectedEntityService: this.selectedSiteService,
        goToList: () => this.navController.navigateRoot('/site-list'),
      });
    else await this.leave();
    return true;
  }

  protected async leave() {
    if (this.screen.isVisible) await this.navController.navigateBack(sitePath(this.siteId, 'administration'));
  }
}
