import { DestroyRef, inject, Injectable } from '@angular/core';
import type { CountryEnum } from '@common/core/country-enum';
import type { FormEditionService } from '@common/forms/form-edition.service';
import type { AddDevicesForm } from '@common/onboarding/add-devices-form';
import { DevicePrerequisiteEnum, DeviceSearchStepEnum } from '@common/onboarding/step-names';
import { WorkflowDirection, WorkflowStep, WorkflowSteps } from '@common/onboarding/workflow-steps';
import { NavController, NavigationOptions } from '@ionic/angular/nav-controller';
import { BleService } from '@mobile/shell/ble.service';
import { PlatformService } from '@mobile/shell/platform.service';

import { OpenWizard } from './open-wizard';

/** The steps of a wizard on the phone. What the phone permits already is passed over. */
@Injectable()
export abstract class MobileStepBaseService<Cache = unknown> extends WorkflowSteps<Cache, NavigationOptions> {
  protected readonly navController = inject(NavController);
  protected readonly platformService = inject(PlatformService);
  protected readonly bluetoothService = inject(BleService);

  /** Of a wizard that gathers what it sends in a form. */
  readonly formEditService?: Pick<FormEditionService, 'isInitialized' | 'onFormSubmit' | 'resetFormGroup' | 'reset'>;
  /** The last request of the wizard is on its way: until it has ended, the page can't be left. */
  isRedirecting = false;
  private isDeciding = false;
  private isLeft = false;

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => (this.isLeft = true));
    inject(OpenWizard).steps = this;
  }

  /** What another wizard was about to do as it was left has nothing to do with this one. */
  override init(startStep: string) {
    this.bluetoothService.isAutomaticSearchRequested = false;
    super.init(startStep);
  }

  /** Begins the identifiers of the pages that several wizards have in common. */
  readonly idPrefix: string = '';

  /** Of the site that is made or extended. */
  get siteName(): string {
    return '';
  }

  /** Where the devices are to work. */
  get country(): CountryEnum | undefined {
    return undefined;
  }

  get clonedSiteId(): string | undefined {
    return undefined;
  }

  /** How devices are looked for, and which were found. */
  get addDevicesForm(): AddDevicesForm | undefined {
    return undefined;
  }

  override async nextStep(): Promise<void> {
    if (this.isDeciding) return;
    this.isDeciding = true;
    const next = await this.findNextStep().finally(() => (this.isDeciding = false));
    await this.goToStep(next);
  }

  /** What the last step's own button does, and no other. */
  submit() {
    if (!this.isRedirecting) this.formEditService?.onFormSubmit();
  }

  isFormInitialised() {
    return !!this.formEditService?.isInitialized;
  }

  /** Leads from the review back to where devices are named by hand. */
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

  /** Does what can't be undone, and keeps the person here until it has ended. */
  protected async whileRedirecting<T>(action: () => Promise<T>): Promise<T> {
    this.isRedirecting = true;
    const backButton = this.platformService.holdBack();
    try {
      return await action();
    } finally {
      backButton.unsubscribe();
      this.isRedirecting = false;
    }
  }

  /** To what the wizard was for. Whoever has gone elsewhere meanwhile, as by a notification, stays there. */
  protected async leaveFor(path: string) {
    if (!this.isLeft) await this.navController.navigateRoot(path);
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
