import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { InlineEditListComponent } from '@mobile/blocks/fields/inline-edit-list.component';
import { RadioGroupBlockComponent } from '@mobile/blocks/fields/radio-group-block.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';

import type { NetworkAccessControlPageBase } from './network-access-control-page-base';

/** The access restrictions, as shown on the pages of wired and wireless networks. */
@Component({
  selector: 'app-network-access-control',
  imports: [
    InlineEditListComponent,
    RadioGroupBlockComponent,
    ReactiveFormsModule,
    ToggleBlockComponent,
    WarningRowComponent,
  ],
  template: `
    @let shown = page();
    @let restricted = shown.form.restricted.controls;
    @if (shown.featurePartiallySupportedText) {
      <app-warning-row [text]="shown.featurePartiallySupportedText" [useDefaultIconColor]="false" />
    }
    @if (shown.disabledReason) {
      <app-warning-row [text]="shown.disabledReason" />
    }
    @if (shown.destinationRestrictionsBannerOptions; as banner) {
      <app-warning-row [options]="banner" />
    }
    <app-radio-group-block
      [radioItems]="shown.accessControlRadioItems"
      [readonly]="readonly()"
      [formControl]="shown.form.group.controls.isRestrictedAccess"
    >
      <ng-template>
        @if (shown.form.isRestricted) {
          @if (shown.hasGateway && shown.form.getErrorStrKey(); as error) {
            <app-warning-row iconType="alert" [asError]="true" [text]="error" />
          }
          @if (shown.isInternetRequired) {
            <app-warning-row text="network-access-control.internet-required-banner" />
          }
          <app-toggle-block
            data-testid="networks-access-control-internet-allowed"
            label="network-access-control.internet-allowed-title"
            [readonly]="readonly() || shown.isInternetRequired"
            [formControl]="restricted.isInternetAllowed"
          />
          @if (shown.hasGateway) {
            <app-toggle-block
              data-testid="networks-access-control-intra-subnet-allowed"
              label="network-access-control.intra-subnet-allowed-title"
              [readonly]="readonly()"
              [formControl]="restricted.isIntraSubnetTrafficAllowed"
            />
          }
          <app-toggle-block
            data-testid="networks-access-control-specific-destinations-allowed"
            label="network-access-control.specific-destinations-allowed-title"
            [readonly]="readonly()"
            [formControl]="restricted.isSpecificDestinationsAllowed"
          />
          @if (restricted.isSpecificDestinationsAllowed.value) {
            <app-inline-edit-list
              class="ion-padding-horizontal"
              inputmode="ip-address"
              placeholder="network-access-control.new-destination-placeholder"
              [listMaxSize]="shown.ALLOWED_DESTINATIONS_LIST_MAX_SIZE"
              [itemValueMaxLength]="shown.IPV4_MAX_LENGTH"
              [validatorFn]="shown.checkForDuplicate"
              [readonly]="readonly()"
              [formControl]="restricted.allowedDestinations"
            />
          }
        }
      </ng-template>
    </app-radio-group-block>
  `,
})
export class NetworkAccessControlComponent {
  readonly page = input.required<NetworkAccessControlPageBase>();
  readonly readonly = input(false);
}
