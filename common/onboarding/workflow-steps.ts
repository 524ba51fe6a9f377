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
  /** Key of its name; translated when the step is added. */
  text?: string;
  helpRoutePath?: string;
  /** Apply when the step is left forward. */
  routeNavigationExtras?: Extras;
}

/**
 * Base of a wizard: an ordered list of steps, each a screen of its own, and what is gathered on the way. The steps begin
 * anew with `init`, so nothing is left of a wizard that was abandoned.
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
  private isMoving = false;

  protected abstract initSteps(): void;
  protected abstract clearCache(): void;
  /** Resolves to whether the step was reached: a guard may refuse it. */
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

  /** A step that can't be entered is passed over. A second tap on the way there does nothing, or it would skip one too. */
  async goToStep(step?: string): Promise<void> {
    const target = this.steps.find(record => record.step === step);
    if (!target || this.isMoving) return;
    const extras = this.currentStep?.routeNavigationExtras;
    this.setCurrentStep(target.step);
    if (target === this.steps[0]) return this.goToFirstStep();
    this.isMoving = true;
    const isReached = await this.routeTo(target.routePath, 'forward', extras).finally(() => (this.isMoving = false));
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
