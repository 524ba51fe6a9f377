/*
 * Shows a panel for each device and, unless readonly, buttons that change all ports at once. The
 * panels receive the port mappings from `records`, and `assignToAll` changes those mappings
 * directly. Both a tap in a panel and a button end in `reportAssignment`, so the form control
 * learns of either in the same way.
 */
import { Component, input } from '@angular/core';
import type { DevicePortMappings } from '@common/networks/device-port-mappings';
import type { WiredNetwork } from '@common/networks/wired-network';
import { TranslatePipe } from '@ngx-translate/core';

import { EthernetPortTaggingEnum } from '../ethernet-port-tagging-enum';
import { EthernetPortVisual } from './ethernet-port-visual';
import { EthernetPortsPanelComponent } from './ethernet-ports-panel.component';
import { AssignToAll, PortAssignmentViewBase } from './port-assignment-view-base';

const { ABSENT, FORBIDDEN, TAGGED, UNTAGGED } = EthernetPortTaggingEnum;

/**
 * Assigns a wired network to the ports of switches, with or without a VLAN tag. The assignments are the value of the
 * form control. Without a form control, the component shows the assignments of `wiredNetwork`.
 */
@Component({
  selector: 'lib-network-assignment-port-view',
  imports: [EthernetPortsPanelComponent, TranslatePipe],
  template: `
    @if (!isReadonly) {
      <div class="all">
        @for (all of getAssignToAll(); track all.label) {
          <button type="button" class="link-text" [disabled]="all.isDisabled" (click)="all.assign()">
            {{ all.label | translate }}
          </button>
        }
      </div>
    }
    @for (device of devices(); track device.id) {
      @if (getMemberName(device); as name) {
        <p class="member">{{ name }}</p>
      }
      <lib-ethernet-ports-panel
        [portVisual]="portVisual"
        [device]="device"
        [wiredNetwork]="wiredNetwork()"
        [networkAssignmentPortMapping]="findRecord(device)?.getPortMappings()"
        [changeTrigger]="changeTrigger"
        [readonly]="isReadonly"
        (networkAssignmentPortMappingChange)="reportAssignment()"
      />
    }
  `,
  styleUrl: './port-assignment-view.scss',
})
export class NetworkAssignmentPortViewComponent extends PortAssignmentViewBase<DevicePortMappings> {
  readonly wiredNetwork = input<WiredNetwork>();

  protected readonly portVisual = EthernetPortVisual.NETWORK_ASSIGNMENT;

  /**
   * The form value comes first, and an empty list in it counts as a value. The network's own
   * mappings are used only if the value is `null` or `undefined`.
   */
  protected get records() {
    return this.value ?? this.wiredNetwork()?.devicePortMappings ?? [];
  }

  protected getAssignToAll(): AssignToAll[] {
    // For a management network, one device with the capability is enough to offer the button for
    // tagging.
    const canBeTagged =
      !this.wiredNetwork()?.isManagement ||
      this.devices().some(({ capabilities }) => capabilities.has.taggedManagementNetwork);
    const allTagged = {
      label: 'network-assignment.menu-selector.all-tagged',
      isDisabled: false,
      assign: () => this.assignToAll(TAGGED),
    };
    // The button that clears is disabled when no changeable port has an assignment. `every` is
    // true for an empty list, so this includes the case without changeable ports.
    return [
      {
        label: 'network-assignment.menu-selector.clear',
        isDisabled: this.changeablePorts.every(({ mapping }) => mapping === ABSENT),
        assign: () => this.assignToAll(ABSENT),
      },
      ...(canBeTagged ? [allTagged] : []),
      {
        label: 'network-assignment.menu-selector.all-untagged',
        isDisabled: false,
        assign: () => this.assignToAll(UNTAGGED),
      },
    ];
  }

  /**
   * Reports once after the loop, so that a click counts as one change and not as one for each
   * port.
   */
  private assignToAll(mapping: EthernetPortTaggingEnum) {
    for (const port of this.changeablePorts) port.mapping = mapping;
    this.reportAssignment();
  }

  /**
   * `assignToAll` writes to the returned objects, so they must stay the ones from the records, not
   * copies. A device without a record adds no ports.
   */
  private get changeablePorts() {
    const portMappings = this.devices().flatMap(device => this.findRecord(device)?.getPortMappings() ?? []);
    // Checks `shown`, as a tap on a single port does, so that the buttons and taps leave the same
    // ports alone.
    return portMappings.filter(({ mapping }) => mapping.shown !== FORBIDDEN);
  }
}
