import { HttpErrorResponse } from '@angular/common/http';
import { DestroyRef, inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { ConnectivityService } from '@common/backend/connectivity.service';
import {
  endWithoutConnection,
  mayHaveSucceeded,
  NotAppliedError,
  recoverLostResponse,
} from '@common/backend/lost-response';
import { OfflineError } from '@common/backend/offline-error';
import { UserSession } from '@common/backend/user-session';
import { isPresent } from '@common/core/comparators';
import type { CountryEnum } from '@common/core/country-enum';
import type { FormEditionService } from '@common/forms/form-edition.service';
import type { AddDevicesForm } from '@common/onboarding/add-devices-form';
import { DevicePrerequisiteEnum, DeviceSearchStepEnum } from '@common/onboarding/step-names';
import { WorkflowDirection, WorkflowStep, WorkflowSteps } from '@common/onboarding/workflow-steps';
import { NavController, NavigationOptions } from '@ionic/angular/nav-controller';
import { BleService } from '@mobile/shell/ble.service';
import { PlatformService } from '@mobile/shell/platform.service';
import { catchError, filter, Observable, of, switchMap, throwError, throwIfEmpty } from 'rxjs';

import { OpenWizard } from './open-wizard';

/**
 * Base class of the services that define and open the steps of a wizard. Skips the steps for permissions that the phone
 * has already granted.
 */
@Injectable()
export abstract class MobileStepBaseService<Cache = unknown> extends WorkflowSteps<Cache, NavigationOptions> {
  protected readonly navController = inject(NavController);
  protected readonly platformService = inject(PlatformService);
  protected readonly bluetoothService = inject(BleService);
  private readonly router = inject(Router);
  private readonly connectivityService = inject(ConnectivityService);
  private readonly connectivityIssueService = inject(ConnectivityIssueService);
  private readonly userSession = inject(UserSession);

  /** Set if the wizard collects its data in a form. */
  readonly formEditService?: Pick<FormEditionService, 'isInitialized' | 'onFormSubmit' | 'resetFormGroup' | 'reset'>;
  /** Whether the final request is running. The user can't leave the page until it has finished. */
  isRedirecting = false;
  /** Whether the response to the final request was lost. The request may then have succeeded. */
  private mayBeDone = false;
  private isDestroyed = false;

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => (this.isDestroyed = true));
    inject(OpenWizard).steps = this;
  }

  /** Starts the wizard. Clears a request for an automatic search that an earlier wizard may have left behind. */
  override init(startStep: string) {
    this.bluetoothService.isAutomaticSearchRequested = false;
    super.init(startStep);
  }

  /** Prefix of the element IDs on pages that several wizards use. */
  readonly idPrefix: string = '';

  /** The name of the new site, or of the site to which devices are added. */
  get siteName(): string {
    return '';
  }

  get country(): CountryEnum | undefined {
    return undefined;
  }

  get clonedSiteId(): string | undefined {
    return undefined;
  }

  /** The selected type of search, and the devices found. */
  get addDevicesForm(): AddDevicesForm | undefined {
    return undefined;
  }

  override async nextStep(): Promise<void> {
    const { url } = this.router;
    const { isAutomaticSearchRequested } = this.bluetoothService;
    const next = await this.findNextStep();
    // Bluetooth can take seconds to start: the user may have left the page or chosen the other search meanwhile
    if (url === this.router.url && isAutomaticSearchRequested === this.bluetoothService.isAutomaticSearchRequested)
      await this.goToStep(next);
  }

  /** Submits the form. Only called by the button of the last step. */
  submit() {
    if (!this.isRedirecting) this.formEditService?.onFormSubmit();
  }

  isFormInitialised() {
    return !!this.formEditService?.isInitialized;
  }

  /** Returns from the review to the search by serial number. */
  onAlternateMethodClick() {
    return this.goToStep(DeviceSearchStepEnum.SEARCH_DEVICE);
  }

  async cancel(): Promise<void> {
    if (!this.formEditService?.isInitialized) return;
    this.formEditService.resetFormGroup();
    this.formEditService.reset();
  }

  protected async skipStep({ step }: WorkflowStep): Promise<boolean> {
    const { isAutomaticSearchRequested } = this.bluetoothService;
    switch (step) {
      case DevicePrerequisiteEnum.ENABLE_LOCATION:
        return this.platformService.isIos || !isAutomaticSearchRequested || this.bluetoothService.isLocationAllowed();
      case DevicePrerequisiteEnum.ENABLE_BLUETOOTH:
        return (
          !isAutomaticSearchRequested ||
          (!this.platformService.isIos && !(await this.bluetoothService.isLocationAllowed())) ||
          this.bluetoothService.isBluetoothAllowed()
        );
      default:
        return false;
    }
  }

  protected async routeTo(path: string, direction: WorkflowDirection, extras?: NavigationOptions): Promise<boolean> {
    if (direction === 'root') return (await this.navController.navigateRoot(path)) !== false;
    if (direction === 'back') return (await this.navController.navigateBack(path)) !== false;
    return (await this.navController.navigateForward(path, extras)) !== false;
  }

  /** Runs an action that can't be undone, and prevents the user from leaving the page until it has finished. */
  protected async whileRedirecting<T>(action: () => Promise<T>): Promise<T> {
    this.isRedirecting = true;
    const backButton = this.platformService.disableBackButton();
    try {
      return await action();
    } finally {
      backButton.unsubscribe();
      this.isRedirecting = false;
    }
  }

  /**
   * Sends the final request, which the server must not execute twice. After a lost response, and at the beginning of the
   * next attempt, `findResult` checks whether the request succeeded. It emits the result, or undefined if there is none.
   */
  protected sendOnce<T>(request: Observable<T>, findResult: () => Observable<T | undefined>): Observable<T> {
    const bound = this.userSession.bindToSession();
    const report = (error: unknown) => this.connectivityIssueService.handleActionError(error);
    // without a value, for example because access is denied, the result stays unknown
    const find = () => findResult().pipe(throwIfEmpty(() => new Error('The result is unknown')));
    const send = request.pipe(
      // also check after a refusal: the previous attempt may have succeeded in the meantime
      recoverLostResponse<T>(
        () => find().pipe(endWithoutConnection(), filter(isPresent)),
        error => (this.mayBeDone ||= mayHaveSucceeded(error)),
      ),
      bound,
      // the repository has reported all other errors
      catchError((error: unknown) =>
        mayHaveSucceeded(error) || error instanceof NotAppliedError ? report(error) : throwError(() => error),
      ),
    );
    if (!this.mayBeDone) return send;
    return this.connectivityService.requireConnection().pipe(
      switchMap(find),
      bound,
      // an earlier attempt may have succeeded: don't say that nothing was changed
      catchError((error: unknown) =>
        report(error instanceof OfflineError ? new HttpErrorResponse({ status: 0 }) : error),
      ),
      switchMap(result => (result ? of(result) : send)),
    );
  }

  /**
   * Opens the page to which the wizard leads, unless the user has already left the wizard, for example through a
   * notification.
   */
  protected async leaveWizard(path: string) {
    if (!this.isDestroyed) await this.navController.navigateRoot(path);
  }

  private async findNextStep(): Promise<string | undefined> {
    for (const record of this.steps.slice(this.currentStepIndex + 1)) {
      const isRefused =
        record.step === DeviceSearchStepEnum.REVIEW_DEVICE &&
        this.bluetoothService.isAutomaticSearchRequested &&
        !(await this.bluetoothService.isBluetoothAllowed());
      if (isRefused) return DeviceSearchStepEnum.SEARCH_DEVICE;
      if (!(await this.skipStep(record))) return record.step;
    }
    return undefined;
  }
}
