import { Component, computed, inject, OnDestroy } from '@angular/core';
import { AbstractControl, ReactiveFormsModule } from '@angular/forms';
import { PermissionsService } from '@common/access/permissions.service';
import { SelectedScheduleService } from '@common/backend/selected-entities';
import { CustomValidators } from '@common/core/custom-validators';
import { DayEnum } from '@common/core/day-enum';
import { DependenciesService } from '@common/forms/dependencies.service';
import { PoliciesDatasource } from '@common/policies/policies.datasource';
import type { ScheduleContainer } from '@common/schedules/schedule-container';
import { SchedulesDatasource } from '@common/schedules/schedules.datasource';
import type { SiteSchedule } from '@common/schedules/site-schedule';
import { ApiSitePermission } from '@common/wire/access';
import { askPopup } from '@mobile/blocks/ask-popup';
import { CheckboxListGroupComponent, CheckboxListOptions } from '@mobile/blocks/fields/checkbox-list-group.component';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';
import { HeaderOptions } from '@mobile/blocks/header.component';
import { ScheduleDaysComponent } from '@mobile/blocks/schedules/schedule-days.component';
import { ScheduleOperatingHoursComponent } from '@mobile/blocks/schedules/schedule-operating-hours.component';
import { DeletedElsewhere } from '@mobile/shell/deleted-elsewhere';
import { PopoverController } from '@mobile/shell/popover-controller';
import { SubmitService, SubmitOptions } from '@mobile/shell/submit.service';
import { injectScreenVisibility } from '@mobile/shell/screen-visibility';
import { injectGoTo } from '@mobile/site/inject-go-to';
import { injectSitePath } from '@mobile/site/inject-site-path';
import { ScheduleStepRoutePathEnum } from '@mobile/site/route-paths';
import { TranslateService } from '@ngx-translate/core';

import { PAGE_PARTS } from '../../../blocks/page-parts';
import { SCHEDULE_EDITOR, ScheduleFormEditService } from './schedule-editor';
import { ScheduleIdentificationForm } from './schedule-identification-form';

/** Creates or edits a schedule. The hours of a single day are edited on a separate page, which shares the form. */
@Component({
  selector: 'app-schedule-identification',
  imports: [
    PAGE_PARTS,
    CheckboxListGroupComponent,
    InputFieldComponent,
    RadioGroupBlockComponent,
    ReactiveFormsModule,
    ScheduleDaysComponent,
    ScheduleOperatingHoursComponent,
  ],
  providers: [SCHEDULE_EDITOR],
  templateUrl: './schedule-identification.page.html',
})
export class ScheduleIdentificationPage implements OnDestroy {
  protected readonly edition = inject(ScheduleFormEditService);
  private readonly dependenciesService = inject(DependenciesService);
  private readonly schedulesDatasource = inject(SchedulesDatasource);
  private readonly policiesDatasource = inject(PoliciesDatasource);
  private readonly selectedScheduleService =
    inject<SelectedScheduleService<SiteSchedule, ScheduleContainer>>(SelectedScheduleService);
  private readonly permissionsService = inject(PermissionsService);
  private readonly popoverController = inject(PopoverController);
  private readonly translateService = inject(TranslateService);
  private readonly goTo = injectGoTo();
  private readonly submitService = inject(SubmitService);

  protected readonly parentAddress = injectSitePath('policies', 'schedules');
  private readonly isNew = !this.selectedScheduleService.getSelected();
  protected readonly headerOptions = computed(() => this.getHeaderOptions());
  protected readonly daysOptions: CheckboxListOptions = { isCheckboxAfterLabel: true, allowLines: true };
  private readonly screen = injectScreenVisibility();
  private readonly deletedElsewhere = new DeletedElsewhere();
  protected readonly loadState = this.isNew
    ? this.screen.readOnce(
        () => this.schedulesDatasource.getOnceRecent(),
        schedules => this.show(schedules.getDefaultSchedule()),
      )
    : undefined;

  constructor() {
    if (!this.isNew)
      this.screen.whileVisible(() =>
        this.selectedScheduleService
          .getContainerNonNullObservable()
          .subscribe(schedules => this.handleSchedules(schedules)),
      );
  }

  ngOnDestroy() {
    this.edition.reset();
  }

  protected canEdit() {
    return this.permissionsService.has(
      this.isNew ? ApiSitePermission.SchedulesCreateAll : ApiSitePermission.SchedulesUpdateAll,
    );
  }

  protected getError(control: AbstractControl) {
    return CustomValidators.localizeAndReplace(this.translateService, control.errors);
  }

  protected getDays({ scheduleVariableDayDescriptions }: ScheduleIdentificationForm) {
    return Array.from(scheduleVariableDayDescriptions, ([day, { description }]) => ({ day, hours: description }));
  }

  protected openDay(day: DayEnum) {
    this.edition.formEditable.setCurrentScheduleVariableDay(day);
    this.goTo('..', ScheduleStepRoutePathEnum.VARIABLE_DAY);
  }

  private handleSchedules(schedules: ScheduleContainer) {
    const schedule = this.selectedScheduleService.getSelected();
    if (!schedule) return;
    this.deletedElsewhere.check({
      isListed: !!schedules.getEntity(schedule.id),
      name: schedule.name,
      hasChanges: !!this.edition.formGroup?.dirty,
      backTo: this.parentAddress,
    });
    this.show(schedule);
  }

  /** Shows new data, unless the user has unsaved changes. */
  private show(schedule: SiteSchedule) {
    if (this.edition.isInitialized) this.edition.resetFormGroupOnDataRefresh(schedule);
    else
      this.edition.init(new ScheduleIdentificationForm(this.dependenciesService, schedule)).saveChanges = changed =>
        this.save(changed);
  }

  private save(schedule: SiteSchedule) {
    const { edition, schedulesDatasource } = this;
    this.finish({
      request: this.isNew
        ? edition.handleCreate(schedulesDatasource.typedCreate(schedule))
        : edition.handleUpdate(schedulesDatasource.typedUpdate(schedule)),
    });
  }

  private delete(schedule: SiteSchedule) {
    const request = this.edition.handleDelete(this.schedulesDatasource.delete(schedule));
    this.finish({ request, failure: 'network-overview.delete-failed' });
  }

  private finish(options: Pick<SubmitOptions, 'request' | 'failure'>) {
    const reload = () => {
      // also reloads the policies: their response contains the schedules that the user can select for a policy
      this.policiesDatasource.forceRefresh();
      return this.schedulesDatasource.forceRefreshObservable();
    };
    void this.submitService.submitAndGoBack({
      ...options,
      reload,
      name: this.edition.getEntityName(),
      backTo: this.parentAddress,
    });
  }

  private getHeaderOptions(): HeaderOptions {
    const options = { backButtonDefaultHref: this.parentAddress };
    if (this.isNew) return { ...options, headerTitleKey: 'schedules.create.title' };
    const deletion = {
      id: 'delete',
      label: this.translateService.instant('schedules.details.delete.title'),
      onClick: () => this.confirmDeletion(),
    };
    const moreMenuOptions = {
      canShowOptions: this.permissionsService.has(ApiSitePermission.SchedulesDeleteAll),
      menuItems: [deletion],
    };
    return { ...options, headerTitleKey: 'schedules.details.title', hasAlertsButton: true, moreMenuOptions };
  }

  private async confirmDeletion() {
    const texts = 'schedules.details.delete-policy-dialog';
    const { entityName, schedule } = this.edition.formEditable;
    const isConfirmed = await askPopup(this.popoverController, {
      title: `${texts}.title`,
      message: {
        textTemplate: `${texts}.description`,
        replace: { entityName: { text: entityName, isEntityName: true } },
      },
      warningMessage: schedule.referencingPolicies.length ? `${texts}.warning-referenced-policies` : undefined,
      confirmKey: `${texts}.accept-button`,
      confirmId: 'button-confirm',
      cancelId: 'button-cancel',
      isFinal: true,
    });
    if (isConfirmed) this.delete(schedule);
  }
}
