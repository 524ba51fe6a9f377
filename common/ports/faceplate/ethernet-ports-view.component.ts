/*
 * Joins the panel, where a port is picked, to the summary, which describes it. `selectedPort` is
 * the state they share: the panel writes it, the summary reads it, and the parent can bind it both
 * ways. The selected link aggregation is only remembered and emitted. When a device arrives with a
 * new `config`, `ngDoCheck` schedules `refreshSelection`, which finds the port again by its number
 * and then the link aggregation through that port.
 */
import { Component, DoCheck, inject, DestroyRef, input, model, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { DeviceDetail } from '@common/devices/device-detail';
import type { DeviceStack } from '@common/devices/device-stack';
import type { InventoryDevice } from '@common/devices/inventory-device';
import type { WiredNetwork } from '@common/networks/wired-network';
import { timer } from 'rxjs';

import type { EthernetPortStatus } from '../ethernet-port-status';
import type { TrunkPort } from '../trunk-port';
import { EthernetPortSummaryComponent, PortSummaryTemplates } from './ethernet-port-summary.component';
import { EthernetPortVisual } from './ethernet-port-visual';
import { EthernetPortsPanelComponent } from './ethernet-ports-panel.component';

/** The faceplate of a device and, below it, the details of the selected port. */
@Component({
  selector: 'lib-ethernet-ports-view',
  imports: [EthernetPortSummaryComponent, EthernetPortsPanelComponent],
  template: `
    <lib-ethernet-ports-panel
      [portVisual]="portVisual()"
      [device]="device()"
      [deviceStack]="deviceStack()"
      [wiredNetwork]="wiredNetwork()"
      [initialPortNumber]="selectedPort()?.portNumber"
      [changeTrigger]="changeTrigger()"
      (selectedPortChange)="selectedPort.set($event)"
      (selectedTrunkChange)="onSelectedTrunkChange($event)"
    />
    <lib-ethernet-port-summary
      [portVisual]="portVisual()"
      [device]="device()"
      [deviceStack]="deviceStack()"
      [port]="selectedPort()"
      [wiredNetwork]="wiredNetwork()"
      [changeTrigger]="changeTrigger()"
      [sfpHelpAutoconfiguredLinkTemplates]="sfpHelpAutoconfiguredLinkTemplates()"
    />
  `,
  styles: ':host { display: block; }',
})
export class EthernetPortsViewComponent implements DoCheck {
  /**
   * `ngDoCheck` runs outside an injection context, where `takeUntilDestroyed` needs an explicit
   * reference.
   */
  private readonly destroyRef = inject(DestroyRef);

  readonly portVisual = input(EthernetPortVisual.STATUS);
  readonly device = input<InventoryDevice>();
  readonly deviceStack = input<DeviceStack | null>();
  readonly selectedPort = model<EthernetPortStatus>();
  readonly wiredNetwork = input<WiredNetwork | null>();
  /**
   * Not read here, only passed on to both children.
   */
  readonly changeTrigger = input<unknown>();
  readonly sfpHelpAutoconfiguredLinkTemplates = input<PortSummaryTemplates>();
  readonly selectedTrunkChange = output<TrunkPort | undefined>();

  /**
   * The last link aggregation that was emitted, kept so that `refreshSelection` emits only when
   * the object differs.
   */
  private selectedTrunk?: TrunkPort;
  /**
   * The configuration seen by the latest check. The delayed refresh reads it when it runs, so it
   * uses the newest one even if another poll came in between.
   */
  private config?: DeviceDetail;

  /**
   * After each poll, replaces the selected port and link aggregation by their new objects. Delayed, because the page
   * must not change during change detection.
   */
  ngDoCheck() {
    const config = this.device()?.config;
    // Compares by identity. Angular calls this hook in every check of the parent, so the usual
    // case must end here; otherwise each check would start another timer.
    if (config === this.config) return;
    this.config = config;
    // Without a selection there is nothing to replace, so no timer is started.
    if (this.selectedPort())
      timer(0)
        .pipe(takeUntilDestroyed(this.destroyRef))
        .subscribe(() => this.refreshSelection());
  }

  protected onSelectedTrunkChange(trunk?: TrunkPort) {
    this.selectedTrunk = trunk;
    this.selectedTrunkChange.emit(trunk);
  }

  private refreshSelection() {
    const selected = this.selectedPort();
    // The selection may have been cleared between the start of the timer and this call.
    if (!selected) return;
    const port = this.config?.findEthernetPort(selected.portNumber);
    // In a stack, the link aggregations come from the configuration of the stack, not of the
    // single device. This uses the new `port`, so a port that has moved to another link
    // aggregation brings that one along.
    const trunk = (this.deviceStack() ?? this.device())?.config.trunkPorts.findTrunkPort(port?.trunkNumber);
    // Also clears the selection when the port no longer exists. Setting and emitting only on a
    // difference spares the parent needless changes.
    if (port !== selected) this.selectedPort.set(port);
    if (trunk !== this.selectedTrunk) this.onSelectedTrunkChange(trunk);
  }
}
