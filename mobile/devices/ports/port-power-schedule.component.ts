import { Component, inject, input, output } from '@angular/core';
import type { EthernetPortStatus } from '@common/ports/ethernet-port-status';
import type { PoeSchedule } from '@common/ports/poe-schedule';
import { ScheduleSummaryComponent } from '@common/schedules/schedule-summary.component';
import { ToggleBlockComponent } from '@mobile/blocks/fields/toggle-block.component';
import { FontResizeTextComponent } from '@mobile/blocks/font-resize-text.component';
import { PowerScheduleService } from '@mobile/site/power-schedule.service';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * Selects whether a port uses the power schedule of the site, with a link to that schedule.
 *
 * The pages of the schedule also show this setting, for all ports. `openSchedule` therefore copies the unsaved setting
 * of this port into the schedule, and `refresh` copies it back when the user returns.
 */
@Component({
  selector: 'app-port-power-schedule',
  imports: [FontResizeTextComponent, ScheduleSummaryComponent, ToggleBlockComponent, TranslatePipe],
  template: `
    <app-toggle-block
      id="poe-power-schedule-enabled-toggle"
      label="port-power-management.use-site-power-schedule-label"
      [readonly]="readonly()"
      [checked]="port().usePoeSchedule"
      (toggle)="switch($event)"
    >
      <lib-schedule-summary class="description-grayed" [schedule]="poeSchedule?.schedule" />
    </app-toggle-block>
    @if (port().usePoeSchedule) {
      <button type="button" id="edit-site-power-schedule-link" class="link-text" (click)="openSchedule()">
        <app-font-resize-text [text]="'port-power-management.edit-site-power-schedule-link' | translate" />
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    button {
      margin-inline: var(--qv-space-4);
    }
  `,
})
export class PortPowerScheduleComponent {
  private readonly powerScheduleService = inject(PowerScheduleService);

  readonly deviceId = input.required<string>();
  readonly port = input.required<EthernetPortStatus>();
  readonly readonly = input(false);

  readonly portChange = output();
  readonly scheduleOpen = output();

  protected poeSchedule?: PoeSchedule;
  /** The setting that the schedule contained before `openSchedule` replaced it. `refresh` restores it. */
  private storedValue?: boolean;

  /** Called each time the page is entered, because the schedule may have changed. */
  refresh() {
    this.powerScheduleService.readPoeSchedule().subscribe({
      next: poeSchedule => {
        this.restoreMapping(poeSchedule);
        this.poeSchedule = poeSchedule;
        this.portChange.emit();
      },
      error: () => undefined,
    });
  }

  protected switch(isOn: boolean) {
    this.port().usePoeSchedule = isOn;
    this.portChange.emit();
  }

  protected openSchedule() {
    const mapping = this.findMapping(this.powerScheduleService.getPoeSchedule());
    if (mapping) {
      this.storedValue = mapping.usePoeSchedule;
      mapping.usePoeSchedule = this.port().usePoeSchedule;
    }
    this.scheduleOpen.emit();
  }

  private restoreMapping(poeSchedule: PoeSchedule) {
    const mapping = this.findMapping(poeSchedule);
    if (!mapping || this.storedValue === undefined) return;
    this.port().usePoeSchedule = mapping.usePoeSchedule;
    mapping.usePoeSchedule = this.storedValue;
    this.storedValue = undefined;
  }

  private findMapping(poeSchedule?: PoeSchedule) {
    const device = poeSchedule?.poeScheduleDeviceMappings.find(({ deviceId }) => deviceId === this.deviceId());
    return device?.getPoeSchedulePortMappings().find(({ portNumber }) => portNumber === this.port().portNumber);
  }
}
