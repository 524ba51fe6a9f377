/*
 * Runs a small form through the edition service with real state, translation and form objects, and
 * checks what the service sends, shows and logs. Saves go through a stub that records the data in
 * `sent` and hands a new `answers` subject to `handleUpdate`, so a test decides when and how the
 * response arrives. Timers are faked, because error messages and edit mode follow a change with a
 * debounce. A test therefore types, lets the timers run with `settle`, submits, answers, and then
 * compares the form with the shared edition state.
 */
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { CapabilitiesService } from '@common/access/capabilities.service';
import { NotificationDisplayService } from '@common/backend/notification-display.service';
import { Logger } from '@common/core/logger';
import { NetworkFormatterService } from '@common/networks/network-formatter.service';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { EMPTY, Observable, Subject, throwError } from 'rxjs';

import { DependenciesService } from './dependencies.service';
import { EditionStateService } from './edition-state.service';
import { FormEditionService } from './form-edition.service';
import { FormModelBase } from './form-model-base';

interface Uplink {
  name: string;
  mode: 'auto' | 'fixed';
  address?: string;
}

/** Shows the address only while the mode is fixed. */
class UplinkForm extends FormModelBase<FormGroup, Uplink> {
  /**
   * Kept as a field because the `static` group leaves the form in auto mode. The control and its
   * value outlive the removal, so `getDataToSave` can still read it.
   */
  readonly address = new FormControl('', { nonNullable: true, validators: Validators.required });
  override onAfterFormGroupReset = vi.fn();
  /**
   * Has to be set before `init`, which calls `initContent` once. While it is undefined, `init`
   * fills the form synchronously.
   */
  content?: Observable<unknown>;

  constructor(private record: Uplink) {
    super('uplinkForm', TestBed.inject(DependenciesService));
  }

  override get entityName() {
    return this.formGroup.value.name;
  }

  override initContent() {
    return this.content;
  }

  /**
   * The `static` group is present at first in either mode. The first reset emits a change of
   * `mode`, and that removes the group if the mode is auto.
   */
  createFormGroup() {
    const name = new FormControl('', { nonNullable: true, validators: Validators.required });
    return new FormGroup({
      name,
      mode: new FormControl('auto', { nonNullable: true }),
      static: new FormGroup({ address: this.address }),
    });
  }

  /**
   * The keys follow the controls, not the record: the flat `address` moves below `static`, and a
   * missing one becomes an empty string.
   */
  getDefaultFormData() {
    return { name: this.record.name, mode: this.record.mode, static: { address: this.record.address ?? '' } };
  }

  override addCustomFormSubscriptions(list: Observable<unknown>[]) {
    // Captured before the first reset can remove the group. Read later from `controls`, it could
    // be undefined.
    const { static: fixed } = this.formGroup.controls;
    this.addOnControlChanges(list, this.formGroup.get('mode'), mode =>
      this.toggleChildControl(this.formGroup, 'static', fixed, mode === 'fixed'),
    );
  }

  /**
   * The default argument is a copy, so a failed or cancelled save leaves the form's own record as
   * it was.
   */
  getDataToSave(record = { ...this.record }) {
    return Object.assign(record, {
      name: this.formGroup.value.name,
      mode: this.formGroup.value.mode,
      address: this.address.value,
    });
  }

  override refreshData(record: Uplink) {
    this.record = record;
  }

  override getErrorStrKey(control: AbstractControl) {
    return control.hasError('required') ? 'missing' : undefined;
  }
}

@Injectable()
class UplinkEditionService extends FormEditionService<UplinkForm> {
  /**
   * Of the form's own messages only "entity-updated" has a translation below, so creating and
   * deleting would use the `notification` prefix.
   */
  protected override readonly notificationBaseKey = 'uplink';
}

describe('FormEditionService', () => {
  let service: UplinkEditionService;
  let state: EditionStateService;
  let form: UplinkForm;
  let answers: Subject<Uplink>;
  let sent: Uplink[];
  const showNotification = vi.fn();
  const logged: string[] = [];

  beforeEach(() => {
    // Has to precede the first form, whose initial reset already starts a debounce timer.
    vi.useFakeTimers();
    showNotification.mockReset();
    logged.length = 0;
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService(),
        DependenciesService,
        EditionStateService,
        UplinkEditionService,
        { provide: CapabilitiesService, useValue: {} },
        { provide: NetworkFormatterService, useValue: {} },
        { provide: NotificationDisplayService, useValue: { showNotification } },
      ],
    });
    vi.spyOn(TestBed.inject(Logger), 'error').mockImplementation(message => void logged.push(String(message)));
    const translateService = TestBed.inject(TranslateService);
    translateService.setTranslation('en', {
      missing: 'This field is required.',
      uplink: { 'entity-updated': 'Saved.' },
    });
    // The texts must be in use before `open`, since `init` looks up there which messages the form
    // has of its own.
    translateService.use('en');
    service = TestBed.inject(UplinkEditionService);
    state = service.editionStateService;
    sent = [];
    form = open({ name: 'A', mode: 'auto' });
  });
  afterEach(() => vi.useRealTimers());

  /** Starts a form, and saves it the way a screen does. */
  function open(record: Uplink) {
    const model = service.init(new UplinkForm(record));
    // Can be assigned after `init`, because the service first calls it on a submit.
    model.saveChanges = data => {
      sent.push({ ...data });
      // A new subject for each save: an earlier request keeps its own, but a test must store that
      // one before the next save replaces it here.
      answers = new Subject();
      // Subscribing is what starts the request and sets the save in progress. The empty error
      // handler is needed because the service logs a failure and still passes it on.
      service.handleUpdate(answers).subscribe({ error: () => {} });
    };
    settle();
    return model;
  }

  function type(name: string, value: string) {
    const control = form.formGroup.get(name)!;
    // `setValue` alone would leave the control pristine. The mark comes first because a change of
    // `mode` runs `toggleChildControl` inside `setValue`, and that checks whether the form is
    // dirty.
    control.markAsDirty();
    control.setValue(value);
  }

  function answer(record: Uplink) {
    answers.next(record);
    answers.complete();
    settle();
  }

  const settle = () => vi.advanceTimersByTime(0);
  const value = () => form.formGroup.value;

  it('sends the changes once, and shows the saved record', () => {
    type('name', 'B');
    settle();
    expect(state.isEditModeActive()).toBe(true);
    service.onFormSubmit();
    // Ignored, as the first save is still waiting for its answer.
    service.onFormSubmit();
    expect(sent).toEqual([{ name: 'B', mode: 'auto', address: '' }]);
    expect(state.isSaveInProgress()).toBe(true);
    answer({ name: 'B!', mode: 'auto' });
    expect(value()).toEqual({ name: 'B!', mode: 'auto' });
    expect([state.isEditModeActive(), form.formGroup.dirty, state.isSaveInProgress()]).toEqual([false, false, false]);
    // The name is "B", not "B!", because the notification is built when `handleUpdate` is called,
    // before the answer arrives.
    expect(showNotification.mock.calls).toEqual([
      [{ severity: 'success', messageKey: 'uplink.entity-updated', templateReplaceMapping: { entityName: 'B' } }],
    ]);
    service.onFormSubmit();
    expect(sent).toHaveLength(2);
  });

  it('keeps the changes of the user when newer data arrive', () => {
    service.resetFormGroupOnDataRefresh({ name: 'from elsewhere', mode: 'auto' });
    expect(value().name).toBe('from elsewhere');
    settle();
    type('name', 'B');
    // Edit mode is not active yet, as its debounce hasn't run. Here the dirty form alone keeps "C"
    // out; after `settle`, both conditions reject "D".
    service.resetFormGroupOnDataRefresh({ name: 'C', mode: 'auto' });
    settle();
    service.resetFormGroupOnDataRefresh({ name: 'D', mode: 'auto' });
    expect(value().name).toBe('B');
    service.cancelEdition();
    // The rejected records never reached `refreshData`, so cancelling returns to the last one that
    // was accepted.
    expect(value().name).toBe('from elsewhere');
    service.resetFormGroupOnDataRefresh({ name: 'E', mode: 'auto' });
    expect(value().name).toBe('E');
  });

  it('keeps the changes after a failed save, and can still discard them', () => {
    type('name', 'B');
    service.onFormSubmit();
    answers.error(new Error('offline'));
    settle();
    expect([value().name, state.isEditModeActive(), form.formGroup.dirty]).toEqual(['B', true, true]);
    expect(logged[0]).toMatch(/^Form uplinkForm: Failed to update entity "B"/);
    service.onFormSubmit();
    expect(sent).toHaveLength(2);
    // Completing without a value also ends the save, which allows the third submit.
    answers.complete();
    service.onFormSubmit();
    expect(sent).toHaveLength(3);
    answers.error(new Error('offline'));
    service.cancelEdition();
    expect(value().name).toBe('A');
    expect(showNotification).not.toHaveBeenCalled();
  });

  it('keeps changes that are made during a save', () => {
    type('name', 'B');
    service.onFormSubmit();
    type('name', 'B2');
    // `name` differs from the "B" that was sent, so "B2" is put back as an unsaved change. `mode`
    // is unchanged since the save and takes the value of the answer, which brings back the
    // `static` group.
    answer({ name: 'B', mode: 'fixed', address: '1.1.1.1' });
    expect(value()).toEqual({ name: 'B2', mode: 'fixed', static: { address: '1.1.1.1' } });
    expect([form.formGroup.dirty, state.isEditModeActive()]).toEqual([true, true]);
    service.cancelEdition();
    // The answer has become the form's record, so cancelling leads to "B" and not to the initial
    // "A".
    expect(value().name).toBe('B');
  });

  it('shows the errors of an invalid form, and sends nothing', () => {
    type('mode', 'fixed');
    service.onFormSubmit();
    settle();
    expect(sent).toEqual([]);
    expect(service.formErrors).toEqual({ 'static.address': 'This field is required.' });
    expect([form.address.dirty, form.address.touched, state.isEditModeActive()]).toEqual([true, true, true]);
    // Removing the `static` group also removes its required address from the validation, so the
    // form is valid again.
    type('mode', 'auto');
    service.onFormSubmit();
    expect(sent).toHaveLength(1);
  });

  it('discards changes in removed controls', () => {
    service.resetFormGroup({ name: 'A', mode: 'fixed', address: '1.1.1.1' });
    type('static.address', '2.2.2.2');
    type('mode', 'auto');
    service.cancelEdition();
    settle();
    expect(value()).toEqual({ name: 'A', mode: 'fixed', static: { address: '1.1.1.1' } });
    expect([form.formGroup.dirty, form.formGroup.valid, state.isEditModeActive()]).toEqual([false, true, false]);
  });

  it('subscribes only once to a form that is initialised twice', () => {
    service.init(form);
    settle();
    // Both calls of `init` have already reset the form, and those calls must not count below.
    form.onAfterFormGroupReset.mockClear();
    type('name', 'B');
    service.onFormSubmit();
    expect(sent).toHaveLength(1);
    service.cancelEdition();
    expect(form.onAfterFormGroupReset).toHaveBeenCalledOnce();
  });

  it('applies a late response only to its own form, and completes the request after the screen is closed', () => {
    type('name', 'B');
    service.onFormSubmit();
    const late = answers;
    const former = form;
    // `type` and `value` work on `form`, so they now address the second form.
    form = open({ name: 'Other', mode: 'auto' });
    type('name', 'Other 2');
    service.onFormSubmit();
    expect(sent).toHaveLength(2);
    late.next({ name: 'B', mode: 'auto' });
    expect(value().name).toBe('Other 2');
    expect(former.formGroup.value.name).toBe('B');
    // The late answer belongs to the former form and must not end the save of the current one.
    expect(state.isSaveInProgress()).toBe(true);

    const request = vi.fn();
    // `request` is called on subscribing and is also the teardown. A single call thus proves two
    // things: unsubscribing didn't cancel the request, and the second subscriber didn't send it
    // again.
    const write = service.handleUpdate(new Observable<Uplink>(() => (request(), request)));
    write.subscribe().unsubscribe();
    write.subscribe();
    expect(request).toHaveBeenCalledOnce();
  });

  it('waits for the initial data of a form, and can start again if they fail to load', () => {
    const content = new Subject<void>();
    const waiting = new UplinkForm({ name: 'A', mode: 'auto' });
    waiting.content = content;
    service.init(waiting);
    // Ignored entirely while loading: "B" doesn't even replace the record, so the form is later
    // filled with "A".
    service.resetFormGroup({ name: 'B', mode: 'auto' });
    expect([service.isDataLoading, waiting.formGroup.value.name]).toEqual([true, '']);
    // The first value is enough; the subject never completes.
    content.next();
    expect([service.isDataLoading, waiting.formGroup.value.name]).toEqual([false, 'A']);
    const failing = new UplinkForm({ name: 'A', mode: 'auto' });
    failing.content = throwError(() => new Error('offline'));
    service.init(failing);
    expect([service.isInitialized, service.isDataLoading]).toEqual([false, false]);
  });

  it('survives exceptions in a form', () => {
    // Throws a SyntaxError once, before anything is sent. The next submit runs the real method
    // again.
    vi.spyOn(form, 'getDataToSave').mockImplementationOnce(() => JSON.parse('no'));
    type('name', 'B');
    service.onFormSubmit();
    expect([sent.length, state.isSaveInProgress(), value().name]).toEqual([0, false, 'B']);
    service.onFormSubmit();
    expect(sent).toHaveLength(1);
    expect(logged).toEqual([expect.stringMatching(/^Form uplinkForm: Failed to save changes SyntaxError/)]);
  });

  it('can save again after a request that completed without a response', () => {
    // Without a value there is no record to apply and no notification; the completion just ends
    // the save.
    service.handleUpdate(EMPTY).subscribe();
    expect(sent).toEqual([]);
    type('name', 'B');
    service.onFormSubmit();
    answers.complete();
    expect([state.isSaveInProgress(), value().name]).toEqual([false, 'B']);
    service.onFormSubmit();
    expect([sent.length, state.isSaveInProgress()]).toEqual([2, true]);
  });
});
