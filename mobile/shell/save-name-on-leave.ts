import { inject } from '@angular/core';
import { FormControl, ValidatorFn, Validators } from '@angular/forms';
import { ConnectivityIssueService } from '@common/backend/connectivity-issue.service';
import { NotificationDisplayService, NotificationSeverityEnum } from '@common/backend/notification-display.service';
import { CustomValidators } from '@common/core/custom-validators';
import { TranslateService } from '@ngx-translate/core';
import { defer, EMPTY, finalize, MonoTypeOperatorFunction, Observable, tap } from 'rxjs';

import { injectUnsaved } from './unsaved-changes';

interface NameOptions {
  /** What has the name: by that one which could not be saved is found again. */
  owner: string;
  /** Beside that there must be one. */
  validators: ValidatorFn[];
  /** The text that tells of a failure; `name` in it is the name that still holds. */
  failureKey: string;
}

/**
 * A name that is saved as its field or its page is left. One that could not be saved stays in the field with the reason,
 * also for whoever comes back later, and goes out when it is left again. To be made where the page injects.
 *
 *     readonly name = new SaveNameOnLeave({ owner: 'site', validators: [Validators.maxLength(64)], failureKey: 'administration.error-admin-settings' });
 *     // on each reading
 *     this.name.stored = reply.name;
 *     // as the page is left
 *     this.name.save(name => this.datasource.rename(name, { siteId: this.siteId })).subscribe(…);
 *     // in the template
 *     <app-input-field [formControl]="name.control" [errorMsg]="name.error" />
 */
export class SaveNameOnLeave {
  private readonly notificationDisplayService = inject(NotificationDisplayService);
  private readonly translateService = inject(TranslateService);

  readonly control: FormControl<string>;
  private readonly unsaved: { value?: string };
  /** As far as is known here. */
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

  /** What a person has typed stays, and so does what could not be saved. */
  set stored(name: string) {
    const { control, unsaved } = this;
    this.held = name;
    // only the answer was lost
    if (unsaved.value === name) unsaved.value = undefined;
    if (control.pristine && unsaved.value !== undefined) {
      control.setValue(unsaved.value);
      control.markAsDirty();
    } else if (control.value === name) this.settle();
    else if (control.pristine) control.reset(name);
  }

  /** Sends nothing for a name that is as it was, or can't be one. `former` is the one that it takes the place of, which may be on its way still. */
  save<R>(send: (name: string, former: string) => Observable<R>): Observable<R> {
    const { valid, value } = this.control;
    if (this.held === undefined || !valid) return EMPTY;
    const former = this.sent ?? this.held;
    if (value !== former) return send(value, former).pipe(this.following(value));
    if (value === this.held) this.settle();
    return EMPTY;
  }

  /** For a request that takes the name along with something else. */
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
    // a later one decides
    if (this.sent !== name) return;
    if (name !== this.held) this.unsaved.value = name;
    if (ConnectivityIssueService.isTold(error)) return;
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
    // the control kit writes to the field each time
    if (this.control.dirty) this.control.markAsPristine();
  }
}
