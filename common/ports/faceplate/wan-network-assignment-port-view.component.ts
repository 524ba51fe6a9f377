import { Component, input } from '@angular/core';
import type { InventoryDevice } from '@common/devices/inventory-device';
import { ValueAccessorBase } from '@common/forms/value-accessor-base';
import type { WanConfig } from '@common/wan/wan-config';

import { EthernetPortVisual } from './ethernet-port-visual';
import { EthernetPortsPanelComponent } from './ethernet-ports-panel.component';
import type { WanAssignmentPort } from './port-selection-context';

/** Which port of the gateway carries a link to the internet, and whether with a tag. A page gives it its distance from the edge. */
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

  /** The form notices only another record. */
  protected onAssignmentChange({ portNumber, vlanTagged }: WanAssignmentPort) {
    this.value = { portNumber, vlanTagged };
  }
}
