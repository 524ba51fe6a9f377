/*
 * Draws the PPPoE form from top to bottom: the sign-in settings, the connection details and the
 * DNS section. Everything depends on the form having a PPPoE group, and the sign-in settings also
 * need that group to be enabled. The details and the DNS section are left to components that the
 * DHCP variant uses too.
 */
import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import type { IpAddressAssignmentForm, PppoeMetaData } from '@common/wan/ip-address-assignment-form';
import { IpAssignmentSchemeEnum } from '@common/wan/ip-assignment-scheme-enum';
import type { StaticIpConfig } from '@common/wan/static-ip-config';
import { HIDDEN_TEXT, InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';
import { TranslatePipe } from '@ngx-translate/core';

import { IpAddressAssignmentConnectivityComponent } from './ip-address-assignment-connectivity.component';
import { IpAddressAssignmentDnsDataComponent } from './ip-address-assignment-dns-data.component';

/** Settings and details of a PPPoE connection, on which the provider assigns the address after a sign-in. */
@Component({
  selector: 'app-ip-address-assignment-pppoe',
  imports: [
    IpAddressAssignmentConnectivityComponent,
    IpAddressAssignmentDnsDataComponent,
    InputFieldComponent,
    ReactiveFormsModule,
    SectionSeparatorComponent,
    TranslatePipe,
  ],
  template: `
    @if (editForm().formGroup.controls.pppoeConfigFormGroup; as group) {
      @if (group.enabled) {
        @let controls = group.controls;
        <app-section-separator text="ip-address-assignment.title-pppoe-service">
          <app-input-field
            label="ip-address-assignment.label-username"
            [maxCount]="metaData()?.maxUsernameLength ?? noLimit"
            [bytesCounter]="false"
            [errorMsg]="getErrorStr(controls.username.errors)"
            [readonly]="readonly()"
            [formControl]="controls.username"
          />
          <app-input-field
            label="ip-address-assignment.label-password"
            [placeholder]="editForm().isPasswordHidden ? hiddenText : ''"
            type="password"
            [maxCount]="metaData()?.maxPasswordLength ?? noLimit"
            [bytesCounter]="false"
            [errorMsg]="getErrorStr(controls.password.errors)"
            [readonly]="readonly()"
            [formControl]="controls.password"
          />
          @if (!readonly() || controls.serviceName.value) {
            <app-input-field
              label="ip-address-assignment.label-service-name"
              [readonly]="readonly()"
              [formControl]="controls.serviceName"
            />
          }
          <app-input-field
            label="ip-address-assignment.label-mtu"
            inputmode="numeric"
            [errorMsg]="getErrorStr(controls.mtu.errors) | translate: metaData()?.mtuRange"
            [readonly]="readonly()"
            [formControl]="controls.mtu"
          />
        </app-section-separator>
      }
      @if (editForm().canShowIpPropertiesData() && ipProperties()) {
        <app-section-separator text="ip-address-assignment.title-pppoe-connectivity">
          <app-ip-address-assignment-connectivity [ipProperties]="ipProperties()" [ipAssignmentScheme]="scheme" />
        </app-section-separator>
      }
      <app-ip-address-assignment-dns-data
        [dnsFormGroup]="group.controls.dnsConfigFormGroup"
        [ipProperties]="ipProperties()"
        [readonly]="readonly()"
      />
    }
  `,
  styles: ':host { display: block; border-top: 8px solid var(--qv-band); }',
})
export class IpAddressAssignmentPppoeComponent {
  readonly editForm = input.required<IpAddressAssignmentForm>();
  /**
   * The details need both these properties and the form's consent. Checking the properties here as
   * well avoids a heading with nothing below it. The DNS section gets them in either case.
   */
  readonly ipProperties = input<StaticIpConfig>();
  /**
   * Optional: without it, the two length limits fall back to `noLimit`, and the MTU message is
   * translated without a range.
   */
  readonly metaData = input<PppoeMetaData>();
  /**
   * Also hides an empty service name, which would be a blank row that nobody can fill in.
   */
  readonly readonly = input(false);

  /**
   * Serves only as the placeholder of the password field while the form reports a hidden password.
   * It is never written into the control, so it can't be saved as a password.
   */
  protected readonly hiddenText = HIDDEN_TEXT;
  /**
   * Stands in for an absent limit only: a limit of 0 would be kept, because `??` replaces just
   * null and undefined.
   */
  protected readonly noLimit = Number.MAX_SAFE_INTEGER;
  /**
   * For the MTU, the template also translates the result, to fill the allowed range into the
   * message.
   */
  protected readonly getErrorStr = CustomValidators.getErrorStr;
  /**
   * Makes the details label the two addresses as local and remote.
   */
  protected readonly scheme = IpAssignmentSchemeEnum.PPPOE;
}
