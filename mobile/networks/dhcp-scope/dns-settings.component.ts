import { Component, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { CustomValidators } from '@common/core/custom-validators';
import { DnsServersEnum } from '@common/networks/dns-servers-enum';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { RadioGroupBlockComponent, RadioItem } from '@mobile/blocks/fields/radio-group-block.component';
import { StaticFieldComponent } from '@mobile/blocks/fields/static-field.component';
import { SectionSeparatorComponent } from '@mobile/blocks/section-separator.component';
import { TranslatePipe } from '@ngx-translate/core';

import { DhcpScopeForm } from './dhcp-scope-form';

/** The DNS settings for the clients of a network. */
@Component({
  selector: 'app-dns-settings',
  imports: [
    InputFieldComponent,
    RadioGroupBlockComponent,
    ReactiveFormsModule,
    SectionSeparatorComponent,
    StaticFieldComponent,
    TranslatePipe,
  ],
  styleUrl: '../network-editor.scss',
  template: `
    <app-section-separator text="network-ip-assignment.title-dns-assignment">
      <ng-container [formGroup]="form().group">
        <p class="description-grayed">{{ 'network-ip-assignment.description-section-dns-assignment' | translate }}</p>
        @if (form().hasDomainNameSuffix) {
          <app-input-field
            label="network-ip-assignment.label-domain-name-suffix"
            [maxCount]="maxDomainLength"
            [errorMsg]="getErrorStr('domainNameSuffix')"
            [readonly]="readonly()"
            formControlName="domainNameSuffix"
          />
        }
        <app-radio-group-block [radioItems]="items" [readonly]="readonly()" formControlName="dnsServerMode">
          <ng-template>
            @if (form().isAutomaticDnsMode) {
              <app-static-field
                label="network-ip-assignment.label-primary-dns-server"
                [text]="form().getAutomaticPrimaryDns()"
              />
              <app-static-field
                label="network-ip-assignment.label-secondary-dns-server"
                [text]="form().getAutomaticSecondaryDns()"
              />
            } @else {
              <app-input-field
                inputmode="ip-address"
                label="network-ip-assignment.label-primary-dns-server"
                [errorMsg]="getErrorStr('customPrimaryDns')"
                [readonly]="readonly()"
                [formControl]="form().group.controls.customPrimaryDns"
              />
              <app-input-field
                inputmode="ip-address"
                label="network-ip-assignment.label-secondary-dns-server"
                [errorMsg]="getErrorStr('customSecondaryDns')"
                [readonly]="readonly()"
                [formControl]="form().group.controls.customSecondaryDns"
              />
            }
          </ng-template>
        </app-radio-group-block>
      </ng-container>
    </app-section-separator>
  `,
})
export class DnsSettingsComponent {
  readonly form = input.required<DhcpScopeForm>();
  readonly readonly = input(false);

  protected readonly maxDomainLength = CustomValidators.DOMAIN_NAME_MAX_LENGTH;
  protected readonly items: RadioItem<DnsServersEnum>[] = DnsServersEnum.members.map(mode => ({
    value: mode,
    id: mode.getId()!,
    label: mode.getLabel(),
  }));

  protected getErrorStr(name: 'customPrimaryDns' | 'customSecondaryDns' | 'domainNameSuffix') {
    return CustomValidators.getErrorStr(this.form().group.controls[name].errors);
  }
}
