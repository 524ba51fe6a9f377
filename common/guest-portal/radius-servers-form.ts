import { AbstractControl, FormControl, FormGroup } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import { deepClone } from '@common/core/records';
import { newControl } from '@common/forms/form-controls';
import { NetworkValidators } from '@common/networks/network-validators';
import { merge } from 'rxjs';

import { RadiusServer } from './radius-server';
import type { RadiusSettingsBase } from './radius-settings-base';

export type RadiusServerFormGroup = FormGroup<
  Record<'serverHost' | 'sharedSecret' | RadiusServerNumber, FormControl<string>>
>;
export type RadiusServerNumber = 'timeout' | 'retryCount' | 'authPort' | 'accountingPort';

/** The minimum, the maximum and the default of each field. The default replaces an empty value. */
const NUMBERS: Record<RadiusServerNumber, [min: number, max: number, fallback: number]> = {
  timeout: [
    RadiusServer.RADIUS_SERVER_TIMEOUT_MIN,
    RadiusServer.RADIUS_SERVER_TIMEOUT_MAX,
    RadiusServer.RADIUS_SERVER_TIMEOUT_DEFAULT,
  ],
  retryCount: [
    RadiusServer.RADIUS_SERVER_RETRY_COUNT_MIN,
    RadiusServer.RADIUS_SERVER_RETRY_COUNT_MAX,
    RadiusServer.RADIUS_SERVER_RETRY_COUNT_DEFAULT,
  ],
  authPort: [
    RadiusServer.RADIUS_SERVER_AUTH_PORT_MIN,
    RadiusServer.RADIUS_SERVER_AUTH_PORT_MAX,
    RadiusServer.RADIUS_SERVER_AUTH_PORT_DEFAULT,
  ],
  accountingPort: [
    RadiusServer.RADIUS_SERVER_ACCOUNTING_PORT_MIN,
    RadiusServer.RADIUS_SERVER_ACCOUNTING_PORT_MAX,
    RadiusServer.RADIUS_SERVER_ACCOUNTING_PORT_DEFAULT,
  ],
};
const NUMBER_NAMES = Object.keys(NUMBERS) as RadiusServerNumber[];

/**
 * The fields for RADIUS servers. Used inside other forms and pages. The settings object changes only when `writeTo` or
 * `restoreIn` is called.
 */
export class RadiusServersForm {
  private readonly initialSettings;
  private isNeeded = true;
  readonly primary: RadiusServerFormGroup;
  readonly secondary: RadiusServerFormGroup;
  readonly formGroup;

  constructor(
    private readonly settings: RadiusSettingsBase,
    readonly isHostnameAllowed: boolean,
  ) {
    const {
      isRadiusMessageAuthenticatorRequired,
      isRadiusAccountingEnabled,
      isSecondaryRadiusServerEnabled,
      radiusNasIdentifier,
    } = settings;
    const { radiusServerPrimary, radiusServerSecondary } = deepClone(settings);
    this.initialSettings = {
      isRadiusMessageAuthenticatorRequired,
      isRadiusAccountingEnabled,
      isSecondaryRadiusServerEnabled,
      radiusNasIdentifier,
      radiusServerPrimary,
      radiusServerSecondary,
    };
    this.primary = createServerGroup(settings.radiusServerPrimary);
    this.secondary = createServerGroup(settings.radiusServerSecondary);
    this.formGroup = new FormGroup({
      isRadiusMessageAuthenticatorRequired: newControl(isRadiusMessageAuthenticatorRequired),
      isRadiusAccountingEnabled: newControl(isRadiusAccountingEnabled),
      primary: this.primary,
      isSecondaryRadiusServerEnabled: newControl(isSecondaryRadiusServerEnabled),
      secondary: this.secondary,
      radiusNasIdentifier: newControl(radiusNasIdentifier),
    });
    const { controls } = this.formGroup;
    merge(
      controls.isRadiusAccountingEnabled.valueChanges,
      controls.isSecondaryRadiusServerEnabled.valueChanges,
    ).subscribe(() => this.setNeeded(this.isNeeded));
    this.setNeeded(true);
  }

  /** Sets whether RADIUS servers are needed. Only the fields that are in use are validated. */
  setNeeded(isNeeded: boolean) {
    this.isNeeded = isNeeded;
    const isSecondaryNeeded = isNeeded && this.formGroup.controls.isSecondaryRadiusServerEnabled.value;
    if (isSecondaryNeeded) this.compareHosts();
    else this.primary.controls.serverHost.clearAsyncValidators();
    this.setServerValidators(this.primary, this.settings.radiusServerPrimary, isNeeded);
    this.setServerValidators(this.secondary, this.settings.radiusServerSecondary, isSecondaryNeeded);
  }

  /** Writes the fields in use to `settings`. Resets all other values to what they were when the form was created. */
  writeTo(settings: RadiusSettingsBase) {
    this.restoreIn(settings);
    if (!this.isNeeded) return;
    const {
      isRadiusMessageAuthenticatorRequired,
      isRadiusAccountingEnabled,
      isSecondaryRadiusServerEnabled,
      radiusNasIdentifier,
    } = this.formGroup.getRawValue();
    Object.assign(settings, {
      isRadiusMessageAuthenticatorRequired,
      isRadiusAccountingEnabled,
      isSecondaryRadiusServerEnabled,
      radiusNasIdentifier,
    });
    // keep the existing server objects: they know whether the service has stored a secret
    this.writeServer(this.primary, (settings.radiusServerPrimary ??= new RadiusServer()));
    if (isSecondaryRadiusServerEnabled)
      this.writeServer(this.secondary, (settings.radiusServerSecondary ??= new RadiusServer()));
  }

  /** Restores the values that the settings had when the form was created. */
  restoreIn(settings: RadiusSettingsBase) {
    Object.assign(settings, deepClone(this.initialSettings));
  }

  /** Whether the service has stored a secret that its responses don't contain. */
  isSecretHidden(server: RadiusServerFormGroup) {
    return (
      (server === this.primary ? this.settings.radiusServerPrimary : this.settings.radiusServerSecondary)
        ?.isSecretRequired === false
    );
  }

  getHostErrorStr(server: RadiusServerFormGroup) {
    return NetworkValidators.getRadiusHostErrorStr(server.controls.serverHost, this.isHostnameAllowed);
  }

  getSecretErrorStr(server: RadiusServerFormGroup) {
    return NetworkValidators.getRadiusSharedSecretErrorStr(server.controls.sharedSecret.errors);
  }

  private writeServer(group: RadiusServerFormGroup, server: RadiusServer) {
    const { accountingPort } = server;
    Object.assign(
      server,
      readServer(group),
      !this.formGroup.controls.isRadiusAccountingEnabled.value && { accountingPort },
    );
  }

  private setServerValidators(
    { controls }: RadiusServerFormGroup,
    server: RadiusServer | undefined,
    isNeeded: boolean,
  ) {
    if (!isNeeded) {
      for (const control of Object.values<AbstractControl>(controls))
        CustomValidators.unsetFormControlValidation(control);
      return;
    }
    NetworkValidators.setRadiusServerValidators(controls.serverHost, this.isHostnameAllowed, server?.storedHost);
    NetworkValidators.setRadiusSharedSecret(controls.sharedSecret, server?.isSecretRequired);
    for (const name of NUMBER_NAMES) {
      const [min, max] = NUMBERS[name];
      const isShown = name !== 'accountingPort' || this.formGroup.controls.isRadiusAccountingEnabled.value;
      if (isShown) CustomValidators.setRangeValidation(controls[name], min, max);
      else CustomValidators.unsetFormControlValidation(controls[name]);
    }
  }

  private compareHosts() {
    const [primary, secondary] = [this.primary.controls.serverHost, this.secondary.controls.serverHost];
    const { RADIUS_HOST_DUPLICATE_PRIMARY, RADIUS_HOST_DUPLICATE_SECONDARY } = NetworkValidators.Errors;
    primary.setAsyncValidators(
      CustomValidators.getDuplicateValueValidationAsync(secondary, RADIUS_HOST_DUPLICATE_SECONDARY),
    );
    secondary.setAsyncValidators(
      CustomValidators.getDuplicateValueValidationAsync(primary, RADIUS_HOST_DUPLICATE_PRIMARY),
    );
  }
}

/** Returns the minimum and maximum of a field, for its error message. */
export function getRadiusServerRange(name: RadiusServerNumber) {
  const [min, max] = NUMBERS[name];
  return { min, max };
}

function createServerGroup(server?: RadiusServer): RadiusServerFormGroup {
  const { serverHost, sharedSecret, ...numbers } = new RadiusServer(server);
  const text = (name: RadiusServerNumber) => newControl(String(numbers[name] || ''));
  return new FormGroup({
    serverHost: newControl(serverHost),
    sharedSecret: newControl(sharedSecret),
    timeout: text('timeout'),
    retryCount: text('retryCount'),
    authPort: text('authPort'),
    accountingPort: text('accountingPort'),
  });
}

function readServer(group: RadiusServerFormGroup) {
  const { serverHost, sharedSecret, ...texts } = group.getRawValue();
  return {
    serverHost,
    sharedSecret,
    ...Object.fromEntries(NUMBER_NAMES.map(name => [name, Number(texts[name]) || NUMBERS[name][2]])),
  };
}
