import { Component, input, OnChanges, output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { WiredNetwork } from '@common/networks/wired-network';
import type { PortNetworkMapping } from '@common/ports/ethernet-port-config';
import { PortVlanMappingForm } from '@common/ports/port-vlan-mapping-form';
import {
  CheckboxAlignEnum,
  CheckboxBlockComponent,
  CheckboxOptions,
} from '@mobile/blocks/fields/checkbox-block.component';
import { SelectBlockComponent } from '@mobile/blocks/fields/select-block.component';
import { WarningRowComponent } from '@mobile/blocks/warning-row.component';
import { TranslatePipe } from '@ngx-translate/core';

/** The networks that a port or a link aggregation carries. */
@Component({
  selector: 'app-port-network-mapping',
  imports: [CheckboxBlockComponent, FormsModule, SelectBlockComponent, TranslatePipe, WarningRowComponent],
  template: `
    <app-select-block
      label="port-network-mapping-component.untagged-networks"
      [items]="untaggedNetworkItems"
      [readonly]="readonly()"
      [ngModel]="untaggedNetworkId"
      (valueChange)="changeUntaggedNetwork($event)"
    />
    <h3>{{ 'port-network-mapping-component.tagged-networks' | translate }}</h3>
    @for (item of taggedNetworkItems; track item.networkId) {
      <app-checkbox-block
        [id]="'tagged-network-' + item.networkId"
        [label]="item.label"
        [disabled]="item.isDisabled"
        [readonly]="readonly()"
        [checkboxOptions]="checkboxOptions"
        [(ngModel)]="item.isSelected"
        (valueChange)="updateValue()"
      />
      @if (item.showManagementNetworkWarning) {
        <app-warning-row text="network-overview.text-default-network" />
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
    h3 {
      padding: var(--qv-space-3) var(--qv-space-4) 0;
    }
  `,
})
export class PortNetworkMappingComponent extends PortVlanMappingForm implements OnChanges {
  readonly wiredNetworkList = input<readonly WiredNetwork[]>([]);
  readonly isUplinkPort = input(false);
  readonly isVoiceSupported = input(false);
  readonly isTaggedManagementNetworkSupported = input(false);
  readonly readonly = input(false);

  readonly valueChange = output<PortNetworkMapping>();

  protected readonly checkboxOptions: CheckboxOptions = { checkboxAlign: CheckboxAlignEnum.TOP };

  ngOnChanges() {
    this.initContent(
      this.isUplinkPort(),
      this.wiredNetworkList(),
      this.isTaggedManagementNetworkSupported(),
      this.isVoiceSupported(),
    );
  }

  override updateValue() {
    super.updateValue();
    this.valueChange.emit(this.value!);
  }
}
