/*
 * Runs `WorkflowSteps` through a three-step wizard whose `routeTo` records the navigation instead
 * of opening a page. A path listed in `refused` makes `routeTo` resolve to `false`, which plays
 * the part of a guard. The tests compare the recorded strings with the state of the wizard, so
 * both the calls and their order count. Each test starts with a new wizard on the step `name`, and
 * `init` itself navigates nowhere.
 */
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Logger } from '@common/core/logger';
import { provideTranslateService } from '@ngx-translate/core';

import { WorkflowDirection, WorkflowSteps } from './workflow-steps';

@Injectable()
class Wizard extends WorkflowSteps<string[], string> {
  readonly visited: string[] = [];
  refused: string[] = [];

  protected initSteps() {
    this.addStep({ step: 'name', routePath: '/name', helpRoutePath: '/help' });
    this.addStep({ step: 'permission', routePath: '/permission', routeNavigationExtras: 'replace' });
    this.addStep({ step: 'devices', routePath: '/devices' });
  }

  protected clearCache() {
    this.cacheData = [];
  }

  /**
   * Without extras, the trailing space is trimmed, so the entry is `forward /permission`.
   */
  protected async routeTo(path: string, direction: WorkflowDirection, extras = '') {
    this.visited.push(`${direction} ${path} ${extras}`.trim());
    return !this.refused.includes(path);
  }
}

describe('WorkflowSteps', () => {
  let wizard: Wizard;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideTranslateService(), Wizard] });
    wizard = TestBed.inject(Wizard);
    wizard.init('name');
  });

  it('goes forward and back, and starts again after it was cancelled', async () => {
    const steps: (string | undefined)[] = [];
    // A `BehaviorSubject` replays its current value, so the list starts with `name` before any
    // navigation.
    wizard.stepSubject.subscribe(current => steps.push(current?.step));
    await wizard.nextStep();
    await wizard.nextStep();
    expect(wizard.isLastStep()).toBe(true);
    await wizard.nextStep();
    await wizard.goToStep('name');
    // The extras belong to the step that is left: `replace` is defined on `permission` but appears
    // with `/devices`. The third `nextStep` finds no step after the last one and records nothing.
    expect(wizard.visited).toEqual(['forward /permission', 'forward /devices replace', 'back /name']);
    expect(steps).toEqual(['name', 'permission', 'devices', 'name']);

    await wizard.nextStep();
    wizard.cacheData?.push('half done');
    wizard.init('name');
    expect([wizard.currentStep?.step, wizard.currentStepIndex, wizard.steps.length, wizard.cacheData]).toEqual([
      'name',
      0,
      3,
      [],
    ]);
  });

  it('skips a step that a guard refuses, and ignores an unknown one', async () => {
    wizard.refused = ['/permission'];
    await wizard.nextStep();
    expect(wizard.currentStep?.step).toBe('devices');
    await wizard.goToStep('unknown');
    wizard.setCurrentStep('unknown');
    // The two visits are the refused `/permission` and then `/devices`. The unknown step causes
    // neither a navigation nor a change of the current step.
    expect([wizard.currentStep?.step, wizard.visited.length]).toEqual(['devices', 2]);
  });

  it('moves only one step after a double tap', async () => {
    // The first call runs synchronously up to its navigation and sets the lock, so the second call
    // returns early although `devices` would be its target.
    await Promise.all([wizard.nextStep(), wizard.nextStep()]);
    expect([wizard.currentStep?.step, wizard.visited]).toEqual(['permission', ['forward /permission']]);
  });

  it('opens the help of the current step, if it has one', async () => {
    const error = vi.spyOn(TestBed.inject(Logger), 'error').mockImplementation(() => {});
    await wizard.showHelp();
    await wizard.nextStep();
    await wizard.showHelp();
    expect(wizard.visited).toEqual(['forward /help', 'forward /permission']);
    expect(error).toHaveBeenCalledExactlyOnceWith('Step: permission does not have a help section defined.');
  });
});
