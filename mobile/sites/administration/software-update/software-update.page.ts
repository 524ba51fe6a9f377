import { Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { PermissionsService } from '@common/access/permissions.service';
import { copyToEdit } from '@common/backend/copy-to-edit';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { AppLocale } from '@common/core/app-locale';
import { DateTime } from '@common/core/date-time';
import { DateTimeFormatter } from '@common/core/date-time-formatter';
import { moment } from '@common/core/dates';
import { DayEnum } from '@common/core/day-enum';
import { describeError } from '@common/core/describe-error';
import { FormattedText } from '@common/core/formatted-text';
import { HealthSeverityEnum } from '@common/core/health-severity-enum';
import { Logger } from '@common/core/logger';
import { InventoryDatasource } from '@common/devices/inventory.datasource';
import { InstallationDelayEnum } from '@common/sites/installation-delay-enum';
import { MaintenanceFormatter } from '@common/sites/maintenance-formatter';
import { MaintenanceInfo } from '@common/sites/maintenance-info';
import { MaintenanceDatasource } from '@common/sites/maintenance.datasource';
import { ApiSitePermission } from '@common/wire/access';
import { IonButton } from '@ionic/angular/ion-button';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonRouterLinkWithHref } from '@ionic/angular/ion-router-link';
import { sitePath } from '@mobile/app/paths';
import { askPopup } from '@mobile/blocks/ask-popup';
import { InputSliderSelectComponent } from '@mobile/blocks/fields/input-slider-select.component';
import { TimePickerComponent } from '@mobile/blocks/fields/time-picker.component';
import { TouchButtonComponent } from '@mobile/blocks/fields/touch-button.component';
import { FormattedTextComponent } from '@mobile/blocks/formatted-text.component';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { PopoverController } from '@mobile/shell/popover-controller';
import { SaveOnChange } from '@mobile/shell/save-on-change';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectPermission } from '@mobile/site/inject-permission';
import { TranslateService } from '@ngx-translate/core';
import { finalize, map, switchMap, tap } from 'rxjs';

import { PAGE_PARTS } from '../../../blocks/page-parts';
import { SiteTodayDirective } from './site-today.directive';

enum UpdateStateEnum {
  INIT,
  UPDATING,
  UPDATE_COMPLETE,
}

/** The options of the date picker, which don't change while it is open. */
interface ScheduleChoice {
  value: string;
  min: string;
  max?: string;
}

const TEXTS = 'software-update';
/** Up to this number, all release notes are displayed. Otherwise, the first `NOTES_SHOWN` and a button for the rest. */
const NOTES_WITHOUT_BUTTON = 5;
const NOTES_SHOWN = 3;

/**
 * Software updates of the site's devices: starts or schedules them, shows their progress, and sets the time for
 * automatic ones.
 */
@Component({
  selector: 'app-software-update',
  imports: [
    PAGE_PARTS,
    FormattedTextComponent,
    FormsModule,
    InputSliderSelectComponent,
    IonButton,
    IonDatetime,
    IonModal,
    IonProgressBar,
    IonRouterLinkWithHref,
    RouterLink,
    SiteTodayDirective,
    TimePickerComponent,
    TouchButtonComponent,
  ],
  templateUrl: './software-update.page.html',
  styleUrl: './software-update.page.scss',
})
export class SoftwareUpdatePage {
  private readonly maintenanceDatasource = inject(MaintenanceDatasource);
  private readonly maintenanceFormatter = inject(MaintenanceFormatter);
  private readonly inventoryDatasource = inject(InventoryDatasource);
  private readonly capabilitiesService = inject(CapabilitiesService);
  private readonly permissionsService = inject(PermissionsService);
  protected readonly canChangePreferences = injectPermission(ApiSitePermission.MaintenanceUpdateAll);
  protected readonly canInstall = injectPermission(ApiSitePermission.MaintenanceExecuteUpdateSoftwareNow);
  private readonly translateService = inject(TranslateService);
  private readonly popoverController = inject(PopoverController);
  private readonly logger = inject(Logger);
  private readonly siteId = inject(SelectedSiteService).getSelectedId();

  protected readonly headerOptions: HeaderOptions = {
    headerTitleKey: `${TEXTS}.title`,
    hasAlertsButton: true,
    backButtonDefaultHref: sitePath(this.siteId, 'administration'),
  };
  protected readonly devicesPath = sitePath(this.siteId, 'inventory', 'device-list');
  protected readonly days = DayEnum.members;
  protected readonly delays = InstallationDelayEnum.getAscendingMembers();
  protected readonly states = UpdateStateEnum;

  /** Saves the settings of automatic updates. */
  private readonly saved = new SaveOnChange<MaintenanceInfo>(
    maintenance =>
      this.maintenanceDatasource
        .typedUpdate(maintenance, { siteId: this.siteId })
        .pipe(tap(saved => this.watchInstallation(saved))),
    {
      reload: () =>
        this.maintenanceDatasource.getOnce({ siteId: this.siteId }).pipe(map(({ maintenance }) => maintenance)),
    },
  );
  protected updateState = UpdateStateEnum.INIT;
  protected areAllNotesShown = false;
  protected isInstallationRequested = false;
  /** True from the user's choice of a new date until the page displays that date. */
  protected isRescheduling = false;
  protected readonly scheduleChoice = signal<ScheduleChoice | undefined>(undefined);
  protected readonly loadState = injectScreenVisibility().read(this.maintenanceDatasource, ({ maintenance }) =>
    this.initMaintenance(maintenance),
  );

  // Display

  // use getters, because the page may open before the user's language has loaded
  protected get locale() {
    return AppLocale.getLocaleName();
  }

  protected get hourCycle() {
    return AppLocale.getHourCycle();
  }

  protected get maintenance() {
    return this.saved.value;
  }

  protected get summaryRows() {
    const { maintenance } = this;
    if (!maintenance) return [];
    const { upToDateDeviceCount, notUpToDateOnlineDeviceCount, notUpToDateOfflineDeviceCount } = maintenance;
    return [
      this.getSummaryRow('status-up-to-date', upToDateDeviceCount, HealthSeverityEnum.GOOD, 'good'),
      this.getSummaryRow('status-not-up-to-date-online', notUpToDateOnlineDeviceCount, HealthSeverityEnum.FAIR, 'fair'),
      this.getSummaryRow(
        'status-not-up-to-date-offline',
        notUpToDateOfflineDeviceCount,
        HealthSeverityEnum.NONE,
        'none',
      ),
    ].filter(({ count }) => count);
  }

  protected get progressClass() {
    if (this.updateState === UpdateStateEnum.UPDATING) return 'in-progress';
    return this.isEachDeviceUpToDate ? 'good' : 'warning';
  }

  protected get progress() {
    return this.updateState === UpdateStateEnum.UPDATE_COMPLETE ? 1 : (this.maintenance?.updatePercentage ?? 0) / 100;
  }

  protected get title() {
    const { isNewSoftwareAvailable, partialUpdate } = this.maintenance ?? {};
    if (this.updateState === UpdateStateEnum.UPDATING)
      return `${TEXTS}.new-software-being-installed${partialUpdate ? '-some-devices' : ''}`;
    if (isNewSoftwareAvailable) return `${TEXTS}.new-software-available${partialUpdate ? '-some-devices' : ''}`;
    return this.isEachDeviceUpToDate ? `${TEXTS}.software-up-to-date` : `${TEXTS}.new-software-available-some-devices`;
  }

  protected get titleDescription() {
    const { currentVersion: version, isNewSoftwareAvailable, lastUpdateTimeFormatted: date } = this.maintenance ?? {};
    if (isNewSoftwareAvailable || !version || this.updateState === UpdateStateEnum.UPDATING) return '';
    if (this.updateState === UpdateStateEnum.UPDATE_COMPLETE)
      return this.translate(`${TEXTS}.version-installed`, { version });
    return date ? this.translate(`${TEXTS}.last-version-installed-date`, { version, date }) : '';
  }

  protected get changeLog() {
    return this.maintenance?.getChangeLog(AppLocale.getPreferredLanguage().getId() as string) ?? [];
  }

  protected get notesShown() {
    const { changeLog } = this;
    return this.areAllNotesShown || changeLog.length <= NOTES_WITHOUT_BUTTON
      ? changeLog
      : changeLog.slice(0, NOTES_SHOWN);
  }

  protected get installationDate() {
    return this.maintenance?.isInstallationPlanned
      ? this.maintenanceFormatter.getPlannedInstallationDateCalendarFormatted(this.maintenance)
      : '';
  }

  protected get canReschedule() {
    const { min, max } = this.getBounds();
    return this.permissionsService.has(ApiSitePermission.MaintenanceScheduleExecuteAll) && (!max || !max.isBefore(min));
  }

  protected readonly getDelayText = (delay: InstallationDelayEnum) => {
    const plural = delay.getPluralMapping();
    return plural ? this.translate(plural, { duration: delay.getStr() }) : this.translate(delay.getStr());
  };

  // Actions

  protected async installNow() {
    const { maintenance } = this;
    if (!maintenance || this.isInstallationRequested) return;
    const dialog = `${TEXTS}.install-now-confirm-dialog`;
    const hasStartUp = maintenance.systemStartUpUpdateAvailable;
    const paragraphs = [`${dialog}.message`, ...(hasStartUp ? [`${dialog}.system-start-up-update-message`] : [])];
    const isConfirmed = await askPopup(this.popoverController, {
      title: 'popup-confirm.title',
      message: paragraphs.map(key => this.translate(key)).join('<br><br>'),
      descriptionMaxHeight: 400,
      warningMessage: hasStartUp ? `${dialog}.system-start-up-update-warning` : undefined,
      confirmKey: 'popup-confirm.button-install',
    });
    if (!isConfirmed) return;
    this.isInstallationRequested = true;
    this.maintenanceDatasource.updateSoftwareNow().subscribe({
      next: started => {
        this.isInstallationRequested = false;
        this.initMaintenance(started);
        this.capabilitiesService.forceRefresh();
      },
      error: (error: unknown) => {
        this.isInstallationRequested = false;
        this.logger.error(`Failed to start the installation: ${describeError(error)}`);
      },
    });
  }

  protected openSchedule() {
    if (!this.maintenance) return;
    const { min, max } = this.getBounds();
    const planned = moment(this.maintenance.plannedInstallationDate.getEpochTimeMs());
    const toText = (time: moment.Moment) => DateTimeFormatter.getLocalDateTimeFormat(time.toDate());
    this.scheduleChoice.set({
      value: toText(moment.max(planned, min)),
      min: toText(min.clone().startOf('day')),
      max: max && toText(max.clone().endOf('day')),
    });
  }

  /**
   * Schedules the update at the chosen time, in the time zone of the site. Applies the limits again, because the
   * earliest possible time may have passed while the date picker was open.
   */
  protected schedule(chosen?: string | string[] | null) {
    this.scheduleChoice.set(undefined);
    const time = moment(String(chosen ?? '').slice(0, 19), moment.ISO_8601);
    if (!time.isValid()) return;
    const { min, max } = this.getBounds();
    const date = max ? moment.min(moment.max(time, min), max) : moment.max(time, min);
    this.isRescheduling = true;
    this.maintenanceDatasource
      .scheduleSoftwareUpdate(new DateTime(date.unix()))
      .pipe(
        switchMap(() => this.maintenanceDatasource.forceRefreshObservable()),
        finalize(() => (this.isRescheduling = false)),
      )
      .subscribe({
        error: (error: unknown) => this.logger.error(`Failed to reschedule the installation: ${describeError(error)}`),
      });
  }

  protected setDay(day: DayEnum) {
    this.changePreferences(preferences => (preferences.day = day));
  }

  protected setStartTime(startTime: Date) {
    this.changePreferences(preferences => (preferences.startTime = startTime));
  }

  protected setDelay(delay: InstallationDelayEnum) {
    this.changePreferences(preferences => (preferences.delay = delay));
  }

  private changePreferences(change: (preferences: MaintenanceInfo) => unknown) {
    if (!this.maintenance) return;
    const preferences = copyToEdit(this.maintenance);
    change(preferences);
    this.saved.change(preferences);
  }

  private initMaintenance(maintenance: MaintenanceInfo) {
    this.saved.stored = maintenance;
    this.watchInstallation(maintenance);
  }

  private watchInstallation(maintenance: MaintenanceInfo) {
    if (maintenance.isSoftwareUpdateInProgress) {
      this.updateState = UpdateStateEnum.UPDATING;
    } else if (this.updateState === UpdateStateEnum.UPDATING) {
      // the update has failed if the new version is still available: offer it again
      this.updateState = maintenance.isNewSoftwareAvailable ? UpdateStateEnum.INIT : UpdateStateEnum.UPDATE_COMPLETE;
      this.inventoryDatasource.forceRefresh(false);
    }
  }

  protected get isEachDeviceUpToDate() {
    const { notUpToDateOnlineDeviceCount = 0, notUpToDateOfflineDeviceCount = 0 } = this.maintenance ?? {};
    return !notUpToDateOnlineDeviceCount && !notUpToDateOfflineDeviceCount;
  }

  /** Returns the limits for the date picker: the next full hour, and the last full hour before the deadline. */
  private getBounds() {
    const deadline = this.maintenance?.updateDeadlineInSecondsSinceEpoch;
    return {
      min: moment().add(1, 'hour').startOf('hour'),
      max: deadline ? moment(deadline * 1000 - 1).startOf('hour') : undefined,
    };
  }

  private getSummaryRow(key: string, count: number, severity: HealthSeverityEnum, glyph: string) {
    const bold = (text: string) => ({ text, className: 'description-bold' });
    const text: FormattedText = {
      textTemplate: `${TEXTS}.${key}.${count === 1 ? '=1' : 'other'}`,
      replace: { deviceCount: bold(String(count)), version: bold(this.maintenance?.currentVersion ?? '') },
    };
    return { count, text, glyph, icon: severity.getIconClassWithColor() };
  }

  private translate(key: string, values?: Record<string, string>): string {
    return this.translateService.instant(key, values);
  }
}
