import { inject, Injectable } from '@angular/core';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { Logger } from '@common/core/logger';
import { TranslateService } from '@ngx-translate/core';
import { BehaviorSubject } from 'rxjs';

export enum WorkflowTypeEnum {
  InitialSetup,
  ExtendNetwork,
  ReplaceGateway,
  ReplaceDevice,
  CloneSite,
}

export type WorkflowDirection = 'root' | 'back' | 'forward';

export interface WorkflowStep<Extras = unknown> {
  step: string;
  routePath: string;
  /** The displayed name of the step. `addStep` expects a translation key, and stores the translated text. */
  text?: string;
  helpRoutePath?: string;
  /** Options for the navigation to the next step. */
  routeNavigationExtras?: Extras;
}

/**
 * Base class of the wizards. A wizard consists of an ordered list of steps, each with its own page, and collects the
 * user's input in `cacheData`. `init` clears the data of an earlier, cancelled run.
 */
@Injectable()
export abstract class WorkflowSteps<Cache = unknown, Extras = unknown> {
  protected readonly translateService = inject(TranslateService);
  protected readonly selectedSiteService = inject(SelectedSiteService);
  protected readonly logger = inject(Logger);

  readonly stepSubject = new BehaviorSubject<WorkflowStep<Extras> | undefined>(undefined);
  steps: WorkflowStep<Extras>[] = [];
  currentStep?: WorkflowStep<Extras>;
  currentStepIndex = 0;
  currentWorkFlowType?: WorkflowTypeEnum;
  baseUrl = '';
  cacheData?: Cache;
  private isNavigating = false;

  protected abstract initSteps(): void;
  protected abstract clearCache(): void;
  /** Resolves to `false` if a guard refuses the step. */
  protected abstract routeTo(path: string, direction: WorkflowDirection, extras?: Extras): Promise<boolean>;

  init(startStep: string) {
    this.steps = [];
    this.clearCache();
    this.initSteps();
    this.setCurrentStep(startStep);
  }

  addStep(record: WorkflowStep<Extras>) {
    this.steps.push(record.text ? { ...record, text: this.translateService.instant(record.text) } : record);
  }

  setCurrentStep(step: string) {
    const index = this.steps.findIndex(record => record.step === step);
    if (index < 0) return;
    this.currentStepIndex = index;
    this.currentStep = this.steps[index];
    this.stepSubject.next(this.currentStep);
  }

  async nextStep(): Promise<void> {
    await this.goToStep(this.steps[this.currentStepIndex + 1]?.step);
  }

  /**
   * Opens the page of the step. If the guard of the page refuses, continues with the next step. Ignores taps during the
   * navigation, because a second tap would skip a step.
   */
  async goToStep(step?: string): Promise<void> {
    const target = this.steps.find(record => record.step === step);
    if (!target || this.isNavigating) return;
    const extras = this.currentStep?.routeNavigationExtras;
    this.setCurrentStep(target.step);
    if (target === this.steps[0]) return this.goToFirstStep();
    this.isNavigating = true;
    const isReached = await this.routeTo(target.routePath, 'forward', extras).finally(
      () => (this.isNavigating = false),
    );
    if (!isReached) await this.nextStep();
  }

  async goToFirstStep(): Promise<void> {
    await this.routeTo(this.steps[0].routePath, 'back');
  }

  isLastStep() {
    return this.currentStepIndex === this.steps.length - 1;
  }

  hasHelpSection() {
    return !!this.currentStep?.helpRoutePath;
  }

  async showHelp(): Promise<void> {
    if (this.currentStep?.helpRoutePath) await this.routeTo(this.currentStep.helpRoutePath, 'forward');
    else this.logger.error(`Step: ${this.currentStep?.step} does not have a help section defined.`);
  }
}
