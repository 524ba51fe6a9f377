import { Directive, inject } from '@angular/core';
import { ValidatorFn } from '@angular/forms';
import { SelectedSiteService } from '@common/backend/selected-entities';
import { CustomValidators } from '@common/core/custom-validators';
import { WirelessNetworkConfig } from '@common/networks/wireless-network-config';
import { sitePath } from '@mobile/app/paths';
import { RadioItem } from '@mobile/blocks/fields/radio-group-block.component';
import { WarningRowOptions } from '@mobile/blocks/warning-row.component';
import { PoliciesRoutePathEnum } from '@mobile/site/route-paths';

import { NetworkPartPageBase } from '../network-part-page-base';
import { AccessRules, NetworkAccessControlForm } from './network-access-control-form';

/** Base class of the access control pages of wired and wireless networks. */
@Directive()
export abstract class NetworkAccessControlPageBase extends NetworkPartPageBase {
  private readonly selectedSiteService = inject(SelectedSiteService);

  readonly ALLOWED_DESTINATIONS_LIST_MAX_SIZE = WirelessNetworkConfig.NETWORK_ALLOWED_DESTINATIONS_LIST_MAX_SIZE;
  readonly IPV4_MAX_LENGTH = CustomValidators.IPV4_MAX_LENGTH;
  readonly hasGateway = this.capabilities.isGatewayConfigurationSupported;
  protected readonly hasAdvancedGateway = this.capabilities.isAdvancedGatewayConfigurationSupported;

  abstract readonly form: NetworkAccessControlForm;
  readonly isInternetRequired: boolean = !this.hasGateway || this.hasAdvancedGateway;
  readonly disabledReason: string = '';
  abstract readonly accessControlRadioItems: RadioItem<boolean>[];

  /** A warning that lists the devices without support for the restriction. Empty by default. */
  get featurePartiallySupportedText() {
    return '';
  }

  /** A banner that says that policies take precedence over these settings. */
  get destinationRestrictionsBannerOptions(): WarningRowOptions | undefined {
    return this.form.isRestricted && this.hasAdvancedGateway ? this.policiesBanner : undefined;
  }

  readonly checkForDuplicate: ValidatorFn = control =>
    this.form.restricted.controls.allowedDestinations.value.includes(control.value)
      ? { [CustomValidators.Errors.DUPLICATE]: true }
      : null;

  private readonly policiesBanner = this.getPoliciesBanner();

  protected start(rules: AccessRules) {
    this.writeWhileValid(
      rules,
      [
        'isRestrictedAccess',
        'isInternetAllowed',
        'isIntraSubnetTrafficAllowed',
        'isSpecificDestinationsAllowed',
        'allowedDestinations',
      ],
      this.form.group,
      () => {
        // `write` also sets the required internet access: if the user may not change the network, that would count as
        // an unsaved change
        if (!this.readonly) this.form.write(rules);
      },
    );
  }

  protected getRadioItems(
    kind: 'wired' | 'wireless',
    isRestrictionDefault: boolean,
    isRestrictionDisabled = false,
  ): RadioItem<boolean>[] {
    const suffix = (isDefault: boolean) => (isDefault ? '-default' : '');
    const unrestrictedLabel = `network-access-control.unrestricted${suffix(!isRestrictionDefault)}`;
    const restrictedLabel = `network-access-control.restricted${suffix(isRestrictionDefault)}`;
    return [
      {
        id: unrestrictedLabel,
        value: false,
        label: unrestrictedLabel,
        descriptiveLabel: `network-access-control.unrestricted-description-${kind}`,
      },
      {
        id: restrictedLabel,
        value: true,
        label: restrictedLabel,
        descriptiveLabel: `network-access-control.restricted-description-${this.hasGateway ? 'gateway-' : ''}${kind}`,
        disabled: isRestrictionDisabled,
      },
    ];
  }

  private getPoliciesBanner(): WarningRowOptions {
    const address = sitePath(this.selectedSiteService.getSelectedId(), 'policies', PoliciesRoutePathEnum.LIST);
    return {
      testId: 'network-destination-restrictions-warning-banner',
      text: 'network-access-control.network-destination-policies-banner.text',
      anchor: {
        text: 'network-access-control.network-destination-policies-banner.link',
        anchorProps: { routerLink: address },
      },
    };
  }
}
