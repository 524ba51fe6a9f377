import { Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import { InternalPortalSettings } from '@common/guest-portal/internal-portal-settings';
import { injectMainPage } from '@mobile/site/main-page';

import { CaptivePortalService } from '../captive-portal.service';

type Name = Exclude<keyof InternalPortalSettings, 'prepareData'>;

export interface PartField {
  name: Name;
  /** The element ID. If it starts with a hyphen, it is appended to the name of the page. */
  id: string;
  kind: 'text' | 'area' | 'range' | 'color' | 'font';
  label: string;
  /** Maximum number of characters. */
  maxLength?: number;
  /** The values that the user can select in a `range` field. */
  options?: number[];
  /** Replaces the default, which is `Validators.required`. */
  validators?: ValidatorFn[];
}

/**
 * Base class of the pages that edit a part of the guest portal. Writes valid input into the portal settings that all
 * pages of the editor share. While the form is invalid, these settings contain the values from when the page was
 * opened, except for the colours: a colour is always valid.
 */
@Directive()
export abstract class CaptivePortalPartPageBase {
  protected readonly captivePortalService = inject(CaptivePortalService);
  protected readonly mainPage = injectMainPage(() => this.internalAckPageSettings);
  /** Undefined if the page was opened by its URL. */
  protected readonly internalAckPageSettings =
    this.captivePortalService.getGuestPortalSettings()?.internalAckPageSettings;
  protected readonly fontSizeOptionSelect = InternalPortalSettings.FONT_FAMILY_OPTIONS.map(font => ({
    id: font,
    value: font,
  }));
  protected readonly form = new FormGroup<Record<string, FormControl<string | number | undefined>>>({});

  protected abstract readonly pageName: string;
  protected abstract readonly title: string;
  protected fields: PartField[] = [];

  protected getErrorStr(name: string) {
    return CustomValidators.getErrorStr(this.form.controls[name].errors);
  }

  protected pickColor(name: Name, color: string) {
    const control = this.form.controls[name];
    control.markAsDirty();
    control.markAsTouched();
    control.setValue(color);
  }

  /** Creates the form. Called by the constructor of each page. */
  protected edit(fields: PartField[]) {
    const settings = this.internalAckPageSettings;
    if (!settings) return;
    this.fields = fields;
    for (const { name, validators = [Validators.required] } of fields)
      this.form.addControl(name, new FormControl(settings[name], { nonNullable: true, validators }));
    const initialValue = this.form.value;
    const colors = fields.filter(({ kind }) => kind === 'color').map(({ name }) => name);
    this.form.statusChanges.pipe(takeUntilDestroyed()).subscribe(() => {
      const { value } = this.form;
      Object.assign(
        settings,
        this.form.valid ? value : { ...initialValue, ...Object.fromEntries(colors.map(name => [name, value[name]])) },
      );
    });
  }
}

export function rangeOf(min: number, max: number, step: number) {
  return Array.from({ length: (max - min) / step + 1 }, (_, index) => min + index * step);
}
