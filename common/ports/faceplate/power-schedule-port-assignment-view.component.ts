/*
 * Lets the user choose ports on the faceplates or all at once with two links. Both ways change the
 * records inside `value` in place and end in `reportAssignment`, which hands the form a new list
 * and redraws the faceplates.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

import type { PoeScheduleDeviceMapping } from '../poe-schedule-device-mapping';
import { EthernetPortVisual } from './ethernet-port-visual';
import { EthernetPortsPanelComponent } from './ethernet-ports-panel.component';
import { AssignToAll, PortAssignmentViewBase } from './port-assignment-view-base';

/**
 * Shows the switches that can supply power (PoE), and lets the user select the ports that follow the site's power
 * schedule.
 */
@Component({
  selector: 'lib-power-schedule-port-assignment-view',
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
    @for (device of poeDevices; track device.id) {
      @if (getMemberName(device); as name) {
        <p class="member">{{ name }}</p>
      }
      <lib-ethernet-ports-panel
        [portVisual]="portVisual"
        [device]="device"
        [poeSchedulePortMappings]="findRecord(device)?.getPoeSchedulePortMappings()"
        [changeTrigger]="changeTrigger"
        [readonly]="isReadonly"
        (poeSchedulePortMappingsChange)="reportAssignment()"
      />
    }
  `,
  styleUrl: './port-assignment-view.scss',
})
export class PowerSchedulePortAssignmentViewComponent extends PortAssignmentViewBase<PoeScheduleDeviceMapping> {
  protected readonly portVisual = EthernetPortVisual.POWER_SCHEDULE_PORT_ASSIGNMENT;

  /**
   * Empty until the form has written a value, so no device has a record and no faceplate is shown.
   */
  protected get records() {
    return this.value ?? [];
  }

  /**
   * Devices without a record are left out, which is what allows `changeablePorts` to use the
   * result of `findRecord` without a check.
   */
  protected get poeDevices() {
    return this.devices().filter(device => device.config.isPoeSupported && device.isKnown && this.findRecord(device));
  }

  /**
   * Runs on every change detection and returns new objects each time; the template tracks them by
   * label, so the buttons stay in place.
   */
  protected getAssignToAll(): AssignToAll[] {
    // Without changeable ports both links are disabled, because `some` is false and `every` is
    // true for an empty list.
    const ports = this.changeablePorts;
    return [
      {
        label: 'power-schedule.port-assignment.menu-selector.clear',
        isDisabled: !ports.some(({ usePoeSchedule }) => usePoeSchedule),
        assign: () => this.assignToAll(false),
      },
      {
        label: 'power-schedule.port-assignment.menu-selector.all-selected',
        isDisabled: ports.every(({ usePoeSchedule }) => usePoeSchedule),
        assign: () => this.assignToAll(true),
      },
    ];
  }

  /**
   * Reports once after the loop, so the form sees a single change however many ports were
   * switched.
   */
  private assignToAll(usePoeSchedule: boolean) {
    for (const port of this.changeablePorts) port.usePoeSchedule = usePoeSchedule;
    this.reportAssignment();
  }

  /**
   * Ports that may not follow the schedule are left out here, so they neither change nor affect
   * whether a link is enabled: with port 2 not allowed, ports 1 and 3 decide alone.
   */
  private get changeablePorts() {
    return this.poeDevices.flatMap(device =>
      this.findRecord(device)!
        .getPoeSchedulePortMappings()
        .filter(({ isPoeScheduleAllowed }) => isPoeScheduleAllowed),
    );
  }
}
