import { Component, inject } from '@angular/core';
import { ReactiveFormsModule, Validators } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { CustomValidators } from '@common/core/custom-validators';
import { Logger } from '@common/core/logger';
import { AdministrationDatasource } from '@common/sites/administration.datasource';
import { LandingPageDatasource } from '@common/sites/landing-page.datasource';
import { MaintenanceFormatter } from '@common/sites/maintenance-formatter';
import { MaintenanceInfo } from '@common/sites/maintenance-info';
import { MaintenanceDatasource } from '@common/sites/maintenance.datasource';
import { SiteAccount } from '@common/sites/site-account';
import { SiteAdministration } from '@common/sites/site-administration';
import { SiteDatasource } from '@common/sites/site.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { IonButton } from '@ionic/angular/ion-button';
import { NavController } from '@ionic/angular/nav-controller';
import { sitePath } from '@mobile/app/paths';
import { askPopup } from '@mobile/blocks/ask-popup';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { LinkItemBlockComponent } from '@mobile/blocks/link-item-block.component';
import { MaintenanceModeBanner } from '@mobile/blocks/maintenance-mode-banner';
import { MoreMenuItem, showMoreMenu } from '@mobile/blocks/more-menu-pop-over.component';
import { showPopup } from '@mobile/blocks/popups.component';
import { WarningRowOptions } from '@mobile/blocks/warning-row.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { SaveNameOnLeave } from '@mobile/shell/save-name-on-leave';
import { SubmitService } from '@mobile/shell/submit.service';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectPermission } from '@mobile/site/inject-permission';
import { TranslateService } from '@ngx-translate/core';
import { Observable, tap } from 'rxjs';

import { PAGE_PARTS } from '../../blocks/page-parts';
import { AdministrationService } from './administration.service';

enum AdministrationActionEnum {
  DELETE,
  ENABLE_MAINTENANCE,
  DISABLE_MAINTENANCE,
}

enum AccountActionEnum {
  CHANGE_ROLE,
  TRANSFER_ACCESS,
  REMOVE_ACCESS,
  CANCEL_ACTIVATION,
}

const TEXTS = 'administration.site-settings';

/** The site's name, its accounts, and links to its location, software updates and deletion. */
@Component({
  selector: 'app-administration',
  imports: [PAGE_PARTS, InputFieldComponent, IonButton, LinkItemBlockComponent, ReactiveFormsModule],
  templateUrl: './administration.page.html',
  styleUrl: './administration.page.scss',
})
export class AdministrationPage {
  private readonly administrationDatasource = inject(AdministrationDatasource);
  private readonly administrationService = inject(AdministrationService);
  private readonly maintenanceDatasource = inject(MaintenanceDatasource);
  private readonly maintenanceFormatter = inject(MaintenanceFormatter);
  private readonly siteDatasource = inject(SiteDatasource);
  private readonly landingPageDatasource = inject(LandingPageDatasource);
  private readonly selectedSiteService = inject(SelectedSiteService);
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly permissionsService = inject(PermissionsService);
  protected readonly canGetSupport = injectPermission(ApiSitePermission.AdministrationExecuteGenerateSupportToken);
  protected readonly canUpdate = injectPermission(ApiSitePermission.AdministrationUpdateAll);
  private readonly submitService = inject(SubmitService);
  private readonly translateService = inject(TranslateService);
  private readonly popoverController = inject(PopoverController);
  private readonly navController = inject(NavController);
  private readonly logger = inject(Logger);
  protected readonly route = inject(ActivatedRoute);
  private readonly screen = injectScreenVisibility();
  private readonly siteId = this.selectedSiteService.getSelectedId();

  protected readonly maxNameLength = CustomValidators.SITE_NAME_MAX_LENGTH;
  protected readonly siteName = SaveNameOnLeave.forPage({
    owner: 'site',
    validators: [Validators.maxLength(this.maxNameLength)],
    failureKey: 'administration.error-admin-settings',
    logText: 'Failed to update site name',
  });
  protected administration = this.administrationService.getAdministration();
  protected accounts: SiteAccount[] = [];
  protected softwareUpdateDescription = '';
  protected readonly loadState = this.screen.readOnEntry(
    () => this.administrationDatasource.getOnce({ handleError: true }),
    container => {
      const administration = container.getAdministration();
      this.administrationService.setAdministration(administration);
      this.show(administration);
      this.siteName.stored = administration.siteName ?? '';
      // if a name is still being saved, the next visit shows it until the first response
      administration.siteName = this.siteName.latestName;
    },
  );

  constructor() {
    if (this.administration) {
      this.show(this.administration);
      this.siteName.cached = this.administration.siteName ?? '';
    }
    this.screen.whileVisible(() => {
      const maintenance = this.maintenanceDatasource
        .getPeriodicallyNonNull()
        .subscribe(reply => (this.softwareUpdateDescription = this.describeUpdate(reply.maintenance)));
      return () => {
        maintenance.unsubscribe();
        this.saveSiteName();
      };
    });
  }

  protected get headerOptions(): HeaderOptions {
    const menuItems = this.getMenuItems();
    return {
      headerTitleKey: 'administration.site-management-title',
      hasAlertsButton: true,
      backButtonDefaultHref: sitePath(this.siteId, 'home'),
      moreMenuOptions: { canShowOptions: menuItems.length > 0, menuItems },
    };
  }

  protected get maintenanceBanner(): WarningRowOptions | undefined {
    return this.administration?.isMaintenanceMode
      ? { ...MaintenanceModeBanner.getBannerOptions({ id: this.siteId }), anchor: undefined }
      : undefined;
  }

  protected get canAddAccount() {
    const { permissionsService, capabilitiesService, accounts } = this;
    return (
      permissionsService.has(ApiSitePermission.AdministrationExecuteAddAccount) &&
      capabilitiesService.isKnown() &&
      accounts.length < capabilitiesService.maxUserAccountCount
    );
  }

  protected get locationDescription() {
    const { location, regulatoryDomain } = this.administration ?? {};
    return location?.getAddress() || (regulatoryDomain?.getStr() ?? '');
  }

  protected hasActions({ canRemove, canTransfer }: SiteAccount) {
    return canRemove || canTransfer;
  }

  protected openAccountMenu(account: SiteAccount, event: Event) {
    void showMoreMenu(this.popoverController, this.getAccountMenuItems(account), event);
  }

  protected explainPendingActivation() {
    void showPopup(this.popoverController, {
      title: 'administration.account.activation-pending.title',
      message: 'administration.account.activation-pending.text',
      buttonItems: [{ text: 'popup-confirm.button-ok' }],
    });
  }

  private show(administration: SiteAdministration) {
    this.administration = administration;
    this.accounts = administration.accounts.toSorted(
      (a, b) => Number(b.isCurrentUser) - Number(a.isCurrentUser) || a.email.localeCompare(b.email),
    );
  }

  /**
   * Saves the name when the user leaves the page. Passes the id of the site, because another site may already be
   * selected.
   */
  private saveSiteName() {
    if (!this.canUpdate()) return;
    const rename = (name: string) =>
      // update the displayed record too: it may have been loaded before the name was saved
      this.administrationDatasource
        .rename(name, { siteId: this.siteId })
        .pipe(tap(() => this.administration && (this.administration.siteName = name)));
    this.siteName.save(rename).subscribe({
      next: () => {
        this.logger.debug('Site name successfully saved');
        this.landingPageDatasource.forceRefresh(false);
        this.siteDatasource.forceRefresh(false);
      },
      error: () => undefined,
    });
  }

  private getMenuItems(): MoreMenuItem[] {
    if (!this.administration) return [];
    const items: MoreMenuItem[] = [];
    const add = (id: AdministrationActionEnum, label: string, onClick: () => unknown) =>
      items.push({ id: String(id), label: this.translate(label), onClick: () => void onClick() });
    if (this.canUpdate() && this.administration.isMaintenanceMode) {
      add(
        AdministrationActionEnum.DISABLE_MAINTENANCE,
        'administration.site-more-actions.disable-maintenance-mode',
        () => this.changeMaintenanceMode(this.administrationDatasource.disableMaintenanceMode()),
      );
    } else if (this.canUpdate()) {
      add(AdministrationActionEnum.ENABLE_MAINTENANCE, 'administration.site-more-actions.enable-maintenance-mode', () =>
        this.askToEnableMaintenanceMode(),
      );
    }
    if (this.permissionsService.has(ApiSitePermission.SitesDeleteAll)) {
      add(AdministrationActionEnum.DELETE, 'administration.site-more-actions.delete-site', () =>
        this.open('delete-site'),
      );
    }
    return items;
  }

  private getAccountMenuItems(account: SiteAccount): MoreMenuItem[] {
    const items: MoreMenuItem[] = [];
    const add = (id: AccountActionEnum, label: string, onClick: () => unknown) =>
      items.push({
        id: String(id),
        label: this.translate(`administration.account.${label}`),
        onClick: () => void onClick(),
      });
    if (account.canChangeRole && this.capabilitiesService.isUserRolesSupported)
      add(AccountActionEnum.CHANGE_ROLE, 'change-role', () => this.open('administration-change-role', account));
    if (account.canTransfer)
      add(AccountActionEnum.TRANSFER_ACCESS, 'transfer-access', () =>
        this.open('administration-transfer-access', account),
      );
    if (account.canRemove && account.isActivated)
      add(AccountActionEnum.REMOVE_ACCESS, 'remove-access', () => this.open('administration-remove-access', account));
    if (account.canRemove && !account.isActivated)
      add(AccountActionEnum.CANCEL_ACTIVATION, 'cancel-activation', () => this.cancelActivation(account));
    return items;
  }

  private open(page: string, account?: SiteAccount) {
    return this.navController.navigateForward(account ? [page, account.email] : [page], {
      relativeTo: this.route,
      state: { siteName: this.siteName.control.value },
    });
  }

  private async cancelActivation({ email }: SiteAccount) {
    await this.submitAction(
      this.administrationDatasource.revokeAccount(email),
      email,
      'Failed to cancel account activation. Error',
    );
  }

  private async askToEnableMaintenanceMode() {
    const texts = 'administration.maintenance-mode-activate';
    const isConfirmed = await askPopup(this.popoverController, {
      title: `${texts}.title`,
      message: `${texts}.description`,
      confirmKey: `${texts}.button-turn-on`,
    });
    if (isConfirmed) await this.changeMaintenanceMode(this.administrationDatasource.enableMaintenanceMode());
  }

  private async changeMaintenanceMode(request: Observable<unknown>) {
    if (await this.submitAction(request, this.administration?.siteName ?? '', 'Change maintenance mode failed.'))
      this.siteDatasource.forceRefresh(false);
  }

  private async submitAction(request: Observable<unknown>, name: string, logText: string) {
    const isDone = await this.submitService.submitAndGoBack({
      request,
      name,
      failure: 'device-details.not-saved',
      logText,
      staysOpen: true,
    });
    this.loadState.retry();
    return isDone;
  }

  private describeUpdate(maintenance: MaintenanceInfo): string {
    if (maintenance.isSoftwareUpdateInProgress) return this.translate(maintenance.state.getStr());
    if (!maintenance.isInstallationPlanned) return '';
    const dateTime = this.maintenanceFormatter.getPlannedInstallationDateCalendarFormatted(maintenance);
    const waiting = maintenance.hasBeenRescheduled
      ? 'software-update-rescheduled-description'
      : 'software-update-scheduled-description';
    return this.translate(`${TEXTS}.${maintenance.isNewSoftwareAvailable ? waiting : 'software-update-description'}`, {
      dateTime,
    });
  }

  private translate(key: string, values?: Record<string, string>): string {
    return this.translateService.instant(key, values);
  }
}
