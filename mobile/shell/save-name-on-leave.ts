import { inject } from '@angular/core';
import { FormControl, ValidatorFn, Validators } from '@angular/forms';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { NotificationDisplayService, NotificationSeverityEnum } from '@common/backend/notification-display.service';
import { CustomValidators } from '@common/core/custom-validators';
import { TranslateService } from '@ngx-translate/core';
import { defer, EMPTY, finalize, MonoTypeOperatorFunction, Observable, tap } from 'rxjs';

import { injectUnsaved } from './unsaved-changes';

interface NameOptions {
  /** Identifies the record that has the name. An unsaved name is restored when the user returns to this record. */
  owner: string;
  /** Validators in addition to `Validators.required`. */
  validators: ValidatorFn[];
  /** Key of the error message. Its placeholder `name` is the name that the server still has. */
  failureKey: string;
}

/**
 * Saves a name when the user leaves its field or the page. If that fails, the field keeps the name and shows an error,
 * also when the user returns to the page later. The name is sent again the next time the user leaves. Create an
 * instance in a field of the page.
 *
 *     readonly name = new SaveNameOnLeave({ owner: 'site', validators: [Validators.maxLength(64)], failureKey: 'administration.error-admin-settings' });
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

  readonly control: FormControl<string>;
  private readonly unsaved: { value?: string };
  /** The last known name on the server. */
  private held?: string;
  private sent?: string;

  constructor(private readonly options: NameOptions) {
    this.unsaved = injectUnsaved(`name of ${options.owner}`);
    this.control = new FormControl('', { nonNullable: true, validators: [Validators.required, ...options.validators] });
  }

  get error(): string {
    const { errors, value } = this.control;
    return value === this.unsaved.value
      ? (this.translateService.instant(this.options.failureKey, { name: this.held }) as string)
      : CustomValidators.getErrorStr(errors);
  }

  /** The name in the latest response. Doesn't overwrite the user's input or a name that couldn't be saved. */
  set stored(name: string) {
    const { control, unsaved } = this;
    this.held = name;
    // the name was saved after all: only the response was lost
    if (unsaved.value === name) unsaved.value = undefined;
    if (control.pristine && unsaved.value !== undefined) {
      control.setValue(unsaved.value);
      control.markAsDirty();
    } else if (control.value === name) this.settle();
    else if (control.pristine) control.reset(name);
  }

  /**
   * Sends the name if it is valid and has changed. `former` is the previous name, which may still be in the process of
   * being saved.
   */
  save<R>(send: (name: string, former: string) => Observable<R>): Observable<R> {
    const { valid, value } = this.control;
    if (this.held === undefined || !valid) return EMPTY;
    const former = this.sent ?? this.held;
    if (value !== former) return send(value, former).pipe(this.following(value));
    if (value === this.held) this.settle();
    return EMPTY;
  }

  /**
   * Returns an operator for a request that saves the name together with other data. The operator handles the result of
   * the request as `save` does.
   */
  following<R>(name: string): MonoTypeOperatorFunction<R> {
    return request =>
      defer(() => {
        this.sent = name;
        return request.pipe(
          tap({ next: () => this.takeSaved(name), error: (error: unknown) => this.takeFailed(name, error) }),
          finalize(() => (this.sent = this.sent === name ? undefined : this.sent)),
        );
      });
  }

  private takeSaved(name: string) {
    this.held = name;
    if (this.control.value === name) this.settle();
  }

  private takeFailed(name: string, error: unknown) {
    // ignore the error if a newer name has been sent in the meantime
    if (this.sent !== name) return;
    if (name !== this.held) this.unsaved.value = name;
    if (ConnectivityIssueService.hasOwnMessage(error)) return;
    const templateReplaceMapping = { name: this.held ?? '' };
    this.notificationDisplayService.showNotification({
      severity: NotificationSeverityEnum.ERROR,
      messageKey: this.options.failureKey,
      templateReplaceMapping,
      delayedHide: true,
    });
  }

  private settle() {
    this.unsaved.value = undefined;
    // only if necessary, because Ionic updates the element on every call
    if (this.control.dirty) this.control.markAsPristine();
  }
}
