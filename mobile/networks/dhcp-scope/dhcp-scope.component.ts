import { Component, computed, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { NetworkValidators } from '@common/networks/network-validators';
import { InputFieldComponent } from '@mobile/blocks/fields/input-field.component';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';

import { DhcpScopeForm } from './dhcp-scope-form';

/** The fields for the subnet of a DHCP scope. */
@Component({
  selector: 'app-dhcp-scope',
  imports: [InputFieldComponent, ReactiveFormsModule, SelectBlockComponent],
  styleUrl: '../network-editor.scss',
  template: `
    <ng-container [formGroup]="form().group">
      <app-input-field
        inputmode="ip-address"
        [label]="texts() + '.dhcp-scope-base-ip'"
        [errorMsg]="getErrorStr()"
        [readonly]="readonly()"
        formControlName="dhcpScopeBaseIpAddress"
      />
      <app-select-block
        [label]="texts() + '.dhcp-scope-mask'"
        [selectTitle]="texts() + '.dhcp-scope-mask'"
        [selectItems]="items()"
        [readonly]="readonly()"
        formControlName="dhcpScopeSubnetMask"
      />
    </ng-container>
  `,
})
export class DhcpScopeComponent {
  readonly form = input.required<DhcpScopeForm>();
  readonly readonly = input(false);
  /** Prefix of the translation keys of the labels. */
  readonly texts = input<'network-ip-assignment' | 'wired-network-ip-assignment'>('network-ip-assignment');

  protected readonly items = computed(() => {
    const isWired = this.texts() === 'wired-network-ip-assignment';
    return this.form().masks.map(mask => ({
      id: String(mask.id),
      value: isWired ? mask.getManagementStr() : mask.getClientsStr(),
    }));
  });

  protected getErrorStr() {
    return NetworkValidators.getIpSubnetForIpAssignmentErrorStr(
      this.form().group.controls.dhcpScopeBaseIpAddress.errors,
    );
  }
}
