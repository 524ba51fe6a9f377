import { inject } from '@angular/core';
import { FormControl, ValidatorFn, Validators } from '@angular/forms';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { NotificationDisplayService, NotificationSeverityEnum } from '@common/backend/notification-display.service';
import { CustomValidators } from '@common/core/custom-validators';
import { describeError } from '@common/core/describe-error';
import { Logger } from '@common/core/logger';
import { TranslateService } from '@ngx-translate/core';
import { defer, EMPTY, finalize, MonoTypeOperatorFunction, Observable, tap } from 'rxjs';

import { reuseWhileSaving } from './save-on-change';
import { injectUnsaved } from './unsaved-changes';

interface NameOptions {
  /** Identifies the record that has the name. An unsaved name is restored when the user returns to this record. */
  owner: string;
  /** Validators in addition to `Validators.required`. */
  validators: ValidatorFn[];
  /** Key of the error message. Its placeholder `name` is the name that the server still has. */
  failureKey: string;
  /** Text of the log entry for a failure. */
  logText?: string;
}

interface UnsavedName {
  name: string;
  /** The name on the server, which the user wanted to change. */
  serverName?: string;
}

/**
 * Saves a name when the user leaves its field or the page. If that fails, the field keeps the name and shows an error,
 * also when the user returns to the page later. The name is sent again the next time the user leaves, unless the record
 * has been renamed meanwhile. Call `forPage` in a field of the page.
 *
 *     readonly name = SaveNameOnLeave.forPage({ owner: 'site', validators: [Validators.maxLength(64)], failureKey: 'administration.error-admin-settings' });
 *     // for each response
 *     this.name.stored = reply.name;
 *     // when the user leaves the page
 *     this.name.save(name => this.datasource.rename(name, { siteId: this.siteId })).subscribe(…);
 *     // in the template
 *     <app-input-field [formControl]="name.control" [errorMsg]="name.error" />
 */
export class SaveNameOnLeave {
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly translateService = inject(TranslateService);
  private readonly logger = inject(Logger);

  readonly control: FormControl<string>;
  private readonly unsaved: { value?: UnsavedName };
  /** The last known name on the server. */
  serverName?: string;
  /** The name in the latest request, until the response arrives. */
  private pending?: { name: string };

  private constructor(private readonly options: NameOptions) {
    this.unsaved = injectUnsaved(`name of ${options.owner}`);
    this.control = new FormControl('', { nonNullable: true, validators: [Validators.required, ...options.validators] });
  }

  /** If the user opens a page again while it is still saving the name, both pages share the instance. */
  static forPage(options: NameOptions) {
    const name = reuseWhileSaving(`name of ${options.owner}`, () => new SaveNameOnLeave(options));
    // the closed page may have left an invalid name in the field
    if (name.pending && name.control.invalid) name.control.setValue(name.pending.name);
    return name;
  }

  get isSaving() {
    return !!this.pending;
  }

  /** The name that is still being saved, or else the name on the server. */
  get latestName(): string | undefined {
    return this.pending?.name ?? this.serverName;
  }

  get error(): string {
    const { errors, value } = this.control;
    return value === this.unsaved.value?.name
      ? (this.translateService.instant(this.options.failureKey, { name: this.serverName }) as string)
      : CustomValidators.getErrorStr(errors);
  }

  /**
   * The name in cached data, to display until the first response. Doesn't restore a name that couldn't be saved, because
   * the server may have a newer one. Ignored while a name is being saved.
   */
  set cached(name: string) {
    if (this.isSaving) return;
    this.serverName = name;
    this.control.reset(name);
  }

  /**
   * The name in the latest response. Doesn't overwrite the user's input or a name that couldn't be saved. Ignored while a
   * name is being saved, because the response may be older.
   */
  set stored(name: string) {
    const { control, unsaved } = this;
    if (this.isSaving) return;
    this.serverName = name;
    // the server has a newer name, or the unsaved one was saved after all and only the response was lost
    if (unsaved.value && unsaved.value.serverName !== name) {
      if (control.value === unsaved.value.name) control.markAsPristine();
      unsaved.value = undefined;
    }
    if (control.pristine && unsaved.value) {
      control.setValue(unsaved.value.name);
      control.markAsDirty();
    } else if (control.value === name) this.markAsSaved();
    else if (control.pristine) control.reset(name);
  }

  /** Sends the name if it is valid and has changed. `send` also gets the previous name, which is `latestName`. */
  save<R>(send: (name: string, previousName: string) => Observable<R>): Observable<R> {
    const { valid, value } = this.control;
    const previousName = this.latestName;
    if (previousName === undefined || !valid) return EMPTY;
    if (value !== previousName) return send(value, previousName).pipe(this.trackSave(value));
    // the user has entered the stored name again: forget the unsaved one
    if (value === this.serverName && this.control.dirty) this.markAsSaved();
    return EMPTY;
  }

  /**
   * Returns an operator for a request that saves the name together with other data. The operator handles the result of
   * the request as `save` does.
   */
  trackSave<R>(name: string): MonoTypeOperatorFunction<R> {
    return request =>
      defer(() => {
        const sent = { name };
        this.pending = sent;
        // forget a name that failed earlier: if the user returned before the response, the page would send it again
        this.unsaved.value = undefined;
        return request.pipe(
          tap({ next: () => this.handleSuccess(name), error: (error: unknown) => this.handleFailure(sent, error) }),
          finalize(() => (this.pending = this.pending === sent ? undefined : this.pending)),
        );
      });
  }

  private handleSuccess(name: string) {
    this.serverName = name;
    if (this.control.value === name) this.markAsSaved();
  }

  private handleFailure(sent: { name: string }, error: unknown) {
    this.logger.error(`${this.options.logText ?? 'Failed to save a name'}: ${describeError(error)}`);
    // ignore the error if a newer name has been sent in the meantime
    if (this.pending !== sent) return;
    if (sent.name !== this.serverName) this.unsaved.value = { name: sent.name, serverName: this.serverName };
    if (ConnectivityIssueService.hasOwnMessage(error)) return;
    const templateReplaceMapping = { name: this.serverName ?? '' };
    this.notificationDisplayService.showNotification({
      severity: NotificationSeverityEnum.ERROR,
      messageKey: this.options.failureKey,
      templateReplaceMapping,
      delayedHide: true,
    });
  }

  private markAsSaved() {
    this.unsaved.value = undefined;
    // only if necessary, because Ionic updates the element on every call
    if (this.control.dirty) this.control.markAsPristine();
  }
}
