import { Component, input } from '@angular/core';
import type { InventoryDevice } from '@common/devices/inventory-device';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import type { WanConfig } from '@common/wan/wan-config';

import { EthernetPortVisual } from './ethernet-port-visual';
import { EthernetPortsPanelComponent } from './ethernet-ports-panel.component';
import type { WanAssignmentPort } from './port-selection-context';

/** Selects the port of the gateway for a WAN, with or without a VLAN tag. */
@Component({
  selector: 'lib-wan-network-assignment-port-view',
  imports: [EthernetPortsPanelComponent],
  template: `
    <lib-ethernet-ports-panel
      [portVisual]="portVisual"
      [device]="device()"
      [wan]="wan()"
      [wanAssignmentPort]="value"
      [readonly]="readonly()"
      (wanAssignmentPortChange)="onAssignmentChange($event)"
    />
  `,
  styles: ':host { display: block; }',
})
export class WanNetworkAssignmentPortViewComponent extends ValueAccessorBase<WanAssignmentPort> {
  readonly device = input<InventoryDevice>();
  readonly wan = input<WanConfig>();
  readonly readonly = input(false);

  protected readonly portVisual = EthernetPortVisual.WAN_NETWORK_ASSIGNMENT;

  /** Copies the assignment, because setting `value` to the same object has no effect. */
  protected onAssignmentChange({ portNumber, vlanTagged }: WanAssignmentPort) {
    this.value = { portNumber, vlanTagged };
  }
}
