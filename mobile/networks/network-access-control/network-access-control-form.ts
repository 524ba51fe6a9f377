import { AbstractControl, FormControl, FormGroup, ValidationErrors, Validators } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';

/** The restrictions on what the clients of a network can access. */
export interface AccessRules {
  isRestrictedAccess: boolean;
  isInternetAllowed?: boolean;
  isIntraSubnetTrafficAllowed?: boolean;
  isSpecificDestinationsAllowed?: boolean;
  allowedDestinations: string[];
}

const ALL_OFF = 'error-all-toggle-disabled';

/** Form for the access restrictions. Hidden fields aren't validated. */
export class NetworkAccessControlForm {
  readonly restricted = new FormGroup(
    {
      isInternetAllowed: new FormControl(false, { nonNullable: true }),
      isIntraSubnetTrafficAllowed: new FormControl(false, { nonNullable: true }),
      isSpecificDestinationsAllowed: new FormControl(false, { nonNullable: true }),
      allowedDestinations: new FormControl<string[]>([], { nonNullable: true, validators: Validators.required }),
    },
    { validators: validateDestinations },
  );
  readonly group = new FormGroup({
    isRestrictedAccess: new FormControl(false, { nonNullable: true }),
    restricted: this.restricted,
  });

  /** With `isInternetRequired`, the network gets internet access as soon as the user restricts it. */
  constructor(
    rules: AccessRules,
    isInternetRequired: boolean,
    private readonly hasGateway: boolean,
  ) {
    this.group.reset({
      isRestrictedAccess: rules.isRestrictedAccess,
      restricted: {
        isInternetAllowed: !hasGateway || !!rules.isInternetAllowed,
        isIntraSubnetTrafficAllowed: !!rules.isIntraSubnetTrafficAllowed,
        isSpecificDestinationsAllowed: !!rules.isSpecificDestinationsAllowed,
        allowedDestinations: rules.allowedDestinations,
      },
    });
    this.enable();
    this.group.controls.isRestrictedAccess.valueChanges.subscribe(isRestricted => {
      if (isRestricted && isInternetRequired) this.allowInternet();
      this.enable();
    });
    this.restricted.controls.isSpecificDestinationsAllowed.valueChanges.subscribe(() => this.enable());
  }

  get isRestricted() {
    return this.group.controls.isRestrictedAccess.value;
  }

  getErrorStrKey() {
    if (this.restricted.hasError(ALL_OFF)) return 'network-access-control.error-all-toggle-disabled';
    return this.restricted.controls.allowedDestinations.hasError(CustomValidators.Errors.REQUIRED)
      ? 'network-access-control.error-ip-empty-list'
      : '';
  }

  /**
   * Writes the user's changes into `rules`. On sites without a gateway, a restricted network always gets internet
   * access. All other values stay as stored.
   */
  write(rules: AccessRules) {
    const { isRestrictedAccess } = this.group.controls;
    if (isRestrictedAccess.dirty) rules.isRestrictedAccess = isRestrictedAccess.value;
    if (!this.isRestricted) return;
    const { allowedDestinations, isInternetAllowed, isIntraSubnetTrafficAllowed, isSpecificDestinationsAllowed } =
      this.restricted.controls;
    if (isInternetAllowed.dirty || !this.hasGateway) rules.isInternetAllowed = isInternetAllowed.value;
    if (isIntraSubnetTrafficAllowed.dirty) rules.isIntraSubnetTrafficAllowed = isIntraSubnetTrafficAllowed.value;
    if (isSpecificDestinationsAllowed.dirty) rules.isSpecificDestinationsAllowed = isSpecificDestinationsAllowed.value;
    if (allowedDestinations.dirty && allowedDestinations.enabled) rules.allowedDestinations = allowedDestinations.value;
  }

  private allowInternet() {
    const { isInternetAllowed } = this.restricted.controls;
    isInternetAllowed.markAsDirty();
    isInternetAllowed.setValue(true, { emitEvent: false });
  }

  private enable() {
    const { allowedDestinations, isSpecificDestinationsAllowed } = this.restricted.controls;
    this.restricted[this.isRestricted ? 'enable' : 'disable']({ emitEvent: false });
    if (!this.isRestricted || !isSpecificDestinationsAllowed.value) allowedDestinations.disable({ emitEvent: false });
  }
}

/** Requires at least one destination: otherwise the clients couldn't use the network at all. */
function validateDestinations(group: AbstractControl): ValidationErrors | null {
  const { isInternetAllowed, isIntraSubnetTrafficAllowed, isSpecificDestinationsAllowed } =
    group.value as Partial<AccessRules>;
  return isInternetAllowed || isIntraSubnetTrafficAllowed || isSpecificDestinationsAllowed ? null : { [ALL_OFF]: true };
}
